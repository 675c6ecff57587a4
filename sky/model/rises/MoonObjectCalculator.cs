namespace Ostrel.Sky;

/// <summary>Age and phase of the Moon from a short theory: quick enough for every day of a calendar.</summary>
public static class MoonObjectCalculator
{
    private const double Epoch = 2444238.5;
    private const double SynodicMonth = 29.53058868;

    /// <summary>The Moon's longitude less the Sun's, not brought into a circle. Degrees.</summary>
    public static double AgeDegrees(double jd)
    {
        static double Sin(double degrees) => Math.Sin(double.DegreesToRadians(degrees));
        var days = jd - Epoch;
        var sunAnomaly = Circle(Circle(0.9856473320990837 * days) + 278.83354 - 282.596403);
        var eccentric = Kepler(double.DegreesToRadians(sunAnomaly), 0.016718);
        var sun = Circle(double.RadiansToDegrees(2 * Math.Atan(1.0168601118216303 * Math.Tan(eccentric / 2))) + 282.596403);
        var mean = Circle((13.1763966 * days) + 64.975464);
        var anomaly = Circle(mean - (0.1114041 * days) - 349.383063);

        var evection = 1.2739 * Sin((2 * (mean - sun)) - anomaly);
        var annual = 0.1858 * Sin(sunAnomaly);
        anomaly += evection - annual - (0.37 * Sin(sunAnomaly));
        var moon = mean + evection + (6.2886 * Sin(anomaly)) - annual + (0.214 * Sin(2 * anomaly));
        return moon + (0.6583 * Sin(2 * (moon - sun))) - sun;
    }

    /// <summary>Days since the new Moon.</summary>
    public static double Age(double jd) => Circle(AgeDegrees(jd)) * SynodicMonth / 360;

    /// <summary>Full, new and quarters hold for the day in which their moment falls: the one from a date to another, or to a day later.</summary>
    public static MoonPhase Phase(double jd, double? endJd = null)
    {
        var (now, next) = (Circle(AgeDegrees(jd)) / 360, Circle(AgeDegrees(endJd ?? jd + 1)) / 360);
        return now switch
        {
            < 0.2 => MoonPhase.WaxingCrescent,
            <= 0.25 => next >= 0.25 ? MoonPhase.FirstQuarter : MoonPhase.WaxingCrescent,
            < 0.45 => MoonPhase.WaxingGibbous,
            <= 0.5 => next >= 0.5 ? MoonPhase.Full : MoonPhase.WaxingGibbous,
            < 0.7 => MoonPhase.WaningGibbous,
            <= 0.75 => next >= 0.75 ? MoonPhase.LastQuarter : MoonPhase.WaningGibbous,
            < 0.95 => MoonPhase.WaningCrescent,
            >= 0.95 => now > next ? MoonPhase.New : MoonPhase.WaningCrescent,
            _ => MoonPhase.None,
        };
    }

    /// <summary>By how much the Moon's north leans from the observer's vertical. Radians.</summary>
    public static double Angle(SolarObject moon, double jd, INavigator navigator)
    {
        var sight = moon.GetPosition(jd, navigator).normalized;
        Vector3D Across(Vector3D v) => v - (sight * Vector3D.Dot(sight, v));
        return -Vector3D.SignedAngle(Across(moon.LocalRotation(jd) * Vector3D.up), Across(navigator.Up(jd)), sight);
    }

    /// <summary>The eccentric anomaly. Radians.</summary>
    public static double Kepler(double meanAnomaly, double eccentricity)
    {
        const double CloseEnough = 1e-6;
        for (var e = meanAnomaly; ;)
        {
            var step = e - (eccentricity * Math.Sin(e)) - meanAnomaly;
            e -= step / (1 - (eccentricity * Math.Cos(e)));
            if (Math.Abs(step) <= CloseEnough || !double.IsFinite(step))
                return e;
        }
    }

    private static double Circle(double degrees) => degrees - (Math.Floor(degrees / 360) * 360);
}
