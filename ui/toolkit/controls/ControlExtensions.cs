namespace Ostrel;

/// <summary>Finds what a template has put below a control.</summary>
public static class ControlExtensions
{
    private static readonly Queue<SceneObject> Waiting = new();

    /// <summary>The component of a direct child, or of "panel/title"; null when there is no such object or it has none.</summary>
    public static T? GetChild<T>(this Control control, string childName, bool canBeMissing = false) where T : class =>
        control.SceneObject.Find(childName)?.Get<T>();

    /// <summary>The component of the nearest descendant with that name: all children first, then all grandchildren.</summary>
    public static T? GetChildRecursively<T>(this Control control, string childName) where T : class
    {
        Waiting.Clear();
        Waiting.Enqueue(control.SceneObject);
        while (Waiting.TryDequeue(out var above))
        {
            for (var i = 0; i < above.Children.Count; i++)
            {
                if (above.Children[i].Name == childName)
                    return above.Children[i].Get<T>();
                Waiting.Enqueue(above.Children[i]);
            }
        }

        return null;
    }
}
