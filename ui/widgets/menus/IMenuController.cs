namespace Ostrel;

/// <summary>Stands behind a menu: answers what its rows show, takes what they change and does what they ask for.</summary>
public interface IMenuController
{
    /// <summary>Other rows are shown from now on.</summary>
    event Action? OrientationChanged;

    /// <summary>Whether the row takes input.</summary>
    bool IsItemEnabled(string? name);

    /// <summary>Asked for rows, and for sections by their names.</summary>
    bool IsItemVisible(string? name);
    SeparatorState ItemSeparatorState(SeparatorPosition position, SeparatorArgs args);

    /// <summary>A row was pressed.</summary>
    void PlayClick();
    void PerformAction(string? name, string? parameter);
    bool PerformResultAction(string? name, string? parameter);

    /// <typeparam name="T">bool, string, int, float or <see cref="FloatRange"/>.</typeparam>
    T? GetValue<T>(string? name);
    void SetValue<T>(string? name, T value);

    // In points.
    float DefaultItemHeight { get; }

    /// <summary>0 leaves it to the list.</summary>
    float DefaultSectionHeaderHeight { get; }
    bool UseDefaultRootTitleBar { get; }

    /// <summary>The template of section headers, below the folder of interface templates.</summary>
    string GetMenuSectionHeaderPath { get; }

    /// <summary>Makes a row of its entry in the menu's file. None for a kind that it doesn't know.</summary>
    IMenuItem? CreateItem(Dictionary<string, object?> entry);
}
