using SearchText = Ostrel.SearchItem.SearchText;

namespace Ostrel;

/// <summary>Reads what was typed, and finds whatever fits, best first, on every key.</summary>
/// <remarks>Belongs to the main thread, apart from what prepares texts.</remarks>
public sealed class SearchEngine
{
    private static SearchEngine? _instance;

    private readonly SearchCatalogues _catalogues = new();
    private SearchTable _table = new();
    private (string Text, SearchQuestion Question)? _lastRead;

    static SearchEngine() => Engine.OnReset(() => _instance = null);

    public static SearchEngine Instance => _instance ??= new();

    /// <summary>All that can be found, the highest rank first.</summary>
    public IEnumerable<SearchItem> Items => _table.Items;
    public int Count => _table.Count;

    /// <summary>Puts an item at its place, or anew after its texts or its rank have changed. It takes the place of an equal one.</summary>
    public void AddItem(SearchItem item)
    {
        _table.Add(item);
        _lastRead = null;
    }

    /// <summary>Where an item belongs among the others.</summary>
    public int BinarySearch(SearchItem item) => _table.BinarySearch(item);

    /// <summary>Takes in many items at once, in no time. What was there before stays, unless an equal one comes.</summary>
    public void AddItems(SearchTable table)
    {
        foreach (var item in _table.Items)
            if (!table.Contains(item))
                table.Add(item);
        (_table, _lastRead) = (table, null);
    }

    /// <summary>Makes the numbers of a catalogue part of the word.</summary>
    /// <param name="name">How the catalogue is written in the texts.</param>
    /// <param name="alternatives">How else people write it.</param>
    public void AddCatalogue(string? name, IReadOnlyList<string>? alternatives)
    {
        if (string.IsNullOrWhiteSpace(name))
            return;
        foreach (var typed in (IEnumerable<string>)[name, .. alternatives ?? []])
            _catalogues.Add(typed, name);
    }

    /// <summary>What a text asks for. That of the last text is kept.</summary>
    public SearchQuestion Read(string text)
    {
        if (_lastRead is not var (last, question) || last != text)
            _lastRead = (text, question = new SearchReader(_table.Phrases, _catalogues, _table.HasText).Read(text));
        return question;
    }

    /// <summary>Fills both lists with what a question finds: first what fits best, then what is best known or comes next, and last what is over.</summary>
    /// <param name="today">From which dates without a year are counted, in the zone that has their days.</param>
    /// <param name="isOver">Whether an item is of the past.</param>
    /// <param name="foundedText">Gets the text that each was found by.</param>
    /// <returns>Whether it is only a guess that these were meant.</returns>
    public bool Find(SearchQuestion question, AstroDate today, Predicate<SearchItem> isOver, List<SearchItem> result, Dictionary<SearchItem,
        SearchText> foundedText)
    {
        result.Clear();
        foundedText.Clear();
        return question.Terms.Count > 0
            && _table.Find(question, today, question.Terms is [{ Beginning: var word }] ? _catalogues.Named(word) : null, isOver, result, foundedText);
    }

    /// <summary>The weightiest text of an item that begins with a word.</summary>
    public static SearchText? IsRelevant(SearchItem item, string word)
    {
        foreach (var text in item.SearchTexts ?? [])
            if (text.Text.StartsWith(word, StringComparison.Ordinal))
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
            if (least == null || found.OrderedPriority > least.OrderedPriority)
                least = found;
        }
        return least;
    }
}
