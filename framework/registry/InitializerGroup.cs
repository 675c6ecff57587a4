namespace Ostrel;

/// <summary>Services that are built together at start-up: first the classes, then the templates, each list in its order.</summary>
public sealed class InitializerGroup(string name, params string[] classes)
{
    /// <summary>Of classes that are known where the group is made.</summary>
    public static InitializerGroup Of(string name, params ReadOnlySpan<Type> classes)
    {
        var group = new InitializerGroup(name);
        foreach (var type in classes)
            group.Classes.Add(type.FullName!);
        return group;
    }

    public string Name { get; } = name;

    /// <summary>Full class names, with their namespace.</summary>
    public List<string> Classes { get; set; } = [.. classes];
    public List<Template> Templates { get; set; } = [];
}
