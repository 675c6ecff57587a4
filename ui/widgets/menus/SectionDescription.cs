namespace Ostrel;

/// <summary>Rows under one header.</summary>
/// <param name="name">Key of the header's text; without one there is no header.</param>
public sealed class SectionDescription(string? name, IReadOnlyList<IMenuItem> items)
{
    public string? Name { get; } = name;
    public IReadOnlyList<IMenuItem> Items { get; } = items;
    public int ItemsCount => Items.Count;
    public IMenuItem this[int index] => Items[index];
}
