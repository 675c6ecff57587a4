using Ostrel.Sky;

namespace Ostrel.NoctovaPro.Search;

/// <summary>Finds satellites in the server's catalogue, page by page.</summary>
public sealed class SatellitesSearchSource : IExternalSearchSource
{
    private readonly ISatellitesLoader? _loader = ServiceInitializer.Instance<IObjects>()?.SatellitesLoader;
    private readonly SearchItemCache _searchItemCache = ServiceInitializer.Instance<SearchItemCache>()!;
    private string? _text;

    public event ExternalSearchHandler? Found;

    public bool IsSearchEnded => _loader?.IsSearchEnded != false;
    public bool IsSearching { get; private set; }
    public string[] SearchWords { get; private set; } = [];

    public void StartSearching(string searchText)
    {
        if (IsSearching)
            return;
        (IsSearching, SearchWords, _text) = (true, SearchEngine.Instance.Read(searchText).Words, searchText);
        if (_loader == null)
            Dispatcher.Add(() => Finish(searchText, []));
        else
            _loader.Search(searchText, (key, _, satellites) => Finish(key, satellites));
    }

    public void StopSearching()
    {
        (IsSearching, _text) = (false, null);
        _loader?.CancelSearch();
    }

    private void Finish(string text, IReadOnlyList<SkyObject> satellites)
    {
        // Somebody has typed on.
        if (!IsSearching || text != _text)
            return;
        IsSearching = false;
        Found?.Invoke(this, _searchItemCache.GetOrCreateItems(satellites));
    }
}
