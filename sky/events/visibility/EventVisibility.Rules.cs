namespace Ostrel.Sky.SkyCalculator;

// One rule for each group of kinds, and what they are made of. Altitudes in degrees.
public sealed partial class EventVisibility
{
    /// <summary>That an object must reach to be watched.</summary>
    public const double LeastAltitude = 10;

    /// <summary>Enough for what shines brighter than all stars: in northern summers Venus stands no higher at sunset.</summary>
    public const double LeastBrightAltitude = 5;

    /// <summary>Nobody overlooks a bright Moon: round midsummer the full one stays below ten degrees all night, from Moscow to Glasgow.</summary>
    public const double LeastMoonAltitude = 1;

    /// <summary>The Sun's, between day and night.</summary>
    private const double Horizon = 0;

    private const double Second = 1 / 86400.0;

    /// <summary>Degrees. Farther apart nobody would say that the Moon is beside a planet.</summary>
    private const double Beside = 6;

    private static readonly CalendarEventType[] RiseAndSet = [CalendarEventType.Rise, CalendarEventType.Set];

    public Info? CalcLunarEclipseVisibilityInfo(CalendarEvent e) => Over(Calculator.CalcLunarEclipseVisibility(e));
    public Info? CalcSolarEclipseVisibilityInfo(CalendarEvent e) => Over(Calculator.CalcSolarEclipseVisibility(e));
    public Info? CalcOccultationVisibilityInfo(CalendarEvent e) => Over(Calculator.CalcOccultationVisibility(e));

    /// <summary>The local day, wherever its object stands.</summary>
    public Info? CalcLocalDayVisibilityInfo(CalendarEvent e)
    {
        var (start, end) = LocalDay(e.StartDate);
        return Over(DoubleRange.CreateFromBounds(start, end));
    }

    /// <summary>Its own hours, when it is dark and the objects are up in their middle.</summary>
    public Info? CalcShortEventNightVisibilityInfo(CalendarEvent e)
    {
        var middle = (e.StartDate + e.EndDate) / 2;
        return CheckIsNight(middle, Horizon) && CheckVisibleAltitude(e, middle, skipSun: true)
            ? Over(DoubleRange.CreateFromBounds(e.StartDate, e.EndDate))
            : null;
    }

    /// <summary>That the Earth itself is near the Sun or far from it can't be seen.</summary>
    public Info? CalcNextLocalNightVisibilityInfo(CalendarEvent e) =>
        e.ConcernsOnlyEarth() ? null : Clamped(e, () => CalcNearestNight(LocalDay(e.StartDate).End, Horizon));

    /// <summary>In the polar night half a day round the moment may miss the hours in which its objects are up: then the whole day counts.</summary>
    public Info? CalcNearestNightVisibilityInfo(CalendarEvent e) => Clamped(e, () => CalcNearestNight(e.StartDate, Horizon))
        ?? (IsPolarNight(e.StartDate) ? Clamped(e, () => new DoubleRange(e.StartDate - 0.25, 1)) : null);

    public Info? CalcMoonPhaseVisibilityInfo(CalendarEvent e) =>
        CalcNearestNightVisibilityInfo(e) ?? (e.Objects is [var moon, ..] && CalcNearestNight(e.StartDate, Horizon) is { } night
            && HighPasses(moon, night, LeastMoonAltitude) is [var up, ..] ? Over(up) : null);

    /// <summary>The Moon moves away by half a degree an hour: of the nights around, the one that shows both nearest to the moment counts.</summary>
    /// <remarks>The moment itself is the best one or, when it isn't seen here, the nearest one with both well up in a dark sky.</remarks>
    public Info? CalcMoonCloseToPlanetVisibilityInfo(CalendarEvent e)
    {
        const double HalfDay = 0.5;
        Info? nearest = null;
        foreach (var around in (ReadOnlySpan<double>)[0, -HalfDay, HalfDay])
        {
            if (Clamped(e, () => CalcNearestNight(e.StartDate + around, Horizon)) is not { } night
                || GroundSight.Hours(night.Period, jd => Beside - Apart(e, jd)) is not [var near, ..])
                continue;
            var seen = new Info(near, null);
            if (nearest == null || Gap(seen) < Gap(nearest.Value))
                nearest = seen;
            if (Gap(seen) == 0)
                break;
        }
        return nearest is { Period: var hours }
            ? WithLook(hours, Gap(nearest.Value) == 0 ? e.StartDate : WellInside(hours, e.StartDate)) : null;

        double Gap(Info seen) => Math.Max(0, Math.Max(seen.Period.Low - e.StartDate, e.StartDate - seen.Period.High));
    }

    /// <summary>Degrees between the first two, seen from here.</summary>
    private double Apart(CalendarEvent e, double jd) => Calculator.Navigator is { } navigator && e.Objects is [var first, var second, ..]
        && Calculator.GetSkyObject(first) is { } one && Calculator.GetSkyObject(second) is { } other
        ? SkyUtils.Angle(one.GetPosition(jd, navigator) - navigator.Position(jd), other.GetPosition(jd, navigator) - navigator.Position(jd)) : 0;

