using System.Runtime.InteropServices;
using SearchText = Ostrel.SearchItem.SearchText;

namespace Ostrel;

/// <summary>
/// Items in the order of their rank, with their texts laid out flat: a search looks at each different text once, and touches only the items that it finds.
/// </summary>
/// <remarks>One thread at a time.</remarks>
public sealed partial class SearchTable
{
    // Letters that are compared at once.
    private const int KeyLength = 4;

    // So many of an item's texts hardly any other has.
    private const int OwnTexts = 5;

    // Every different text, once: its first letters in one number, and the whole of it.
    private readonly Dictionary<string, int> _numbers = new(StringComparer.Ordinal);
    private readonly List<ulong> _keys = [];
    private readonly List<string> _texts = [];

    // What the phrases know of it.
    private readonly List<SearchRole> _roles = [];

    // Numbers of texts, those of one item side by side, with their weights.
    private readonly List<int> _cells = [];
    private readonly List<byte> _weights = [];

    private readonly Dictionary<SearchItem, int> _rows = [];
    private readonly List<Row> _items = [];
    private List<int> _order = [];

    private readonly record struct Row(SearchItem Item, List<SearchText> Texts, int Start, int Count, int Room);

    public int Count => _order.Count;

    /// <summary>With these a typed text is read.</summary>
    internal SearchPhrases Phrases { get; private set; } = new(new([], []));

    /// <summary>The highest rank first.</summary>
    public IEnumerable<SearchItem> Items => _order.Select(row => _items[row].Item);

    /// <summary>Of items that are ready, from any thread.</summary>
    /// <param name="language">In which people ask for them.</param>
    /// <param name="hasGrown">Called after each large piece of memory that the table has taken for itself.</param>
    public static SearchTable Of(IReadOnlyCollection<SearchItem> items, SearchLanguage language, Action? hasGrown = null)
    {
        // Large tables that grow step by step would be copied again and again.
        var table = new SearchTable { Phrases = new(language) };
        var cells = items.Sum(static item => item.SearchTexts?.Count ?? 0);
        var texts = Math.Min(cells, OwnTexts * items.Count);
        table._cells.EnsureCapacity(cells);
        table._weights.EnsureCapacity(cells);
        hasGrown?.Invoke();
        table._texts.EnsureCapacity(texts);
        table._keys.EnsureCapacity(texts);
        table._roles.EnsureCapacity(texts);
        hasGrown?.Invoke();
        table._numbers.EnsureCapacity(texts);
        hasGrown?.Invoke();
        table._rows.EnsureCapacity(items.Count);
        table._items.EnsureCapacity(items.Count);
        hasGrown?.Invoke();
        foreach (var item in items.Order(Comparer<SearchItem>.Create(static (a, b) => a.IsLowerThan(b) ? 1 : b.IsLowerThan(a) ? -1 : 0)))
            if (table.Store(item) is var row && row == table._order.Count)
                table._order.Add(row);
        table.Phrases.Sort();
        return table;
    }

    public bool Contains(SearchItem item) => _rows.ContainsKey(item);

    public void Add(SearchItem item)
    {
        if (_rows.TryGetValue(item, out var known))
            _order.RemoveAt(CollectionsMarshal.AsSpan(_order).IndexOf(known));
        var place = BinarySearch(item);
        _order.Insert(place, Store(item));
    }

    /// <summary>0 in an empty table.</summary>
    public int BinarySearch(SearchItem item)
    {
        var (low, high) = (0, _order.Count);
        while (low < high)
        {
            var middle = (low + high) / 2;
            if (_items[_order[middle]].Item.IsLowerThan(item))
                high = middle;
            else
                low = middle + 1;
        }
        return low;
    }

    private static ulong Key(ReadOnlySpan<char> text)
    {
        var key = 0UL;
        for (var i = 0; i < Math.Min(text.Length, KeyLength); i++)
            key |= (ulong)text[i] << (16 * i);
        return key;
    }

    /// <summary>Names and kinds are what people ask for.</summary>
    private void Learn(int number, SearchText text, SearchItem item)
    {
        if (text.OrderedPriority % SearchItem.MaxWordOrder != 1 || text.Priority > (int)SearchWordPriority.TypeOfEvent)
            return;
        var role = text.Priority > (int)SearchWordPriority.AlternativeNameOfObject
            ? item.IsNameless ? SearchRole.Kind | SearchRole.Nameless : SearchRole.Kind
            : item.IsWellKnown ? SearchRole.Title | SearchRole.Name : SearchRole.Title;
        if ((_roles[number] & role) == role)
            return;
        _roles[number] |= role;
        Phrases.Add(text.Text, role);
    }

    /// <returns>Its row.</returns>
    private int Store(SearchItem item)
    {
        var texts = item.SearchTexts ?? [];
        var isKnown = _rows.Remove(item, out var row);
        var (start, room) = isKnown ? (_items[row].Start, _items[row].Room) : (0, -1);
        if (texts.Count > room)
        {
            (start, room) = (_cells.Count, texts.Count);
            CollectionsMarshal.SetCount(_cells, start + room);
            CollectionsMarshal.SetCount(_weights, start + room);
        }
        for (var i = 0; i < texts.Count; i++)
        {
            ref var number = ref CollectionsMarshal.GetValueRefOrAddDefault(_numbers, texts[i].Text, out var isThere);
            if (!isThere)
            {
                number = _texts.Count;
                _texts.Add(texts[i].Text);
                _keys.Add(Key(texts[i].Text));
                _roles.Add(SearchRole.None);
            }
            Learn(number, texts[i], item);
            (_cells[start + i], _weights[start + i]) = (number, (byte)texts[i].OrderedPriority);
        }

        var stored = new Row(item, texts, start, texts.Count, room);
        if (isKnown)
            _items[row] = stored;
        else
        {
            row = _items.Count;
            _items.Add(stored);
        }
        _rows.Add(item, row);
        return row;
    }
}
