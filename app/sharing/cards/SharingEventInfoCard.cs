using Ostrel.NoctovaPro.UI.Controls.LocationPanel;
using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro;

/// <summary>An event, for others: its picture, its map or its objects, and when it is seen here and everywhere.</summary>
public sealed class SharingEventInfoCard : SharingInfoCard
{
    private const int DEFAULT_GLASS_SIZE = 288, MAP_DEFAULT_GLASS_SIZE = 192;

    private SharingEventInfoCardState? _state;

    // From the template.
    public EventFiguresControl figuresContainer { get; set; } = null!;
    public SpriteText localTime { get; set; } = null!;
    public SpriteText globalTime { get; set; } = null!;

    /// <summary>Room for each of the times; one that takes half of it counts as long.</summary>
    public int expectedTimeTextHeight { get; set; }
    public int topBarIndent { get; set; }

    public override float TopBarHeight => base.TopBarHeight + (IsMap ? 0 : topBarIndent) + HeightOf(localTime) + HeightOf(globalTime);

    private bool IsMap => _state?.SharingType == SharingTypes.EventMap;

    public override void SetState(IPanelState panelState, bool isPreview)
    {
        if (panelState is not SharingEventInfoCardState state)
            return;
        _state = state;
        Begin(state, isPreview);
        var provider = new EventInfoProvider(state.CalendarEvent);
        SetTitle(state, new DataFormatter(provider.SkyObjectsInfoProvider).FormatEventFullName(state.CalendarEvent));
        SetGlass(state.TabName, IsMap ? MAP_DEFAULT_GLASS_SIZE : DEFAULT_GLASS_SIZE);
        SetContent(state, provider);
        if (state.MapTexture is { } map)
            ShowMap(map);
        else
            RequestPicture(provider, IsMap ? CalendarEventMediaType.Map : CalendarEventMediaType.InfoCard);
        OnContentReady();
    }

    protected override void Arrange()
    {
        var top = ArrangeTitle() + offset;
        topBarControl.BorderMax = topBarControl.BorderMax with { Y = top };
        var height = base.TopBarHeight + (IsMap ? 0 : topBarIndent);
        foreach (var line in (SpriteText[])[localTime, globalTime])
        {
            if (!line.IsRunning)
                continue;
            var width = DefaultFrameSize - topBarControl.BorderMin.X - topBarControl.BorderMax.X;

            // Rather one line of smaller letters than two.
            line.multiline = line.GetTextWidthForCharacterSize(line.Text, line.MinCharacterSize) > width;
            AdjustText(line, width, expectedTimeTextHeight);
            if (IsLongText(line, expectedTimeTextHeight / 2f))
                ShiftGlass((int)line.DesignSize.Y / 2);
            line.BorderMax = new(0, height);
            height += line.DesignSize.Y;
        }

        content.BorderMax = content.BorderMax with { Y = top + height + (3 * offset) };
    }

    protected override void OnImageUpdated(Texture picture)
    {
        if (ImageIsReady || !IsMap)
            base.OnImageUpdated(picture);
        else
            ShowMap(picture);
    }

    private void SetContent(SharingEventInfoCardState state, EventInfoProvider provider)
    {
        var now = ServiceInitializer.Instance<ISkyCore>()!.SkyParamsProvider().Now;
        SetTimes(provider, now);
        if (IsMap)
            return;
        SetLocation(Filled(state.Params));
        if (state.SharingType != SharingTypes.EventFigures)
            return;
        SetTime(DateTimeFormatterStyle.Long, DateTimeFormatterStyle.Short, state.Params);
        figuresContainer.SetControl([.. provider.RelatedObjects.Where(static it => !(it.type == SkyObjectType.Planet && it.id == BodyId.Earth))], provider,
            state.Params);
    }

    /// <summary>What is the same here and everywhere stands once.</summary>
    private void SetTimes(EventInfoProvider provider, SkyParams now)
    {
        var (everywhere, here) = (provider.GlobalTime, IsMap ? null : provider.LocalTime);
        var moon = provider.Here.Moon;
        var world = Named(everywhere, EventTimeNames.Of(provider, Localize("SHARING_GLOBAL_TIME"), Localize("SHARING_EVENT_TIME_VISIBILITY")));
        (localTime.Text, globalTime.Text) = here switch
        {
            { } when moon == MoonEclipseHere.HalfShadow => (Localization.Localize("HALF_SHADOW_HERE"), world),
            { } when moon == MoonEclipseHere.Partial => (Phrase(provider.Here.Bitten!.Value, "SHARING_LOCAL_TIME_PARTIAL"), world),
            { } seen => (Phrase(seen, provider.Here.Covered != null ? "SHARING_LOCAL_TIME_PARTIAL" : "SHARING_LOCAL_TIME"), seen == everywhere ? "" : world),
            null when IsMap || provider.CurrentEvent.ConcernsOnlyEarth() => ("", world),
            null => (world, Localize("SHARING_EVENT_NOT_VISIBLE_IN_CURRENT_LOCATION")),
        };
        (localTime.SceneObject.Active, globalTime.SceneObject.Active) = (localTime.Text.Length > 0, globalTime.Text.Length > 0);

        string Phrase(DoubleRange range, string name) => Named(range, Localize(name) + FormatUtils.WordSeparator);
        string Named(DoubleRange range, string name) =>
            TimePhraseFactory.EventCardSharingPhrase(range, now, provider.IsDayOnly, name, isYearKnown: false) + ZoneOf(range);

        // A map names no place whose hours these could be.
        string ZoneOf(DoubleRange range) => !IsMap || provider.IsDayOnly ? ""
            : " " + LocationTimezoneList.FormatOffset((now.TimeZone ?? AstronomyTimeZoneInfo.Utc).GetUtcOffset(range.Low));
    }

    /// <summary>A map fills the card.</summary>
    private void ShowMap(Texture map)
    {
        specificBackgroundPicture.SceneObject.Active = false;
        defaultBackground.SetTexture(map, sync: true);
        (defaultBackground.uv_size, var window) = SharingGlass.Window(new(map.Width, map.Height), new(DefaultSharingSize));
        (defaultBackground.uv_left, defaultBackground.uv_top) = (window.X, window.Y);
        defaultBackground.UpdateMesh();
        OnBackgroundReady(map);
    }

    private void RequestPicture(EventInfoProvider provider, CalendarEventMediaType wanted) => provider.RequestMedia((type, media) =>
    {
        if (type == wanted && media.Count > 0 && !ImageIsReady && this.IsAlive())
            InitializePrimaryPictures(media[0]);
    }, null, type =>
    {
        if (type == wanted)
            OnNoPicture();
    });
}
