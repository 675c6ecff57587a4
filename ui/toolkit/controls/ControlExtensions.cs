namespace Ostrel;

/// <summary>Finds what a template has put below a control, and takes its touches away for a while.</summary>
public static class ControlExtensions
{
    private static readonly Queue<SceneObject> _waiting = new();

    /// <summary>The component of a direct child, or of "panel/title"; null when there is no such object or it has none.</summary>
    public static T? GetChild<T>(this Control control, string childName, bool canBeMissing = false) where T : class =>
        control.SceneObject.Find(childName)?.Get<T>();

    /// <summary>The component of the nearest descendant with that name: all children first, then all grandchildren.</summary>
    public static T? GetChildRecursively<T>(this Control control, string childName) where T : class
    {
        _waiting.Clear();
        _waiting.Enqueue(control.SceneObject);
        while (_waiting.TryDequeue(out var above))
        {
            for (var i = 0; i < above.Children.Count; i++)
            {
                if (above.Children[i].Name == childName)
                    return above.Children[i].Get<T>();
                _waiting.Enqueue(above.Children[i]);
            }
        }

        return null;
    }

    /// <summary>Its middle is in the window, as that of a minimized screen isn't, and nothing, such as a dialog, lies over it: keys are meant for it.</summary>
    public static bool IsInFront(this Control control)
    {
        var middle = control.ScreenMiddle;
        if (middle.X < 0 || middle.Y < 0 || middle.X > Screen.Width || middle.Y > Screen.Height)
            return false;
        var found = MouseManager.ControlAt(middle);
        while (found != null && found != control)
            found = found.Parent;
        return found == control;
    }

    /// <summary>Switches touches off for a control and all that is active below it.</summary>
    /// <returns>Those that had them, for <see cref="EnableMouseControl"/>.</returns>
    public static IReadOnlyList<Control>? DisableMouseControlRecursively(Control? control)
    {
        if (control == null)
            return null;
        var all = new List<Control>();
        control.SceneObject.All(all, inactive: false);
        all.RemoveAll(it => !it.MouseControl);
        all.ForEach(it => it.MouseControl = false);
        return all;
    }

    public static void EnableMouseControl(IReadOnlyList<Control>? controls)
    {
        for (var i = 0; i < controls?.Count; i++)
            if (controls[i].IsAlive())
                controls[i].MouseControl = true;
    }
}
