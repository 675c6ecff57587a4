namespace Ostrel;

/// <summary>Several sources as one: it answers once all of them have.</summary>
public sealed class ProxySearchSource : IExternalSearchSource
{
    private readonly Dictionary<IExternalSearchSource, bool> _externalSearches;
    private readonly HashSet<IExternalSearchSource> _ended = [];
    private IEnumerable<SearchItem>? _searchItems;

    /// <param name="externalSearches">Each with whether it has answered.</param>
    public ProxySearchSource(Dictionary<IExternalSearchSource, bool> externalSearches)
    {
        _externalSearches = externalSearches;
        foreach (var source in externalSearches.Keys)
            source.Found += OnFound;
    }

    public event ExternalSearchHandler? Found;

    public bool IsSearchEnded => _externalSearches.Keys.All(static source => source.IsSearchEnded);
    public bool IsSearching { get; private set; }
    public string[] SearchWords { get; private set; } = [];

    /// <summary>A source that has come to the end of the text isn't asked again: it would begin anew.</summary>
    public void StartSearching(string searchText)
    {
        if (IsSearching)
            return;
        IsSearching = true;
        SearchWords = SearchEngine.Instance.Read(searchText).Words;
        IExternalSearchSource[] asked = [.. _externalSearches.Keys.Except(_ended)];
        foreach (var source in _externalSearches.Keys)
            _externalSearches[source] = _ended.Contains(source);
        foreach (var source in asked)
            source.StartSearching(searchText);
        if (asked.Length == 0)
            Dispatcher.Add(Finish);
    }

    public void StopSearching()
    {
        (IsSearching, _searchItems) = (false, null);
        _ended.Clear();
        foreach (var source in _externalSearches.Keys.ToArray())
        {
            source.StopSearching();
            _externalSearches[source] = false;
        }
    }

    private void OnFound(IExternalSearchSource source, IEnumerable<SearchItem> items)
    {
        if (!IsSearching)
            return;
        _externalSearches[source] = true;
        if (source.IsSearchEnded)
            _ended.Add(source);
        _searchItems = _searchItems?.Concat(items) ?? items;
        Finish();
    }

    private void Finish()
    {
        if (!IsSearching || _externalSearches.ContainsValue(false) || Found == null)
            return;
        var items = _searchItems ?? [];
        (IsSearching, _searchItems) = (false, null);
        Found(this, items);
    }
}
