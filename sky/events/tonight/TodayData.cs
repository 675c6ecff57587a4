using static Ostrel.AstroConstants;

namespace Ostrel.Sky.SkyCalculator;

/// <summary>What is known of one local night at one place: Sun, Moon and planets, the space station, and the events of the coming month.</summary>
/// <remarks>
/// Lives for one request. It computes on a worker; until that is done nobody else may touch the calculator.
/// All times are Julian dates, 0 for what doesn't happen.
/// </remarks>
public sealed partial class TodayData
{
    public const double SecondJd = Second;

    /// <summary>Days that the coming events reach ahead.</summary>
    public const double SoonEventsJdPeriod = 30;

    private readonly IObjects? _objects = ServiceInitializer.Instance<IObjects>();
    private double _localNightJd;
    private double _lastDataProviderLoadJd;

    public TodayData(double localNightJd, DataProvider dataProvider, Calculator calculator, string? containerName)
    {
        (ContainerName, DataProvider, Calculator) = (containerName, dataProvider, calculator);
        LocalNightJd = localNightJd;
    }

    public IReadOnlyList<CalendarEventObject> MainPlanets { get; } =
    [
        CalendarEventObject.Sun, CalendarEventObject.Moon, CalendarEventObject.Mercury, CalendarEventObject.Venus,
        CalendarEventObject.Mars, CalendarEventObject.Jupiter, CalendarEventObject.Saturn,
    ];

    public string? ContainerName { get; }
    public DataProvider DataProvider { get; }
    public Calculator Calculator { get; }
    public Location? LocationUsedForCalculation { get; private set; }
    public double LocalNightJdUsedForCalculation { get; private set; }

    /// <summary>The local midnight before the evening with which the night begins.</summary>
    public double LocalNightJd
    {
        get => _localNightJd;
        set => _localNightJd = value > 0 ? value : _localNightJd;
    }

    public double SunRiseTime { get; set; }
    public double SunSetTime { get; set; }

    /// <summary>On the day after.</summary>
    public double SunNextRiseTime { get; set; }
    public double SunNextSetTime { get; set; }
    public double MoonRiseTime { get; set; }
    public double MoonSetTime { get; set; }

    /// <summary>Radians: 0 is the full Moon.</summary>
    public double MoonPhaseAngle { get; set; }
    public int MoonPhasePercent { get; set; }
    public MoonPhase MoonPhase { get; set; }

    /// <summary>Rise, culmination and set of each of the <see cref="MainPlanets"/>.</summary>
    public Dictionary<CalendarEventObject, List<CalendarEvent>>? PlanetEvents { get; set; }

    /// <summary>Passes of the space station that can be seen.</summary>
    public List<CalendarEvent>? IssEvents { get; set; }

    /// <summary>Events of the calendar, each with its hours here.</summary>
    public List<CalendarEvent>? CalendarEvents { get; set; }
    public List<CalendarEventObject>? PlanetsAboveHorizon { get; set; }

    /// <summary>The present until the sunrise or noon that ends the night, else the day's start.</summary>
    public double NowOrLocalNightJd =>
        TimeUtils.GetNowJD() is var now && now >= _localNightJd
            && now < (SunNextRiseTime > _localNightJd ? SunNextRiseTime : _localNightJd + LocalNight.NextNoon) ? now : _localNightJd;

    public bool NeedCalculateData => Math.Abs(_localNightJd - LocalNightJdUsedForCalculation) > SecondJd
        || (Calculator.Location is { } place && (LocationUsedForCalculation == null || !LocationHelper.AreNear(place, LocationUsedForCalculation)));

    /// <summary>The age is asked first: reading the calendar takes longer than a frame has.</summary>
    public bool NeedLoadDataProvider => TimeUtils.GetNowJD() - _lastDataProviderLoadJd >= 1
        || (Asks(DataProvider.IssRequest) && _objects?.SkyObject(CalendarEventObject.Iss.Type, CalendarEventObject.Iss.Number) == null)
        || (Asks(DataProvider.ServerEventsRequest) && DataProvider.ServerEvents == null);

    /// <summary>Null without a night, a provider or a calculator.</summary>
    public static TodayData? Create(double localNightJd, DataProvider? dataProvider, Calculator? calculator, string? containerName) =>
        localNightJd > 0 && dataProvider != null && calculator != null ? new(localNightJd, dataProvider, calculator, containerName) : null;

    public static bool Overlaps(DoubleRange a, DoubleRange b) => Math.Max(a.Low, b.Low) < Math.Min(a.High, b.High);

    /// <summary>Asks the server, unless it has answered within a day. The completion runs once, with or without an answer.</summary>
    public void LoadServerData(Action completion)
    {
        if (!NeedLoadDataProvider)
        {
            completion();
            return;
        }

        DataProvider.LoadServerData(hasSucceeded =>
        {
            if (hasSucceeded)
                _lastDataProviderLoadJd = TimeUtils.GetNowJD();
            completion();
        });
    }

