using Ostrel.Sky.SkyCalculator;

namespace Ostrel.Content;

/// <summary>How full the Moon is at a date, from the times of its quarters.</summary>
internal sealed class MoonPhases(IEnumerable<CalendarEvent> events)
{
    private readonly (double Jd, int Quarter)[] _quarters = [.. events.Select(static e => (e.StartDate, Quarter: e.Type switch
    {
        CalendarEventType.NewMoon => 0,
        CalendarEventType.FirstQuarterMoon => 1,
        CalendarEventType.FullMoon => 2,
        CalendarEventType.LastQuarterMoon => 3,
        _ => -1,
    })).Where(static it => it.Quarter >= 0).OrderBy(static it => it.StartDate)];

    /// <summary>The nearest of the <see cref="EventMedia.Phases"/> pictures.</summary>
    public int At(double jd)
    {
        const double QuarterDays = 29.53 / 4;
        var next = Array.FindIndex(_quarters, quarter => quarter.Jd >= jd);

        // Before the first and after the last quarter that is known, the mean length serves.
        var (from, length) = next > 0 ? (_quarters[next - 1], _quarters[next].Jd - _quarters[next - 1].Jd)
            : next == 0 ? ((_quarters[0].Jd - QuarterDays, _quarters[0].Quarter + 3), QuarterDays) : (_quarters[^1], QuarterDays);
        var turns = (from.Item2 + ((jd - from.Item1) / length)) / 4;
        return (int)Math.Round(turns * EventMedia.Phases) % EventMedia.Phases;
    }
}
