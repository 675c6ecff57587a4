using Ostrel.Service.Core;

namespace Ostrel.Sky;

// The search on the server, page by page.
public partial class SatelliteLoader
{
    private string? _currentSearchKey;
    private string? _currentSearchBookmark;
    private Pages _searchPages;

    public bool IsSearchEnded { get; private set; } = true;

    public virtual void Search(string key, Action<string, string?, IReadOnlyList<Satellite>> completion)
    {
        RequestElements();
        if (key != _currentSearchKey)
            (_currentSearchKey, _currentSearchBookmark, _searchPages) = (key, null, default);
        IsSearchEnded = false;
        CreateRequest().Search(key, _currentSearchBookmark, (answered, bookmark, satellites) =>
        {
            if (answered != _currentSearchKey)
                return;
            if (satellites == null)
            {
                IsSearchEnded = true;
                completion(answered, null, []);
                return;
            }

            IsSearchEnded = satellites.Count == 0 || !_searchPages.Turn(bookmark);
            _currentSearchBookmark = bookmark;
            var found = new List<Satellite>();
            foreach (var satellite in satellites)
                if (Satellites?.ContainsKey(satellite.Id) == false && MergeSatellite(satellite) is Satellite merged)
                    found.Add(merged);
            if (IsSearchEnded || found.Count > 0)
                completion(answered, bookmark, found);
            else
                Dispatcher.Add(() =>
                {
                    if (_currentSearchKey == answered)
                        Search(answered, completion);
                });
        }).Post(saveToCache: false);
    }

    public virtual void CancelSearch() => (_currentSearchKey, IsSearchEnded) = (null, true);
}
