using Ostrel.Sky;
using static Ostrel.AstroConstants;

namespace Ostrel.NoctovaPro;

/// <summary>A day from one midnight to the next, and what its clocks show in between.</summary>
public readonly struct LocalDaySpan(SkyParams day)
{
    public SkyParams Day { get; } = day.StartOfDay();
    public double Start { get; } = day.StartOfDay().Jd;
    public double End { get; } = day.StartOfNextDay().Jd;

    public LocalDaySpan Before => new(new(Start - 0.5, Day));
    public LocalDaySpan After => new(new(End + 0.5, Day));

    /// <summary>Where the hands of a clock stand: 0 at midnight, 0.5 at noon also on a day of 23 or 25 hours. Beyond the day it goes on evenly.</summary>
    public double ClockShare(double jd)
    {
        if (jd <= Start)
            return jd - Start;
        if (jd >= End - Second)
            return 1 + (jd - End);
        var date = new AstroDate(jd, Day.Zone());
        return (date.Hour + ((date.Minute + (date.Seconds / 60.0)) / 60)) / 24;
    }
}
