namespace Ostrel.Sky;

/// <summary>When the Sun passes through the bands of altitude that make twilight, blue hour and golden hour.</summary>
public static partial class SunlightPhaseCalculator
{
    private const double DT = SkyObjectCalculator.DT;

    /// <summary>Degrees of the Sun's altitude at the beginning and at the end of each phase.</summary>
    private static readonly (int Start, int End)[] _bounds = [(-18, -12), (-12, -18),
        (-12, -6), (-6, -12), (-6, 0), (0, -6), (-6, -4), (-4, -6), (-4, 6), (6, -4)];

    // All bounds in the order in which the Sun meets them.
    private static readonly int[] _dayBounds = [-18, -12, -6, -4, 0, 6, 6, 0, -4, -6, -12, -18];
    private static readonly (SunlightPhase Phase, int Start, int End)[] _dayPhases =
    [
        (SunlightPhase.AstronomicalTwilightMorning, 0, 1), (SunlightPhase.NauticalTwilightMorning, 1, 2),
        (SunlightPhase.BlueHourMorning, 2, 3), (SunlightPhase.CivilTwilightMorning, 2, 4),
        (SunlightPhase.GoldenHourMorning, 3, 5), (SunlightPhase.GoldenHourEvening, 6, 8),
        (SunlightPhase.CivilTwilightEvening, 7, 9), (SunlightPhase.BlueHourEvening, 8, 9),
        (SunlightPhase.NauticalTwilightEvening, 9, 10), (SunlightPhase.AstronomicalTwilightEvening, 10, 11),
    ];

    /// <summary>Degrees over a bound: at 0 that of the upper limb, as for sunrise, else that of the centre.</summary>
    public static double SunlightPhaseAltitude(SkyObject sun, double jd, INavigator navigator, double phaseBound) =>
        phaseBound == 0 ? sun.GetCorrectedAltitude(jd, navigator) : GetCenterAltitude(sun, jd, navigator) - phaseBound;

    public static double GetCenterAltitude(SkyObject sun, double jd, INavigator navigator) =>
        sun.GetAltitude(jd, navigator) + ((sun as SolarObject)?.GetRefractionCorrection(jd, navigator) ?? 0);

    /// <summary>One phase in the 24 hours from a date on.</summary>
    public static SunlightPhaseTime GetTodaySunlightPhasesInfo(SkyObject sun, double jd, INavigator navigator, SunlightPhase type)
    {
        var day = new Day(sun, jd, navigator);
        var (start, end) = _bounds[(int)type];
        return start < end ? day.Morning(start, end) : day.Evening(start, end);
    }

    public static SunlightPhasesInfo[] AllSunlightPhasesTimeCalc(SkyObject sun, double jd, double period, INavigator navigator) =>
        [.. Enumerable.Range(0, (int)Math.Round(period)).Select(i => AllSunlightPhasesTimeCalc(sun, jd + i, navigator))];

    public static SunlightPhasesInfo AllSunlightPhasesTimeCalc(SkyObject sun, double jd, INavigator navigator)
    {
        const int FirstAbove = 5;
        var day = new Day(sun, jd, navigator);
        Span<double> times = stackalloc double[_dayBounds.Length];
        times.Clear();
        var bound = 0;
        while (bound < FirstAbove && day.AtStart >= _dayBounds[bound])
            bound++;
        if (bound > 0)
        {
            var time = day.Find(jd, _dayBounds[bound - 1], -1, true);
            if (time > 0 && !(time < jd && !day.IsRising(time)))
                times[bound - 1] = time;
        }
        for (var cursor = jd; bound < times.Length && cursor <= jd + 1;)
        {
            var time = day.Find(cursor, _dayBounds[bound], 1, bound > FirstAbove);
            if (time > 0 && !(time > jd + 1 && day.IsRisingInto(time)))
            {
                times[bound++] = time;
                cursor = time + DT;
            }
            else if (bound > FirstAbove)
                break;
            // It never came so high in the morning: on with the evening, from the last bound that it reached.
            else
                bound = times.Length - bound;
        }

        var phases = new SunlightPhasesInfo();
        foreach (var (phase, start, end) in _dayPhases)
            if (times[start] > 0 || times[end] > 0)
                phases.Add(phase, times[start], times[end]);
        return phases;
    }

    private readonly struct Day(SkyObject sun, double jd, INavigator navigator)
    {
        public double AtStart => Altitude(jd);

        public bool IsRising(double time) => Altitude(time + DT) > Altitude(time);
        public bool IsRisingInto(double time) => Altitude(time - DT) < Altitude(time);

        public double Find(double from, double bound, int direction, bool allowNeighbourDay)
        {
            var (body, more) = (sun, allowNeighbourDay ? 0.5 : 0);
            if (!(from >= jd && from <= jd + 1 + more))
                return 0;
            return SkyObjectCalculator.NextCrossZeroTime(navigator, (t, at) => SunlightPhaseAltitude(body, t, at, bound),
                from, direction > 0 ? jd + 1 + more : jd - more, allowOutOfRange: false);
        }

        public SunlightPhaseTime Morning(double low, double high)
        {
            var now = AtStart;
            if (now < low)
            {
                var entered = Find(jd, low, 1, false);
                return new(entered, entered > 0 ? Find(entered, high, 1, false) : 0);
            }
            if (now >= high && IsRising(jd))
                return default;
            var start = Find(jd, low, -1, true);
            if (start > 0 && start < jd && !IsRising(start))
                start = 0;
            var end = Find(jd, high, 1, false);
            if (end > 0 && !IsRising(end))
                end = Find(end + DT, high, 1, false);
            if (start == 0 && end > 0)
            {
                start = Find(end, low, -1, true);
                if (start > end)
                    start = 0;
            }
            return new(start, end);
        }

        public SunlightPhaseTime Evening(double high, double low)
        {
            var now = AtStart;
            var cursor = now >= high && IsRising(jd) ? jd : Find(jd, high, 1, false);
            if (now < low && cursor == 0)
                cursor = Find(jd, low, 1, false);
            cursor = (cursor <= 0 ? jd : cursor) + DT;
            // Near the polar day the Sun goes down after midnight.
            var start = Find(cursor, high, 1, true);
            if (start > 0 && IsRising(start))
                start = start > jd + 1 ? 0 : Find(start + DT, high, 1, true);
            var end = Find(start > 0 ? start : cursor, low, 1, true);
            return new(start, end > jd + 1 && IsRisingInto(end) ? 0 : end);
        }

        private double Altitude(double time) => SunlightPhaseAltitude(sun, time, navigator, 0);
    }
}
