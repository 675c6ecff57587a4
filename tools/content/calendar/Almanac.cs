using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.Content;

/// <summary>Computes the dated events of Sun, Moon and planets.</summary>
/// <remarks>Belongs to one thread. Looks from the middle of the Earth at the span from one date to another, both TDB; the events' own dates are UTC.</remarks>
internal sealed class Almanac(double from, double to)
{
    private const double Year = 365.2422;

    // A new Moon and a perigee, and the mean time to the next.
    private const double NewMoon = 2451550.0977, Month = 29.530588861;
    private const double Perigee = 2451534.6698, AnomalisticMonth = 27.55454989;

    /// <summary>How far the true perigee may lie from the mean one.</summary>
    private const double PerigeeDays = 3;

    /// <summary>Kilometres below and above which a full Moon is a large or a small one.</summary>
    private const double NearMoon = 360000, FarMoon = 405000;

    /// <summary>The sine of two degrees: so far from the ecliptic the Moon neither throws a shadow on the Earth nor meets the Earth's.</summary>
    private const double Beside = 0.035;

    private static readonly CalendarEventType[] _phases = [CalendarEventType.NewMoon,
        CalendarEventType.FirstQuarterMoon, CalendarEventType.FullMoon, CalendarEventType.LastQuarterMoon];

    /// <summary>The months in which the Sun reaches a quarter of its way.</summary>
    private static readonly string[] _seasons = ["March", "June", "September", "December"];

    /// <summary>Degrees a day by which a planet's longitude falls behind the Sun's on average, or runs ahead.</summary>
    private static readonly (int Planet, double PerDay)[] _outer = [(4, 0.4616), (5, 0.9025), (6, 0.9522), (7, 0.9739), (8, 0.9796)];

    private static readonly CalendarEventObject _sun = CalendarEventObject.Sun, _earth = CalendarEventObject.Earth, _moon = CalendarEventObject.Moon;

    private readonly Geocentre _sky = new();

    /// <summary>New and full Moons and both quarters, by the longitudes of Sun and Moon; a very near or far full Moon comes once more by that name.</summary>
    public IEnumerable<CalendarEvent> Phases()
    {
        foreach (var (phase, time) in Quarters(1))
        {
            yield return Moment(_phases[phase], time, _moon);
            if (phase == 2 && _sky.OfMoon(time).Length is var distance and (< NearMoon or > FarMoon))
                yield return Moment(distance < NearMoon ? CalendarEventType.Supermoon : CalendarEventType.Micromoon, time, _moon);
        }
    }

    /// <summary>Those of the Sun and of the Moon, from their beginning to their end anywhere on the Earth.</summary>
    public IEnumerable<CalendarEvent> AllEclipses()
    {
        foreach (var (phase, time) in Quarters(2))
            if (_sky.OfMoon(time) is var moon && Math.Abs(moon.Z) < Beside * moon.Length
                && (phase == 0 ? Eclipses.OfSun(_sky, time) : Eclipses.OfMoon(_sky, time)) is { } eclipse)
                yield return Make(eclipse.Type, eclipse.Begin, eclipse.End, phase == 0 ? _sun : _moon);
    }

    /// <summary>When the Moon is nearest and farthest in each of its months.</summary>
    public IEnumerable<CalendarEvent> MoonApsides()
    {
        for (var half = (int)((from - Perigee) / AnomalisticMonth * 2) - 1; Perigee + (half * AnomalisticMonth / 2) < to + PerigeeDays; half++)
        {
            var (mean, isPerigee) = (Perigee + (half * AnomalisticMonth / 2), half % 2 == 0);
            var time = MomentSearch.Least(mean - PerigeeDays, mean + PerigeeDays, time => _sky.OfMoon(time).Length * (isPerigee ? 1 : -1));
            if (time >= from && time < to)
                yield return Moment(isPerigee ? CalendarEventType.MoonAtPerigee : CalendarEventType.MoonAtApogee, time, _moon);
        }
    }

    /// <summary>Equinoxes and solstices: the Sun has come a quarter of its way from the equinox of the date.</summary>
    public IEnumerable<CalendarEvent> Seasons()
    {
        for (var quarter = 0; from + ((quarter - 1) * Year / 4) < to; quarter++)
        {
            // The equinox has moved since 2000.
            var next = Math.Floor(Geocentre.Longitude(_sky.OfSun(from)) / 90) + quarter;
            var time = MomentSearch.Zero(from + (quarter * Year / 4), 360 / Year,
                time => Geocentre.Longitude(_sky.OfSun(time)) + Equinox.Moved(time) - (next * 90));
            if (time >= from && time < to)
            {
                var season = Moment(next % 2 == 0 ? CalendarEventType.Equinox : CalendarEventType.Solstice, time, _sun);
                season.FullnameTag = $"{season.NameTag}_{_seasons[(int)(next % 4)]}";
                yield return season;
            }
        }
    }

