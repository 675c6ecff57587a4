/*
 * Makes a card of one event: its title, a picture or map behind the glass, up to two lines of time
 * and, for EventFigures, the objects involved. SetState stores the state, fills the texts and gets
 * the picture, at once from a given map or later through RequestPicture. Arrange then measures the
 * lines of time, stacks them under the title and moves the content below them. Much depends on
 * IsMap, which reads _state, so the state has to be stored before anything else.
 */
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
    public EventFiguresControl FiguresContainer { get; set; } = null!;
    /// <summary>
    /// Holds the upper line, not always a local time: for an event that isn't seen here, SetTimes
    /// puts the worldwide time in it and the explanation into GlobalTime.
    /// </summary>
    public SpriteText LocalTime { get; set; } = null!;
    public SpriteText GlobalTime { get; set; } = null!;

    /// <summary>Room for each of the times; one that takes half of it counts as long.</summary>
    public int ExpectedTimeTextHeight { get; set; }
    public int TopBarIndent { get; set; }

    /// <summary>
    /// Adds up the same parts that Arrange stacks, so a change to the indent or the lines has to be
    /// made in both.
    /// </summary>
    public override float TopBarHeight => base.TopBarHeight + (IsMap ? 0 : TopBarIndent) + HeightOf(LocalTime) + HeightOf(GlobalTime);

    /// <summary>Of a map only the far south lies behind the glass.</summary>
    protected override float PictureHeight => IsMap ? 800 : base.PictureHeight;

    /// <summary>
    /// False as long as there is no state.
    /// </summary>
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
        // A map that comes with the state is used right away, and nothing is requested.
        if (state.MapTexture is { } map)
            OnImageUpdated(map);
        else
            RequestPicture(provider, IsMap ? CalendarEventMediaType.Map : CalendarEventMediaType.InfoCard);
        // Only the texts are done here; a requested picture may still arrive afterwards.
        OnContentReady();
    }

    protected override void Arrange()
    {
        var top = ArrangeTitle() + Offset;
        TopBarControl.BorderMax = TopBarControl.BorderMax with { Y = top };
        // Takes the base height because the override already includes both lines, which the loop
        // adds again one by one.
        var height = base.TopBarHeight + (IsMap ? 0 : TopBarIndent);
        foreach (var line in (SpriteText[])[LocalTime, GlobalTime])
        {
            // A line that isn't shown takes no height, so the next one moves up into its place.
            if (!line.IsRunning)
                continue;
            var width = DefaultFrameSize - TopBarControl.BorderMin.X - TopBarControl.BorderMax.X;

            // Rather one line of smaller letters than two.
            line.Multiline = line.GetTextWidthForCharacterSize(line.Text, line.MinCharacterSize) > width;
            AdjustText(line, width, ExpectedTimeTextHeight);
            // With the template's 130, a line is long from about 65 on; one that is 80 high moves
            // the glass by 40.
            if (IsLongText(line, ExpectedTimeTextHeight / 2f))
                ShiftGlass((int)line.DesignSize.Y / 2);
            line.BorderMax = new(0, height);
            height += line.DesignSize.Y;
        }

        Content.BorderMax = Content.BorderMax with { Y = top + height + (3 * Offset) };
    }

    private void SetContent(SharingEventInfoCardState state, EventInfoProvider provider)
    {
        var now = ServiceInitializer.Instance<ISkyCore>()!.SkyParamsProvider().Now;
        // Comes before the early returns, since a map shows its times too, though neither place
        // nor figures.
        SetTimes(provider, now);
        if (IsMap)
            return;
        SetLocation(Filled(state.Params));
        if (state.SharingType != SharingTypes.EventFigures)
            return;
        SetTime(DateTimeFormatterStyle.Long, DateTimeFormatterStyle.Short, state.Params);
        // Earth is left out of the objects: it has no altitude or azimuth for someone who stands
        // on it.
        FiguresContainer.SetControl([.. provider.RelatedObjects.Where(static it => !(it.Type == SkyObjectType.Planet && it.Id == BodyId.Earth))], provider,
            state.Params);
    }

    /// <summary>What is the same here and everywhere stands once.</summary>
    private void SetTimes(EventInfoProvider provider, SkyParams now)
    {
        // A map is for no single place, so it counts as having no local time, and the null cases
        // below apply.
        var (everywhere, here) = (provider.GlobalTime, IsMap ? null : provider.LocalTime);
        var moon = provider.Here.Moon;
        // The cases below are tried in order. An eclipse seen only as half shadow gets a fixed
        // text, a partial one the span in Bitten, which must be set then. If the local span equals
        // the worldwide one, the second line stays empty. Without a local span, a map or an event
        // that concerns only Earth shows the worldwide time alone; otherwise that moves to the
        // upper line and the lower one says that the event isn't visible here.
        var world = Named(everywhere, EventTimeNames.Of(provider, Localize("SHARING_GLOBAL_TIME"), Localize("SHARING_EVENT_TIME_VISIBILITY")));
        (LocalTime.Text, GlobalTime.Text) = here switch
        {
            { } when moon == MoonEclipseHere.HalfShadow => (Localization.Localize("HALF_SHADOW_HERE"), world),
            { } when moon == MoonEclipseHere.Partial => (Phrase(provider.Here.Bitten!.Value, "SHARING_LOCAL_TIME_PARTIAL"), world),
            { } seen => (Phrase(seen, provider.Here.Covered != null ? "SHARING_LOCAL_TIME_PARTIAL" : "SHARING_LOCAL_TIME"), seen == everywhere ? "" : world),
            null when IsMap || provider.CurrentEvent.ConcernsOnlyEarth() => ("", world),
            null => (world, Localize("SHARING_EVENT_NOT_VISIBLE_IN_CURRENT_LOCATION")),
        };
        (LocalTime.SceneObject.Active, GlobalTime.SceneObject.Active) = (LocalTime.Text.Length > 0, GlobalTime.Text.Length > 0);

        string Phrase(DoubleRange range, string name) => Named(range, Localize(name) + FormatUtils.WordSeparator);
        // The offset that ZoneOf adds on a map is the one in force at the start of the range, not
        // now, so summer time is that of the event.
        string Named(DoubleRange range, string name) =>
            TimePhraseFactory.EventCardSharingPhrase(range, now, provider.IsDayOnly, name, isYearKnown: false) + ZoneOf(range);

        // A map names no place whose hours these could be.
        string ZoneOf(DoubleRange range) => !IsMap || provider.IsDayOnly ? ""
            : " " + LocationTimezoneList.FormatOffset((now.TimeZone ?? AstronomyTimeZoneInfo.Utc).GetUtcOffset(range.Low));
    }

    private void RequestPicture(EventInfoProvider provider, CalendarEventMediaType wanted) => provider.RequestMedia((type, media) =>
    {
        // Media of other types may be reported too, and more than once: only the first picture of
        // the wanted type counts, and only while the card exists and has none yet.
        if (type == wanted && media.Count > 0 && !ImageIsReady && this.IsAlive())
            InitializePrimaryPictures(media[0]);
    }, null, type =>
    {
        // A failure of another type says nothing about the wanted picture, so it is passed over.
        if (type == wanted)
            OnNoPicture();
    });
}
