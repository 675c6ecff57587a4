using System.Collections;
using System.Text.Json.Nodes;
using Ostrel.NoctovaPro.Formatters;
using Ostrel.NoctovaPro.Initializers;
using Ostrel.Service;
using Ostrel.Service.Core;
using Ostrel.Service.Core.GraphQL;
using Ostrel.Service.NewsFeed;
using Ostrel.Sky;
using Ostrel.Sky.Calendar;
using Ostrel.Sky.SkyCalculator;
using static Ostrel.NoctovaPro.Search.SearchQueryDetails;

namespace Ostrel.NoctovaPro.Search;

/// <summary>Asks the server each day what the empty search shall offer. Without it the last answer counts, or the one that was shipped.</summary>
/// <remarks>Belongs to the main thread.</remarks>
public sealed class FeaturedSearchProvider : IFeaturedSearchProvider, IDisposable
{
    private const string EventType = "Event", NewsType = "News";

    // The clock stays in a month for so long before that one counts.
    private const float SecondsOfRest = 0.3f;

    private static readonly string[] _fields = [PopularSearchQueries, FeaturedNodes, VisibleTonightSkyObjects, SearchQueryDetails.EvergreenNews];

    private readonly IBaseServiceStates? _states = ServiceInitializer.Instance<IBaseServiceStates>();
    private readonly IUpdateManager? _updates = ServiceInitializer.Instance<IUpdateManager>();
    private readonly INewsFeedProvider? _newsFeedProvider = ServiceInitializer.Instance<INewsFeedProvider>();
    private readonly ICalendarDataProvider? _calendarDataProvider = ServiceInitializer.Instance<ICalendarDataProvider>();
    private readonly IServerObjectsProvider? _serverObjectsProvider = ServiceInitializer.Instance<IServerObjectsProvider>();
    private readonly SearchItemCache _searchItemCache = ServiceInitializer.Instance<SearchItemCache>()!;
    private readonly IObjects _objects = ServiceInitializer.Instance<IObjects>()!;
    private readonly ITimeProvider? _clock = ServiceInitializer.Instance<ISkyCore>()?.TimeProvider;
    private (string TypeName, string Id)[]? _featuredIds;
    private string[]? _evergreenIds;
    private string _month = "";
    private bool _isFollowing, _isDisposed;

    public FeaturedSearchProvider()
    {
        _newsFeedProvider?.NewsFeedItemsUpdated += NewsLoaded;
        _calendarDataProvider?.CalendarDataUpdated += EventsLoaded;
        _updates?.DayPassed += DayPassed;
        _clock?.DayChanged += FollowSky;

        // Nobody has to wait for a network.
        ApplyStored();
        if (_states != null)
            RequestFeaturedItems(_states);
    }

    public event FeaturedItemsChangedHandler? FeaturedItemsChanged;
    public event PopularTagsChangedHandler? PopularTagsChanged;
    public event AdditionalObjectsVTChangedHandler? AdditionalObjectsVTChanged;
    public event EvergreenNewsChangedHandler? EvergreenNewsChanged;

    public string[] PopularTags { get; private set; } = [];
    public SearchItem[] FeaturedItems { get; private set; } = [];
    public CalendarEventObject[] AdditionalObjectsVT { get; private set; } = [];
    public NewsFeedItem[] EvergreenNews { get; private set; } = [];

    public void RequestFeaturedItems(IBaseServiceStates states)
    {
        var variables = new JsonObject { ["langCode"] = states.Language };
        if (states is IServiceStates more)
            variables["appTags"] = QueryRequestHelper.InstalledApps(more);
        QueryPool.Post(new QueryRequest(FeaturedItemsTag, FeaturedItemsRequest, OnAnswer) { Tags = _fields }, variables, states);
    }

    public void Dispose()
    {
        _newsFeedProvider?.NewsFeedItemsUpdated -= NewsLoaded;
        _calendarDataProvider?.CalendarDataUpdated -= EventsLoaded;
        _updates?.DayPassed -= DayPassed;
        _clock?.DayChanged -= FollowSky;
        _isDisposed = true;
    }

    internal void OnAnswer(string? tag, QueryRequest.Status status, JsonNode? json)
    {
        Log.Info("FeaturedSearchProvider: request status " + status);
        if (status != QueryRequest.Status.Complete || tag == null)
        {
            ApplyStored();
            return;
        }
        FeaturedSearchParser.SaveFile(tag, json);
        Apply(tag, FeaturedSearchParser.IsOfSky(tag) ? json : FeaturedSearchParser.LoadFile(tag));
    }

