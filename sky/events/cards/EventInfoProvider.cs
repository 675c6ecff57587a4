/*
 * Answers an info card's questions about one calendar event. Nothing worked out is kept between
 * calls, so a change of the observer's place shows in the next answer. Here holds what that place
 * sees, and whether and when the event is seen, and which hint fits, follow from it. Texts go
 * through Written and Blocks, which turn a missing translation into null; figures go through
 * Table, which loads a list of keys and fills it for one object and moment. Pictures come back
 * through callbacks.
 */
using Ostrel.Markdown;
using Ostrel.Network;
using Ostrel.NoctovaPro.Settings;
using Ostrel.Service.Media;
using Ostrel.Sky.Media;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.Sky;

/// <summary>Gathers what is known of one event for whoever shows it, as seen from the place where it was made.</summary>
/// <remarks>Belongs to the main thread.</remarks>
public sealed class EventInfoProvider : IEventInfoProvider
{
    private const string FiguresPath = "Data/Info/";
    private const string EventTypes = "eventTypes";

    // So long before and after its moment a phase is what people see, whatever day it is.
    private const double HalfNight = 0.5;

    /// <summary>
    /// May be null, unlike the services fetched in the constructor: RequestMedia then reports that
    /// nothing was found.
    /// </summary>
    private readonly ISkyMediaProvider? _skyMediaProvider = ServiceInitializer.Instance<ISkyMediaProvider>();
    /// <summary>
    /// Without it Table fills no rows, and a figures table comes back empty.
    /// </summary>
    private readonly IUnitSettings? _settings = ServiceInitializer.Instance<IUnitSettings>();
    private readonly IObjects _objects;
    private readonly INavigator _navigator;
    private readonly DataFormatter _dataFormatter;
    private readonly ILocationProvider _place;

    /// <summary>
    /// The sky, its objects and their info provider must be registered before this runs, else it
    /// throws.
    /// </summary>
    public EventInfoProvider(CalendarEvent calendarEvent)
    {
        CurrentEvent = calendarEvent;
        var sky = ServiceInitializer.Instance<ISkyCore>() ?? throw new InvalidOperationException("There is no sky yet");
        _objects = ServiceInitializer.Instance<IObjects>() ?? throw new InvalidOperationException("There are no objects yet");
        SkyObjectsInfoProvider = ServiceInitializer.Instance<ISkyObjectsInfoProvider>() ?? throw new InvalidOperationException("Nobody knows the objects yet");
        (_navigator, _place) = (sky.Navigator, sky.LocationProvider);
        _dataFormatter = new(SkyObjectsInfoProvider);
    }

    public CalendarEvent CurrentEvent { get; }
    public ISkyObjectsInfoProvider SkyObjectsInfoProvider { get; }
    public string Title => _dataFormatter.FormatEventTypeName(CurrentEvent, false) ?? "";
    public string Comment => CurrentEvent.GetSkyObjectTitles(_dataFormatter);
    public string? WikiLink => Written(CurrentEvent.WikiUrlTag, "eventWiki");
    /// <summary>
    /// Meteors that fall by day have one shared text, which lies in the hint table; Hints is null
    /// for them, so the card tells it once.
    /// </summary>
    public IBlock[]? Description => IsByDay ? Blocks(ObjectInfoProvider.MeteorsByDay, ObjectInfoProvider.HintTable)
        : Blocks(CurrentEvent.DescriptionTag, "eventDescriptions");

    /// <summary>For what is seen here: beside the path of a total eclipse nobody may take off the filter.</summary>
    public IBlock[]? Hints => IsByDay ? null
        : Blocks(Here.SeenAs is var seen && seen != CurrentEvent.Type ? $"eventHint_{seen}" : CurrentEvent.HintTag, "eventHints");
    public string TypeIcon => CurrentEvent.Type.ToString();
    public SkyObject[] RelatedObjects => CurrentEvent.GetRelatedSkyObjects(_objects);
    /// <summary>
    /// In the order of RelatedObjects: an object without a title gets an empty string, so that the
    /// indexes still match.
    /// </summary>
    public string[] RelatedObjectsTitle => Array.ConvertAll(RelatedObjects, its => SkyObjectsInfoProvider.GetTitle(its) ?? "");

    public CalendarEvent[]? RelatedEvents => CurrentEvent.Type.IsOfMeteors() && CurrentEvent.GetRelatedMeteorEvent() is { } related ? [related] : null;

    /// <summary>
    /// Names the counterpart, hence the crossed keys: a shower gets the title of the peak, a peak
    /// that of the shower. The type alone decides here, while RelatedEvents also needs the
    /// counterpart to be found and may be null when this isn't.
    /// </summary>
    public string[]? RelatedEventsTitle => CurrentEvent.Type switch
    {
        CalendarEventType.MeteorShower => [Localization.Localize("eventType_MeteorShowerPeak", EventTypes)],
        CalendarEventType.MeteorShowerPeak => [Localization.Localize("eventType_MeteorShower", EventTypes)],
        _ => null,
    };

