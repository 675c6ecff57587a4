using static Ostrel.AstroConstants;

namespace Ostrel.Sky.SkyCalculator;

// Rise, highest moment and set of any function of time: a pass is a span in which it is positive.
public sealed partial class Calculator
{
    private static readonly CalendarEventType[] _riseAndSet = [CalendarEventType.Rise, CalendarEventType.Set];

    /// <summary>Seconds by which a crossing is moved to the wanted side, the smallest first.</summary>
    private static readonly double[] _errorSignSteps = [0.25, -0.25, 0.5, -0.5, 1, -1];

    /// <param name="function">Of the Julian date.</param>
    /// <param name="eventObject">Stands in the events.</param>
    /// <param name="jd">Where the search begins.</param>
    /// <param name="period">Days.</param>
    /// <param name="eventKinds">Rise, set and culmination when null.</param>
    /// <param name="includeMaxFunctionEventsAtEnds">Also the highest moments of passes that the span cuts.</param>
    /// <param name="riseSetFunctionErrorSign">+1 puts a crossing where the function isn't negative, -1 where it isn't positive.</param>
    public static List<CalendarEvent>? CalcEventsForPasses(Func<double, double>? function, CalendarEventObject? eventObject, double jd, double period,
        IReadOnlyCollection<CalendarEventType>? eventKinds, bool includeMaxFunctionEventsAtEnds, int riseSetFunctionErrorSign)
    {
        if (function == null || !(jd > 0))
            return null;
        bool Wants(CalendarEventType type) => eventKinds == null || eventKinds.Contains(type);
        var events = new List<CalendarEvent>();
        List<CalendarEventObject>? objects = eventObject == null ? null : [eventObject];
        void Add(CalendarEventType type, double at) => events.Add(new(type, at, at, objects));

        var to = jd + period;
        var isUp = IsPositive(function, jd);
        var (search, crossing) = (jd, 0.0);
        while (to > search)
        {
            var begin = crossing > 0 ? crossing : jd;
            var found = NextZero(function, search, to);
            if (found <= 0)
                break;
            var at = riseSetFunctionErrorSign == 0 ? found : ChangeValueErrorSign(found, riseSetFunctionErrorSign, function, 0);
            if (!isUp)
            {
                if (Wants(CalendarEventType.Rise))
                    Add(CalendarEventType.Rise, at);
            }
            else
            {
                if (Wants(CalendarEventType.Culmination) && (crossing > 0 || includeMaxFunctionEventsAtEnds) && at > begin)
                    Add(CalendarEventType.Culmination, CalcMaxFunctionJd(function, begin, at - begin));
                if (Wants(CalendarEventType.Set))
                    Add(CalendarEventType.Set, at);
            }
            // Beyond the crossing as it was found, or it would be found again after a step back.
            (isUp, crossing, search) = (!isUp, at, Math.Max(at, found) + Second);
        }
        var last = crossing > 0 ? crossing : jd;
        if (isUp && includeMaxFunctionEventsAtEnds && to > last && Wants(CalendarEventType.Culmination))
            Add(CalendarEventType.Culmination, CalcMaxFunctionJd(function, last, to - last));
        return events;
    }

    /// <summary>Null without a navigator; empty for the ground we stand on.</summary>
    /// <param name="eventObject">What rises.</param>
    /// <param name="jd">Where the search begins.</param>
    /// <param name="period">Days.</param>
    /// <param name="eventKinds">Rise, set and culmination when null.</param>
    /// <param name="riseSetAltitude">That counts as the horizon.</param>
    /// <param name="includeMaxAltitudeEventsAtEnds">Also the culminations of passes that the span cuts.</param>
    /// <param name="riseSetAltitudeErrorSign">+1 puts a crossing where the object isn't lower, -1 where it isn't higher.</param>
    public List<CalendarEvent>? CalcEventsForPasses(CalendarEventObject? eventObject, double jd,
        double period, IReadOnlyCollection<CalendarEventType>? eventKinds, double riseSetAltitude,
        bool includeMaxAltitudeEventsAtEnds, int riseSetAltitudeErrorSign) =>
        Navigator == null ? null : eventObject == CalendarEventObject.Earth ? []
        : CalcEventsForPasses(AltitudeOver(eventObject, riseSetAltitude), eventObject, jd,
            period, eventKinds, includeMaxAltitudeEventsAtEnds, riseSetAltitudeErrorSign);

