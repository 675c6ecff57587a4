namespace Ostrel;

/// <summary>Items under a common title.</summary>
public sealed class SearchSection(string title)
{
    private readonly List<SearchItem> _items = [];

    public string Title { get; set; } = title;
    public int NumItems => _items.Count;

    /// <summary>Each followed by all that belongs to it.</summary>
    public IEnumerable<SearchItem> Items => _items.SelectMany(static item => item.ThisAndChildren);

    public SearchItem this[int index] => _items[index];

    public void Clear() => _items.Clear();
    public void AddItem(SearchItem item) => _items.Add(item);
    public void AddItems<T>(IEnumerable<T> items) where T : SearchItem => _items.AddRange(items);
    public bool Contains(SearchItem item) => _items.Contains(item);
}