    /// <summary>When the Earth is nearest to the Sun and farthest from it.</summary>
    public IEnumerable<CalendarEvent> EarthApsides()
    {
        foreach (var sign in (int[])[1, -1])
            foreach (var time in MomentSearch.Valleys(from, to, 20, time => _sky.DistanceOfSun(time) * sign))
                yield return Moment(sign > 0 ? CalendarEventType.Perihelion : CalendarEventType.Aphelion, time, _earth);
    }

    /// <summary>Oppositions and conjunctions of the outer planets, by longitude.</summary>
    public IEnumerable<CalendarEvent> OuterPlanets()
    {
        foreach (var (planet, perDay) in _outer)
            foreach (var (type, angle) in ((CalendarEventType, double)[])[(CalendarEventType.SolarConjunction, 0), (CalendarEventType.Opposition, 180)])
            {
                double Behind(double time) => Geocentre.Longitude(_sky.OfSun(time)) - Geocentre.Longitude(_sky.Of(planet, time)) - angle;
                foreach (var time in Crossings(Behind))
                    yield return Moment(type, time, new(SkyObjectType.Planet, planet));
            }
    }

    /// <summary>Conjunctions of Mercury and Venus, by longitude, and when they stand farthest from the Sun.</summary>
    public IEnumerable<CalendarEvent> InnerPlanets()
    {
        foreach (var planet in (int[])[1, 2])
        {
            CalendarEventObject itself = new(SkyObjectType.Planet, planet);
            foreach (var time in Crossings(time => Geocentre.Longitude(_sky.OfSun(time)) - Geocentre.Longitude(_sky.Of(planet, time))))
            {
                var isBehindSun = _sky.Of(planet, time).Length > _sky.OfSun(time).Length;
                yield return Moment(isBehindSun ? CalendarEventType.SuperiorSolarConjunction : CalendarEventType.InferiorSolarConjunction, time, itself);
            }
            foreach (var time in MomentSearch.Valleys(from, to, 3, time => -Vector3D.Angle(_sky.Of(planet, time), _sky.OfSun(time))))
                yield return Moment(CalendarEventType.Elongation, time, itself);
        }
    }

    /// <summary>When the Sun stands at a longitude of J2000, by which the peaks of showers are given.</summary>
    public double SunAt(double longitude, double near) => MomentSearch.Zero(near, 360 / Year, time => Geocentre.Longitude(_sky.OfSun(time)) - longitude);

    /// <summary>When the Moon has come a quarter of its way further, beginning with the new one.</summary>
    /// <param name="step">1 for all four phases, 2 for new and full Moons.</param>
    private IEnumerable<(int Phase, double Time)> Quarters(int step)
    {
        for (var quarter = 2 * ((int)((from - NewMoon) / Month * 2) - 1); NewMoon + (quarter * Month / 4) < to + 1; quarter += step)
        {
            var phase = ((quarter % 4) + 4) % 4;
            var time = MomentSearch.Zero(NewMoon + (quarter * Month / 4), 360 / Month,
                time => Geocentre.Longitude(_sky.OfMoon(time)) - Geocentre.Longitude(_sky.OfSun(time)) - (phase * 90));
            if (time >= from && time < to)
                yield return (phase, time);
        }
    }

    private IEnumerable<double> Crossings(Func<double, double> degrees)
    {
        const double Step = 2;
        var before = Math.IEEERemainder(degrees(from), 360);
        for (var time = from; time < to; time += Step)
        {
            var after = Math.IEEERemainder(degrees(time + Step), 360);
            // Not the jump on the other side of the circle.
            if (before < 0 != after < 0 && Math.Abs(after - before) < 90
                && MomentSearch.Change(time, time + Step, time => Math.IEEERemainder(degrees(time), 360)) is var found && found < to)
                yield return found;
            before = after;
        }
    }

    private static CalendarEvent Moment(CalendarEventType type, double time, CalendarEventObject about) => Make(type, time, time, about);

    private static CalendarEvent Make(CalendarEventType type, double begin, double end, CalendarEventObject about) =>
        CalendarCatalogue.Event(type, AstroDate.TDBtoUTC(begin).Jd, AstroDate.TDBtoUTC(end).Jd, [about]);
}
