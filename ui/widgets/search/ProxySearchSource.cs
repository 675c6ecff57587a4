namespace Ostrel;

/// <summary>Several sources as one: it hands on what each of them finds, and ends with the last one.</summary>
public sealed class ProxySearchSource : IExternalSearchSource
{
    private readonly Dictionary<IExternalSearchSource, bool> _externalSearches;
    private readonly HashSet<IExternalSearchSource> _ended = [];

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
    public bool HasFailed => _externalSearches.Keys.Any(static source => source.HasFailed);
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
            Dispatcher.Add(() => Finish([]));
    }

    public void StopSearching()
    {
        IsSearching = false;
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
        Finish(items);
    }

    private void Finish(IEnumerable<SearchItem> items)
    {
        if (!IsSearching)
            return;
        IsSearching = _externalSearches.ContainsValue(false);
        Found?.Invoke(this, items);
    }
}