    /// <param name="function">Of the Julian date.</param>
    /// <param name="eventObject">Stands in the events.</param>
    /// <param name="jd">Where the span begins.</param>
    /// <param name="period">Days.</param>
    /// <param name="minFunctionForMaximum">A pass must come as high.</param>
    /// <param name="includeClippedPassesAtEnds">Also those that began before the span or last beyond it.</param>
    /// <param name="extraPeriodForPassesAtEnds">Days before and after the span in which their rise and set are sought.</param>
    /// <param name="riseSetFunctionErrorSign">+1 puts the ends of a pass where the function isn't negative.</param>
    public static List<CalendarEvent>? CalcPasses(Func<double, double>? function,
        CalendarEventObject? eventObject, double jd, double period, double minFunctionForMaximum,
        bool includeClippedPassesAtEnds, double extraPeriodForPassesAtEnds, int riseSetFunctionErrorSign)
    {
        var extra = Math.Max(0, extraPeriodForPassesAtEnds);
        if (function == null || CalcEventsForPasses(function, eventObject, jd - extra,
            period + (2 * extra), _riseAndSet, false, riseSetFunctionErrorSign) is not { } events)
            return null;
        var (passes, end) = (new List<CalendarEvent>(), jd + period);
        void Offer(double from, double to, double decisive)
        {
            if (from < to && from > 0 && to > jd && from < end
                && (function(decisive) >= minFunctionForMaximum || function((from + to) / 2) >= minFunctionForMaximum
                || function(CalcMaxFunctionJd(function, from, to - from)) >= minFunctionForMaximum))
                passes.Add(new(CalendarEventType.AboveHorizon, from, to, eventObject == null ? null : [eventObject]));
        }

        var rise = 0.0;
        foreach (var e in events)
        {
            if (e.Type == CalendarEventType.Rise)
                rise = e.StartDate;
            else
            {
                var from = rise > 0 ? rise : jd;
                if (rise > 0 || includeClippedPassesAtEnds)
                    Offer(from, e.StartDate, from);
                rise = 0;
            }
        }
        if (includeClippedPassesAtEnds)
        {
            // Whatever stays up all the time has neither rise nor set.
            if (rise > 0)
                Offer(rise, end, end);
            else if (events.Count == 0 && IsPositive(function, jd))
                Offer(jd, end, end);
        }
        return passes;
    }

    /// <inheritdoc cref="CalcPasses(Func{double, double}, CalendarEventObject, double, double, double, bool, double, int)"/>
    /// <param name="eventObject">What passes.</param>
    /// <param name="jd">Where the span begins.</param>
    /// <param name="period">Days.</param>
    /// <param name="minAltitudeForMaximum">A pass must come as high.</param>
    /// <param name="riseSetAltitude">That counts as the horizon.</param>
    /// <param name="includeClippedPassesAtEnds">Also those that began before the span or last beyond it.</param>
    /// <param name="extraPeriodForPassesAtEnds">Days before and after the span in which their rise and set are sought.</param>
    /// <param name="riseSetAltitudeErrorSign">+1 puts the ends of a pass where the object isn't lower.</param>
    public List<CalendarEvent>? CalcPasses(CalendarEventObject? eventObject, double jd, double period,
        double minAltitudeForMaximum, double riseSetAltitude, bool includeClippedPassesAtEnds,
        double extraPeriodForPassesAtEnds, int riseSetAltitudeErrorSign) =>
        Navigator == null ? null : CalcPasses(AltitudeOver(eventObject, riseSetAltitude), eventObject,
            jd, period, minAltitudeForMaximum - riseSetAltitude, includeClippedPassesAtEnds,
            extraPeriodForPassesAtEnds, riseSetAltitudeErrorSign);

    /// <summary>The moment of the largest value in the span; 0 when there is no function or date.</summary>
    public static double CalcMaxFunctionJd(Func<double, double>? function, double jd, double period) =>
        function == null || !(jd > 0) ? 0 : SkyObjectCalculator.GetCulminationTime(null!, (at, _) => function(at), jd, jd + period, 1);