    public void RecalculateData()
    {
        if (Calculator.Location is not { } place)
            return;
        var night = _localNightJd;
        (SunRiseTime, SunSetTime) = Calculator.CalcRiseSetTime(CalendarEventObject.Sun, night, takeFirst: false);
        (SunNextRiseTime, SunNextSetTime) = Calculator.CalcRiseSetTime(CalendarEventObject.Sun, night + 1, takeFirst: true);
        (MoonRiseTime, MoonSetTime) = Calculator.CalcRiseSetTime(CalendarEventObject.Moon, night, takeFirst: false);
        MoonPhaseAngle = Calculator.CalcMoonPhaseAngle(night);
        MoonPhasePercent = Calculator.CalcMoonPhasePercent(Calculator.CalcMoonPhaseTime(night));
        MoonPhase = MoonObjectCalculator.Phase(night, TimeUtils.StartOfNextDay(night, Calculator.TimeZoneInfo ?? AstronomyTimeZoneInfo.Utc));
        PlanetEvents = MainPlanets.ToDictionary(it => it, it => Calculator.CalcEventsForPasses(it, night, 1, null, 0, false, 0) ?? []);
        IssEvents = PassesOfIss(night + 2 - NowOrLocalNightJd);
        CalendarEvents = SeenEvents();
        PlanetsAboveHorizon = Calculator.CalcPlanetsAboveHorizon(MainPlanets, night);
        (LocationUsedForCalculation, LocalNightJdUsedForCalculation) = (place, night);
    }

    /// <summary>Passes of the space station from now on that can be seen.</summary>
    /// <param name="period">Days.</param>
    public List<CalendarEvent>? PassesOfIss(double period)
    {
        var from = NowOrLocalNightJd;
        // With elements that are out of date its times would be made up.
        if (Calculator.GetSkyObject(CalendarEventObject.Iss) is not Satellite iss || iss.PlaceKnown(from) != Known.Well)
            return [];
        var known = Math.Min(period, iss.MaxInterval(TimeUtils.GetNowJD()) - from);
        return FilterIssEvents(Calculator.CalcEventsForPasses(CalendarEventObject.Iss, from, known, null, 0, false, 0));
    }

    /// <summary>Joins rise, culmination and set to passes, and leaves out those that nobody can see.</summary>
    public List<CalendarEvent>? FilterIssEvents(List<CalendarEvent>? events)
    {
        if (events == null)
            return null;
        var passes = new List<CalendarEvent>();
        var sight = new SatelliteSight(Calculator);
        for (var i = 0; i + 2 < events.Count; i++)
        {
            var (rise, top, set) = (events[i], events[i + 1], events[i + 2]);
            if (rise.Type != CalendarEventType.Rise || top.Type != CalendarEventType.Culmination || set.Type != CalendarEventType.Set
                || !sight.IsSeen(rise.Objects?.FirstOrDefault(), new(rise.StartDate, set.StartDate, top.StartDate)))
                continue;
            var pass = new CalendarEvent(CalendarEventType.AboveHorizon, rise.StartDate, set.StartDate, rise.Objects);
            foreach (var (key, value) in rise.AssociatedInfo)
                pass.AssociatedInfo[key] = value;
            pass.AssociatedInfo[Calculator.CulminationJdKey] = top.StartDate;
            passes.Add(pass);
        }

        return passes;
    }

    /// <summary>Events that last into a span, earliest first.</summary>
    public List<CalendarEvent> FilterEvents(double fromJd, double toJd) =>
        [.. (IssEvents ?? []).Concat(CalendarEvents ?? []).Where(it => toJd - it.StartDate > SecondJd && it.EndDate - fromJd > SecondJd)
            .OrderBy(static it => it.StartDate)];

    public List<CalendarEvent> GetTodayEvents() => FilterEvents(NowOrLocalNightJd, _localNightJd + 1);
    public List<CalendarEvent> GetSoonEvents() => FilterEvents(_localNightJd + 1, _localNightJd + SoonEventsJdPeriod);
    public List<CalendarEvent> GetTodayAndSoonEvents() => FilterEvents(NowOrLocalNightJd, _localNightJd + 1 + SoonEventsJdPeriod);

    private bool Asks(string request) => DataProvider.ServerDataRequest?.ContainsKey(request) == true;

    private List<CalendarEvent> SeenEvents()
    {
        var seen = new List<CalendarEvent>();
        if (DataProvider.ServerEvents is not { } events)
            return seen;
        var (first, last) = (_localNightJd - 1, _localNightJd - 1 + SoonEventsJdPeriod);
        var window = new DoubleRange(NowOrLocalNightJd, SoonEventsJdPeriod);
        foreach (var e in events)
        {
            if (e.EndDate >= first && e.StartDate <= last && EventsHere.Of(e, Calculator) is { Hours: { } hours } here && Overlaps(hours, window))
                seen.Add(here.Store());
        }

        Calculator.SortEvents(seen);
        return seen;
    }
}
