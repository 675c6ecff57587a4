namespace Ostrel;

/// <summary>A row of a menu: it owns its control and keeps it equal to what the controller says.</summary>
public interface IMenuItem
{
    ListItem? Control { get; }

    /// <summary>What the controller knows it by.</summary>
    string Name { get; }

    /// <summary>Its height in points; 0 while it is hidden.</summary>
    float Space { get; }
    bool IsEnabled { set; }
    bool IsVisible { set; }

    /// <summary>Comes once, and leaves the row switched off.</summary>
    void Init(IMenuController controller, IMenuBuilder builder, SceneObject parent);

    /// <summary>Comes in every frame, shown or not.</summary>
    void Update(IMenuController controller, SceneObject parent);

    /// <summary>Its page opens.</summary>
    void Open();
    void Close();
}