    /// <summary>0 when the altitude isn't known.</summary>
    public double CalcMaxAltitudeJd(CalendarEventObject? eventObject, double jd, double period) =>
        CalcAltitude(eventObject, jd + (period / 2)) == null ? 0 : CalcMaxFunctionJd(AltitudeOver(eventObject, 0), jd, period);

    /// <summary>A moment at most a second away at which the function is on the wanted side of a value; the same one when there is none.</summary>
    public static double ChangeValueErrorSign(double jd, int sign, Func<double, double> function, double value)
    {
        if (sign == 0 || (function(jd) - value) * sign >= 0)
            return jd;
        foreach (var step in _errorSignSteps)
            if ((function(jd + (step * Second)) - value) * sign >= 0)
                return jd + (step * Second);
        return jd;
    }

    /// <summary>Earliest start first.</summary>
    public static void SortEvents(IEnumerable<CalendarEvent>? events)
    {
        if (events is not IList<CalendarEvent> { IsReadOnly: false } list)
        {
            Log.Error("Calculator.SortEvents: events is not IList. ");
            return;
        }
        var sorted = list.OrderBy(static e => e.StartDate).ToList();
        for (var i = 0; i < sorted.Count; i++)
            list[i] = sorted[i];
    }

    /// <summary>In the day that begins at the date; 0 is what doesn't happen.</summary>
    /// <param name="eventObject">What rises.</param>
    /// <param name="jd">The day's start.</param>
    /// <param name="takeFirst">Else the last ones of the day.</param>
    public (double Rise, double Set) CalcRiseSetTime(CalendarEventObject? eventObject, double jd, bool takeFirst)
    {
        var (rise, set) = (0.0, 0.0);
        foreach (var e in CalcEventsForPasses(eventObject, jd, 1, _riseAndSet, 0, false, 0) ?? [])
        {
            if (e.Type == CalendarEventType.Rise)
                rise = takeFirst && rise > 0 ? rise : e.StartDate;
            else
                set = takeFirst && set > 0 ? set : e.StartDate;
        }
        return (rise, set);
    }

    /// <summary>Fills in what doesn't happen: up all day is from its start to its end, down all day the other way round.</summary>
    public void ClampRiseSetTime(CalendarEventObject? eventObject, double jd, ref double rise, ref double set)
    {
        if (rise <= 0 && set <= 0)
            (rise, set) = CalcAltitude(eventObject, jd) > 0 ? (jd, jd + 1) : (jd + 1, jd);
        else if (rise <= 0)
            rise = jd;
        else if (set <= 0)
            set = jd + 1;
    }

    /// <summary>Those that are up while the Sun is down, on the day that begins at the date.</summary>
    public List<CalendarEventObject> CalcPlanetsAboveHorizon(IEnumerable<CalendarEventObject> eventObjects, double jd)
    {
        var (rise, set) = ClampedDay(CalendarEventObject.Sun, jd);
        return [.. eventObjects.Where(it => CalcIsPlanetAbobeHorizon(it, jd, rise, set))];
    }

    public bool CalcIsPlanetAbobeHorizon(CalendarEventObject eventObject, double jd, double sunRiseJd, double sunSetJd)
    {
        var (rise, set) = ClampedDay(eventObject, jd);
        ReadOnlySpan<(double From, double To)> up = rise < set ? [(rise, set)] : [(jd, set), (rise, jd + 1)];
        ReadOnlySpan<(double From, double To)> night = sunRiseJd < sunSetJd ? [(jd, sunRiseJd), (sunSetJd, jd + 1)] : [(sunSetJd, sunRiseJd)];
        foreach (var a in up)
            foreach (var b in night)
                if (Math.Min(a.To, b.To) > Math.Max(a.From, b.From))
                    return true;
        return false;
    }

    private (double Rise, double Set) ClampedDay(CalendarEventObject eventObject, double jd)
    {
        var (rise, set) = CalcRiseSetTime(eventObject, jd, takeFirst: false);
        ClampRiseSetTime(eventObject, jd, ref rise, ref set);
        return (rise, set);
    }

    /// <summary>On the threshold the next second decides.</summary>
    private static bool IsPositive(Func<double, double> function, double jd) => (function(jd) is var value && value != 0 ? value : function(jd + Second)) > 0;

    private static double NextZero(Func<double, double> function, double from, double to) =>
        SkyObjectCalculator.NextCrossZeroTime(null!, (at, _) => function(at), from, to, allowOutOfRange: false);
}
