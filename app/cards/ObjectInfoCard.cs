using Ostrel.NoctovaPro.Settings;
using Ostrel.Sky;
using TimeProvider = Ostrel.Sky.TimeProvider;

namespace Ostrel.NoctovaPro;

/// <summary>Tells all about one object of the sky: what it is, where it stands, what it is up to next. Its clock is its own.</summary>
/// <remarks>One card serves one state after the other.</remarks>
public sealed partial class ObjectInfoCard : Panel, INavigationPanel
{
    private ObjectInfoProvider? _infoProvider;
    private IFavoritesProvider? _favoritesProvider;
    private NavigationManager? _navigation;
    private ObjectInfoCardState? _state;
    private SkyParams _param;

    // Of the elements that a satellite was shown with.
    private double _epoch;

    // From the template.
    public InfoCardHeader _header { get; set; } = null!;
    public AnimatedTabControl _tabControl { get; set; } = null!;

    /// <summary>In the place of the header's icon.</summary>
    public ObjectPicture _picture { get; set; } = null!;
    public CheckBox _favoritesCheckBox { get; set; } = null!;
    public Control _dinamicControl { get; set; } = null!;

    /// <summary>The card's own clock.</summary>
    public TimeProvider _timeProvider { get; set; } = null!;
    public TimeMachine _timeMachine { get; set; } = null!;
    public Control _timeMachineSpace { get; set; } = null!;
    public ObjectBannerTab _bannerTab { get; set; } = null!;
    public ObjectFiguresTab _figuresTab { get; set; } = null!;
    public ObjectEventsTab _eventsTab { get; set; } = null!;

    // They stand outside the lists when there are two columns.
    public TagList _tagList { get; set; } = null!;
    public AnimatedTabControl _figureTabs { get; set; } = null!;
    public Control _figureTabsContainer { get; set; } = null!;

    public Control RootControl => this;

    /// <summary>The tab of the figures whose content is seen.</summary>
    public string ShownFiguresTab => _figuresTab.Selected;

    public override string PanelTag => "object_info";
    public bool CanBeMinimized => true;
    public bool IsMinimized { get; set; }

    private static bool IsVertical => Device.IsPortrait;

    public void SetState(IPanelState panelState, Action ready)
    {
        _state = panelState as ObjectInfoCardState;
        if (_state != null && ServiceInitializer.Instance<ISkyCore>() is { } sky)
            Init(_state, sky);
        ready();
    }

    /// <summary>Run for each control that has come into another column.</summary>
    public void CustomActivation(Control control)
    {
        if (_state == null)
            return;
        if (control == _timeMachineSpace)
            SelectTab(_state.TabName, false);
        else if (control == _tagList)
            UpdateTagList();
        else if (control == _figureTabsContainer)
            UpdateFigureTabs();
    }

    protected override void UpdateAppearanceProgress(float animationState) { }

    protected override void OnCreate()
    {
        base.OnCreate();
        _favoritesProvider = ServiceInitializer.Instance<IFavoritesProvider>();
        _navigation = ServiceInitializer.Instance<NavigationManager>();
        _navigation?.MinimizationStarted += OnMinimizationStarted;
        _tabControl.Init([Localization.Localize("INFO_CARD_ABOUT"), Localization.Localize("INFO_CARD_FIGURES"), Localization.Localize("INFO_CARD_EVENTS")]);
        Connect();
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (Satellite.Of(_state?.Object) is { } satellite && satellite.EpochJd != _epoch
            && _navigation is { IsTransitInProgress: false } navigation && navigation.TopPanel == this)
            navigation.RenewTopPanel();
    }

    protected override void OnDestroy()
    {
        if (_navigation.IsAlive())
            _navigation!.MinimizationStarted -= OnMinimizationStarted;
        _timeMachine.NotificationSet -= OnNotificationSet;
        _timeMachine.NotificationDisabled -= OnNotificationDisabled;
        _infoProvider?.Dispose();
        base.OnDestroy();
    }

