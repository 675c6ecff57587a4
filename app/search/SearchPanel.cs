using Ostrel.NoctovaPro.Notifications;
using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro;

/// <summary>Finds objects and events by what one types. What is opened from here stands on top of the recent things.</summary>
public sealed class SearchPanel : BaseItemListPanel
{
    private NavigationManager? _navigation;
    private NxProSearchProvider? _searchProvider;
    private SearchPanelState? _searchPanelState;
    private bool _didOpen;

    /// <summary>From the template.</summary>
    public SearchTabControl? SearchTabMain { get; set; }

    public override string PanelTag => "search";

    /// <summary>Its rows tell of the moment that it shows, which may be another than when the panel was opened.</summary>
    private static ISkyCore Sky => ServiceInitializer.Require<ISkyCore>();

    /// <summary>On top of the navigation, or opened by itself.</summary>
    private bool IsShown => _didOpen || IsOpened;

    public override void SetStateSource(NavigationSource source) => _searchPanelState?.Source = source;
    public override (SkyParams, bool) GetStateParams() => (Sky.SkyParamsProvider().Current, Sky.TimeProvider.Now);
    public override (ITimeProvider, double) GetStateTimeProvider() => (Sky.TimeProvider, Sky.TimeProvider.Jd);

    /// <summary>Puts the keyboard focus into the field.</summary>
    public void TurnOnKeyboard() => SearchTabMain?.TurnOnKeyboard();

    public override void SetState(IPanelState panelState, Action ready)
    {
        _searchPanelState = panelState as SearchPanelState;
        Init();
        ready();
    }

    public override void Init()
    {
        if (_searchPanelState is not { } state)
            return;
        _searchProvider ??= WireProvider();
        state.Init(TimeProvider!, Sky.LocationProvider);
        _searchProvider.FollowPlace();
        SearchTabMain?.Init(_searchProvider, this);
        SearchTabMain?.SetState(state);
    }

    public override void OnObjectTimeClicked(SkyObject obj, SkyParams param, NotificationType type)
    {
        AddRecent(obj);
        base.OnObjectTimeClicked(obj, param, type);
    }

    public override void OnObjectViewInSkyClicked(SkyObject skyObject)
    {
        AddRecent(skyObject);

        // A row for the night tells from when on it is seen: by day the target leads there.
        if (SearchTabMain?.SearchList is { IsInSearch: true } && _searchProvider is { AskedNight: { IsOfMoment: false } night } provider
            && night.HoursOf(skyObject) is { Low: > 0 } hours && provider.SkyParamsProvider.Current is var shown && !(hours.Low <= shown.Jd && shown.Jd <= hours.High))
            base.OnObjectTimeClicked(skyObject, new(hours.Low, shown), NotificationType.VisibleTonightVisibilityStart);
        else
            base.OnObjectViewInSkyClicked(skyObject);
    }

    public override void OnObjectItemSelected(SkyObject skyObject)
    {
        AddRecent(skyObject);
        base.OnObjectItemSelected(skyObject);
    }

    public override void OnEventTimeClicked(CalendarEvent e, SkyParams param)
    {
        AddRecent(e);
        base.OnEventTimeClicked(e, param);
    }

    public override void OnEventViewInSkyClicked(CalendarEvent e)
    {
        AddRecent(e);
        base.OnEventViewInSkyClicked(e);
    }

    public override void OnEventItemSelected(CalendarEvent e)
    {
        AddRecent(e);
        base.OnEventItemSelected(e);
    }

    protected override (SkyParams Params, bool IsNow) MomentOf(SkyObject skyObject) =>
        SearchTabMain?.SearchList is { IsInSearch: true } && _searchProvider?.MomentOf(skyObject) is { } jd
            ? (new(jd, Sky.SkyParamsProvider().Current), false) : base.MomentOf(skyObject);

    protected override void OnCreate()
    {
        base.OnCreate();
        SearchTabMain?.MayTakeKeys = () => IsShown && !IsMinimized && _navigation is { IsTransitInProgress: false }
            && (IsOpened || ReferenceEquals(_navigation.TopPanel, this)) && ServiceInitializer.Instance<IReminderAlertController>()?.IsAnyOpened != true;
        if ((_navigation = ServiceInitializer.Instance<NavigationManager>()) is not { } navigation)
            return;
        navigation.MinimizationStarted += OnMinimizationStarted;
        navigation.MinimizationFinished += OnMinimizationFinished;
        navigation.MaximizationFinished += OnMaximizationFinished;
        navigation.OpenStarted += OnOpenStarted;
        navigation.OpenFinished += OnCameOnTop;
        navigation.BackStarted += OnOpenStarted;
        navigation.BackFinished += OnCameOnTop;
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (!IsShown || _searchProvider is not { } provider)
            return;
        provider.CreateInitialSearchItems();
        if (provider.UpdateIndex(NxProSearchProvider.MAX_INDEX_COUNT))
            SearchTabMain?.UpdateResults();
    }

