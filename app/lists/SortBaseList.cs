using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro;

/// <summary>Objects and events as rows that can be sorted by kind, name, time and brightness.</summary>
/// <remarks>Call <see cref="Init"/> once, set the handlers, then <see cref="SetState"/> whenever the content or its moment has changed.</remarks>
public abstract partial class SortBaseList : ListControl
{
    private static readonly SortingType[] _tabs = [SortingType.Type, SortingType.Alphabetical, SortingType.Date, SortingType.Magnitude];

    private readonly RowsClock _clock = new();

    private bool _init;
    private Routine? _sorting;
    private List<SearchItem> _rows = [];
    private IViewState? _viewState;

    // From the template.
    public AnimatedTabControl? SortingTab { get; set; }
    public Template? ObjectCellTemplate { get; set; }
    public Template? EventCellTemplate { get; set; }
    public Template? SectionHeaderTemplate { get; set; }

    public ObjectTimeClickedHandler? ObjectTimeClicked { get; set; }
    public ObjectTimeClickedHandler? ObjectTimeLongPressed { get; set; }
    public ObjectSelectedHandler? ObjectViewInSkyClicked { get; set; }
    public ObjectSelectedHandler? ObjectItemSelected { get; set; }
    public EventTimeClickedHandler? EventTimeClicked { get; set; }
    public EventTimeClickedHandler? EventTimeLongPressed { get; set; }
    public EventSelectedHandler? EventViewInSkyClicked { get; set; }
    public EventSelectedHandler? EventItemSelected { get; set; }

    /// <summary>After every sorting.</summary>
    public Action? ItemsSortingCompleted { get; set; }

    /// <summary>The order that was asked for is still to come.</summary>
    public bool IsSorting => _sorting != null;

    public virtual string EventCommentColorTag => "StarObjectCommentColor";
    public virtual string EventComment => Localization.Localize("TAB_EVENTS");

    protected IObjects? Objects { get; private set; }
    protected INavigator? Navigator { get; private set; }
    protected ListSortingProvider? ListSortingProvider { get; private set; }

    /// <summary>The one that the rows are in.</summary>
    protected SortingType SortingType { get; private set; }

    /// <summary>The moment that the panel shows: what the rows tell holds for it, and their order.</summary>
    protected SkyParams CurrentParam { get; set; }

    /// <summary>The moment from which days are named.</summary>
    protected SkyParams NowParam { get; private set; }
    protected IFavoritesProvider? FavoritesProvider { get; private set; }
    protected ISkyObjectsInfoProvider? SkyObjectsInfoProvider { get; private set; }
    protected DataFormatter? DataFormatter { get; private set; }
    protected SearchItemCache? SearchItemCache { get; private set; }
    protected INavigationPanel? ParentPanel { get; private set; }

    /// <summary>As they were given: what is equal in an order stands like this, whichever order was shown before.</summary>
    protected List<SearchItem> Items { get; } = [];

    /// <summary>Else somebody fills it anew when its rows aren't true any more.</summary>
    protected virtual bool FollowsClock => true;
    protected NavigationSource FavoriteNavigationSourse { get; set; } = NavigationSource.Item;

    /// <summary>"0" by kind, "1" by name, "2" by date, "3" by magnitude: as it is kept in the panel's state.</summary>
    public abstract string GetSortingTab();

    public static SortingType GetSortingType(string? name) => ListOrder.Named(name, SortingType.Type);

    /// <param name="panel">Holds the list.</param>
    public virtual void Init(INavigationPanel? panel)
    {
        if (_init)
            return;
        ParentPanel = panel;
        Navigator = ServiceInitializer.Instance<ISkyCore>()?.Navigator;
        Objects = ServiceInitializer.Instance<IObjects>();
        SkyObjectsInfoProvider = ServiceInitializer.Instance<ISkyObjectsInfoProvider>();
        FavoritesProvider = ServiceInitializer.Instance<IFavoritesProvider>();
        if (Navigator == null || Objects == null || SkyObjectsInfoProvider == null)
        {
            Log.Error($"{GetType().Name}: the sky isn't there yet");
            return;
        }

        // Shared with the search, once there is one.
        SearchItemCache = ServiceInitializer.Instance<SearchItemCache>() ?? new();
        DataFormatter = new DataFormatter(SkyObjectsInfoProvider);
        ListSortingProvider = new ListSortingProvider(Objects, Navigator, DataFormatter, SkyObjectsInfoProvider);
        SortingTab?.OnElementSelected = SortingClick;
        SortingTab?.Init(Array.ConvertAll(ListSortingProvider.GetTags(_tabs), tag => Localization.Localize(tag)));
        Styles.Instance.OnModeChanged += OnStylesModeChanged;
        _init = true;
    }