    public Info? CalcNearestDayVisibilityInfo(CalendarEvent e) => Clamped(e, () => CalcNearestDay(e.StartDate, Horizon));

    /// <summary>From the first to the last night in which the radiant is up. A shower lasts weeks, and only these two are sought, from both ends.</summary>
    public Info? CalcMeteorShowerWholeVisibilityInfo(CalendarEvent e)
    {
        if (e.Objects is not [var radiant, ..] || Calculator.Navigator == null)
            return null;
        if (e.IsOfMeteorsByDay(Calculator.GetSkyObject))
            return null;
        var (from, to) = (e.StartDate, e.EndDate);
        // Between the stars it stands still: who isn't high enough on one day never is.
        if (!CheckVisibleAltitude(radiant, Calculator.CalcMaxAltitudeJd(radiant, from, 1)))
            return null;
        var first = (CheckIsNight(from, Horizon) ? CalendarEventType.Set : CalendarEventType.Rise, from);
        var last = (CheckIsNight(to, Horizon) ? CalendarEventType.Rise : CalendarEventType.Set, to);
        var days = Enumerable.Range(0, (int)Math.Ceiling(to - from)).Select(day => from + day);
        if (Scan(days.SelectMany(Day).Prepend(first).Append(last), CalendarEventType.Set) is not { } begin)
            return null;
        return Scan(days.Reverse().SelectMany(day => Day(day).Reverse()).Prepend(last).Append(first), CalendarEventType.Rise) is { } end
            ? Over(DoubleRange.CreateFromBounds(begin.Low, end.High)) : null;

        // A minute more than a day, so that no turn falls between two: one that is found twice changes nothing.
        IEnumerable<(CalendarEventType Type, double Jd)> Day(double day) =>
            SunEvents(day, Math.Min(1 + (1 / 1440.0), to - day), Horizon, -1)!.Select(static it => (it.Type, it.StartDate))
                .DefaultIfEmpty((CalendarEventType.Culmination, day));

        // The first span between a turn that opens a night and the next one that closes it,
        // from whichever end. A polar night is looked through as the days go by.
        DoubleRange? Scan(IEnumerable<(CalendarEventType Type, double Jd)> turns, CalendarEventType opening)
        {
            double? held = null;
            foreach (var (type, jd) in turns)
            {
                var isTurn = type != CalendarEventType.Culmination;
                if (held is not { } since)
                    held = type == opening ? jd : null;
                else if (type != opening && (isTurn || Math.Abs(jd - since) >= 1))
                {
                    if (ClampWithVisibleAltitudeEvents(radiant, DoubleRange.CreateFromBounds(Math.Min(since, jd), Math.Max(since, jd))) is { } span)
                        return span;
                    held = isTurn ? null : jd;
                }
            }
            return null;
        }
    }

    public bool CheckIsNight(double jd, double sunAltitudeLimit) => (Calculator.CalcAltitude(CalendarEventObject.Sun, jd) ?? 0) < sunAltitudeLimit;
    public bool CheckIsDay(double jd, double sunAltitudeLimit) => (Calculator.CalcAltitude(CalendarEventObject.Sun, jd) ?? 0) > sunAltitudeLimit;

    public bool CheckVisibleAltitude(CalendarEventObject? eventObject, double jd) => Calculator.CalcAltitude(eventObject, jd) >= LeastAltitude;

    /// <summary>Whether all its objects are high enough. False without any.</summary>
    public bool CheckVisibleAltitude(CalendarEvent? e, double jd, bool skipSun) =>
        e?.Objects is { Count: > 0 } objects && objects.TrueForAll(it => IsSkipped(it, skipSun) || CheckVisibleAltitude(it, jd));

    /// <summary>Cuts a span to the first pass in it in which the object gets high enough; null when there is none.</summary>
    public DoubleRange? ClampWithVisibleAltitudeEvents(CalendarEventObject? eventObject, DoubleRange period) =>
        HighPasses(eventObject, period) is [var first, ..] ? first : null;

    /// <summary>Cuts a span to the hours in which all objects are up and stand out of the sky: of several passes in a long night those that are nearest to
    /// the event.</summary>
    public DoubleRange? ClampWithVisibleAltitudeEvents(CalendarEvent? e, DoubleRange period, bool skipSun)
    {
        if (e?.Objects is not { Count: > 0 } objects)
            return null;
        var spans = Up(LeastAltitude);
        if (spans.Count == 0 && objects.Exists(IsBrightPlanet) && objects.TrueForAll(static one => one == CalendarEventObject.Moon || IsBrightPlanet(one)))
            spans = Up(LeastBrightAltitude);
        return spans.Count == 0 ? null : spans.MinBy(span => Math.Max(0, Math.Max(span.Low - e.StartDate, e.StartDate - span.High)));

        List<DoubleRange> Up(double leastAltitude)
        {
            var sought = objects.FindAll(one => !IsSkipped(one, skipSun));
            return sought.Aggregate(new List<DoubleRange> { period }, (spans, one) => [.. spans.SelectMany(span => HighPasses(one, span, leastAltitude))])
                .FindAll(span => sought.TrueForAll(one => Calculator.CalcAltitude(one, Calculator.CalcMaxAltitudeJd(one, span.Low, span.Length)) >= leastAltitude));
        }
    }

