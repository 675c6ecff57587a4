namespace Ostrel.Sky.SkyCalculator;

/// <summary>Picks from tonight's data what is worth seeing: first the events, by the rank of their kind, then the brightest objects with their hours.</summary>
/// <remarks>Made for one request, and used on one worker. What it hands out carries its hours; the data stay as they are.</remarks>
public sealed partial class TodaySpecialEventsCalculator(TodayData todayData)
{
    private const double SecondJd = TodayData.SecondJd;

    private static readonly CalendarEventObject[] _visibleToNakedEyeMainObjects =
    [
        CalendarEventObject.Sun, CalendarEventObject.Moon, CalendarEventObject.Mercury, CalendarEventObject.Venus,
        CalendarEventObject.Mars, CalendarEventObject.Jupiter, CalendarEventObject.Saturn,
    ];

    public TodayData TodayData { get; } = todayData;

    /// <summary>Featured objects with their rank, each once.</summary>
    public IReadOnlyList<(CalendarEventObject Object, int Priority)>? AdditionalNakedEyeObjects { get; set; }

    /// <summary>How many of their passes are listed.</summary>
    public int AdditionalNakedEyeObjectsLimit { get; set; }

    /// <summary>More is up than the last list has: the best known are there. So it always is when no kind was asked for.</summary>
    public bool IsShortened { get; private set; }

    private Calculator Calculator => TodayData.Calculator;

    /// <summary>A full Moon that is close.</summary>
    public static bool HasSupermoon(IReadOnlyCollection<CalendarEvent>? events) =>
        events?.Any(static it => it.Type == CalendarEventType.FullMoon) == true && events.Any(static it => it.Type == CalendarEventType.MoonAtPerigee);

    /// <summary>Whether both begin and last as long, but for less than this.</summary>
    public static bool AreEqual(DoubleRange a, DoubleRange b, double absEps) => Math.Abs(a.Low - b.Low) < absEps && Math.Abs(a.Length - b.Length) < absEps;

    /// <summary>Two periods of interest, each of a day and a night that may be missing.</summary>
    public static bool AreEqual((DoubleRange? Day, DoubleRange? Night) a, (DoubleRange? Day, DoubleRange? Night) b, double absEps)
    {
        return AreSame(a.Day, b.Day) && AreSame(a.Night, b.Night);

        bool AreSame(DoubleRange? one, DoubleRange? other) =>
            one is { } first && other is { } second ? AreEqual(first, second, absEps) : one == null && other == null;
    }

    /// <summary>Null while the data aren't those of the night.</summary>
    public List<CalendarEvent>? SkyTodayEvents(SkyTodayParams? wanted)
    {
        if (TodayData.NeedCalculateData || Calculator.Location == null)
            return null;
        var (period, from) = (SkyTodayPeriodOfInterest(), TodayData.NowOrLocalNightJd);
        var events = (SkyTodayServerEvents(period, wanted) ?? []).FindAll(it =>
            EventHere.StoredWith(it)?.Hours is { } hours && hours.High > from && CheckMagnitude(it, wanted?.MaxMagnitude, wanted?.CalcEventMagnitude));
        if (period.Night is { } night)
            events.AddRange(SkyTodayPasses(night, from, wanted));
        return events;
    }

    /// <summary>For a short line: no object comes twice, but for a full Moon that is close.</summary>
    public List<CalendarEvent>? SkyTodayShortcutEvents()
    {
        var seen = new Dictionary<CalendarEventObject, CalendarEventType>();
        return SkyTodayEvents(null)?.FindAll(it =>
        {
            var isNew = true;
            foreach (var one in it.Objects ?? [])
            {
                isNew &= !seen.TryGetValue(one, out var before) || (IsCloseMoon(before) && IsCloseMoon(it.Type));
                seen.TryAdd(one, it.Type);
            }

            return isNew;
        });

        static bool IsCloseMoon(CalendarEventType type) => type is CalendarEventType.FullMoon or CalendarEventType.MoonAtPerigee;
    }

    /// <summary>What may be told without being asked: events of the month, and the passes of the space station in the next ten days.</summary>
    public List<CalendarEvent>? LocalNotificationEvents(bool includeCalendarEvents, bool includeIssEvents)
    {
        const double IssDays = 10;
        if (TodayData.NeedCalculateData || Calculator.Location == null)
            return null;
        var events = new List<CalendarEvent>();
        if (includeCalendarEvents)
            events.AddRange((TodayData.CalendarEvents ?? []).Where(static it => it.Type.Kind().IsReminded));
        if (includeIssEvents)
            events.AddRange(TodayData.PassesOfIss(IssDays) ?? []);
        return events;
    }

