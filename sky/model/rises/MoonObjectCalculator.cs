using Ostrel.Astronomy;

namespace Ostrel.Sky;

/// <summary>Age and phase of the Moon: quick enough for every day of a calendar.</summary>
public static class MoonObjectCalculator
{
    private const double Epoch = 2444238.5;
    private const double SynodicMonth = 29.53058868;

    private const double LightOfSunDays = 0.0057755;

    // The models behind it belong to one thread.
    [ThreadStatic]
    private static TrueLongitudes? _longitudes;

    /// <summary>The Moon's longitude less the Sun's, not brought into a circle. Degrees, from a short theory.</summary>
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

    /// <summary>Days since the new Moon. Its longitude alone would miss by up to a day, as it runs ahead and falls behind.</summary>
    public static double Age(double jd) => jd - (_longitudes ??= new()).NewMoonBefore(jd);

    /// <summary>Full, new and quarters hold for the day in which their moment falls: the one from a date to another, or to a day later.</summary>
    public static MoonPhase Phase(double jd, double? endJd = null)
    {
        var (now, next) = (Quarters(jd), Quarters(endJd ?? jd + 1));
        if (!double.IsFinite(now) || !double.IsFinite(next))
            return MoonPhase.None;
        if (next < now)
            next += 4;
        var coming = (int)Math.Ceiling(now);
        return next > coming
            ? (coming % 4) switch { 0 => MoonPhase.New, 1 => MoonPhase.FirstQuarter, 2 => MoonPhase.Full, _ => MoonPhase.LastQuarter }
            : coming switch { <= 1 => MoonPhase.WaxingCrescent, 2 => MoonPhase.WaxingGibbous, 3 => MoonPhase.WaningGibbous, _ => MoonPhase.WaningCrescent };
    }

    /// <summary>When the Moon goes through the meridian on a local day, and when its phase is taken: then too.</summary>
    /// <remarks>Once a month it passes just before and just after a day. Its phase is that of noon then, and it is pictured as on the nearer pass.</remarks>
    public static (double Meridian, double Phase) TimesOfDay(SolarObject moon, double midnight, INavigator navigator)
    {
        var transit = SkyObjectCalculator.MeridianTime(moon, midnight, navigator);
        if (transit != 0)
            return (transit, transit);
        var noon = midnight + 0.5;
        var (before, after) = (SkyObjectCalculator.MeridianTime(moon, noon - 1, navigator), SkyObjectCalculator.MeridianTime(moon, noon, navigator));
        return (noon - before < after - noon ? before : after, noon);
    }

    /// <summary>By how much the Moon's north leans from the observer's vertical. Radians.</summary>
    public static double Angle(SolarObject moon, double jd, INavigator navigator) =>
        Lean(moon.LocalRotation(jd) * Vector3D.Up, moon.GetPosition(jd, navigator), navigator.Up(jd));

    /// <summary>By how much a direction leans to the left from the vertical, for whoever looks along a sight. Radians.</summary>
    public static double Lean(Vector3D direction, Vector3D sight, Vector3D up)
    {
        sight = sight.Normalized;
        Vector3D Across(Vector3D v) => v - (sight * Vector3D.Dot(sight, v));
        return -Vector3D.SignedAngle(Across(direction), Across(up), sight);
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

    /// <summary>0 at new Moon, below 4. Near a whole number, where the short theory would miss by half an hour, from the true longitudes.</summary>
    private static double Quarters(double jd)
    {
        const double Unsure = 0.02;
        var quarters = Circle(AgeDegrees(jd)) / 90;
        return Math.Abs(quarters - Math.Round(quarters)) > Unsure ? quarters : Circle((_longitudes ??= new()).Elongation(jd)) / 90;
    }

    private static double Circle(double degrees) => degrees - (Math.Floor(degrees / 360) * 360);

    private sealed class TrueLongitudes
    {
        private readonly IBodyMath _earth = PrimaryPlanets.CreateEarth(PrimaryPlanets.CreateSun());
        private readonly IBodyMath _moon = PrimaryPlanets.CreateMoon();

        private double _newMoon = double.NaN;

        /// <summary>Remembered until the next one: a card asks in every frame.</summary>
        public double NewMoonBefore(double jd)
        {
            const double ShortestMonth = 29.2;
            if (!(jd >= _newMoon && jd < _newMoon + ShortestMonth))
            {
                // The nearest one, and when that is still to come the one before.
                _newMoon = NewMoon(jd - (Math.IEEERemainder(AgeDegrees(jd), 360) * SynodicMonth / 360));
                if (_newMoon > jd)
                    _newMoon = NewMoon(_newMoon - SynodicMonth);
            }
            return _newMoon;
        }

        /// <summary>The Moon's longitude less the Sun's as both appear from the centre of the Earth. Degrees.</summary>
        public double Elongation(double jd)
        {
            var tdb = AstroDate.JDtoTDB(jd);
            var (moon, sun) = (_moon.GetPosition(tdb), -_earth.GetPosition(tdb - LightOfSunDays));
            // Models keep the ecliptic's (x, y) as (-x, -z).
            return double.RadiansToDegrees(Math.Atan2(-moon.Z, -moon.X) - Math.Atan2(-sun.Z, -sun.X));
        }

        /// <param name="near">Good to a few days.</param>
        private double NewMoon(double near) => MomentSearch.Zero(near, 360 / SynodicMonth, Elongation);
    }
}
