using System.Text.RegularExpressions;

namespace Ostrel;

/// <summary>
/// Finds items by any part of their texts, by the longest common part, and by likeness. Whatever is added is taken in with the next question.
/// </summary>
/// <remarks>Belongs to the main thread. For the toolkit's own search screen.</remarks>
public sealed partial class SearchIndex
{
    /// <summary>Items at one place of the tree from which on it gets an index of its own for the second word.</summary>
    public const int BigSetSize = 300;

    private const int NameMultiplier = 100, TextMultiplier = 1;

    private static SearchIndex? _instance;
    private static int _counter;

    private readonly TrieNode _root = new('\0');
    private readonly Dictionary<TrieNode, HashSet<PrioritySearchItem>> _wordInfo = [];
    private readonly Queue<SearchItem> _searchItemsToAdd = [];
    private readonly Dictionary<SearchItem, int> _indexedItems = [];

    static SearchIndex() => Engine.OnReset(() => (_instance, _counter) = (null, 0));

    public static SearchIndex Instance => _instance ??= new();

    private Dictionary<TrieNode, SearchIndex> LocalSearchIndices { get; set; } = [];

    /// <summary>The next use begins with an empty one.</summary>
    public static void Clear() => _instance = null;

    /// <summary>Small letters, with a blank between words and between digits and others.</summary>
    public static string PrepareString(string input) =>
        LetterDigitDelimiter().Replace(Delimiter().Replace(input, " "), "$1$3 $2$4").ToLowerInvariant();

    public void AddItem(SearchItem item) => _searchItemsToAdd.Enqueue(item);

    public void UpdateIndex() => UpdateIndex(int.MaxValue);

    /// <summary>Takes in so many of the waiting items. Those that are known don't count.</summary>
    public void UpdateIndex(int maxItems)
    {
        lock (_searchItemsToAdd)
            for (var done = 0; done < maxItems && _searchItemsToAdd.TryDequeue(out var item);)
            {
                if (_indexedItems.ContainsKey(item))
                    continue;
                IndexItem(item);
                _indexedItems.Add(item, _counter++);
                done++;
            }
    }

    public void IndexItem(SearchItem item)
    {
        if (!item.IsSelectable || !item.IsSearchable)
            return;
        item.Initialize();
        AddText(item.DisplayName, new(NameMultiplier, item));
        foreach (var text in item.SearchTexts ?? [])
            AddText(text.Text, new(TextMultiplier, item));
    }

    /// <summary>Gives each large set an index of its own.</summary>
    public void FillLocalSearchIndices()
    {
        UpdateIndex();
        LocalSearchIndices = [];
        Log.Info($"global sets:{_wordInfo.Count}");
        var total = 0;
        foreach (var (node, set) in _wordInfo)
            if (set.Count > BigSetSize)
                total += (LocalSearchIndices[node] = LocalIndex(set))._wordInfo.Count;
        Log.Info($"local sets:{total}");
    }

    /// <summary>Takes an item into the index of its set too, if that is a large one.</summary>
    public void IndexItemInLocalIfNeed(SearchItem item, TrieNode node, HashSet<PrioritySearchItem> set)
    {
        if (this != _instance || set.Count <= BigSetSize)
            return;
        if (!LocalSearchIndices.TryGetValue(node, out var local))
            LocalSearchIndices.Add(node, local = LocalIndex(set));
        local.IndexItem(item);
    }

    /// <summary>The one that came first stands first.</summary>
    public int SearchItemComparison(SearchItem x, SearchItem y) => _indexedItems.GetValueOrDefault(x).CompareTo(_indexedItems.GetValueOrDefault(y));

    [GeneratedRegex(@"[–\(\) \/-]+")]
    private static partial Regex Delimiter();

    [GeneratedRegex(@"(\d)([^\d\s])|([^\d\s])(\d)")]
    private static partial Regex LetterDigitDelimiter();

    private static SearchIndex LocalIndex(HashSet<PrioritySearchItem> set)
    {
        var local = new SearchIndex();
        foreach (var (_, item) in set)
            local.IndexItem(item);
        return local;
    }

    private void AddText(string? text, PrioritySearchItem item)
    {
        if (string.IsNullOrEmpty(text))
            return;
        var node = _root;
        foreach (var letter in PrepareString(text))
            node = node.AddChild(letter);
        if (!_wordInfo.TryGetValue(node, out var set))
            _wordInfo.Add(node, set = []);
        set.Add(item);
    }

    /// <summary>An item with the weight of the text that led to it.</summary>
    public readonly record struct PrioritySearchItem(int Multiplier, SearchItem Item);

    /// <summary>One letter of the texts; the children of a node are its first child and that one's siblings.</summary>
    public sealed class TrieNode(char character)
    {
        private TrieNode? _child, _sibling;

        public TrieNode AddChild(char c)
        {
            TrieNode? last = null;
            for (var one = _child; one != null; last = one, one = one._sibling)
                if (one.GetCharacter() == c)
                    return one;
            var made = new TrieNode(c);
            if (last == null)
                _child = made;
            else
                last._sibling = made;
            return made;
        }

        public TrieNode? GetChild() => _child;

        public TrieNode? GetChild(char c)
        {
            var one = _child;
            while (one != null && one.GetCharacter() != c)
                one = one._sibling;
            return one;
        }

        public TrieNode? GetSibling() => _sibling;
        public void SetSibling(TrieNode? node) => _sibling = node;
        public char GetCharacter() => character;
    }
}
