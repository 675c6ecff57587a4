using Ostrel.NoctovaPro.Settings;
using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;
using TimeProvider = Ostrel.Sky.TimeProvider;

namespace Ostrel.NoctovaPro;

/// <summary>Tells all about one dated event: what it is, when and where it is seen, how its objects stand. Its clock is its own.</summary>
/// <remarks>One card serves one state after the other.</remarks>
public sealed partial class EventInfoCard : Panel, INavigationPanel
{
    private EventInfoProvider? _infoProvider;
    private IFavoritesProvider? _favoritesProvider;
    private NavigationManager? _navigation;
    private EventInfoCardState? _state;
    private SkyParams _param;
    private string? _language;

    // From the template.
    public InfoCardHeader _header { get; set; } = null!;

    /// <summary>As in lists; where there is none, the header shows the sign of the event's kind.</summary>
    public CompositeIcon _icon { get; set; } = null!;
    public AnimatedTabControl _tabControl { get; set; } = null!;
    public Control _tabsSpace { get; set; } = null!;
    public CheckBox _favoritesCheckBox { get; set; } = null!;
    public Control _dinamicControl { get; set; } = null!;

    /// <summary>The card's own clock.</summary>
    public TimeProvider _timeProvider { get; set; } = null!;
    public TimeMachine _timeMachine { get; set; } = null!;
    public Control _timeMachineSpace { get; set; } = null!;
    public EventBannerTab _bannerTab { get; set; } = null!;
    public EventFiguresTab _figuresTab { get; set; } = null!;

    /// <summary>Stands outside the list when there are two columns; the list has one for a single column.</summary>
    public EventBannerTopBlock _topBlock { get; set; } = null!;

    /// <summary>Unseen until there is a map behind it.</summary>
    public Button? _openMapButton { get; set; }

    public Control RootControl => this;
    public override string PanelTag => "event_info";
    public bool CanBeMinimized => true;
    public bool IsMinimized { get; set; }

    private static bool IsVertical => Device.IsPortrait;

    public void SetState(IPanelState panelState, Action ready)
    {
        _state = panelState as EventInfoCardState;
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
        else if (control == _topBlock)
            UpdateTopBlockActivity();
    }

    protected override void UpdateAppearanceProgress(float animationState) { }

    protected override void OnCreate()
    {
        base.OnCreate();
        _favoritesProvider = ServiceInitializer.Instance<IFavoritesProvider>();
        _navigation = ServiceInitializer.Instance<NavigationManager>();
        _navigation?.MinimizationStarted += OnMinimizationStarted;
        Connect();
    }

    protected override void OnDestroy()
    {
        if (_navigation.IsAlive())
            _navigation!.MinimizationStarted -= OnMinimizationStarted;
        _timeMachine.NotificationSet -= OnNotificationSet;
        _timeMachine.NotificationDisabled -= OnNotificationDisabled;
        base.OnDestroy();
    }

    private void Init(EventInfoCardState state, ISkyCore sky)
    {
        var provider = _infoProvider = new EventInfoProvider(state.CalendarEvent);
        _param = sky.SkyParamsProvider().Now;
        state.Init(_timeProvider, sky.LocationProvider);
        state.FollowPlace();
        _timeMachine.Follow(state);
        UIUtils.ChangeStyleRecursively(SceneObject, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
        _figuresTab.InitGraph(provider, _param);
        NameTabs();
        if (_tabControl.IsElementExists(state.TabName))
            _tabControl.SelectElement(state.TabName, false);

        // It takes no room as long as nobody keeps favourites.
        _favoritesCheckBox.SceneObject.Active = _favoritesProvider != null;
        _favoritesCheckBox.SetOn(_favoritesProvider?.Contains(state.CalendarEvent) == true);
        _header.timeProvider = state.TimeProvider;
        _header.Init(provider, state.CurrentParams);
        ShowIcon(state.CalendarEvent);
        _topBlock.Init(provider, _param);
        (_timeMachine.topRightButtonController as TimeMachineEventTimeButtonController)?.Init(provider);
        _ = _bannerTab.ScrollToBegin() && _figuresTab.ScrollToBegin();
        SelectTab(state.TabName, true);
        ShowMapButton(state);
    }

    /// <summary>Anew in another language.</summary>
    private void NameTabs()
    {
        if (_language == Localization.activeLanguage)
            return;
        _language = Localization.activeLanguage;
        _tabControl.Init([Localization.Localize("INFO_CARD_ABOUT"), Localization.Localize("INFO_CARD_FIGURES")]);
    }

    private void ShowIcon(CalendarEvent calendarEvent)
    {
        var info = ServiceInitializer.Instance<IIconInfoProvider>()?.GetIconInfo(calendarEvent, ServiceInitializer.Instance<IObjects>());
        _icon.Clear();
        _icon.Init(info);
        UIUtils.ColorizeRecursively(_icon.SceneObject, Styles.Instance.ColorByKey);
        _header.iconContainer?.SceneObject.Active = info is not { Images.Count: > 0 };
    }

    private void SelectTab(string tab, bool forcedLayout)
    {
        if (_state is not { } state || _infoProvider is not { } provider)
            return;
        // Where nothing in the sky takes part, there are no figures, and no choice.
        var hasFigures = !state.CalendarEvent.ConcernsOnlyEarth();
        var chosen = hasFigures ? EventInfoCardState.GetTabByName(tab) : EventInfoCardTab.Banner;
        _tabsSpace.SceneObject.Active = hasFigures;
        state.TabName = EventInfoCardState.GetTabName(chosen);
        if (hasFigures)
            ServiceInitializer.Instance<IUISettings>()?.LastActiveTabForEventInfoCard = chosen;
        if (chosen == EventInfoCardTab.Figures)
            _figuresTab.Init(state.CurrentParams, provider, state.TimeProvider!);
        else
        {
            _bannerTab.Init(_param, provider);
            _timeMachine.Stop();
        }

        _timeMachineSpace.SceneObject.Active = _figuresTab.SceneObject.Active = chosen == EventInfoCardTab.Figures;
        _bannerTab.SceneObject.Active = chosen != EventInfoCardTab.Figures;
        UpdateTopBlockActivity();
        if (forcedLayout)
            _dinamicControl.Layout(_dinamicControl.parent);
    }

    private void UpdateTopBlockActivity()
    {
        if (_bannerTab.HasTopBlock != IsVertical)
            _bannerTab.HasTopBlock = IsVertical;
        _topBlock.SceneObject.Active = !IsVertical && EventInfoCardState.GetTabByName(_state?.TabName) == EventInfoCardTab.Banner;
    }
}
