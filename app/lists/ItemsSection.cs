namespace Ostrel.NoctovaPro;

/// <summary>Rows under a common title.</summary>
public sealed class ItemsSection<T>(T sectionObject, string title)
{
    public readonly List<T> Items = [];

    /// <summary>The first that came: its kind is that of all.</summary>
    public T SectionObject { get; } = sectionObject;
    public string Title { get; } = title;
}
