using SearchText = Ostrel.SearchItem.SearchText;

namespace Ostrel;

/// <summary>The page with what the typed text finds, and below it one row that says whether there is more.</summary>
public class SearchResultsTab : SearchTab
{
    private readonly ISearchProvider _searchProvider;
    private readonly SearchSection _resultsSection;
    private readonly SearchSection _findMoreSection;
    private readonly HashSet<SearchItem> _previousExternalResults = [];

    // What has come from outside for this text. Nobody finds it here again.
    private readonly List<SearchItem> _further = [];
    private List<SearchItem> _results = [];
    private Dictionary<SearchItem, SearchText> _foundedText = [];
    private string? _searchText;
    private bool _hasFoundMore;

    public SearchResultsTab(ISearchProvider searchProvider) : base("SEARCH", true) =>
        (_searchProvider, _resultsSection, _findMoreSection) = (searchProvider, AddSection(null), AddSection(null));

    // Rows below the finds.
    public SearchItem? FindMoreItem { get; set; }
    public SearchItem? NoMoreItem { get; set; }
    public SearchItem? NothingFoundItem { get; set; }

    public IExternalSearchSource? ExternalSearchSource
    {
        get;
        set
        {
            field?.Found -= OnFound;
            field = value;
            field?.Found += OnFound;
        }
    }

    /// <summary>A new text is searched for at once.</summary>
    public string? SearchText
    {
        get => _searchText;
        set
        {
            if (_searchText == value)
                return;
            ExternalSearchSource?.StopSearching();
            _further.Clear();
            UpdateResults(value ?? "");
            _searchText = value;
        }
    }

    /// <summary>All that ever came from outside.</summary>
    public IReadOnlyCollection<SearchItem> PreviousExternalResults => _previousExternalResults;

    protected List<SearchItem> Results => _results;
    protected SearchSection ResultsSection => _resultsSection;
    protected SearchSection FindMoreSection => _findMoreSection;

    /// <summary>The text by which an item was found.</summary>
    public SearchText? FoundedText(SearchItem? searchItem) => searchItem == null ? null : _foundedText.GetValueOrDefault(searchItem);

    /// <summary>Searches again.</summary>
    public void UpdateResults()
    {
        if (_searchText != null)
            UpdateResults(_searchText);
    }

    public void UpdateResults(string text)
    {
        Filter(text, ref _results, ref _foundedText);
        _resultsSection.Clear();
        _resultsSection.AddItems(_results);
        ShowMarker(ExternalSearchSource != null && FindMoreItem != null ? FindMoreItem
            : _results.Count == 0 && NothingFoundItem != null ? NothingFoundItem : FindMoreItem);
        OnLoaded();
    }

    /// <summary>Whether the text would find something else by now.</summary>
    public bool HasChanged()
    {
        var (results, texts) = (new List<SearchItem>(), new Dictionary<SearchItem, SearchText>());
        Filter(_searchText ?? "", ref results, ref texts);
        return !results.SequenceEqual(_results);
    }

    /// <summary>Searches again, for somebody who then shows the rows himself.</summary>
    /// <param name="known">So many results were there before the last ones came from outside.</param>
    /// <returns>The same of the new ones.</returns>
    public int FindAgain(int known)
    {
        var last = _results.Count - known;
        Filter(_searchText ?? "", ref _results, ref _foundedText);
        return _results.Count - last;
    }

    /// <summary>Asks the sources outside, whose finds come later.</summary>
    public void FindMore()
    {
        if (ExternalSearchSource is not { } source || _searchText == null)
            return;
        Log.Info($"Searching for {_searchText}");
        _hasFoundMore = false;
        source.StartSearching(_searchText);
    }

    public virtual bool IsRelevant(SearchItem item, IExternalSearchSource source) => SearchEngine.IsRelevant(item, source.SearchWords) != null;

    private void OnFound(IExternalSearchSource source, IEnumerable<SearchItem> items)
    {
        var known = new HashSet<SearchItem>(_results);
        foreach (var item in items)
        {
            if (known.Contains(item))
                continue;
            item.Initialize();
            if (!IsRelevant(item, source))
                continue;
            known.Add(item);
            _results.Add(item);
            _resultsSection.AddItem(item);
            _further.Add(item);
            _previousExternalResults.Add(item);
            _hasFoundMore = true;
        }
        ShowMarker(source.IsSearching || (_hasFoundMore && !source.IsSearchEnded) ? FindMoreItem : NoMoreItem);
        OnLoaded();
    }

    /// <summary>What has come from outside stays behind all else.</summary>
    private void Filter(string text, ref List<SearchItem> results, ref Dictionary<SearchItem, SearchText> foundedText)
    {
        _searchProvider.FilterItems(text, ref results, ref foundedText);
        if (_further.Count == 0)
            return;
        results.RemoveAll(_further.Contains);
        results.AddRange(_further);
    }

    private void ShowMarker(SearchItem? marker)
    {
        _findMoreSection.Clear();
        if (marker != null)
            _findMoreSection.AddItem(marker);
    }
}
