namespace Ostrel;

/// <summary>Services that are built together at start-up: first the classes, then the templates, each list in its order.</summary>
public sealed class InitializerGroup(string name, params string[] classes)
{
    public string Name { get; } = name;

    /// <summary>Full class names, with their namespace.</summary>
    public List<string> Classes { get; set; } = [.. classes];
    public List<Template> Templates { get; set; } = [];
}
