using System.Globalization;
using Ostrel.Sky;
using Ostrel.Sky.Calendar;
using TimeProvider = Ostrel.Sky.TimeProvider;

namespace Ostrel.NoctovaPro;

/// <summary>An object of the sky, for others: its figures, a graph, its passes and events, or its way through space.</summary>
public sealed partial class SharingObjectInfoCard : SharingInfoCard
{
    private const int DEFAULT_GLASS_SIZE = 348, BelowContent = 20;

    private ObjectInfoProvider? _objectInfoProvider;

    // From the template.
    public SpriteText subtitle { get; set; } = null!;
    public ObjectInfoCell objectInfo { get; set; } = null!;
    public GraphContainer graphContainer { get; set; } = null!;

    /// <summary>The graph's own clock.</summary>
    public TimeProvider timeProvider { get; set; } = null!;
    public Control passesContainer { get; set; } = null!;
    public SpriteText passesListHeader { get; set; } = null!;
    public PassesListSharing passesList { get; set; } = null!;
    public Control eventsContainer { get; set; } = null!;
    public SpriteText eventsListHeader { get; set; } = null!;
    public InfoEventListSharing eventList { get; set; } = null!;
    public SpriteText eventMessageText { get; set; } = null!;

    public int maxEventCount { get; set; }
    public int minPassesCount { get; set; }
    public int maxPassesCount { get; set; }

    public override void SetState(IPanelState panelState, bool isPreview)
    {
        if (panelState is not SharingObjectInfoCardState state)
            return;
        state.Params = Filled(state.Params);
        Begin(state, isPreview);
        var provider = _objectInfoProvider = new ObjectInfoProvider(state.Object);
        SetTitle(state, provider.Title);
        subtitle.Text = state.SharingSubtitle ?? "";
        subtitle.SceneObject.Active = subtitle.Text.Length > 0;
        SetGlass(state.TabName, DEFAULT_GLASS_SIZE);
        SetLocation(state.Params);
        var isList = state.SharingType is SharingTypes.ObjectEventsAndPasses or SharingTypes.ObjectAllPasses;
        SetTime(DateTimeFormatterStyle.Long, isList ? DateTimeFormatterStyle.None : DateTimeFormatterStyle.Short, state.Params);
        ShiftGlass((int)TopBarHeight);
        SetContent(state, provider);
        OnContentReady();
        if (state.SharingType == SharingTypes.ObjectFiguresSpace)
            return;
        provider.RequestMedia((type, media) =>
        {
            if (type == SkyObjectMediaType.InfoCard && media.Count > 0 && !ImageIsReady && this.IsAlive())
                InitializePrimaryPictures(media[0]);
        }, null, type =>
        {
            if (type == SkyObjectMediaType.InfoCard)
                OnNoPicture();
        });
    }

    /// <summary>A figure reaches through all of its picture, and loses nothing behind the glass.</summary>
    protected override float PictureHeight => _objectInfoProvider?.CurrentObject is Constellation ? 620 : 576;

    protected override void OnDestroy()
    {
        _objectInfoProvider?.Dispose();
        base.OnDestroy();
    }

    protected override void Arrange()
    {
        var top = ArrangeTitle();
        if (subtitle.IsRunning)
        {
            subtitle.BorderMax = subtitle.BorderMax with { Y = top };
            top += subtitle.DesignSize.Y;
        }

        topBarControl.BorderMax = topBarControl.BorderMax with { Y = top + offset };
        top += TopBarHeight + (2 * offset);
        content.BorderMax = content.BorderMax with { Y = top };
        FitContent(DefaultFrameSize - top - BelowContent);
    }

    private void SetContent(SharingObjectInfoCardState state, ObjectInfoProvider provider)
    {
        switch (state.SharingType)
        {
            case SharingTypes.ObjectInfo:
                objectInfo.SceneObject.Active = true;
                var row = (int)(objectInfo.DesignSize.Y / 2);
                if (objectInfo.Init(provider, state.Params))
                    ShiftGlass(-row);
                break;
            case SharingTypes.ObjectFiguresAltitude:
                ShowGraph(state, GraphProviderType.Altitude);
                break;
            case SharingTypes.ObjectFiguresMagnitude:
                ShowGraph(state, GraphProviderType.Magnitude);
                break;
            case SharingTypes.ObjectFiguresSpace:
                Run(ShowSpace(state));
                break;
            case SharingTypes.ObjectEventsAndPasses:
                ShowPasses(state, provider, "SHARING_VISIBLE_PASSES", minPassesCount);
                ShowEvents(state, provider);
                break;
            case SharingTypes.ObjectAllPasses:
                ShowPasses(state, provider, state.IsViewAllPasses ? "SHARING_ALL_PASSES" : "SHARING_VISIBLE_PASSES", maxPassesCount);
                break;
        }
    }

    private void SetClock(SkyParams param)
    {
        timeProvider.Init(new TimeManager(ServiceInitializer.Instance<ITimeManager>() ?? new TimeManager()), () => param.TimeZone ?? AstronomyTimeZoneInfo.Utc);
        (timeProvider.Now, timeProvider.Jd) = (false, param.Jd);
    }

    private void ShowGraph(SharingObjectInfoCardState state, GraphProviderType type)
    {
        SetClock(state.Params);
        graphContainer.SceneObject.Active = true;
        graphContainer.TimeProvider = timeProvider;
        graphContainer.Init(state.Object);
        graphContainer.ChangeMode(type);
    }

    private void ShowPasses(SharingObjectInfoCardState state, ObjectInfoProvider provider, string header, int count)
    {
        passesContainer.SceneObject.Active = true;
        passesListHeader.Text = Localize(header).InCapitals();
        passesList.Init(provider, state.Params, !state.IsViewAllPasses, count, count);
    }

    private void ShowEvents(SharingObjectInfoCardState state, ObjectInfoProvider provider)
    {
        eventsContainer.SceneObject.Active = true;
        eventsListHeader.Text = Localize("SHARING_VISIBLE_EVENTS").InCapitals();
        var events = provider.VisibleRelatedEvents(state.Params.Jd, maxEventCount);
        eventMessageText.SceneObject.Active = events.Length == 0;
        if (events.Length == 0)
            eventMessageText.Text = passesList.KnownDays == 0 || !provider.KnowsEvents(state.Params.Jd)
                ? ServiceInitializer.Instance<ICalendarDataProvider>().WhyNone(state.Params.Jd, "CALENDAR_NO_EVENTS")
                : Localize(provider.RelatedEvents(state.Params.Jd, 1).Length > 0 ? "SHARING_NO_VISIBLE_EVENTS_DAYS" : "SHARING_NO_EVENTS_DAYS")
                    .Replace("%{RT_DAYS}", passesList.KnownDays.ToString(CultureInfo.InvariantCulture), StringComparison.Ordinal);
        eventList.Init(events, state.Params);
    }

    /// <summary>Gives graph and lists the room that the texts leave.</summary>
    private void FitContent(float height)
    {
        if (graphContainer.IsRunning)
            graphContainer._graph.DesignSize = new(0, (height / graphContainer.PixelScale) - (graphContainer._legend?.Height(Size(true).X) ?? 0));
        if (!passesContainer.IsRunning)
            return;
        var header = passesListHeader.DesignSize.Y;
        passesList.FitInto(height - header);
        if (!eventsContainer.IsRunning)
            return;
        var top = header + passesList.Height + (2 * offset);
        eventsContainer.BorderMax = new(0, top);
        eventList.FitInto(height - top - eventsListHeader.DesignSize.Y);
    }
}