    public bool IsDayOnly => CurrentEvent.Type.Kind().Told == EventTold.Days;
    /// <summary>
    /// The second argument is a length in days, not an end.
    /// </summary>
    public DoubleRange GlobalTime => new(CurrentEvent.StartDate, CurrentEvent.EndDate - CurrentEvent.StartDate);
    /// <summary>
    /// What is told by days lasts at least one: a start and end of 100.0 give Math.Max(0, 1) = 1,
    /// while 100.0 to 103.0 keeps its 3.
    /// </summary>
    public DoubleRange TimeRange => IsDayOnly ? new(CurrentEvent.StartDate, Math.Max(CurrentEvent.EndDate - CurrentEvent.StartDate, 1)) : GlobalTime;
    public DoubleRange? LocalTime => Here.Days;

    /// <summary>At the present place.</summary>
    public EventHere Here => EventsHere.Of(CurrentEvent, new(CurrentEvent.StartDate, _place.CurrentLocation, _place.TimeZone), _navigator);
    public bool IsLocalVisible => Here.IsSeen;

    public (bool Eye, bool Binoculars, bool Telescope) Visibility(SkyParams param) => CurrentEvent.Visibility(_objects, param, _navigator);
    public InfoFigureData? Figures(SkyParams param, SkyObject? obj) =>
        obj == null ? null : Table(param, obj, SkyObjectsInfoProvider.GetFiguresKind((obj.Type, obj.Id)) + "Dynamic");

    public InfoFigureData? JoinedFigures(SkyParams param, SkyObject? obj) => obj == null ? null : Table(param, obj, "table_object");

    /// <summary>
    /// Info cards pass through AsSeenHere, which turns a shipped picture of a phase over when the
    /// Moon is tilted by more than a quarter turn, where the cosine is negative; other media go on
    /// as they came. Without a media provider both handlers are called before this method returns,
    /// so the caller must be ready for them.
    /// </summary>
    public void RequestMedia(CalendarEventMediaLoadedCompletion? completion, NoCalendarEventMediaFoundHandler? noLocalMediaFound,
        NoCalendarEventMediaFoundHandler? noRemoteMediaFound)
    {
        if (_skyMediaProvider is { } media)
            media.RequestMedia(CurrentEvent,
                (_, type, found) => completion?.Invoke(type, [.. type == CalendarEventMediaType.InfoCard ? found.Select(AsSeenHere) : found]),
                noLocalMediaFound, noRemoteMediaFound);
        else
        {
            noLocalMediaFound?.Invoke(CalendarEventMediaType.InfoCard);
            noRemoteMediaFound?.Invoke(CalendarEventMediaType.InfoCard);
        }
    }

    /// <summary>Our own pictures of a phase show the Moon as it stands over the northern half of the Earth.</summary>
    private MediaItem<ImageContent> AsSeenHere(MediaItem<ImageContent> picture) =>
        !CurrentEvent.Type.IsEclipse() && CurrentEvent.Objects?.Contains(CalendarEventObject.Moon) == true
            && picture.Content?.SourceUrl?.StartsWith(ShippedFiles.Address, StringComparison.Ordinal) == true
            && Math.Cos(EventLook.Of(CurrentEvent, _objects, new(CurrentEvent.StartDate, _place.CurrentLocation, _place.TimeZone)).MoonAngle) < 0
                ? picture.UpsideDown() : picture;

    private bool IsByDay => CurrentEvent.IsOfMeteorsByDay(its => its.GetSkyObject(_objects));

    private static IBlock[]? Blocks(string? tag, string table) => Written(tag, table) is { } text ? MarkdownParser.Parse(text) : null;

    /// <summary>Null where nobody has written it.</summary>
    private static string? Written(string? tag, string table) =>
        !string.IsNullOrEmpty(tag) && Localization.Localize(tag, table) is { Length: > 0 } text && text != tag ? text : null;

    /// <summary>
    /// At a Moon phase the row PHASE_NAME is overwritten after the figures are filled, since
    /// filling replaces all rows. With the phase at 100.2 and param.Jd at 99.9 the distance is 0.3,
    /// less than 0.5, so the name is that of the span 99.7 to 100.7; at a distance of 0.5 or more
    /// the computed name stays. A row without a value isn't in Keys, and then nothing is replaced.
    /// </summary>
    private InfoFigureData Table(SkyParams param, SkyObject obj, string list)
    {
        var data = InfoFigureData.Load(FiguresPath + list) ?? new([]);
        if (_settings != null)
            data.UpdateObjectData(obj, _objects, _navigator, param, _settings);

        // The evening before a full Moon after midnight belongs to a day with another phase.
        if (CurrentEvent.Type.IsMoonPhase() && Math.Abs(param.Jd - CurrentEvent.StartDate) < HalfNight
            && Array.IndexOf(data.Keys, "PHASE_NAME") is >= 0 and var row)
            data.Values[row] = DataFormatter.MoonPhaseName(MoonObjectCalculator.Phase(CurrentEvent.StartDate - HalfNight, CurrentEvent.StartDate + HalfNight));
        return data;
    }
}
