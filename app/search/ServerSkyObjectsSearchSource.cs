using Ostrel.Service.Core;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro.Search;

/// <summary>Finds objects on the server that aren't known here, page by page.</summary>
public sealed class ServerSkyObjectsSearchSource : IExternalSearchSource
{
    private readonly SearchItemCache _searchItemCache = ServiceInitializer.Instance<SearchItemCache>()!;
    private readonly IObjects? _objects = ServiceInitializer.Instance<IObjects>();

    private Pages _pages;

    public event ExternalSearchHandler? Found;

    public bool IsSearchEnded { get; private set; }
    public bool IsSearching { get; private set; }
    public bool HasFailed { get; private set; }
    public string[] SearchWords { get; private set; } = [];

    /// <summary>The text whose pages are asked for; null for none.</summary>
    public string? CurrentSearchKey { get; private set; }

    /// <summary>Leads to the next page; null for the first one.</summary>
    public string? CurrentSearchBookmark { get; private set; }

    public void StartSearching(string searchText)
    {
        if (IsSearching)
            return;
        IsSearching = true;
        SearchWords = SearchEngine.Instance.Read(searchText).Words;
        Ask(searchText);
    }

    public void StopSearching()
    {
        IsSearching = false;
        CancelSearch();
    }

    public void CancelSearch() => (IsSearchEnded, CurrentSearchKey) = (true, null);

    private void Ask(string key)
    {
        if (key != CurrentSearchKey)
            (CurrentSearchKey, CurrentSearchBookmark, _pages) = (key, null, default);
        IsSearchEnded = HasFailed = false;
        _objects.SearchServerSkyObjects(key, CurrentSearchBookmark, answer =>
        {
            // Somebody has typed on.
            if (key == CurrentSearchKey && IsSearching)
                Take(key, answer);
        });
    }

    private void Take(string key, SearchResult? answer)
    {
        if (answer is not { } page)
        {
            IsSearchEnded = HasFailed = true;
            Finish([]);
            return;
        }
        CurrentSearchBookmark = page.Bookmark;
        IsSearchEnded = page.ServerAnswerSkyObjectsCount < Sky.Data.SkyObjectsDataDownloader.OBJECTS_COUNT_SEARCH
            || !_pages.Turn(page.Bookmark);
        List<SkyObject> fresh = [.. page.SkyObjects.Where(static found => found.IsNew).Select(static found => found.Object)];
        if (IsSearchEnded || fresh.Count > 0)
            Finish(fresh);
        else
            Dispatcher.Add(() =>
            {
                if (key == CurrentSearchKey && IsSearching)
                    Ask(key);
            });
    }

    private void Finish(List<SkyObject> objects)
    {
        IsSearching = false;
        Found?.Invoke(this, _searchItemCache.GetOrCreateItems(objects));
    }
}
