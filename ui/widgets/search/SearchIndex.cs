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
    private static int counter;

    private readonly TrieNode root = new('\0');
    private readonly Dictionary<TrieNode, HashSet<PrioritySearchItem>> wordInfo = [];
    private readonly Queue<SearchItem> searchItemsToAdd = [];
    private readonly Dictionary<SearchItem, int> indexedItems = [];

    static SearchIndex() => Engine.OnReset(() => (_instance, counter) = (null, 0));

    public static SearchIndex Instance => _instance ??= new();

    private Dictionary<TrieNode, SearchIndex> LocalSearchIndices { get; set; } = [];

    /// <summary>The next use begins with an empty one.</summary>
    public static void Clear() => _instance = null;

    /// <summary>Small letters, with a blank between words and between digits and others.</summary>
    public static string PrepareString(string input) =>
        LetterDigitDelimiter().Replace(Delimiter().Replace(input, " "), "$1$3 $2$4").ToLowerInvariant();

    public void AddItem(SearchItem item) => searchItemsToAdd.Enqueue(item);

    public void UpdateIndex() => UpdateIndex(int.MaxValue);

    /// <summary>Takes in so many of the waiting items. Those that are known don't count.</summary>
    public void UpdateIndex(int maxItems)
    {
        lock (searchItemsToAdd)
            for (var done = 0; done < maxItems && searchItemsToAdd.TryDequeue(out var item);)
            {
                if (indexedItems.ContainsKey(item))
                    continue;
                IndexItem(item);
                indexedItems.Add(item, counter++);
                done++;
            }
    }

    public void IndexItem(SearchItem item)
    {
        if (!item.isSelectable || !item.isSearchable)
            return;
        item.Initialize();
        AddText(item.displayName, new(NameMultiplier, item));
        foreach (var text in item.searchTexts ?? [])
            AddText(text.text, new(TextMultiplier, item));
    }

    /// <summary>Gives each large set an index of its own.</summary>
    public void FillLocalSearchIndices()
    {
        UpdateIndex();
        LocalSearchIndices = [];
        Log.Info($"global sets:{wordInfo.Count}");
        var total = 0;
        foreach (var (node, set) in wordInfo)
            if (set.Count > BigSetSize)
                total += (LocalSearchIndices[node] = LocalIndex(set)).wordInfo.Count;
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
    public int SearchItemComparison(SearchItem x, SearchItem y) => indexedItems.GetValueOrDefault(x).CompareTo(indexedItems.GetValueOrDefault(y));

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
        var node = root;
        foreach (var letter in PrepareString(text))
            node = node.addChild(letter);
        if (!wordInfo.TryGetValue(node, out var set))
            wordInfo.Add(node, set = []);
        set.Add(item);
    }

    /// <summary>An item with the weight of the text that led to it.</summary>
    public readonly record struct PrioritySearchItem(int Multiplier, SearchItem Item);

    /// <summary>One letter of the texts; the children of a node are its first child and that one's siblings.</summary>
    public sealed class TrieNode(char character)
    {
        private TrieNode? child, sibling;

        public TrieNode addChild(char c)
        {
            TrieNode? last = null;
            for (var one = child; one != null; last = one, one = one.sibling)
                if (one.getCharacter() == c)
                    return one;
            var made = new TrieNode(c);
            if (last == null)
                child = made;
            else
                last.sibling = made;
            return made;
        }

        public TrieNode? getChild() => child;

        public TrieNode? getChild(char c)
        {
            var one = child;
            while (one != null && one.getCharacter() != c)
                one = one.sibling;
            return one;
        }

        public TrieNode? getSibling() => sibling;
        public void setSibling(TrieNode? node) => sibling = node;
        public char getCharacter() => character;
    }
}
