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
    public Control TabsSpace { get; set; } = null!;

    /// <summary>As in lists; where there is none, the header shows the sign of the event's kind.</summary>
    public CompositeIcon Icon { get; set; } = null!;
    public EventBannerTab BannerTab { get; set; } = null!;
    public EventFiguresTab FiguresTab { get; set; } = null!;

    /// <summary>Stands outside the list when there are two columns; the list has one for a single column.</summary>
    public EventBannerTopBlock TopBlock { get; set; } = null!;

    /// <summary>Unseen until there is a map behind it.</summary>
    public Button? OpenMapButton { get; set; }

    public override string PanelTag => "event_info";

    /// <summary>Run for each control that has come into another column.</summary>
    public void CustomActivation(Control control)
    {
        if (ShownState == null)
            return;
        if (control == TimeMachineSpace)
            SelectTab(ShownState.TabName, false);
        else if (control == TopBlock)
            UpdateTopBlockActivity();
    }

    protected override void Init(EventInfoCardState state, ISkyCore sky)
    {
        var provider = _infoProvider = new EventInfoProvider(state.CalendarEvent);
        BindClock(state, sky);
        state.FollowPlace();
        TimeMachine.Follow(state);
        UIUtils.ChangeStyleRecursively(SceneObject, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
        FiguresTab.InitGraph(provider, Present);
        NameTabs();
        if (TabControl.IsElementExists(state.TabName))
            TabControl.SelectElement(state.TabName, false);
        ShowStar();
        Header.TimeProvider = state.TimeProvider;
        Header.Init(provider, state.CurrentParams);
        ShowIcon(state.CalendarEvent, state.CurrentParams);
        TopBlock.Init(provider, Present);
        (TimeMachine.TopRightButtonController as TimeMachineEventTimeButtonController)?.Init(provider, state.CurrentParams);
        _ = BannerTab.ScrollToBegin() && FiguresTab.ScrollToBegin();
        SelectTab(state.TabName, true);
        ShowMapButton(state);
    }

    /// <summary>Anew in another language.</summary>
    private void NameTabs()
    {
        if (_language == Localization.ActiveLanguage)
            return;
        _language = Localization.ActiveLanguage;
        TabControl.Init([Localization.Localize("INFO_CARD_ABOUT"), Localization.Localize("INFO_CARD_FIGURES")]);
    }

    private void ShowIcon(CalendarEvent calendarEvent, SkyParams place)
    {
        var info = ServiceInitializer.Instance<IIconInfoProvider>()?.GetIconInfo(calendarEvent, ServiceInitializer.Instance<IObjects>(), place);
        Icon.Clear();
        Icon.Init(info);
        UIUtils.ColorizeRecursively(Icon.SceneObject, Styles.Instance.ColorByKey);
        Header.IconContainer?.SceneObject.Active = info is not { Images.Count: > 0 };
    }

    protected override void SelectTab(string tab, bool forcedLayout)
    {
        if (ShownState is not { } state || _infoProvider is not { } provider)
            return;
        // Where nothing in the sky takes part, there are no figures, and no choice.
        var hasFigures = !state.CalendarEvent.ConcernsOnlyEarth();
        var chosen = hasFigures ? EventInfoCardState.GetTabByName(tab) : EventInfoCardTab.Banner;
        TabsSpace.SceneObject.Active = hasFigures;
        state.TabName = EventInfoCardState.GetTabName(chosen);
        if (hasFigures)
            ServiceInitializer.Instance<IUISettings>()?.LastActiveTabForEventInfoCard = chosen;
        if (chosen == EventInfoCardTab.Figures)
            FiguresTab.Init(state.CurrentParams, provider, state.TimeProvider!);
        else
        {
            BannerTab.Init(Present, provider);
            TimeMachine.Stop();
        }

        TimeMachineSpace.SceneObject.Active = FiguresTab.SceneObject.Active = chosen == EventInfoCardTab.Figures;
        BannerTab.SceneObject.Active = chosen != EventInfoCardTab.Figures;
        UpdateTopBlockActivity();
        if (forcedLayout)
            DinamicControl.Layout(DinamicControl.Parent);
    }

    private void UpdateTopBlockActivity()
    {
        if (BannerTab.HasTopBlock != IsVertical)
            BannerTab.HasTopBlock = IsVertical;
        TopBlock.SceneObject.Active = !IsVertical && EventInfoCardState.GetTabByName(ShownState?.TabName) == EventInfoCardTab.Banner;
    }
}
