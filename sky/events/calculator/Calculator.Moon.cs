namespace Ostrel.Sky.SkyCalculator;

public sealed partial class Calculator
{
    private bool HasSunAndMoon([System.Diagnostics.CodeAnalysis.NotNullWhen(true)] out SolarObject? sun,
        [System.Diagnostics.CodeAnalysis.NotNullWhen(true)] out SolarObject? moon)
    {
        (sun, moon) = (GetSkyObject(CalendarEventObject.Sun) as SolarObject, GetSkyObject(CalendarEventObject.Moon) as SolarObject);
        return sun != null && moon != null;
    }

    /// <summary>The moment at which a day's phase is taken: the Moon's way through the meridian, else noon. 0 without an observer or a Moon.</summary>
    public double CalcMoonPhaseTime(double jd)
    {
        const double None = 1e-7;
        if (Location == null || Navigator == null || GetSkyObject(CalendarEventObject.Moon) is not SolarObject moon)
            return 0;
        var time = SkyObjectCalculator.MeridianTime(moon, jd, Navigator);
        return Math.Abs(time) < None ? jd + 0.5 : time;
    }

    /// <summary>Radians in [0, 2π): 0 is the full Moon, π the new one.</summary>
    public double CalcMoonPhaseAngle(double jd) =>
        Location != null && Navigator != null && HasSunAndMoon(out var sun, out var moon)
            ? MathEx.CircleRemainder(moon.PhaseAngle(sun, CalcMoonPhaseTime(jd), Navigator), Math.Tau)
            : 0;

    public double CalcMoonPhase(double jd) => MoonPhaseFunction(CalcMoonPhaseAngle(jd));

    /// <summary>-1 to 1: 0 at new Moon, either end at full Moon.</summary>
    public static double MoonPhaseFunction(double moonPhaseAngle) => (moonPhaseAngle / Math.PI) - 1;

    /// <summary>How much of the disc is lit.</summary>
    public int CalcMoonPhasePercent(double jd) =>
        Location != null && Navigator != null && HasSunAndMoon(out var sun, out var moon) ? (int)((moon.Illumination(sun, jd, Navigator) * 100) + 0.5) : 0;
}
