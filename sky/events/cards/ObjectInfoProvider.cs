/*
 * Answers an info card's questions about one object of the sky, from services fetched once in the
 * constructor. ValidPeriod decides for how long an answer can be given, and passes, visibility and
 * changing figures are withheld when it is null. Figures are loaded as a list of keys and filled
 * for the moment asked for, while the order of connected objects is worked out once and kept.
 * Listeners for new events are held here and tied to the calendar's own event, so the owner must
 * remove them or call Dispose.
 */
using Ostrel.NoctovaPro.Settings;
using Ostrel.NoctovaPro.UI.Appearances;
using Ostrel.Sky.Calendar;
using Ostrel.Sky.Media;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.Sky;

/// <summary>Gathers what is known of one object for whoever shows it.</summary>
/// <remarks>Belongs to the main thread.</remarks>
public sealed partial class ObjectInfoProvider : IObjectInfoProvider, IDisposable
{
    /// <summary>Days for which the passes of an object are worked out.</summary>
    private const double SkyObjectValidPeriod = 30;
    private const string FiguresPath = "Data/Info/";

    private readonly ISkyMediaProvider? _skyMediaProvider = ServiceInitializer.Instance<ISkyMediaProvider>();
    /// <summary>
    /// May be null: the object then has no events, and listeners are never called.
    /// </summary>
    private readonly ICalendarDataProvider? _calendarDataProvider = ServiceInitializer.Instance<ICalendarDataProvider>();
    private readonly IUnitSettings? _settings = ServiceInitializer.Instance<IUnitSettings>();
    private readonly IObjects _objects;
    private readonly INavigator _navigator;
    private readonly ITimeProvider _timeProvider;
    private readonly IAppearancesProvider _appearancesProvider;
    private readonly ILocationProvider _place;
    /// <summary>
    /// The listeners themselves. Whether it is null also tells whether this provider is subscribed
    /// to the calendar.
    /// </summary>
    private EventsDataUpdatedEventHandler? _eventsDataUpdated;

    /// <summary>
    /// Throws unless the sky, its objects and their info provider are registered. The provider of
    /// passes comes last but one, since it needs the navigator and the Sun; the Sun may be null.
    /// </summary>
    public ObjectInfoProvider(SkyObject skyObject)
    {
        CurrentObject = skyObject;
        SkyObjectsInfoProvider = ServiceInitializer.Instance<ISkyObjectsInfoProvider>() ?? throw new InvalidOperationException("Nobody knows the objects yet");
        _objects = ServiceInitializer.Instance<IObjects>() ?? throw new InvalidOperationException("There are no objects yet");
        var sky = ServiceInitializer.Instance<ISkyCore>() ?? throw new InvalidOperationException("There is no sky yet");
        (_navigator, _timeProvider, _place) = (sky.Navigator, sky.TimeProvider, sky.LocationProvider);
        _appearancesProvider = Factory.GetProvider(skyObject, _navigator, _objects.Sun);
        _calendarDataProvider?.Update();
    }

    /// <summary>The store of events knows this provider only as long as somebody listens here.</summary>
    public event EventsDataUpdatedEventHandler? EventsDataUpdated
    {
        add
        {
            // Must be tested before the listener is added: only the first one subscribes to the
            // calendar, so that a second doesn't make each update arrive twice.
            if (_eventsDataUpdated == null)
                _calendarDataProvider?.CalendarDataUpdated += HandleCalendarDataUpdated;
            _eventsDataUpdated += value;
        }

        remove
        {
            _eventsDataUpdated -= value;
            // Tested after the removal, the mirror of add: the subscription ends when the last
            // listener has gone.
            if (_eventsDataUpdated == null)
                _calendarDataProvider?.CalendarDataUpdated -= HandleCalendarDataUpdated;
        }
    }

    public SkyObject CurrentObject { get; }
    public bool IsInTheSky => CurrentObject.IsInTheSky();
    public ISkyObjectsInfoProvider SkyObjectsInfoProvider { get; }
    public string Title => SkyObjectsInfoProvider.GetTitle(CurrentObject) ?? "";
    public string Comment => CurrentObject.Comment(SkyObjectsInfoProvider, false) ?? "";
    public string TypeIcon => CurrentObject.TypeIcon();
    public SkyObject[] ConnectedObjects => CurrentObject.ConnectedObjects();

    /// <summary>Their order is that of the moment when they were first asked for.</summary>
    public SkyObject[] ConnectedObjectsByMagnitude => field ??= SortByMagnitude(ConnectedObjects);
    /// <summary>
    /// Kept like the sorted objects it is made from, so that title and object share an index.
    /// </summary>
    public string[] ConnectedObjectsTitleByMagnitude =>
        field ??= Array.ConvertAll(ConnectedObjectsByMagnitude, its => SkyObjectsInfoProvider.GetTitle(its) ?? "");

    /// <summary>
    /// Of the moons only the Moon has a graph, of the planets all but Pluto; comets have one too,
    /// and anything else has none.
    /// </summary>
    public bool HasMagnitudeGraph => IsInTheSky && CurrentObject switch
    {
        { Type: SkyObjectType.Comet } => true,
        PlanetSolarObject planet => planet.IsMoon ? planet.Id == BodyId.Moon : planet.Id != BodyId.Pluto,
        _ => false,
    };

