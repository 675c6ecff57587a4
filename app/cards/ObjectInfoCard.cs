using Ostrel.NoctovaPro.Settings;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>Tells all about one object of the sky: what it is, where it stands, what it is up to next. Its clock is its own.</summary>
public sealed partial class ObjectInfoCard : InfoCard<ObjectInfoCardState>
{
    private ObjectInfoProvider? _infoProvider;

    // With which the body was shown.
    private (double Epoch, bool IsBent) _elements;

    // From the template.
    public ObjectBannerTab _bannerTab { get; set; } = null!;

    /// <summary>In the place of the header's icon.</summary>
    public ObjectPicture _picture { get; set; } = null!;
    public ObjectFiguresTab _figuresTab { get; set; } = null!;
    public ObjectEventsTab _eventsTab { get; set; } = null!;

    // They stand outside the lists when there are two columns.
    public TagList _tagList { get; set; } = null!;
    public AnimatedTabControl _figureTabs { get; set; } = null!;
    public Control _figureTabsContainer { get; set; } = null!;

    /// <summary>The tab of the figures whose content is seen.</summary>
    public string ShownFiguresTab => _figuresTab.Selected;

    public override string PanelTag => "object_info";

    protected override bool IsFilling => _eventsTab.SceneObject.Active && _eventsTab.IsFilling;

    /// <summary>Run for each control that has come into another column.</summary>
    public void CustomActivation(Control control)
    {
        if (ShownState == null)
            return;
        if (control == _timeMachineSpace)
            SelectTab(ShownState.TabName, false);
        else if (control == _tagList)
            UpdateTagList();
        else if (control == _figureTabsContainer)
            UpdateFigureTabs();
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (ShownState != null && ElementsOf(ShownState.Object) != _elements
            && Navigation is { IsTransitInProgress: false } navigation && navigation.TopPanel == this)
            navigation.RenewTopPanel();
    }

    protected override void OnDestroy()
    {
        _infoProvider?.Dispose();
        base.OnDestroy();
    }

    protected override void Init(ObjectInfoCardState state, ISkyCore sky)
    {
        _infoProvider?.Dispose();
        _infoProvider = new ObjectInfoProvider(state.Object);
        _elements = ElementsOf(state.Object);
        if (Satellite.Of(state.Object) != null)
            ServiceInitializer.Instance<IObjects>()?.SatellitesLoader?.RequestElements();

        BindClock(state, sky);
        LimitTime(state);
        _ = _eventsTab.Prepare(state.CurrentParams, _infoProvider);
        _timeMachine.Follow(state, state.Object is Satellite or SatelliteGroup ? "minute" : "hour");
        _timeMachine.upBell.SceneObject.Active = _infoProvider.IsInTheSky;
        UIUtils.ChangeStyleRecursively(SceneObject, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
        if (_tabControl.IsElementExists(state.TabName))
            _tabControl.SelectElement(state.TabName, false);
        ShowStar();
        _header.timeProvider = state.TimeProvider;
        _header.Init(_infoProvider, state.CurrentParams);
        _picture.Show(state.Object);
        _tagList.ShowFirst(_infoProvider.ConnectedObjectsTitleByMagnitude);
        _figuresTab.InitTabs(_infoProvider, _figureTabs);
        UpdateFigureTabContentMode(false);
        _ = _bannerTab.ScrollToBegin() && _figuresTab.ScrollToBegin() && _eventsTab.ScrollToBegin();
        SelectTab(state.TabName, true);
    }

    /// <summary>The way of a small body is worked out in the first seconds after a start: until then it is uncertain in far years.</summary>
    private static (double Epoch, bool IsBent) ElementsOf(SkyObject obj) => Satellite.Of(obj) is { } satellite ? (satellite.EpochJd, false)
        : obj is SmallSolarObject body ? (body.ElementsJd, body.CertainDates != null) : default;

    /// <summary>Old elements lead nowhere, and limit nothing.</summary>
    private static void LimitTime(ObjectInfoCardState state)
    {
        var clock = state.TimeProvider!;
        if (state.Object.ValidInterval(clock.NowJd) is var (from, to))
            (clock.MinJd, clock.MaxJd) = (from, to);
        else
            clock.ResetMinMaxJd();
    }

    protected override void SelectTab(string tab, bool forcedLayout)
    {
        if (ShownState is not { } state || _infoProvider is not { } provider)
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
        _tagList.SceneObject.Active = !IsVertical && ShownState?.TabName == "0";
        if (_bannerTab.HasTagList != IsVertical)
            _bannerTab.HasTagList = IsVertical;
    }

    private void UpdateFigureTabs()
    {
        if (ShownState is not { } state || _infoProvider is not { } provider)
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
        if (ShownState is not { } state)
            return;
        if (updateState)
            state.FiguresTabName = _figureTabs.Selected;
        _figuresTab.UpdateTabContentMode(state.FiguresTabName);
    }
}
