using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.Content;

/// <summary>Computes when the Moon and the bright planets come near each other, far enough from the Sun to be seen.</summary>
/// <remarks>Belongs to one thread. Looks at the span from one date to another, both TDB.</remarks>
internal sealed class Meetings(double from, double to)
{
    // Degrees.
    private const double Near = 5;
    private const double LeastFromSun = 10;

    /// <summary>Longer than the Moon's shadow needs from one side of the Earth to the other and its centre to the nearest point.</summary>
    private const double LongestDays = 0.2;

    private static readonly int[] _bright = [1, 2, 4, 5, 6];

    private readonly Geocentre _sky = new();

    /// <summary>The Moon beside planets, and before them.</summary>
    public IEnumerable<CalendarEvent> OfMoon()
    {
        foreach (var planet in _bright)
        {
            foreach (var time in MomentSearch.Valleys(from, to, 1, time => Apart(planet, BodyId.Moon, time)))
            {
                if (Apart(planet, BodyId.Moon, time) > Near || !IsSeen(planet, time) || !IsSeen(BodyId.Moon, time))
                    continue;
                List<CalendarEventObject> both = [CalendarEventObject.Moon, Body(planet)];
                yield return Make(CalendarEventType.MoonCloseToPlanet, time, time, both);
                if (Hidden(planet, time) is { } hidden)
                    yield return Make(CalendarEventType.Occultation, hidden.Begin, hidden.End, both);
            }
        }
    }

    public IEnumerable<CalendarEvent> OfPlanets()
    {
        for (var i = 0; i < _bright.Length; i++)
            for (var j = i + 1; j < _bright.Length; j++)
            {
                var (a, b) = (_bright[i], _bright[j]);
                foreach (var time in MomentSearch.Valleys(from, to, 2, time => Apart(a, b, time)))
                    if (Apart(a, b, time) <= Near && IsSeen(a, time) && IsSeen(b, time))
                        yield return Make(Pass(a, b, time) ? CalendarEventType.Conjunction : CalendarEventType.CloseApproach, time, time, [Body(a), Body(b)]);
            }
    }

    private static CalendarEventObject Body(int planet) => new(SkyObjectType.Planet, planet);

    private static CalendarEvent Make(CalendarEventType type, double begin, double end, List<CalendarEventObject> objects) =>
        CalendarCatalogue.Event(type, AstroDate.TDBtoUTC(begin).Jd, AstroDate.TDBtoUTC(end).Jd, objects);

    private double Apart(int a, int b, double time)
    {
        var (u, v) = (_sky.Of(a, time), _sky.Of(b, time));
        return double.RadiansToDegrees(Math.Atan2(Vector3D.Cross(u, v).Length, Vector3D.Dot(u, v)));
    }

    /// <summary>
    /// Whether one overtakes the other around their nearest point, in longitude or in right ascension: else it only comes near and turns back.
    /// </summary>
    private bool Pass(int a, int b, double near)
    {
        var (ahead, aheadOnEquator) = Ahead(near);
        foreach (var step in (ReadOnlySpan<double>)[-1, 1])
            for (var time = near; Apart(a, b, time) <= Near + 1; time += step)
                if (Ahead(time) is var (now, nowOnEquator) && (now != ahead || nowOnEquator != aheadOnEquator))
                    return true;
        return false;

        (bool, bool) Ahead(double time) => (_sky.Of(a, time), _sky.Of(b, time)) is var (u, v)
            ? (Math.IEEERemainder(Geocentre.Longitude(u) - Geocentre.Longitude(v), 360) > 0,
                Math.IEEERemainder(Geocentre.RightAscension(u) - Geocentre.RightAscension(v), 360) > 0) : default;
    }

    private bool IsSeen(int body, double time) => Apart(body, 0, time) >= LeastFromSun;

    /// <summary>
    /// From the first to the last moment at which the planet is hidden anywhere on Earth:
    /// as long as the shadow that the Moon would throw in its light touches the ground.
    /// </summary>
    private (double Begin, double End)? Hidden(int planet, double near)
    {
        double Gap(double time)
        {
            var (light, moon) = (_sky.Of(planet, time), _sky.OfMoon(time));
            return Vector3D.Cross(moon, (moon - light).Normalized).Length - AstroConstants.MoonRadiusKM - AstroConstants.EarthRadiusKM;
        }
        var middle = MomentSearch.Least(near - LongestDays, near + LongestDays, Gap);
        return Gap(middle) >= 0 ? null : (MomentSearch.Change(middle - LongestDays, middle, Gap), MomentSearch.Change(middle, middle + LongestDays, Gap));
    }
}