    public bool HasSpaceView => CurrentObject.Type == SkyObjectType.Comet;

    /// <summary>
    /// Drops all listeners without passing through remove, so the subscription has to be ended here
    /// as well. Calling it again, or without any listener, changes nothing.
    /// </summary>
    public void Dispose()
    {
        _eventsDataUpdated = null;
        _calendarDataProvider?.CalendarDataUpdated -= HandleCalendarDataUpdated;
    }

    /// <summary>
    /// Hands on a copy of each list found. Without a media provider both handlers are called before
    /// this returns.
    /// </summary>
    public void RequestMedia(MediaLoadedCompletion completion,
        NoSkyObjectMediaFoundHandler? noLocalMediaFound, NoSkyObjectMediaFoundHandler? noRemoteMediaFound)
    {
        if (_skyMediaProvider is { } media)
            media.RequestMedia(CurrentObject, (_, type, found) => completion(type, [.. found]), noLocalMediaFound, noRemoteMediaFound);
        else
        {
            noLocalMediaFound?.Invoke(SkyObjectMediaType.InfoCard);
            noRemoteMediaFound?.Invoke(SkyObjectMediaType.InfoCard);
        }
    }

    /// <summary>
    /// Without a valid period the answer is no for eye, binoculars and telescope alike.
    /// </summary>
    public (bool Eye, bool Binoculars, bool Telescope) Visibility(SkyParams param) =>
        ValidPeriod(param.Jd) == null ? default : CurrentObject.Visibility(_objects, param, _navigator);

    public bool IsTooFaint(SkyParams param) => MagnitudeOf(param.Jd).IsTooFaint();
    public double Altitude(SkyParams param) => CurrentObject.GetAltitude(param.Jd, _navigator);
    public bool IsVisible(Appearance appearance, AstronomyTimeZoneInfo timeZone) => _appearancesProvider.IsVisible(appearance, timeZone);
    public bool IsValidAppearanceExists(double jd) => ValidPeriod(jd) != null;

    /// <summary>
    /// Doesn't ask for a valid period, unlike the other two tables, so these figures are there for
    /// a satellite with old elements too.
    /// </summary>
    public InfoFigureData StaticFigures(SkyParams param) => FiguresData(param, "Static");

    /// <summary>Old elements lead nowhere: of a satellite with such no place is told.</summary>
    public InfoFigureData DynamicFigures(SkyParams param) => ValidPeriod(param.Jd) == null ? new([]) : FiguresData(param, "Dynamic");

    /// <summary>Those of a satellite all follow from its place.</summary>
    public InfoFigureData SharingFigures(SkyParams param)
    {
        if (ValidPeriod(param.Jd) == null)
            return new([]);
        var data = FiguresData(param, "Sharing");
        // Replaces the filled values of ALT and AZM by rounded ones computed anew, and so must
        // follow FiguresData. Where the place isn't known well, they stay as they were filled.
        if (CurrentObject.PlaceKnown(param.Jd) == Known.Well)
            data.RoundDirections(CurrentObject, _navigator, param.Jd);
        return data;
    }

    /// <remarks>A satellite is faint for minutes, far away and with its dark side to us: that says nothing about it, and it isn't a number.</remarks>
    private float MagnitudeOf(double jd) =>
        _objects.Sun is { } sun && Satellite.Of(CurrentObject) == null ? CurrentObject.GetMagnitude(sun, jd, _navigator) : float.NaN;

    private static AstronomyTimeZoneInfo Zone(SkyParams param) => param.TimeZone ?? AstronomyTimeZoneInfo.Utc;

    /// <summary>That of a satellite lies around the present, whichever moment is asked for.</summary>
    private (double From, double To)? ValidPeriod(double jd) =>
        CurrentObject.HasLimitedInterval() ? CurrentObject.ValidInterval(_timeProvider.NowJd) : (jd, jd + SkyObjectValidPeriod);

    /// <summary>
    /// A list written for the object itself goes before that of its kind; if neither exists the
    /// table is empty, not null. Without unit settings no rows are filled, and it is empty as well.
    /// </summary>
    private InfoFigureData FiguresData(SkyParams param, string suffix)
    {
        var kind = SkyObjectsInfoProvider.GetFiguresKind((CurrentObject.Type, CurrentObject.Id));
        var data = InfoFigureData.Load(FiguresPath + SkyObjectsInfoProvider.GetMainTag(CurrentObject) + suffix)
            ?? InfoFigureData.Load(FiguresPath + kind + suffix) ?? new([]);
        if (_settings != null)
            data.UpdateObjectData(CurrentObject, _objects, _navigator, param, _settings);
        return data;
    }

    /// <summary>
    /// Sorts the given array in place and returns it; without a Sun there are no magnitudes, and
    /// the order stays.
    /// </summary>
    private SkyObject[] SortByMagnitude(SkyObject[] objects)
    {
        if (_objects.Sun is not { } sun)
            return objects;
        var jd = _timeProvider.NowJd;
        // The magnitudes are the keys and the objects move along with them. Smaller is brighter,
        // so the brightest comes first: objects of 2.1, -1.4 and 0.5 end up as the second, the
        // third and the first.
        Array.Sort(Array.ConvertAll(objects, its => its.GetMagnitude(sun, jd, _navigator)), objects);
        return objects;
    }
}
