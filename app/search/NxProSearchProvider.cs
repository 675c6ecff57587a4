using Ostrel.NoctovaPro.Search;
using Ostrel.Service.Media;
using Ostrel.Service.NewsFeed;
using Ostrel.Sky;
using Ostrel.Sky.Calendar;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro;

/// <summary>Fills the search with objects, events and articles, and keeps it up to date.</summary>
/// <remarks>Made as soon as the sky stands, so that all can be found before somebody opens the search.</remarks>
public sealed partial class NxProSearchProvider : SearchProvider, IDisposable
{
    public const string FIND_ON_SERVER = "SEARCH_FIND_ON_SERVER";
    public const string NO_MORE_ITEMS = "SEARCH_NO_MORE_ITEMS";
    public const string NOTHING_FOUND = "SEARCH_NOTHING_FOUND";
    public const string TONIGHT = "MAIN_BAR_TONIGHT";
    public const string FEATURED_HEADER = "SEARCH_FEATURED";
    public const string RECENT_HEADER = "SEARCH_RECENT";

    /// <summary>Items that join the search in one frame.</summary>
    public const int MAX_INDEX_COUNT = 40;

    private readonly ISkyCore _sky = ServiceInitializer.Instance<ISkyCore>()!;
    private readonly ISkyObjectsInfoProvider _names = ServiceInitializer.Instance<ISkyObjectsInfoProvider>()!;
    private readonly ICalendarDataProvider? _calendar = ServiceInitializer.Instance<ICalendarDataProvider>();
    private readonly INewsFeedProvider? _news = ServiceInitializer.Instance<INewsFeedProvider>();
    private readonly SearchItemCache _searchItemCache = ServiceInitializer.Instance<SearchItemCache>()!;

    // Leads to the screen that tells it.
    private readonly RowItem _tonight = CreateFakeSearchItem(TONIGHT);

    public NxProSearchProvider()
        : this(ServiceInitializer.Instance<IFeaturedSearchProvider>()!, ServiceInitializer.Instance<IRecentItemsProvider>()!) { }

    public NxProSearchProvider(IFeaturedSearchProvider featuredSearchProvider, IRecentItemsProvider recentItemsProvider)
    {
        (FeaturedSearchProvider, RecentItemsProvider) = (featuredSearchProvider, recentItemsProvider);
        DataFormatter = new DataFormatter(_names);
        ListSortingProvider = new(Objects, Navigator, DataFormatter, _names);
        AddCatalogues();

        SearchResults = new NxProResultSearchTab(this)
        {
            ExternalSearchSource = new ProxySearchSource(ExternalSources().ToDictionary(static source => source, static _ => false)),
            FindMoreItem = CreateFakeSearchItem(FIND_ON_SERVER),
            NoMoreItem = CreateFakeSearchItem(NO_MORE_ITEMS),
        };
        Tabs.Add(new NxProMainSearchTab(this));
        foreach (var tab in Tabs)
            tab.Load();

        _searchItemCache.AddItemForSearch = AddItemForSearch;
        Objects.ObjectsUpdated += ObjectsUpdated;
        Objects.SatellitesLoader?.CategoryUpdated += SatellitesLoaded;
        _calendar?.CalendarDataUpdated += EventsLoaded;
        _news?.NewsFeedItemsUpdated += NewsLoaded;
        featuredSearchProvider.EvergreenNewsChanged += LoadEvergreenNews;
        LoadEvergreenNews();

        // The panel asks for them too, but people shouldn't have to wait then. The first pictures of the sky come before them.
        if (Engine.IsWatched)
            _soon = Dispatcher.Instance?.Run(MakeItemsSoon());
    }

    // What the rows lead to; set by the panel.
    public ObjectTimeClickedHandler? ObjectTimeClicked { get; set; }
    public ObjectTimeClickedHandler? ObjectTimeLongPressed { get; set; }
    public ObjectSelectedHandler? ObjectSelected { get; set; }
    public ObjectSelectedHandler? ObjectFrameClicked { get; set; }
    public EventTimeClickedHandler? EventTimeClicked { get; set; }
    public EventTimeClickedHandler? EventTimeLongPressed { get; set; }
    public EventSelectedHandler? EventSelected { get; set; }
    public EventSelectedHandler? EventFrameClicked { get; set; }
    public NewsSelectedHandler? NewsSelected { get; set; }
    public Action? TonightSelected { get; set; }

    public IObjects Objects { get; } = ServiceInitializer.Instance<IObjects>()!;
    public INavigator Navigator => _sky.Navigator;
    public ILocationProvider LocationProvider => _sky.LocationProvider;
    public SkyParamsProvider SkyParamsProvider => _sky.SkyParamsProvider();
    public DataFormatter DataFormatter { get; }
    public IFeaturedSearchProvider FeaturedSearchProvider { get; }
    public IRecentItemsProvider RecentItemsProvider { get; }
    public IMediaDataProvider? MediaDataProvider { get; } = ServiceInitializer.Instance<IMediaDataProvider>();
    public ListSortingProvider ListSortingProvider { get; }
    public NxProMainSearchTab? MainTab => Tabs is [NxProMainSearchTab main, ..] ? main : null;
    public NxProResultSearchTab ResultsTab => (NxProResultSearchTab)SearchResults;

    public void Dispose()
    {
        Objects.ObjectsUpdated -= ObjectsUpdated;
        Objects.SatellitesLoader?.CategoryUpdated -= SatellitesLoaded;
        _calendar?.CalendarDataUpdated -= EventsLoaded;
        _news?.NewsFeedItemsUpdated -= NewsLoaded;
        FeaturedSearchProvider.EvergreenNewsChanged -= LoadEvergreenNews;
        Dispatcher.Instance?.Stop(_soon);
        MainTab?.Dispose();
        _searchItemCache.AddItemForSearch = null;
        if (_making is not var (harvest, task))
            return;

        // It asks services that are about to end.
        harvest.Cancel();
        task.Wait();
        _making = null;
    }

    public void OnFindMoreItemClicked() => SearchResults.FindMore();

    /// <summary>How else people write a catalogue's name; null when there is nothing.</summary>
    public static IReadOnlyList<string>? AlternativeCatalogShortNames(string cat)
    {
        var key = $"catalog_{cat}_alt";
        return Localization.Localize(key, "astroterms") is { Length: > 0 } text && text != key ? text.Split(',') : null;
    }

    private void AddCatalogues()
    {
        foreach (var type in (ReadOnlySpan<SkyObjectType>)[SkyObjectType.Star, SkyObjectType.DeepSpace])
            foreach (var name in _names.GetCatalogShortNames(type) ?? [])
                SearchEngine.Instance.AddCatalogue(name, AlternativeCatalogShortNames(name));
    }

    private static IEnumerable<IExternalSearchSource> ExternalSources() =>
        [new ServerSkyObjectsSearchSource(), new StarsSearchSource(), new SatellitesSearchSource()];

    private static RowItem CreateFakeSearchItem(string name) => new(name);

    /// <summary>A row that stands for no thing.</summary>
    private sealed class RowItem : SearchItem
    {
        public RowItem(string name) => (this.Name, Initialized) = (name, true);
    }
}
