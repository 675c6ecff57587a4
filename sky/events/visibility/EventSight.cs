namespace Ostrel.Sky.SkyCalculator;

/// <summary>
/// Works out what a place sees of an event. Each kind of event is a function of time that is above 0 while it is seen, and one search asks it: of the hours
/// around its moment, the nearest ones in which its objects get high enough.
/// </summary>
/// <remarks>Belongs to one thread. Whoever only wants to know asks <see cref="EventsHere"/>, which remembers.</remarks>
/// <param name="here">Whose place it is.</param>
public sealed partial class EventSight(Calculator here)
{
    /// <summary>Degrees. Farther apart nobody would say that the Moon is beside a planet.</summary>
    private const double Beside = 6;

    private readonly SkyObject? _sun = here.GetSkyObject(CalendarEventObject.Sun);

    public EventHere Of(CalendarEvent e)
    {
        var found = _sun == null || here.Navigator == null || !(e.StartDate <= e.EndDate) ? new(e, null) : Find(e);
        return found.Hours is { } hours ? found with { SeenHow = SeenHow(e, hours) } : found;
    }

    private EventHere Find(CalendarEvent e)
    {
        var seen = e.Type.Kind().Seen;
        switch (seen)
        {
            case EventSeen.Pass:
                return new(e, DoubleRange.CreateFromBounds(e.StartDate, e.EndDate));
            case EventSeen.AllDay:
                return new(e, DoubleRange.CreateFromBounds(StartOfDay(e.StartDate), StartOfNextDay(e.StartDate)));
            case EventSeen.Occultation:
                return Occultation(e);
            case EventSeen.SolarEclipse:
                return SolarEclipse(e);
            case EventSeen.LunarEclipse:
                return LunarEclipse(e);
            case EventSeen.Never or EventSeen.Unsought:
                return new(e, null);
        }

        // The ground we stand on is no sight, and by night the Sun is none. What no catalogue has, and what nobody can place, can't be sought.
        var objects = (e.Objects ?? []).FindAll(one => one != CalendarEventObject.Earth && (one != CalendarEventObject.Sun || seen == EventSeen.ByDay))
            .ConvertAll(here.GetSkyObject);
        if (objects.Count == 0 || objects.Exists(one => one?.PlaceKnown(e.StartDate) != Known.Well) || SeenNow(e, objects!) is not { } seenNow)
            return new(e, null);
        switch (seen)
        {
            case EventSeen.ForSeason:
                return new(e, Season(e, seenNow, objects!));
            case EventSeen.ByDay:
                return Nearest(e.StartDate, seenNow, objects!) is not { } day ? new(e, null)
                    : new(e, day, day.Low < e.StartDate && e.StartDate < day.High ? e.StartDate : Best(e, day));
            case EventSeen.InItsNight:
                return new(e, Nearest(StartOfNextDay(e.StartDate), seenNow, objects!));
        }

        // What has a beginning and an end of its own is shown between them.
        var isMoment = e.EndDate <= e.StartDate || e.Type == CalendarEventType.MeteorShowerPeak || e.IsBesideMoon();
        return Nearest(e.StartDate, seenNow, objects!) is { } hours ? new(e, hours, isMoment ? Best(e, hours) : null) : new(e, null);
    }

    /// <summary>The function of time that is above 0 while such an event is seen; null for what nobody sees.</summary>
    private Func<double, double>? SeenNow(CalendarEvent e, List<SkyObject> objects)
    {
        var (navigator, sun) = (here.Navigator!, _sun!);
        if (e.Type.IsOfMeteors() && objects[0] is Meteor { IsByDay: true })
            return null;
        if (e.Type.Kind().Seen == EventSeen.ByDay)
            return jd => sun.GetCorrectedAltitude(jd, navigator);
        return !e.IsBesideMoon() || objects is not [var first, var second, ..] ? jd => objects.SeenNow(sun, jd, navigator)
            : jd => objects.SeenNow(sun, jd, navigator) is > 0 and var now ? Math.Min(now, Beside - Apart(first, second, jd, navigator)) : -1;
    }