    protected override void OnDisable()
    {
        _didOpen = false;
        SearchTabMain?.EnableEditText(false);
        base.OnDisable();
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        if (_searchProvider is { } provider)
            Unwire(provider);
        if (!_navigation.IsAlive() || _navigation is not { } navigation)
            return;
        navigation.MinimizationStarted -= OnMinimizationStarted;
        navigation.MinimizationFinished -= OnMinimizationFinished;
        navigation.MaximizationFinished -= OnMaximizationFinished;
        navigation.OpenStarted -= OnOpenStarted;
        navigation.OpenFinished -= OnCameOnTop;
        navigation.BackStarted -= OnOpenStarted;
        navigation.BackFinished -= OnCameOnTop;
    }

    private NxProSearchProvider WireProvider()
    {
        var provider = ServiceInitializer.Require<NxProSearchProvider>();
        (provider.ObjectTimeClicked, provider.ObjectTimeLongPressed, provider.ObjectSelected, provider.ObjectFrameClicked) =
            (OnObjectTimeClicked, OnObjectTimeLongPressed, OnObjectViewInSkyClicked, OnObjectItemSelected);
        (provider.EventTimeClicked, provider.EventTimeLongPressed, provider.EventSelected, provider.EventFrameClicked) =
            (OnEventTimeClicked, OnEventTimeLongPressed, OnEventViewInSkyClicked, OnEventItemSelected);
        provider.NewsSelected = article =>
        {
            AddRecent(cache => cache.GetOrCreateItem(article));
            _navigation?.Open(new NewsInfoCardState(article, NavigationSource.Item, 0, viewAll: true, isExternalLaunch: false));
        };
        provider.TonightSelected = () =>
            _navigation?.Open(new VisibleTonightViewState(NavigationSource.Item, DirectionSelectionStatus.None, default, default, restoreTime: false));
        return provider;
    }

    /// <summary>The provider outlives the panel, and would keep it. The next one may have taken over already.</summary>
    private void Unwire(NxProSearchProvider provider)
    {
        if (provider.ObjectTimeClicked != OnObjectTimeClicked)
            return;
        (provider.ObjectTimeClicked, provider.ObjectTimeLongPressed, provider.ObjectSelected, provider.ObjectFrameClicked) = (null, null, null, null);
        (provider.EventTimeClicked, provider.EventTimeLongPressed, provider.EventSelected, provider.EventFrameClicked) = (null, null, null, null);
        (provider.NewsSelected, provider.TonightSelected) = (null, null);
    }

    private void OnMinimizationStarted(NavigationManager sender, INavigationPanel panel) => LeaveField(panel);

    private void OnMinimizationFinished(NavigationManager sender, INavigationPanel panel)
    {
        if (ReferenceEquals(panel, this) && _searchPanelState is { } state)
            SearchTabMain?.SetState(state);
    }

    private void OnOpenStarted(NavigationManager sender, INavigationPanel? oldPanel, IPanelState oldState, INavigationPanel? newPanel, IPanelState newState)
    {
        LeaveField(oldPanel);
        if (ReferenceEquals(newPanel, this))
            TypingAhead.Gather(sender, this, (typed, isFinished) =>
            {
                if (typed.Length > 0)
                    SearchTabMain?.Take(typed, isFinished);
            });
    }

    private void OnCameOnTop(NavigationManager sender, INavigationPanel? oldPanel, IPanelState oldState, INavigationPanel? newPanel, IPanelState newState) =>
        ComeBack(newPanel);

    private void OnMaximizationFinished(NavigationManager sender, INavigationPanel panel) => ComeBack(panel);

    private void ComeBack(INavigationPanel? panel)
    {
        if (!ReferenceEquals(panel, this))
            return;
        _didOpen = true;
        SearchTabMain?.SelectWord();
    }

    private void LeaveField(INavigationPanel? panel)
    {
        if (ReferenceEquals(panel, this))
            SearchTabMain?.EnableEditText(false);
    }

    private static void AddRecent(SkyObject skyObject) => AddRecent(cache => cache.GetOrCreateItem(skyObject));
    private static void AddRecent(CalendarEvent calendarEvent) => AddRecent(cache => cache.GetOrCreateItem(calendarEvent));

    private static void AddRecent(Func<SearchItemCache, SearchItem> item) =>
        ServiceInitializer.Require<IRecentItemsProvider>().AddRecent(item(ServiceInitializer.Require<SearchItemCache>()));
}
