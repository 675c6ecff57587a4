using System.Collections;
using Ostrel.Sky;
using Ostrel.Sky.Calendar;
using Ostrel.Sky.Satellites;

namespace Ostrel.NoctovaPro;

// What can be found.
public sealed partial class NxProSearchProvider
{
    private readonly Queue<SearchItem> _waitingIndex = [];
    private readonly HashSet<SearchItem> _waiting = new(ReferenceEqualityComparer.Instance);
    private readonly HashSet<string> _evergreenNewsIds = [];

    // What the items were made for.
    private (string Language, bool IsSouth, AstronomyTimeZoneInfo Zone)? _madeFor;
    private (SearchHarvest Harvest, Task Task)? _making;
    private Routine? _soon;

    // Other things can be found by now. Whoever shows results finds and orders them anew.
    private bool _isRenewed;

    /// <summary>All items are made, and none waits.</summary>
    public bool IsComplete => _madeFor != null && _making == null && _waitingIndex.Count == 0;

    private bool IsSouth => LocationProvider.CurrentLocation.Latitude < 0;

    /// <summary>Makes all items beside the frames, once, and again for another language or the other half of the Earth.</summary>
    public void CreateInitialSearchItems()
    {
        FollowPlace();
        var wanted = (Localization.ActiveLanguage, IsSouth, LocationProvider.TimeZone);
        if (_making != null || wanted == _madeFor)
            return;
        _madeFor = wanted;
        SearchItem.ForgetSharedTexts();
        AddCatalogues();
        _searchItemCache.GetOrCreateItems(_news?.NewsFeedItems ?? []);
        var harvest = new SearchHarvest(_searchItemCache.Items);
        harvest.Begin();
        _making = (harvest, Task.Run(() =>
        {
            harvest.Finish();
            Dispatcher.Add(() => Take(harvest));
        }));
        Dispatcher.Instance?.Run(TellFrames());

        IEnumerator TellFrames()
        {
            while (_making?.Harvest == harvest)
            {
                yield return Wait.EndOfFrame;
                harvest.EndFrame();
            }
        }
    }

    /// <summary>Only the days of events are others elsewhere, and the nights of showers.</summary>
    public void FollowPlace()
    {
        if (_making != null || _madeFor is not var (language, isSouth, zone)
            || (language, isSouth) != (Localization.ActiveLanguage, IsSouth) || Equals(zone, LocationProvider.TimeZone))
            return;
        _madeFor = (language, isSouth, LocationProvider.TimeZone);
        _searchItemCache.GetOrCreateItems(_calendar?.GetEvents() ?? []);
        _isRenewed = true;
    }

    /// <summary>Lets the next waiting items join the search.</summary>
    /// <returns>True when the last one has.</returns>
    public bool UpdateIndex(int maxItemsCount)
    {
        var done = 0;
        for (; done < maxItemsCount && _waitingIndex.TryDequeue(out var item); done++)
        {
            _waiting.Remove(item);
            AddToIndex(item);
        }
        var isRenewed = _isRenewed && maxItemsCount > 0;
        if (isRenewed)
            _isRenewed = false;
        return (done > 0 && _waitingIndex.Count == 0) || isRenewed;
    }

    public bool UpdateIndex() => UpdateIndex(int.MaxValue);

    public override void AddToSearchableItems(SearchItem item) => SearchEngine.Instance.AddItem(item);

    private IEnumerator MakeItemsSoon()
    {
        yield return Wait.RealSeconds(0.3f);
        CreateInitialSearchItems();
    }

    private void Take(SearchHarvest harvest)
    {
        if (_making?.Harvest != harvest)
            return;
        _making = null;
        _searchItemCache.Take(harvest.Items);
        SearchEngine.Instance.AddItems(harvest.Table!);
        _isRenewed = true;
    }

    /// <summary>One that can't be read costs only itself.</summary>
    private void AddToIndex(SearchItem item)
    {
        try
        {
            item.Initialize();
            AddToSearchableItems(item);
        }
        catch (Exception e)
        {
            Log.Error($"Search: {item.DisplayName} can't be found: {e}");
        }
    }

    private void AddItemForSearch(SearchItem item)
    {
        if (_waiting.Add(item))
            _waitingIndex.Enqueue(item);
    }

    private void ObjectsUpdated(SkyObjectType type, IEnumerable<SkyObject>? objects)
    {
        if (objects != null)
            _searchItemCache.Renew(objects.Where(static one => one is not SolarObject { Type: SkyObjectType.Planet, IsSelectable: false }));
    }

    // A list of elements may bring some that the catalogue doesn't have.
    private void SatellitesLoaded(Category category) => _searchItemCache.GetOrCreateItems(Objects.SkyObjects(SkyObjectType.Satellite));

    private void EventsLoaded(ICalendarDataProvider provider, bool success, bool notModified)
    {
        if (!success || notModified)
            return;
        _searchItemCache.GetOrCreateItems(provider.GetEvents());
        _isRenewed = true;
    }

    private void NewsLoaded(IReadOnlyList<string> changedNews)
    {
        _searchItemCache.GetOrCreateItems(_news?.NewsFeedItems ?? []);
        _isRenewed = true;
    }

    private void LoadEvergreenNews()
    {
        _evergreenNewsIds.Clear();
        foreach (var article in FeaturedSearchProvider.EvergreenNews)
            _evergreenNewsIds.Add(article.ID);
        _searchItemCache.GetOrCreateItems(FeaturedSearchProvider.EvergreenNews);
    }
}
