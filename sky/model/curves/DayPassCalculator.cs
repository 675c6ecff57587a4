using Ostrel.Sky;

namespace Ostrel.NoctovaPro.SkyCurves;

/// <summary>The way of a body over the sky in one day: from its rise while it is up, otherwise from now.</summary>
public class DayPassCalculator(SolarObject solarObject) : FixedStepCalculator(solarObject, 1, HalfMinute, isHorizontal: true)
{
    private const double HalfMinute = 1 / 2880.0;

    // Enough for the closest look. Copies of a body without any size would always have room.
    private const double ShortestStep = HalfMinute / 600;

    protected override double FindStart(double time)
    {
        var rise = Appearance(time).Rise;
        return rise > 0 && SolarObject.GetAltitude(time, Navigator) >= 0 ? rise : time;
    }

    /// <summary>So near that half a minute leads too far, the grid is halved until it doesn't.</summary>
    protected override double FindStep(double step)
    {
        var now = PositionAt(Time);
        while (step > ShortestStep && HasRoom(now, PositionAt(Time + step)))
            step /= 2;
        return step;
    }

    /// <summary>The curve of a day holds for that day.</summary>
    protected override bool IsCurveInRelevantState(double lastJd, double currentJd) =>
        Math.Abs(TimeUtils.StartOfDay(lastJd, TimeZone) - TimeUtils.StartOfDay(currentJd, TimeZone)) < 1 / 1440.0;

    private Appearance Appearance(double jd)
    {
        var from = TimeUtils.StartOfDay(jd, TimeZone);
        var found = SkyObjectCalculator.GetNextAppearance(SolarObject, Navigator, from, from + 1);
        return jd > found.Set ? SkyObjectCalculator.GetNextAppearance(SolarObject, Navigator, from + 1, from + 2) : found;
    }
}
