/*
 * Drives the card of one sky object. Init binds the card's clock to the state, makes an info
 * provider for the object and hands it to the header and the tabs; SelectTab then fills the chosen
 * tab and hides the other two. When controls move between columns, CustomActivation runs again the
 * part that belongs to the moved control. OnUpdate compares the orbital elements noted by Init
 * with the present ones, and has the navigation renew the panel when they differ.
 */
using Ostrel.NoctovaPro.Settings;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>Tells all about one object of the sky: what it is, where it stands, what it is up to next. Its clock is its own.</summary>
public sealed partial class ObjectInfoCard : InfoCard<ObjectInfoCardState>
{
    /// <summary>
    /// Owned by the card: Init disposes the former one before it makes the next, and OnDestroy
    /// disposes the last. It is null before the first Init, so SelectTab and UpdateFigureTabs
    /// return early until then.
    /// </summary>
    private ObjectInfoProvider? _infoProvider;

    // With which the body was shown.
    private (double Epoch, bool IsBent) _elements;

    // From the template.
    public ObjectBannerTab BannerTab { get; set; } = null!;

    /// <summary>In the place of the header's icon.</summary>
    public ObjectPicture Picture { get; set; } = null!;
    public ObjectFiguresTab FiguresTab { get; set; } = null!;
    public ObjectEventsTab EventsTab { get; set; } = null!;

    // They stand outside the lists when there are two columns.
    public TagList TagList { get; set; } = null!;
    public AnimatedTabControl FigureTabs { get; set; } = null!;
    public Control FigureTabsContainer { get; set; } = null!;

    /// <summary>The tab of the figures whose content is seen.</summary>
    public string ShownFiguresTab => FiguresTab.Selected;

    public override string PanelTag => "object_info";

    /// <summary>
    /// A list that fills while the events tab is hidden does not count.
    /// </summary>
    protected override bool IsFilling => EventsTab.SceneObject.Active && EventsTab.IsFilling;

    /// <summary>Run for each control that has come into another column.</summary>
    public void CustomActivation(Control control)
    {
        if (ShownState == null)
            return;
        // False, because the columns have just been arranged and no second layout is to be asked
        // for.
        if (control == TimeMachineSpace)
            SelectTab(ShownState.TabName, false);
        else if (control == TagList)
            UpdateTagList();
        else if (control == FigureTabsContainer)
            UpdateFigureTabs();
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        // A new epoch or a changed IsBent is enough to differ. During a transit, or under another
        // panel, nothing is lost: _elements stays as it is until Init, so the next update tries
        // again.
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
        // Noted before the request below, so that satellite elements which arrive later differ
        // from these and OnUpdate sees it.
        _elements = ElementsOf(state.Object);
        if (Satellite.Of(state.Object) != null)
            ServiceInitializer.Instance<IObjects>()?.SatellitesLoader?.RequestElements();

        // The clock has to be bound first: LimitTime reads the state's clock without a check for
        // null.
        BindClock(state, sky);
        LimitTime(state);
        _ = EventsTab.Prepare(state.CurrentParams, _infoProvider);
        TimeMachine.Follow(state, state.Object is Satellite or SatelliteGroup ? "minute" : "hour");
        TimeMachine.UpBell.SceneObject.Active = _infoProvider.IsInTheSky;
        UIUtils.ChangeStyleRecursively(SceneObject, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
        // A name that the tabs don't have leaves their selection alone; SelectTab below then takes
        // it for the banner.
        if (TabControl.IsElementExists(state.TabName))
            TabControl.SelectElement(state.TabName, false);
        ShowStar();
        Header.TimeProvider = state.TimeProvider;
        Header.Init(_infoProvider, state.CurrentParams);
        Picture.Show(state.Object);
        TagList.ShowFirst(_infoProvider.ConnectedObjectsTitleByMagnitude);
        FiguresTab.InitTabs(_infoProvider, FigureTabs);
        UpdateFigureTabContentMode(false);
        _ = BannerTab.ScrollToBegin() && FiguresTab.ScrollToBegin() && EventsTab.ScrollToBegin();
        // Comes last, since it fills the chosen tab from the provider and ends with a layout of
        // what was set above.
        SelectTab(state.TabName, true);
    }

    /// <summary>The way of a small body is worked out in the first seconds after a start: until then it is uncertain in far years.</summary>
    private static (double Epoch, bool IsBent) ElementsOf(SkyObject obj) => Satellite.Of(obj) is { } satellite ? (satellite.EpochJd, false)
        : obj is SmallSolarObject body ? (body.ElementsJd, body.CertainDates != null) : default;

    /// <summary>Old elements lead nowhere, and limit nothing.</summary>
    private static void LimitTime(ObjectInfoCardState state)
    {
        var clock = state.TimeProvider!;
        // The pattern matches only an interval that is not null. An object without one gets the
        // limits reset, so those of an object shown before don't stay on the clock.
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
                EventsTab.Init(state.CurrentParams, provider, this);
                break;
            case ObjectInfoCardTab.Figures:
                FiguresTab.Init(state, state.CurrentParams, provider, state.TimeProvider!);
                break;
            default:
                BannerTab.Init(provider);
                TimeMachine.Stop();
                break;
        }

        // The banner is the one tab without a time machine, which is stopped above and hidden
        // here.
        TimeMachineSpace.SceneObject.Active = chosen != ObjectInfoCardTab.Banner;
        BannerTab.SceneObject.Active = chosen == ObjectInfoCardTab.Banner;
        FiguresTab.SceneObject.Active = chosen == ObjectInfoCardTab.Figures;
        EventsTab.SceneObject.Active = chosen == ObjectInfoCardTab.Events;
        UpdateTagList();
        UpdateFigureTabs();
        // Waits until the visibility of tabs, tags and figure tabs is settled, as the layout has
        // to reckon with it.
        if (forcedLayout)
            DinamicControl.Layout(DinamicControl.Parent);
    }

    private void UpdateTagList()
    {
        // Two columns with tab "0" show this list; in one column it is hidden and the banner has
        // its own instead.
        TagList.SceneObject.Active = !IsVertical && ShownState?.TabName == "0";
        if (BannerTab.HasTagList != IsVertical)
            BannerTab.HasTagList = IsVertical;
    }

    private void UpdateFigureTabs()
    {
        if (ShownState is not { } state || _infoProvider is not { } provider)
            return;
        var hasTabs = ObjectFiguresTab.IsTabsAvailable(provider);
        // With two columns and tabs available, tab "1" shows the outer strip and takes HasTabs
        // from the figures tab. A change to tab "2" hides the strip and gives HasTabs back.
        var isOutside = !IsVertical && state.TabName == "1" && hasTabs;
        FigureTabsContainer.SceneObject.Active = isOutside;
        if (FiguresTab.HasTabs != (hasTabs && !isOutside))
            FiguresTab.HasTabs = hasTabs && !isOutside;
        // The outer strip takes over the choice of the inner one, so both name the same content.
        if (isOutside)
            FigureTabs.SelectElement(FiguresTab.Selected, false);
    }

    /// <summary>
    /// True first stores the strip's choice in the state, whose setter also writes the settings.
    /// Init passes false, so that whatever the strip has selected doesn't overwrite the remembered
    /// tab.
    /// </summary>
    private void UpdateFigureTabContentMode(bool updateState)
    {
        if (ShownState is not { } state)
            return;
        if (updateState)
            state.FiguresTabName = FigureTabs.Selected;
        FiguresTab.UpdateTabContentMode(state.FiguresTabName);
    }
}
