namespace Ostrel.Sky.SkyCalculator;

// Which night is meant: the one that begins with the day's evening.
public sealed partial class TodaySpecialEventsCalculator
{
    private static readonly CalendarEventType[] _riseAndSet = [CalendarEventType.Rise, CalendarEventType.Set];

    /// <summary>Null where the Sun stays up.</summary>
    public DoubleRange SkyTodayPeriodOfInterestWholeNight() => SkyTodayPeriodOfInterest().Night ?? new(0, 0);

    /// <summary>
    /// The Sun is up at both ends of the day, and down at both ends of the night. In the polar night that is one day, from noon to noon.
    /// </summary>
    public (DoubleRange? Day, DoubleRange? Night) SkyTodayPeriodOfInterest()
    {
        var (s0, r0, s1, r1) = SunTimestamps();
        var (n, now) = (TodayData.LocalNightJd, TimeUtils.GetNowJD());
        var (noon, nextNoon) = (n + LocalNight.Noon, n + LocalNight.NextNoon);

        // After midnight it is still under way. Before sunrise the day's own night hasn't come.
        var t = now >= Math.Max(r0, n) && now < (r1 > 0 ? r1 : nextNoon) ? now : r0 > 0 ? r0 + SecondJd : n;
        var lastNight = (s0 > 0 ? s0 : noon - 1, r0);
        ((double Low, double High)? Day, (double Low, double High)? Night) period =
            r0 <= s1 && t <= r0 ? ((r0, s1), lastNight)
            : t <= r0 ? ((r0, n + 2), lastNight)
            : t <= s1 ? ((r0 > 0 ? r0 : n, s1), (s1, s1 <= r1 ? r1 : nextNoon))
            : t <= r1 ? (null, (s1 > 0 ? s1 : noon, r1))
            : SunAltitude(t) < 0 ? (null, (noon, nextNoon)) : ((n, n + 2), null);
        return (Inside(period.Day, 1), Inside(period.Night, -1));

        DoubleRange? Inside((double Low, double High)? part, int sign) => part is { } it
            ? DoubleRange.CreateFromBounds(Calculator.ChangeValueErrorSign(it.Low, sign, SunAltitude, 0),
                Calculator.ChangeValueErrorSign(it.High, sign, SunAltitude, 0)) : null;
    }

    /// <summary>Sunset and sunrise of the last night and of this one; 0 for what doesn't happen.</summary>
    public (double S0, double R0, double S1, double R1) SunTimestamps()
    {
        var n = TodayData.LocalNightJd;
        var events = Calculator.CalcEventsForPasses(CalendarEventObject.Sun, n - 1, 3, _riseAndSet, 0, false, 0) ?? [];
        var (rise, set) = (Last(CalendarEventType.Rise, n + 1, n), Last(CalendarEventType.Set, n + 1, n));
        if (rise > 0)
            return (rise > set && set > 0 ? set : Last(CalendarEventType.Set, rise), rise,
                First(CalendarEventType.Set, rise), First(CalendarEventType.Rise, rise));
        if (set > 0)
            return (Last(CalendarEventType.Set, set), Last(CalendarEventType.Rise, set), set, First(CalendarEventType.Rise, set));
        var s0 = Last(CalendarEventType.Set, n);
        var r0 = First(CalendarEventType.Rise, s0);
        var r1 = First(CalendarEventType.Rise, n + 1 - SecondJd);
        return (s0, r0 < n ? r0 : 0, r1 > 0 && Last(CalendarEventType.Set, r1) is var s1 && s1 >= n + 1 ? s1 : 0, r1);

        double First(CalendarEventType type, double after) => events.Find(it => it.Type == type && it.StartDate > after)?.StartDate ?? 0;
        double Last(CalendarEventType type, double before, double from = 0) =>
            events.FindLast(it => it.Type == type && it.StartDate < before && it.StartDate >= from)?.StartDate ?? 0;
    }

    private double SunAltitude(double jd) => Calculator.CalcAltitude(CalendarEventObject.Sun, jd) ?? 0;
}
