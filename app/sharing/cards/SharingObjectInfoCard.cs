using System.Collections;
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

    // While its picture of the Moon is taken.
    private CalendarMoonPhoto? _photo;

    // From the template.
    public SpriteText Subtitle { get; set; } = null!;
    public ObjectInfoCell ObjectInfo { get; set; } = null!;
    public GraphContainer GraphContainer { get; set; } = null!;

    /// <summary>The graph's own clock.</summary>
    public TimeProvider TimeProvider { get; set; } = null!;
    public Control PassesContainer { get; set; } = null!;
    public SpriteText PassesListHeader { get; set; } = null!;
    public PassesListSharing PassesList { get; set; } = null!;
    public Control EventsContainer { get; set; } = null!;
    public SpriteText EventsListHeader { get; set; } = null!;
    public InfoEventListSharing EventList { get; set; } = null!;
    public SpriteText EventMessageText { get; set; } = null!;

    public int MaxEventCount { get; set; }
    public int MinPassesCount { get; set; }
    public int MaxPassesCount { get; set; }

    public override void SetState(IPanelState panelState, bool isPreview)
    {
        if (panelState is not SharingObjectInfoCardState state)
            return;
        state.Params = Filled(state.Params);
        Begin(state, isPreview);
        var provider = _objectInfoProvider = new ObjectInfoProvider(state.Object);
        SetTitle(state, provider.Title);
        Subtitle.Text = state.SharingSubtitle ?? "";
        Subtitle.SceneObject.Active = Subtitle.Text.Length > 0;
        SetGlass(state.TabName, DEFAULT_GLASS_SIZE);
        SetLocation(state.Params);
        var isList = state.SharingType is SharingTypes.ObjectEventsAndPasses or SharingTypes.ObjectAllPasses;
        SetTime(DateTimeFormatterStyle.Long, isList ? DateTimeFormatterStyle.None : DateTimeFormatterStyle.Short, state.Params);
        ShiftGlass((int)TopBarHeight);
        SetContent(state, provider);
        OnContentReady();
        if (state.SharingType == SharingTypes.ObjectFiguresSpace)
            return;
        if (IsMoon)
        {
            Run(ShowMoon(state.Params.Jd));
            return;
        }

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

    private bool IsMoon => _objectInfoProvider?.CurrentObject is PlanetSolarObject { Id: BodyId.Moon };

    protected override RenderTarget Frame(Texture picture, Texture? sky) => IsMoon ? FramedPicture.AddMoon(picture, sky) : base.Frame(picture, sky);

    protected override void OnDestroy()
    {
        _objectInfoProvider?.Dispose();
        LeaveMoon();
        base.OnDestroy();
    }

    protected override void Arrange()
    {
        var top = ArrangeTitle();
        if (Subtitle.IsRunning)
        {
            Subtitle.BorderMax = Subtitle.BorderMax with { Y = top };
            top += Subtitle.DesignSize.Y;
        }

        TopBarControl.BorderMax = TopBarControl.BorderMax with { Y = top + Offset };
        top += TopBarHeight + (2 * Offset);
        Content.BorderMax = Content.BorderMax with { Y = top };
        FitContent(DefaultFrameSize - top - BelowContent);
    }

    /// <summary>With the phase that the text below tells.</summary>
    private IEnumerator ShowMoon(double jd)
    {
        _photo = ServiceInitializer.Instance<CalendarMoonPhoto>();
        _photo?.LoadResources();
        while (_photo is { IsReady: false } && !IsReady)
            yield return null;
        using (var picture = _photo?.Capture(jd, FramedPicture.MoonSize))
            if (picture != null)
                OnImageUpdated(picture);
            else
                InitializeBackupPictures();
        LeaveMoon();
    }

    private void LeaveMoon()
    {
        _photo?.UnloadResources();
        _photo = null;
    }

    private void SetContent(SharingObjectInfoCardState state, ObjectInfoProvider provider)
    {
        switch (state.SharingType)
        {
            case SharingTypes.ObjectInfo:
                ObjectInfo.SceneObject.Active = true;
                var row = (int)(ObjectInfo.DesignSize.Y / 2);
                if (ObjectInfo.Init(provider, state.Params))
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
                ShowPasses(state, provider, "SHARING_VISIBLE_PASSES", MinPassesCount);
                ShowEvents(state, provider);
                break;
            case SharingTypes.ObjectAllPasses:
                ShowPasses(state, provider, state.IsViewAllPasses ? "SHARING_ALL_PASSES" : "SHARING_VISIBLE_PASSES", MaxPassesCount);
                break;
        }
    }

    private void SetClock(SkyParams param)
    {
        TimeProvider.Init(new TimeManager(ServiceInitializer.Instance<ITimeManager>() ?? new TimeManager()), () => param.TimeZone ?? AstronomyTimeZoneInfo.Utc);
        (TimeProvider.Now, TimeProvider.Jd) = (false, param.Jd);
    }

    private void ShowGraph(SharingObjectInfoCardState state, GraphProviderType type)
    {
        SetClock(state.Params);
        GraphContainer.SceneObject.Active = true;
        GraphContainer.TimeProvider = TimeProvider;
        GraphContainer.Init(state.Object);
        GraphContainer.ChangeMode(type);
    }

    private void ShowPasses(SharingObjectInfoCardState state, ObjectInfoProvider provider, string header, int count)
    {
        PassesContainer.SceneObject.Active = true;
        PassesListHeader.Text = Localize(header).InCapitals();
        PassesList.Init(provider, state.Params, !state.IsViewAllPasses, count, count);
    }

    private void ShowEvents(SharingObjectInfoCardState state, ObjectInfoProvider provider)
    {
        EventsContainer.SceneObject.Active = true;
        EventsListHeader.Text = Localize("SHARING_VISIBLE_EVENTS").InCapitals();
        var events = provider.VisibleRelatedEvents(state.Params.Jd, MaxEventCount);
        EventMessageText.SceneObject.Active = events.Length == 0;
        if (events.Length == 0)
            EventMessageText.Text = PassesList.KnownDays == 0 || !provider.KnowsEvents(state.Params.Jd)
                ? ServiceInitializer.Instance<ICalendarDataProvider>().WhyNone(state.Params.Jd, "CALENDAR_NO_EVENTS")
                : Localize(provider.RelatedEvents(state.Params.Jd, 1).Length > 0 ? "SHARING_NO_VISIBLE_EVENTS_DAYS" : "SHARING_NO_EVENTS_DAYS")
                    .Replace("%{RT_DAYS}", PassesList.KnownDays.ToString(CultureInfo.InvariantCulture), StringComparison.Ordinal);
        EventList.Init(events, state.Params);
    }

    /// <summary>Gives graph and lists the room that the texts leave.</summary>
    private void FitContent(float height)
    {
        if (GraphContainer.IsRunning)
            GraphContainer.Graph.DesignSize = new(0, (height / GraphContainer.PixelScale) - (GraphContainer.Legend?.Height(Size(true).X) ?? 0));
        if (!PassesContainer.IsRunning)
            return;
        var header = PassesListHeader.DesignSize.Y;
        PassesList.FitInto(height - header);
        if (!EventsContainer.IsRunning)
            return;
        var top = header + PassesList.Height + (2 * Offset);
        EventsContainer.BorderMax = new(0, top);
        EventList.FitInto(height - top - EventsListHeader.DesignSize.Y);
    }
}
