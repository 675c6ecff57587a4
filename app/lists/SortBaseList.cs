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
    public AnimatedTabControl? _sortingTab { get; set; }
    public Template? _objectCellTemplate { get; set; }
    public Template? _eventCellTemplate { get; set; }
    public Template? _sectionHeaderTemplate { get; set; }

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

    protected IObjects? _objects { get; private set; }
    protected INavigator? _navigator { get; private set; }
    protected ListSortingProvider? _listSortingProvider { get; private set; }

    /// <summary>The one that the rows are in.</summary>
    protected SortingType _sortingType { get; private set; }

    /// <summary>The moment that the panel shows: what the rows tell holds for it, and their order.</summary>
    protected SkyParams _currentParam { get; set; }

    /// <summary>The moment from which days are named.</summary>
    protected SkyParams _nowParam { get; private set; }
    protected IFavoritesProvider? _favoritesProvider { get; private set; }
    protected ISkyObjectsInfoProvider? _skyObjectsInfoProvider { get; private set; }
    protected DataFormatter? _dataFormatter { get; private set; }
    protected SearchItemCache? _searchItemCache { get; private set; }
    protected INavigationPanel? _parentPanel { get; private set; }

    /// <summary>As they were given: what is equal in an order stands like this, whichever order was shown before.</summary>
    protected List<SearchItem> _items { get; } = [];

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
        _parentPanel = panel;
        _navigator = ServiceInitializer.Instance<ISkyCore>()?.Navigator;
        _objects = ServiceInitializer.Instance<IObjects>();
        _skyObjectsInfoProvider = ServiceInitializer.Instance<ISkyObjectsInfoProvider>();
        _favoritesProvider = ServiceInitializer.Instance<IFavoritesProvider>();
        if (_navigator == null || _objects == null || _skyObjectsInfoProvider == null)
        {
            Log.Error($"{GetType().Name}: the sky isn't there yet");
            return;
        }

        // Shared with the search, once there is one.
        _searchItemCache = ServiceInitializer.Instance<SearchItemCache>() ?? new();
        _dataFormatter = new DataFormatter(_skyObjectsInfoProvider);
        _listSortingProvider = new ListSortingProvider(_objects, _navigator, _dataFormatter, _skyObjectsInfoProvider);
        _sortingTab?.OnElementSelected = SortingClick;
        _sortingTab?.Init(Array.ConvertAll(_listSortingProvider.GetTags(_tabs), tag => Localization.Localize(tag)));
        Styles.Instance.OnModeChanged += OnStylesModeChanged;
        _init = true;
    }

    /// <param name="state">For lists that take their tab and moment from it.</param>
    public virtual void SetState(IPanelState? state, SkyParams nowParam, IList<SkyObject?>? skyObjects, IList<CalendarEvent>? events)
    {
        if (!_init)
            return;
        (_nowParam, _viewState) = (nowParam, state as IViewState);
        _clock.Start(nowParam);
        _items.Clear();
        foreach (var one in skyObjects ?? [])
            if (one != null && GetSearchItem(one) is { } item)
                _items.Add(item);
        foreach (var one in events ?? [])
            if (GetSearchItem(one) is { } item)
                _items.Add(item);
        // Rows that stand already stay until the new ones have their order.
        if (_rows.Count == 0)
            _rows = [.. _items];
        SortingClick(GetSortingTab());
        _sortingTab?.SelectElement(GetSortingTab(), false);
    }

    public virtual SearchItem? GetSearchItem(SkyObject skyObject) => _searchItemCache!.GetOrCreateItem(skyObject);

    /// <summary>The hours of an object above the horizon are made for this list: nobody finds them elsewhere.</summary>
    public virtual SearchItem? GetSearchItem(CalendarEvent calendarEvent) => calendarEvent.Type == CalendarEventType.AboveHorizon
        ? new EventSearchItem(calendarEvent, _dataFormatter!, _skyObjectsInfoProvider!, true, true, false) : _searchItemCache!.GetOrCreateItem(calendarEvent);

    public void SortingClick(TabControl who, Button sender) => SortingClick(sender.SceneObject.Name);

    public virtual void SortingClick(string senderName) => Sort(senderName);

    public virtual void Sort(string sortingType) => Sort(sortingType, keepsPlace: false);

    protected void Sort(string sortingType, bool keepsPlace)
    {
        Stop(_sorting);
        _sorting = null;
        var type = GetSortingType(sortingType);
        var order = new ListOrder(_listSortingProvider!, [.. _items], type, _currentParam, MagnitudeParam);
        if (order.SortAtOnce() is { } sorted)
            Take(sorted, type, keepsPlace);
        else if (IsRunning)
            // Until then the list keeps its order.
            _sorting = Run(order.SortLater(later => Take(later, type, keepsPlace)));
        else
            Take(order.SortAll(), type, keepsPlace);
    }

    /// <summary>The moment at which the magnitude of an item counts.</summary>
    protected virtual SkyParams MagnitudeParam(SearchItem item) => _currentParam;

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
        _nowParam = now;
        _currentParam = _viewState.CurrentParams;
        _clock.Start(now);
        foreach (var item in _items)
            if (item is EventSearchItem { CalendarEvent: var e })
                GetSearchItem(e.DatedHere());
        Sort(GetSortingTab(), keepsPlace: true);
    }

    private void Take(List<SearchItem> sorted, SortingType type, bool keepsPlace)
    {
        _sorting = null;
        var place = scrollPosition;
        ClearSections();
        (_sortingType, _rows) = (type, sorted);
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
