namespace Ostrel.Sky.SkyCalculator;

public sealed partial class Calculator
{
    /// <summary>An eclipsed body must come as high, and be covered by as much of the way to the middle.</summary>
    private const double LeastAltitude = 10, LeastOverlap = 0.1;

    /// <summary>
    /// The hours in which the eclipse is seen here, with the moment of its maximum under <see cref="CulminationJdKey"/>. Null when it isn't seen.
    /// </summary>
    public CalendarEvent? CalcSolarEclipseVisibility(CalendarEvent? eclipse)
    {
        if (eclipse?.Type.IsSolarEclipse() != true || Navigator is not { } navigator || !HasSunAndMoon(out var sun, out var moon))
            return null;
        return SeenEclipse(eclipse, CalendarEventObject.Sun, jd =>
        {
            var observer = navigator.Position(jd);
            var touch = (sun.AngularSize(jd, navigator) + moon.AngularSize(jd, navigator)) / 2;
            return Overlap(touch, sun.GetPosition(jd, navigator) - observer, moon.GetPosition(jd, navigator) - observer);
        });
    }

    public CalendarEvent? CalcLunarEclipseVisibility(CalendarEvent? eclipse)
    {
        if (eclipse?.Type.IsLunarEclipse() != true || Navigator is not { } navigator
            || !HasSunAndMoon(out var sun, out var moon) || GetSkyObject(CalendarEventObject.Earth) is not SolarObject earth)
            return null;
        return SeenEclipse(eclipse, CalendarEventObject.Moon, jd =>
        {
            var fromSun = earth.GetPosition(jd, navigator) - sun.GetPosition(jd, navigator);
            var toMoon = moon.GetPosition(jd, navigator) - earth.GetPosition(jd, navigator);
            // The core shadow narrows by the first angle; the Moon touches it at the second, seen from the Earth's centre.
            var narrowing = Math.Atan((sun.Radius - earth.Radius) / fromSun.magnitude);
            var touch = Math.Acos((moon.Radius + earth.Radius) / toMoon.magnitude);
            return Overlap((Math.PI / 2) - narrowing - touch, fromSun, toMoon);
        });
    }

    /// <summary>1 when the centres meet, 0 when the rims touch.</summary>
    private static double Overlap(double touchRadians, Vector3D a, Vector3D b) => 1 - (double.DegreesToRadians(SkyUtils.Angle(a, b)) / touchRadians);

    private CalendarEvent? SeenEclipse(CalendarEvent eclipse, CalendarEventObject eclipsed, Func<double, double> overlap)
    {
        foreach (var up in CalcPasses(eclipsed, eclipse.StartDate, eclipse.EndDate - eclipse.StartDate, LeastAltitude, 0, true, 0, 1) ?? [])
        {
            if (CalcPasses(overlap, eclipsed, up.StartDate, up.EndDate - up.StartDate, LeastOverlap, true, 0, 0) is not [var seen, ..])
                continue;
            seen.AssociatedInfo[CulminationJdKey] = CalcMaxFunctionJd(overlap, seen.StartDate, seen.EndDate - seen.StartDate);
            return seen;
        }
        return null;
    }
}
