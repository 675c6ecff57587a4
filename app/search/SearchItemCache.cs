using Ostrel.Service.NewsFeed;
using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro;

public delegate void AddItemForSearchDelegate(SearchItem item);

/// <summary>Keeps one search item for each object, event and article, so that what is shown anywhere can also be found.</summary>
/// <remarks>Belongs to the main thread.</remarks>
public sealed class SearchItemCache
{
    private readonly ISkyObjectsInfoProvider _skyObjectsInfoProvider = ServiceInitializer.Instance<ISkyObjectsInfoProvider>()!;
    private readonly DataFormatter _dataFormatter;

    // Made before anybody wanted them.
    private readonly List<SearchItem> _waitToAdd = [];
    private SearchItems _items = new();

    public SearchItemCache() => _dataFormatter = new DataFormatter(_skyObjectsInfoProvider);

    /// <summary>Takes each new or changed item.</summary>
    public AddItemForSearchDelegate? AddItemForSearch { get; set; }

    /// <summary>What is known so far; a copy.</summary>
    internal SearchItems Items => new(_items);

    public SearchItem GetOrCreateItem(SkyObject skyObject)
    {
        if (!_items.Objects.TryGetValue((skyObject.Type, skyObject.Id), out var item))
            _items.Objects.Add((skyObject.Type, skyObject.Id), item = new(skyObject, _skyObjectsInfoProvider, true, true, true));
        else if (!ReferenceEquals(item.SkyObject, skyObject))
            item.Reset(skyObject);
        else if (item.Initialized)
            return item;
        AddItem(item);
        return item;
    }

    /// <summary>A corrected event takes the old one's place.</summary>
    public SearchItem GetOrCreateItem(CalendarEvent calendarEvent)
    {
        // Computed events have no id, and nobody looks for them again.
        if (calendarEvent.Id is not { } id)
            return new EventSearchItem(calendarEvent, _dataFormatter, _skyObjectsInfoProvider, true, true, true);
        if (!_items.Events.TryGetValue(id, out var item))
            _items.Events.Add(id, item = new(calendarEvent, _dataFormatter, _skyObjectsInfoProvider, true, true, true));
        else if (!ReferenceEquals(item.CalendarEvent, calendarEvent))
            item.Reset(calendarEvent);
        else
            return item;
        AddItem(item);
        return item;
    }

    public SearchItem GetOrCreateItem(NewsFeedItem newsFeedItem)
    {
        if (_items.News.TryGetValue(newsFeedItem.ID, out var item))
            return item;
        _items.News.Add(newsFeedItem.ID, item = new(newsFeedItem, _skyObjectsInfoProvider, true, true, true));
        AddItem(item);
        return item;
    }

    public List<SearchItem> GetOrCreateItems(IEnumerable<SkyObject> skyObjects) => [.. skyObjects.Select(GetOrCreateItem)];
    public List<SearchItem> GetOrCreateItems(IEnumerable<CalendarEvent> events) => [.. events.Select(GetOrCreateItem)];
    public List<SearchItem> GetOrCreateItems(IEnumerable<NewsFeedItem> news) => [.. news.Where(item => item.ID != null).Select(GetOrCreateItem)];

    /// <summary>The catalogue says something new of these objects.</summary>
    public void Renew(IEnumerable<SkyObject> skyObjects)
    {
        foreach (var skyObject in skyObjects)
        {
            if (_items.Objects.TryGetValue((skyObject.Type, skyObject.Id), out var item))
                item.Reset();
            GetOrCreateItem(skyObject);
        }
    }

    /// <summary>Goes on with items that were made elsewhere. What has come here meanwhile stays.</summary>
    internal void Take(SearchItems items)
    {
        items.TakeIn(_items);
        _items = items;
    }

    private void AddItem(SearchItem item)
    {
        if (AddItemForSearch is not { } add)
        {
            _waitToAdd.Add(item);
            return;
        }
        add(item);
        foreach (var waiting in _waitToAdd)
            add(waiting);
        _waitToAdd.Clear();
    }
}