    /// <param name="state">For lists that take their tab and moment from it.</param>
    public virtual void SetState(IPanelState? state, SkyParams nowParam, IList<SkyObject?>? skyObjects, IList<CalendarEvent>? events)
    {
        if (!_init)
            return;
        (NowParam, _viewState) = (nowParam, state as IViewState);
        _clock.Start(nowParam);
        Items.Clear();
        foreach (var one in skyObjects ?? [])
            if (one != null && GetSearchItem(one) is { } item)
                Items.Add(item);
        foreach (var one in events ?? [])
            if (GetSearchItem(one) is { } item)
                Items.Add(item);
        // Rows that stand already stay until the new ones have their order.
        if (_rows.Count == 0)
            _rows = [.. Items];
        SortingClick(GetSortingTab());
        SortingTab?.SelectElement(GetSortingTab(), false);
    }

    public virtual SearchItem? GetSearchItem(SkyObject skyObject) => SearchItemCache!.GetOrCreateItem(skyObject);

    /// <summary>The hours of an object above the horizon are made for this list: nobody finds them elsewhere.</summary>
    public virtual SearchItem? GetSearchItem(CalendarEvent calendarEvent) => calendarEvent.Type == CalendarEventType.AboveHorizon
        ? new EventSearchItem(calendarEvent, DataFormatter!, SkyObjectsInfoProvider!, true, true, false) : SearchItemCache!.GetOrCreateItem(calendarEvent);

    public void SortingClick(TabControl who, Button sender) => SortingClick(sender.SceneObject.Name);

    public virtual void SortingClick(string senderName) => Sort(senderName);

    public virtual void Sort(string sortingType) => Sort(sortingType, keepsPlace: false);

    protected void Sort(string sortingType, bool keepsPlace)
    {
        Stop(_sorting);
        _sorting = null;
        var type = GetSortingType(sortingType);
        var order = new ListOrder(ListSortingProvider!, [.. Items], type, CurrentParam, MagnitudeParam);
        if (order.SortAtOnce() is { } sorted)
            Take(sorted, type, keepsPlace);
        else if (IsRunning)
            // Until then the list keeps its order.
            _sorting = Run(order.SortLater(later => Take(later, type, keepsPlace)));
        else
            Take(order.SortAll(), type, keepsPlace);
    }

    /// <summary>The moment at which the magnitude of an item counts.</summary>
    protected virtual SkyParams MagnitudeParam(SearchItem item) => CurrentParam;

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (FollowsClock)
            FollowClock();
    }

    protected override void Ended()
    {
        base.Ended();
        if (_init)
            Styles.Instance.OnModeChanged -= OnStylesModeChanged;
    }

    private void OnStylesModeChanged() => ResetContent();

    /// <summary>What is left open tells what it would if it were opened now.</summary>
    private void FollowClock()
    {
        if (!_init || _viewState == null || _sorting != null || ServiceInitializer.Instance<ISkyCore>() is not { } sky
            || sky.SkyParamsProvider().Now is var now && !_clock.IsOver(now, this))
            return;
        NowParam = now;
        CurrentParam = _viewState.CurrentParams;
        _clock.Start(now);
        foreach (var item in Items)
            if (item is EventSearchItem { CalendarEvent: var e })
                GetSearchItem(e.DatedHere());
        Sort(GetSortingTab(), keepsPlace: true);
    }

    private void Take(List<SearchItem> sorted, SortingType type, bool keepsPlace)
    {
        _sorting = null;
        var place = ScrollPosition;
        ClearSections();
        (SortingType, _rows) = (type, sorted);
        if (type == SortingType.Type)
            FillSections(sorted);
        ResetContent();
        if (keepsPlace)
            ScrollToPos(place, animated: false, discrete: false);
        else
            ScrollToItem(0, 0, animated: false);
        ItemsSortingCompleted?.Invoke();
    }
}