    /// <summary>Of the hours around a moment in which a function is above 0, the nearest ones; null when there are none within half a day.</summary>
    private DoubleRange? Nearest(double moment, Func<double, double> seenNow, List<SkyObject> objects)
    {
        const double Around = 1, HalfDay = 0.55;
        var (nearest, least) = ((DoubleRange?)null, HalfDay);
        foreach (var hours in GroundSight.Hours(new(moment - Around, 2 * Around), seenNow))
            if (Gap(hours) < least && objects.RiseHighEnough(hours, here.Navigator!))
                (nearest, least) = (hours, Gap(hours));

        // Near the poles the night may last for weeks, and the day too.
        return nearest is { Length: > Around } ? new(moment - (Around / 4), Around / 2) : nearest;

        double Gap(DoubleRange hours) => Math.Max(0, Math.Max(hours.Low - moment, moment - hours.High));
    }

    /// <summary>Planets meet or stand opposite the Sun for nights, and the exact minute may be by day. A peak is dated by its evening, and many a radiant rises
    /// after midnight. In twilight and at the horizon little is seen: the nearest moment counts that is an hour from both ends, or as far as can be. Only
    /// beside the Moon each minute matters.</summary>
    private static double Best(CalendarEvent e, DoubleRange hours)
    {
        if (e.IsBesideMoon() && hours.Low <= e.StartDate && e.StartDate <= hours.High)
            return e.StartDate;
        var margin = Math.Min(1 / 24.0, hours.Length / 2);
        return Math.Max(Math.Min(e.StartDate, hours.High - margin), hours.Low + margin);
    }

    /// <summary>From the first to the last night in which a radiant is up: only these two are sought, from both ends.</summary>
    private DoubleRange? Season(CalendarEvent e, Func<double, double> seenNow, List<SkyObject> objects)
    {
        // Between the stars it stands still: who isn't high enough on one day never is.
        if (!objects.RiseHighEnough(new(e.StartDate, 1), here.Navigator!))
            return null;
        var days = Enumerable.Range(0, (int)Math.Ceiling(e.EndDate - e.StartDate)).Select(day => e.StartDate + day).ToList();
        return First(days) is { Low: var low } && First(Enumerable.Reverse(days)) is { High: var high } ? DoubleRange.CreateFromBounds(low, high) : null;

        DoubleRange? First(IEnumerable<double> from) => from.Select(Night).FirstOrDefault(static night => night != null);

        // A look each hour tells whether there is anything to search for.
        DoubleRange? Night(double day)
        {
            var span = DoubleRange.CreateFromBounds(day, Math.Min(day + 1, e.EndDate));
            return Enumerable.Range(0, 24).Any(hour => seenNow(day + (hour / 24.0)) > 0)
                && GroundSight.Hours(span, seenNow).FindAll(hours => objects.RiseHighEnough(hours, here.Navigator!)) is [var first, ..] found
                ? DoubleRange.CreateFromBounds(first.Low, found[^1].High) : null;
        }
    }

    /// <summary>What shows its faintest object in the middle of these hours. An eclipse of the Moon everything does, and meteors are for the eye.</summary>
    private (bool Eye, bool Binoculars, bool Telescope) SeenHow(CalendarEvent e, DoubleRange hours)
    {
        if (e.Type.IsLunarEclipse())
            return (true, true, true);
        if (e.Type.IsOfMeteors())
            return (true, false, false);
        var middle = new SkyParams(hours.Low + (hours.Length / 2), here.Location, here.TimeZoneInfo);
        return e.DimmestObject(here.GetSkyObject, middle, here.Navigator!).Object?.Visibility(here.GetSkyObject, middle, here.Navigator!) ?? default;
    }

    private static double Apart(SkyObject one, SkyObject other, double jd, INavigator navigator) =>
        SkyUtils.Angle(one.GetPosition(jd, navigator) - navigator.Position(jd), other.GetPosition(jd, navigator) - navigator.Position(jd));

    private double StartOfDay(double jd) => TimeUtils.StartOfDay(jd, here.TimeZoneInfo ?? AstronomyTimeZoneInfo.Utc);
    private double StartOfNextDay(double jd) => TimeUtils.StartOfNextDay(jd, here.TimeZoneInfo ?? AstronomyTimeZoneInfo.Utc);
}
