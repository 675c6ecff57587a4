using SearchText = Ostrel.SearchItem.SearchText;

namespace Ostrel;

/// <summary>Finds whatever has texts that begin with the typed words, best first, on every key.</summary>
/// <remarks>Belongs to the main thread, apart from what prepares texts.</remarks>
public sealed partial class SearchEngine
{
    private static SearchEngine? _instance;

    private SearchTable _table = new();
    private (string Text, string[] Words)? _lastFound;

    static SearchEngine() => Engine.OnReset(() => _instance = null);

    public static SearchEngine Instance => _instance ??= new();

    /// <summary>All that can be found, the highest rank first.</summary>
    public IEnumerable<SearchItem> Items => _table.Items;
    public int Count => _table.Count;

    /// <summary>Puts an item at its place, or anew after its texts or its rank have changed. It takes the place of an equal one.</summary>
    public void AddItem(SearchItem item) => _table.Add(item);

    /// <summary>Where an item belongs among the others.</summary>
    public int BinarySearch(SearchItem item) => _table.BinarySearch(item);

    /// <summary>Takes in many items at once, in no time. What was there before stays, unless an equal one comes.</summary>
    public void AddItems(SearchTable table)
    {
        foreach (var item in _table.Items)
            if (!table.Contains(item))
                table.Add(item);
        _table = table;
    }

    /// <summary>Searches for a text in each way in which it may be meant, until something is found.</summary>
    /// <inheritdoc cref="FindExactSubsting(string[], string, List{SearchItem}, Dictionary{SearchItem, SearchText})"/>
    /// <param name="date">How another text of the finds has to begin.</param>
    public List<SearchItem>[] Find(string text, List<SearchItem> result, Dictionary<SearchItem, SearchText> foundedText, string? date = null)
    {
        _lastFound = null;
        List<SearchItem>[]? buckets = null;
        foreach (var words in Readings(text))
        {
            buckets = FindExactSubsting(date == null ? words : [.. words, date], string.Join(' ', words), result, foundedText);
            if (result.Count == 0)
                continue;
            _lastFound = (text, words);
            break;
        }
        return buckets!;
    }

    /// <summary>What a text may mean that finds nothing, the likeliest first.</summary>
    public List<SearchItem> Near(string text, int most) => _table.Near(PlainString(PrepareString(WithoutArticle(text), soft: true).Trim(' ')), most);

    /// <summary>The words of a text: those that have found something, if it is the one that was searched for last.</summary>
    public string[] WordsOf(string text) => _lastFound is var (last, words) && last == text ? words : PrepareSearchWordArray(text);

    /// <inheritdoc cref="FindExactSubsting(string[], string, List{SearchItem}, Dictionary{SearchItem, SearchText})"/>
    public List<SearchItem>[] FindExactSubsting(string word, List<SearchItem> result, Dictionary<SearchItem, SearchText> foundedText) =>
        FindExactSubsting([word], word, result, foundedText);

    /// <summary>
    /// Fills both with what has texts that begin with all of the words: first by what was found, then by rank; numbers of catalogues in their order.
    /// </summary>
    /// <returns>The finds by the weight of their text, without designations. They last until the next search.</returns>
    public List<SearchItem>[] FindExactSubsting(string[] words, string originalString, List<SearchItem> result, Dictionary<SearchItem, SearchText> foundedText)
    {
        result.Clear();
        foundedText.Clear();
        string[] sought = [.. words.Where(static word => word.Length > 0)];
        return _table.Find(sought, PrepareString(originalString, soft: true).Trim(' '), Catalogue(sought), result, foundedText);
    }

    /// <summary>The weightiest text of an item that begins with a word.</summary>
    public static SearchText? IsRelevant(SearchItem item, string word)
    {
        foreach (var text in item.searchTexts ?? [])
            if (text.text.StartsWith(word, StringComparison.Ordinal))
                return text;
        return null;
    }

    /// <summary>The least of the texts that the words find; null when one of them finds none.</summary>
    public static SearchText? IsRelevant(SearchItem item, string[] words)
    {
        SearchText? least = null;
        foreach (var word in words)
        {
            if (IsRelevant(item, word) is not { } found)
                return null;
            if (least == null || found.orderedPriority > least.orderedPriority)
                least = found;
        }
        return least;
    }

    private SearchTable.CatalogueWord? Catalogue(string[] words)
    {
        if (words is not [{ Length: > 1 } word])
            return null;
        var typed = specialWords.Where(special => word.StartsWith(special, StringComparison.Ordinal)).MaxBy(static special => special.Length);
        if (typed != null)
        {
            typed = specialWordsFixes.GetValueOrDefault(typed, typed);
            if (typed.StartsWith(word, StringComparison.Ordinal) || char.IsAsciiDigit(word[^1]))
                return new(typed, word, IsTyped: true);
        }
        var begun = specialWords.Where(special => special.StartsWith(word, StringComparison.Ordinal)).MinBy(static special => special.Length);
        if (begun == null)
            return null;
        begun = specialWordsFixes.GetValueOrDefault(begun, begun);
        return new(begun, begun, IsTyped: false);
    }
}