    /// <summary>What is worth seeing in one month isn't in the next. While time flies nobody asks, and each month would cost a file.</summary>
    private void FollowSky(double startOfDay)
    {
        if (_isFollowing)
            return;
        _isFollowing = true;
        Dispatcher.Add(Follow());

        IEnumerator Follow()
        {
            for (var seen = ""; seen != FeaturedSearchParser.Month;)
            {
                seen = FeaturedSearchParser.Month;
                yield return Wait.Seconds(SecondsOfRest);
            }

            _isFollowing = false;
            if (!_isDisposed && FeaturedSearchParser.Month != _month)
                ApplyStored();
        }
    }

    private void ApplyStored()
    {
        _month = FeaturedSearchParser.Month;
        foreach (var field in _fields)
            Apply(field, FeaturedSearchParser.LoadFile(field));
    }

    private void Apply(string field, JsonNode? json)
    {
        switch (field)
        {
            case PopularSearchQueries when json != null && FeaturedSearchParser.ParsePopularTag(json) is var tags && !tags.AsSpan().SequenceEqual(PopularTags):
                PopularTags = tags;
                PopularTagsChanged?.Invoke(tags);
                break;
            case FeaturedNodes:
                _featuredIds = FeaturedSearchParser.ParseFeaturedIds(json) ?? _featuredIds;
                RequestObjects();
                ResolveFeatured();
                break;
            case VisibleTonightSkyObjects when json != null && FeaturedSearchParser.ParseVTObjects(json) is var objects
                && !objects.AsSpan().SequenceEqual(AdditionalObjectsVT):
                AdditionalObjectsVT = objects;
                AdditionalObjectsVTChanged?.Invoke();
                break;
            case SearchQueryDetails.EvergreenNews when json != null:
                _evergreenIds = FeaturedSearchParser.ParseEvergreenIds(json) ?? _evergreenIds;
                ResolveEvergreen();
                break;
        }
    }

    /// <summary>Also without anything to ask for: the others wait for it.</summary>
    private void RequestObjects()
    {
        List<(SkyObjectType, int)> missing =
            [.. (_featuredIds ?? []).Select(KeyOf).Where(key => key.Type != Sky.SkyObjectType.None && _objects.SkyObject(key.Type, key.Id) == null)];
        _serverObjectsProvider?.RequestObjects(ServerObjectsProviderInitializer.FeaturedObjectsTag, new(missing, _ => ResolveFeatured()));
    }

    private static (SkyObjectType Type, int Id) KeyOf((string TypeName, string Id) node) =>
        SearchQueryDetails.SkyObjectType(node.TypeName) is not Sky.SkyObjectType.None and var type
            && SkyObjectConverter.GetSkyObjectId(node.Id, out var id) ? (type, id) : default;

    /// <summary>Shows what can be found by now, in the server's order.</summary>
    private void ResolveFeatured()
    {
        SearchItem[] items = [.. (_featuredIds ?? []).Select(Find).OfType<SearchItem>()];
        if (items.AsSpan().SequenceEqual(FeaturedItems))
            return;
        FeaturedItems = items;
        FeaturedItemsChanged?.Invoke();
    }

    private SearchItem? Find((string TypeName, string Id) node)
    {
        switch (node.TypeName)
        {
            case EventType:
                if (_calendarDataProvider?.GetEvent(node.Id) is { } e)
                    return _searchItemCache.GetOrCreateItem(e);
                if (_calendarDataProvider?.GetEvents().Count > 0)
                    Log.Error("FeaturedSearchParser.ParseFeaturedEvents: no event with id = " + node.Id);
                return null;
            case NewsType:
                if (_newsFeedProvider?.NewsFeedItem(node.Id) is { } article)
                    return _searchItemCache.GetOrCreateItem(article);
                if (_newsFeedProvider?.NewsFeedItems?.Count > 0)
                    Log.Error("FeaturedSearchParser.ParseFeaturedNews: no news with id = " + node.Id);
                return null;
            default:
                return KeyOf(node) is { Type: not Sky.SkyObjectType.None } key && _objects.SkyObject(key.Type, key.Id) is { } found
                    ? _searchItemCache.GetOrCreateItem(found) : null;
        }
    }

    private void ResolveEvergreen()
    {
        if (_evergreenIds == null || _newsFeedProvider is not { NewsFeedItems.Count: > 0 } feed)
            return;
        EvergreenNews = [.. _evergreenIds.Select(feed.NewsFeedItem).OfType<NewsFeedItem>()];
        EvergreenNewsChanged?.Invoke();
    }

    private void DayPassed()
    {
        if (_states != null)
            RequestFeaturedItems(_states);
    }

    private void NewsLoaded(IReadOnlyList<string> changedNews)
    {
        ResolveFeatured();
        ResolveEvergreen();
    }

    private void EventsLoaded(ICalendarDataProvider provider, bool success, bool notModified)
    {
        if (success && !notModified)
            ResolveFeatured();
    }
}