    private void Init(ObjectInfoCardState state, ISkyCore sky)
    {
        _infoProvider?.Dispose();
        _infoProvider = new ObjectInfoProvider(state.Object);
        if (Satellite.Of(state.Object) is { } satellite)
        {
            _epoch = satellite.EpochJd;
            ServiceInitializer.Instance<IObjects>()?.SatellitesLoader?.RequestElements();
        }

        _param = sky.SkyParamsProvider().Now;
        state.Init(_timeProvider, sky.LocationProvider);
        LimitTime(state);
        _timeMachine.Follow(state, state.Object is Satellite or SatelliteGroup ? "minute" : "hour");
        _timeMachine.upBell.SceneObject.Active = _infoProvider.IsInTheSky;
        UIUtils.ChangeStyleRecursively(SceneObject, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
        if (_tabControl.IsElementExists(state.TabName))
            _tabControl.SelectElement(state.TabName, false);

        // Both take no room as long as nobody answers them.
        _favoritesCheckBox.SceneObject.Active = _favoritesProvider != null;
        _favoritesCheckBox.SetOn(_favoritesProvider?.Contains(state.Object) == true);
        _header.timeProvider = state.TimeProvider;
        _header.Init(_infoProvider, state.CurrentParams);
        _picture.Show(state.Object);
        _tagList.ShowFirst(_infoProvider.ConnectedObjectsTitleByMagnitude);
        _figuresTab.InitTabs(_infoProvider, _figureTabs);
        UpdateFigureTabContentMode(false);
        _ = _bannerTab.ScrollToBegin() && _figuresTab.ScrollToBegin() && _eventsTab.ScrollToBegin();
        SelectTab(state.TabName, true);
    }

    /// <summary>Old elements lead nowhere, and limit nothing.</summary>
    private static void LimitTime(ObjectInfoCardState state)
    {
        var clock = state.TimeProvider!;
        if (state.Object.ValidInterval(clock.NowJd) is var (from, to))
            (clock.MinJd, clock.MaxJd) = (from, to);
        else
            clock.ResetMinMaxJd();
    }

    private void SelectTab(string tab, bool forcedLayout)
    {
        if (_state is not { } state || _infoProvider is not { } provider)
            return;
        var chosen = ObjectInfoCardState.GetTabByName(tab);
        state.TabName = tab;
        ServiceInitializer.Instance<IUISettings>()?.LastActiveTabForObjectInfoCard = chosen;
        switch (chosen)
        {
            case ObjectInfoCardTab.Events:
                _eventsTab.Init(state.CurrentParams, provider, this);
                break;
            case ObjectInfoCardTab.Figures:
                _figuresTab.Init(state, state.CurrentParams, provider, state.TimeProvider!);
                break;
            default:
                _bannerTab.Init(provider);
                _timeMachine.Stop();
                break;
        }

        _timeMachineSpace.SceneObject.Active = chosen != ObjectInfoCardTab.Banner;
        _bannerTab.SceneObject.Active = chosen == ObjectInfoCardTab.Banner;
        _figuresTab.SceneObject.Active = chosen == ObjectInfoCardTab.Figures;
        _eventsTab.SceneObject.Active = chosen == ObjectInfoCardTab.Events;
        UpdateTagList();
        UpdateFigureTabs();
        if (forcedLayout)
            _dinamicControl.Layout(_dinamicControl.parent);
    }

    private void UpdateTagList()
    {
        _tagList.SceneObject.Active = !IsVertical && _state?.TabName == "0";
        if (_bannerTab.HasTagList != IsVertical)
            _bannerTab.HasTagList = IsVertical;
    }

    private void UpdateFigureTabs()
    {
        if (_state is not { } state || _infoProvider is not { } provider)
            return;
        var hasTabs = ObjectFiguresTab.IsTabsAvailable(provider);
        var isOutside = !IsVertical && state.TabName == "1" && hasTabs;
        _figureTabsContainer.SceneObject.Active = isOutside;
        if (_figuresTab.HasTabs != (hasTabs && !isOutside))
            _figuresTab.HasTabs = hasTabs && !isOutside;
        if (isOutside)
            _figureTabs.SelectElement(_figuresTab.Selected, false);
    }

    private void UpdateFigureTabContentMode(bool updateState)
    {
        if (_state is not { } state)
            return;
        if (updateState)
            state.FiguresTabName = _figureTabs.Selected;
        _figuresTab.UpdateTabContentMode(state.FiguresTabName);
    }
}
