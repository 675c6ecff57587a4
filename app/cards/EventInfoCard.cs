using Ostrel.NoctovaPro.Settings;
using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro;

/// <summary>Tells all about one dated event: what it is, when and where it is seen, how its objects stand. Its clock is its own.</summary>
public sealed partial class EventInfoCard : InfoCard<EventInfoCardState>
{
    private EventInfoProvider? _infoProvider;
    private string? _language;

    // From the template.
    public Control _tabsSpace { get; set; } = null!;

    /// <summary>As in lists; where there is none, the header shows the sign of the event's kind.</summary>
    public CompositeIcon _icon { get; set; } = null!;
    public EventBannerTab _bannerTab { get; set; } = null!;
    public EventFiguresTab _figuresTab { get; set; } = null!;

    /// <summary>Stands outside the list when there are two columns; the list has one for a single column.</summary>
    public EventBannerTopBlock _topBlock { get; set; } = null!;

    /// <summary>Unseen until there is a map behind it.</summary>
    public Button? _openMapButton { get; set; }

    public override string PanelTag => "event_info";

    /// <summary>Run for each control that has come into another column.</summary>
    public void CustomActivation(Control control)
    {
        if (ShownState == null)
            return;
        if (control == _timeMachineSpace)
            SelectTab(ShownState.TabName, false);
        else if (control == _topBlock)
            UpdateTopBlockActivity();
    }

    protected override void Init(EventInfoCardState state, ISkyCore sky)
    {
        var provider = _infoProvider = new EventInfoProvider(state.CalendarEvent);
        BindClock(state, sky);
        state.FollowPlace();
        _timeMachine.Follow(state);
        UIUtils.ChangeStyleRecursively(SceneObject, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
        _figuresTab.InitGraph(provider, Present);
        NameTabs();
        if (_tabControl.IsElementExists(state.TabName))
            _tabControl.SelectElement(state.TabName, false);
        ShowStar();
        _header.timeProvider = state.TimeProvider;
        _header.Init(provider, state.CurrentParams);
        ShowIcon(state.CalendarEvent, state.CurrentParams);
        _topBlock.Init(provider, Present);
        (_timeMachine.topRightButtonController as TimeMachineEventTimeButtonController)?.Init(provider, state.CurrentParams);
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

    private void ShowIcon(CalendarEvent calendarEvent, SkyParams place)
    {
        var info = ServiceInitializer.Instance<IIconInfoProvider>()?.GetIconInfo(calendarEvent, ServiceInitializer.Instance<IObjects>(), place);
        _icon.Clear();
        _icon.Init(info);
        UIUtils.ColorizeRecursively(_icon.SceneObject, Styles.Instance.ColorByKey);
        _header.iconContainer?.SceneObject.Active = info is not { Images.Count: > 0 };
    }

    protected override void SelectTab(string tab, bool forcedLayout)
    {
        if (ShownState is not { } state || _infoProvider is not { } provider)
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
            _bannerTab.Init(Present, provider);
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
        _topBlock.SceneObject.Active = !IsVertical && EventInfoCardState.GetTabByName(ShownState?.TabName) == EventInfoCardTab.Banner;
    }
}
