using System.Globalization;
using Ostrel.NoctovaPro.Initializers;
using Ostrel.NoctovaPro.Search;
using Ostrel.Service.NewsFeed;
using Ostrel.Sky;
using Ostrel.Sky.Calendar;

namespace Ostrel.NoctovaPro;

/// <summary>Keeps the last ten things that were opened from the search, in memory and in a file.</summary>
/// <remarks>
/// Belongs to the main thread. What can't be found right now stays in its place until somebody says that it doesn't exist,
/// and in the file all the same: another version may know it.
/// </remarks>
public sealed class RecentItemsProvider : IRecentItemsProvider, IDisposable
{
    private const int MaxOfItems = 10;
    private const string RecentItemsFileName = "RecentItems_v2.json";

    private readonly IObjects _objects = ServiceInitializer.Instance<IObjects>()!;
    private readonly ICalendarDataProvider? _calendarDataProvider = ServiceInitializer.Instance<ICalendarDataProvider>();
    private readonly INewsFeedProvider? _newsFeedProvider = ServiceInitializer.Instance<INewsFeedProvider>();
    private readonly SearchItemCache _searchItemCache = ServiceInitializer.Instance<SearchItemCache>()!;
    private readonly JsonUserFile<List<RecentEntry>> _file =
        new(Path.Combine(Paths.TemporaryCachePath, RecentItemsFileName), RecentEntry.Read, RecentEntry.Write);

    // The last one first.
    private readonly List<RecentEntry> _entries;
    private readonly Dictionary<RecentEntry, SearchItem> _found = [];

    public RecentItemsProvider()
    {
        _entries = _file.Read() ?? [];
        _calendarDataProvider?.CalendarDataUpdated += CalendarDataProviderOnCalendarDataUpdated;
        _newsFeedProvider?.NewsFeedItemsUpdated += OnNewsFeedItemsUpdated;
        Resolve();
        RequestObjects();
    }

    public event RecentItemsChangedHandler? RecentItemsChanged;

    /// <summary>Null for what isn't found yet.</summary>
    public IReadOnlyList<SearchItem?> RecentItems => [.. _entries.Select(entry => _found.GetValueOrDefault(entry))];

    public void AddRecent(SearchItem item)
    {
        if (RecentEntry.Of(item) is not { } entry)
            return;
        Promote(_entries, entry);
        _found[entry] = item;
        _file.Change(entries =>
        {
            if (entries == null)
                return [.. _entries];
            Promote(entries, entry);
            return entries;
        });
        RecentItemsChanged?.Invoke();
    }

    public void Dispose()
    {
        _calendarDataProvider?.CalendarDataUpdated -= CalendarDataProviderOnCalendarDataUpdated;
        _newsFeedProvider?.NewsFeedItemsUpdated -= OnNewsFeedItemsUpdated;
    }

    private static void Promote(List<RecentEntry> entries, RecentEntry entry)
    {
        entries.Remove(entry);
        entries.Insert(0, entry);
        if (entries.Count > MaxOfItems)
            entries.RemoveRange(MaxOfItems, entries.Count - MaxOfItems);
    }

    private static (SkyObjectType Type, int Id) KeyOf(RecentEntry entry) => (entry.Type, int.Parse(entry.Id, CultureInfo.InvariantCulture));

    private void CalendarDataProviderOnCalendarDataUpdated(ICalendarDataProvider provider, bool success, bool notModified)
    {
        if (success && !notModified)
            Renew();
    }

    private void OnNewsFeedItemsUpdated(IReadOnlyList<string> changedNews) => Renew();

    private void Renew()
    {
        Resolve();
        RecentItemsChanged?.Invoke();
    }

    private void Resolve()
    {
        var hasEvents = _entries.Exists(static entry => entry.Kind == RecentEntry.Event) && _calendarDataProvider?.GetEvents().Count > 0;
        var hasNews = _newsFeedProvider?.NewsFeedItems?.Count > 0;
        foreach (var entry in _entries.ToArray())
        {
            var item = entry.Kind switch
            {
                RecentEntry.Object => _objects.SkyObject(entry.Type, KeyOf(entry).Id) is { } found ? _searchItemCache.GetOrCreateItem(found) : null,
                RecentEntry.Event => _calendarDataProvider?.GetEvent(entry.Id) is { } found ? _searchItemCache.GetOrCreateItem(found) : null,
                _ => _newsFeedProvider?.NewsFeedItem(entry.Id) is { } found ? _searchItemCache.GetOrCreateItem(found) : null,
            };
            if (item != null)
                _found[entry] = item;
            else if (entry.Kind == RecentEntry.Event ? hasEvents : entry.Kind == RecentEntry.News && hasNews)
            {
                Log.Error($"RecentItemsProvider: no recent {(entry.Kind == RecentEntry.Event ? "events" : "news")} with id = {entry.Id}");
                _entries.Remove(entry);
            }
        }
    }

    /// <summary>Also without anything to ask for: the others wait for it.</summary>
    private void RequestObjects()
    {
        List<RecentEntry> missing = [.. _entries.Where(entry => entry.Kind == RecentEntry.Object && !_found.ContainsKey(entry))];
        ServiceInitializer.Instance<IServerObjectsProvider>()?.RequestObjects(ServerObjectsProviderInitializer.RecentObjectsTag,
            new(missing.ConvertAll(KeyOf), _ =>
        {
            Resolve();
            if (_entries.RemoveAll(entry => missing.Contains(entry) && !_found.ContainsKey(entry)) < missing.Count)
                RecentItemsChanged?.Invoke();
        }));
    }
}
