namespace Ostrel;

public static partial class Utils
{
    /// <summary>A new object of the template, by its component; none when it has none of that kind.</summary>
    public static T? CreateComponent<T>(Template? template) where T : class => template?.Create().Get<T>();

    public static T? CreateComponent<T>(string templateName) where T : class => CreateComponent<T>(Resources.Load<Template>(templateName));

    public static T? FindComponent<T>(string name) where T : class => SceneObject.FindAny(name)?.Get<T>();

    /// <summary>The components of all descendants, parents before their children; the object's own aren't among them.</summary>
    public static List<T> GetComponentsRecursively<T>(SceneObject parent) where T : class
    {
        var (found, below) = (new List<T>(), new List<T>());
        foreach (var child in parent.Children)
        {
            child.All(below);
            found.AddRange(below);
        }

        return found;
    }
}