    /// <summary>The highest rank first, and of the same rank what begins last. Null without a calendar.</summary>
    public List<CalendarEvent>? SkyTodayServerEvents((DoubleRange? Day, DoubleRange? Night) period, SkyTodayParams? wanted)
    {
        if (TodayData.CalendarEvents is not { } events)
            return null;
        var chosen = new List<(CalendarEvent Event, double Start)>();
        foreach (var e in events)
        {
            if (e.Type.Kind().Rank == 0 || (wanted?.SkyObjectTypes == null && !CheckVisibleToNakedEyeMainObjects(e))
                || !CheckSkyObjectTypes(e, wanted?.SkyObjectTypes) || EventHere.StoredWith(e) is not { Hours: { } hours } here
                || ShownSpan(e, hours, period) is not { } span)
                continue;
            if (wanted?.Direction == null)
                chosen.Add(((here with { Hours = span }).Store(), span.Low));

            // Its best moment may find it elsewhere.
            else if (ClampByDirection(e, span, wanted) is { } there)
                chosen.Add((new EventHere(e, there).Store(), there.Low));
        }

        // Two events of one body are both seen from its rise on, which each finds to a fraction of a second.
        return [.. chosen.OrderByDescending(static it => it.Event.Type.Kind().Rank)
            .ThenByDescending(static it => Math.Round(it.Start / SecondJd)).ThenByDescending(static it => it.Event.StartDate).Select(static it => it.Event)];
    }

    /// <summary>False for meetings with a planet that needs a telescope.</summary>
    public static bool CheckVisibleToNakedEyeMainObjects(CalendarEvent? e) => e != null
        && (!e.Type.Kind().IsForEye || (e.Objects ?? []).TrueForAll(static it => it.Type != SkyObjectType.Planet || _visibleToNakedEyeMainObjects.Contains(it)));

    /// <summary>One object of the kinds is enough. The Moon counts only alone: it visits everybody.</summary>
    public static bool CheckSkyObjectTypes(CalendarEvent? e, IReadOnlySet<SkyObjectType>? types) => e != null
        && (types == null || (e.Objects ?? []).Exists(it => (it != CalendarEventObject.Moon || e.Objects!.Count == 1) && CheckSkyObjectTypes(it, types)));

    public static bool CheckSkyObjectTypes(CalendarEventObject? one, IReadOnlySet<SkyObjectType>? types) =>
        one != null && (types == null || types.Contains(one == CalendarEventObject.Pluto ? SkyObjectType.Dwarf : one.Type));

    /// <summary>Showers have no magnitude, and are never too faint.</summary>
    public static bool CheckMagnitude(CalendarEvent e, float? maxMagnitude, Func<CalendarEvent, double>? calcEventMagnitude) =>
        maxMagnitude is not { } limit || calcEventMagnitude == null || e.Type.IsOfMeteors()
        || !(calcEventMagnitude(e) > limit);

    /// <summary>The longest stay of the event's first object in the wanted part of the sky.</summary>
    public DoubleRange? ClampByDirection(CalendarEvent e, DoubleRange? span, SkyTodayParams wanted)
    {
        DoubleRange? longest = null;
        foreach (var stay in ClampByDirection(e.Objects?.FirstOrDefault(), span ?? DoubleRange.CreateFromBounds(e.StartDate, e.EndDate), wanted) ?? [])
            if (longest == null || stay.Length >= longest.Value.Length)
                longest = stay;
        return longest;
    }

    public DoubleRange[]? ClampByDirection(CalendarEventObject? one, DoubleRange span, SkyTodayParams wanted)
    {
        var tolerance = wanted.DirectionTolerance;
        if (one == null)
            return null;
        if (wanted.Direction is not { } direction || (tolerance.X <= 0 && tolerance.Y <= 0))
            return [span];
        return tolerance.Y <= 0 ? Calculator.JdByAzimuth(one, span.Low, span.Length, direction.X, tolerance.X)
            : tolerance.X <= 0 ? Calculator.JdByAltitude(one, span.Low, span.Length, direction.Y, tolerance.Y)
            : Calculator.JdByAzimuthAltitude(one, span.Low, span.Length, direction.X, tolerance.X, direction.Y, tolerance.Y);
    }

    /// <summary>The part of an event's hours that belongs to this day or night.</summary>
    private DoubleRange? ShownSpan(CalendarEvent e, DoubleRange hours, (DoubleRange? Day, DoubleRange? Night) period)
    {
        DoubleRange? interest = e.Type.Kind().Seen switch
        {
            EventSeen.SolarEclipse => period.Day,
            EventSeen.LunarEclipse => period is { Day: { } day, Night: { } night }
                ? DoubleRange.CreateFromBounds(Math.Min(day.Low, night.Low), Math.Max(day.High, night.High))
                : period.Day ?? period.Night,
            EventSeen.AllDay => new(TodayData.LocalNightJd, 1),
            _ => period.Night,
        };
        if (interest is not { } wanted || !wanted.Intersect(hours, out var common) || (hours.Length >= SecondJd && common.Length < SecondJd))
            return null;
        return e.Type.IsLunarEclipse() ? hours : common;
    }
}
