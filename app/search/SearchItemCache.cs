using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro;

public delegate void AddItemForSearchDelegate(SearchItem item);
public delegate void RefreshItemForSearchDelegate(ref SearchItem item);

/// <summary>Keeps one search item for each object, event and article, so that what is shown anywhere can also be found.</summary>
public sealed class SearchItemCache
{
    private readonly Dictionary<(SkyObjectType, int), ObjectSearchItem> _objects = [];
    private readonly Dictionary<string, EventSearchItem> _events = [];
    private readonly Dictionary<string, NewsSearchItem> _news = [];
    private readonly ISkyObjectsInfoProvider _info = ServiceInitializer.Instance<ISkyObjectsInfoProvider>()!;

    public AddItemForSearchDelegate? AddItemForSearch { get; set; }
    public RefreshItemForSearchDelegate? RefreshItemForSearch { get; set; }

    public SearchItem GetOrCreateItem(SkyObject skyObject)
    {
        if (!_objects.TryGetValue((skyObject.type, skyObject.id), out var item))
            _objects.Add((skyObject.type, skyObject.id), item = new(skyObject, _info, true, true, true));
        item.SkyObject = skyObject;
        return item;
    }

    public SearchItem GetOrCreateItem(CalendarEvent calendarEvent)
    {
        // Computed events have no id, and nobody looks for them again.
        if (calendarEvent.Id is not { } id)
            return new EventSearchItem(calendarEvent, new DataFormatter(_info), _info, true, true, true);
        if (!_events.TryGetValue(id, out var item))
            _events.Add(id, item = new(calendarEvent, new DataFormatter(_info), _info, true, true, true));
        return item;
    }

    public SearchItem GetOrCreateItem(NewsFeedItem newsFeedItem)
    {
        if (!_news.TryGetValue(newsFeedItem.ID, out var item))
            _news.Add(newsFeedItem.ID, item = new(newsFeedItem, _info, true, true, true));
        return item;
    }

    public List<SearchItem> GetOrCreateItems(IEnumerable<SkyObject> skyObjects) => [.. skyObjects.Select(GetOrCreateItem)];
    public List<SearchItem> GetOrCreateItems(IEnumerable<CalendarEvent> events) => [.. events.Select(GetOrCreateItem)];
    public List<SearchItem> GetOrCreateItems(IEnumerable<NewsFeedItem> news) => [.. news.Where(item => item.ID != null).Select(GetOrCreateItem)];
}