    /// <summary>The night whose beginning or end is nearest. Where the Sun does neither, half a day round the date, if it is dark.</summary>
    public DoubleRange? CalcNearestNight(double jd, double sunAltitudeLimit) => Nearest(jd, sunAltitudeLimit, CalendarEventType.Set, -1, CheckIsNight);
    public DoubleRange? CalcNearestDay(double jd, double sunAltitudeLimit) => Nearest(jd, sunAltitudeLimit, CalendarEventType.Rise, 1, CheckIsDay);

    /// <summary>The hours of a span in which an object gets high enough while it stands out of the sky.</summary>
    private List<DoubleRange> HighPasses(CalendarEventObject? one, DoubleRange span, double leastAltitude = LeastAltitude) =>
        [.. Calculator.DarkHours(one, span).SelectMany(dark => Calculator.CalcPasses(one, dark.Low, dark.Length, leastAltitude, 0, true, 0, 1) ?? [])
            .Select(static pass => DoubleRange.CreateFromBounds(pass.StartDate, pass.EndDate))];

    /// <summary>Planets meet or stand opposite the Sun for nights, and the exact minute may be by day. A peak is dated by its evening, and many a
    /// radiant rises after midnight. What else has a beginning and an end is shown between them.</summary>
    private static Info? WithLook(Info? seen, CalendarEvent e) =>
        seen is { Period: var hours } && (e.EndDate <= e.StartDate || e.Type == CalendarEventType.MeteorShowerPeak)
            ? WithLook(hours, WellInside(hours, e.StartDate)) : seen;
    internal static Info WithLook(DoubleRange hours, double jd) => new(hours, new Dictionary<string, object?> { [Calculator.CulminationJdKey] = jd });

    /// <summary>The nearest moment that is as far as can be from both ends, but an hour at most: in twilight and at the horizon little is seen.</summary>
    private static double WellInside(DoubleRange hours, double jd)
    {
        var margin = Math.Min(1 / 24.0, hours.Length / 2);
        return Math.Max(Math.Min(jd, hours.High - margin), hours.Low + margin);
    }

    private bool IsPolarNight(double jd) => CheckIsNight(jd, Horizon) && SunEvents(jd - 1, 2, Horizon, -1) is { Count: 0 };

    private static bool IsSkipped(CalendarEventObject one, bool skipSun) => one == CalendarEventObject.Earth || (skipSun && one == CalendarEventObject.Sun);

    public static bool IsBrightPlanet(CalendarEventObject one) => one == CalendarEventObject.Venus || one == CalendarEventObject.Jupiter;

    private DoubleRange? Nearest(double jd, double sunAltitudeLimit, CalendarEventType opening, int errorSign, Func<double, double, bool> check)
    {
        if (SunEvents(jd - 1, 2, sunAltitudeLimit, errorSign) is not { } events)
            return null;
        if (events.Count == 0)
            return check(jd, sunAltitudeLimit) ? new DoubleRange(jd - 0.25, 0.5) : null;
        var nearest = 0;
        for (var i = 1; i < events.Count; i++)
            if (Math.Abs(events[i].StartDate - jd) < Math.Abs(events[nearest].StartDate - jd))
                nearest = i;
        var at = events[nearest].StartDate;
        return events[nearest].Type == opening
            ? DoubleRange.CreateFromBounds(at, nearest + 1 < events.Count ? events[nearest + 1].StartDate : Turn(at + Second, at + 0.5))
            : DoubleRange.CreateFromBounds(nearest > 0 ? events[nearest - 1].StartDate : Turn(at - 0.5, at - Second, last: true), at);

        // Beyond the days looked through: in the last nights before the midnight Sun half a day would reach into the light.
        double Turn(double from, double to, bool last = false) =>
            SunEvents(from, to - from, sunAltitudeLimit, errorSign) is { Count: > 0 } turns ? turns[last ? ^1 : 0].StartDate : last ? from : to;
    }

    private Info? Clamped(CalendarEvent e, Func<DoubleRange?> period) =>
        e.Objects is { Count: > 0 } && period() is { } span ? Over(ClampWithVisibleAltitudeEvents(e, span, skipSun: true)) : null;

    private List<CalendarEvent>? SunEvents(double jd, double period, double altitude, int errorSign) =>
        Calculator.CalcEventsForPasses(CalendarEventObject.Sun, jd, period, RiseAndSet, altitude, false, errorSign);

    private (double Start, double End) LocalDay(double jd)
    {
        var zone = Calculator.TimeZoneInfo ?? AstronomyTimeZoneInfo.Utc;
        return (TimeUtils.StartOfDay(jd, zone), TimeUtils.StartOfNextDay(jd, zone));
    }
}
