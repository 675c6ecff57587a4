using Ostrel.Service;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.Sky.Calendar;

/// <summary>Keeps all events of the calendar's database in memory, with the days of meteor showers in the observer's zone.</summary>
/// <remarks>Any thread may ask. Events that were handed out never change: another zone makes new ones.</remarks>
public sealed class CalendarDataProvider : ICalendarDataProvider
{
    /// <summary>Older events aren't looked at, even when they last longer.</summary>
    private const double LongestSearchedDays = 90, HourJd = 1 / 24.0, MidnightToEvening = 0.4;

    private readonly Lock _gate = new();
    private EventsCache? _eventsCache;
    private AstronomyTimeZoneInfo? _timeZone;

    public CalendarDataProvider() : this(ServiceInitializer.Instance<IUpdateManager>()) { }

    /// <param name="updates">Asks for news each day; null for a short life.</param>
    public CalendarDataProvider(IUpdateManager? updates)
    {
        if (updates != null)
            updates.DayPassed += Update;
    }

    public event CalendarDataUpdatedEventHandler? CalendarDataUpdated;

    public AstronomyTimeZoneInfo? TimeZone
    {
        get => _timeZone;
        set
        {
            lock (_gate)
            {
                if (ReferenceEquals(_timeZone, value))
                    return;
                _timeZone = value;
                if (_eventsCache is { } cache)
                    _eventsCache = cache.In(value);
            }
        }
    }

    private EventsCache? Events
    {
        get
        {
            lock (_gate)
                return _eventsCache ??= CalendarEventsDB.Instance.GetEvents() is { Count: > 0 } events ? new EventsCache(events, _timeZone) : null;
        }
    }

    public void Update()
    {
        if (CalendarDataDownloader.Instance is { } downloader)
            downloader.DownloadAndSaveEventsChangesFeed(Finish);
        else
            Finish(saved: false, notModified: true);

        void Finish(bool saved, bool notModified)
        {
            if (saved && !notModified)
            {
                lock (_gate)
                {
                    _eventsCache = null;
                    _ = Events;
                }
            }
            CalendarDataUpdated?.Invoke(this, saved, notModified);
        }
    }

    public KnownYears Known => Events?.Known ?? new(null, null);

    public List<CalendarEvent> GetEvents() => [.. Events?.SortedByJd ?? []];

    /// <remarks>Close approaches were conjunctions once, and reminders and favourites of then still call them so.</remarks>
    public CalendarEvent? GetEvent(string? id)
    {
        const string Before = nameof(CalendarEventType.Conjunction) + "-", Now = nameof(CalendarEventType.CloseApproach) + "-";
        if (string.IsNullOrEmpty(id) || Events?.IdToEvent is not { } events)
            return null;
        return events.GetValueOrDefault(id)
            ?? (id.StartsWith(Before, StringComparison.Ordinal) ? events.GetValueOrDefault(Now + id[Before.Length..]) : null);
    }

    public List<CalendarEvent> GetEvents(double jd, bool startDuringPeriod) => GetEvents(jd, 1, startDuringPeriod);
    public List<CalendarEvent> GetEvents(double jd, double jdPeriod, bool startDuringPeriod) => GetEvents(null, jd, jdPeriod, startDuringPeriod);

    public List<CalendarEvent> GetEvents(CalendarEventObject? eventObject, double jd, double jdPeriod, bool startDuringPeriod)
    {
        var found = new List<CalendarEvent>();
        if (Events?.SortedByJd is not { } events)
            return found;
        for (var i = FirstFrom(events, jd - LongestSearchedDays); i < events.Length && events[i].StartDate < jd + jdPeriod; i++)
            if (jd <= (startDuringPeriod ? events[i].StartDate : events[i].EndDate)
                && (eventObject == null || events[i].Objects?.Contains(eventObject) == true))
                found.Add(events[i]);
        return found;
    }

    public CalendarEvent? GetShower(int id, double jd)
    {
        const double HalfYear = 183;
        var (nearest, least) = ((CalendarEvent?)null, HalfYear);
        foreach (var e in Events?.Showers.GetValueOrDefault(id) ?? [])
            if (Math.Max(e.StartDate - jd, jd - e.EndDate) is var away && away < least)
                (nearest, least) = (e, away);
        return nearest;
    }

    /// <summary>A peak is watched in the night that is nearest to it, and dated by the evening of that night.</summary>
    /// <remarks>The moment of a peak is the same for all places, its night isn't. One that is stored by the day belongs to that day's evening.</remarks>
    /// <param name="shower">Null: it counts as up all night.</param>
    public static double EveningOf(double jd, AstronomyTimeZoneInfo? zone, Data.MeteorShower? shower)
    {
        if (jd <= 0)
            return jd;
        zone ??= AstronomyTimeZoneInfo.Utc;
        var day = (jd + 0.5) % 1 == 0 ? ByClocks(jd, zone)
            : TimeUtils.StartOfDay(shower != null && zone.City is { } city ? ShowerNight.Midnight(jd, shower, city) - MidnightToEvening : jd - 0.5, zone);
        return TimeUtils.StartOfNextDay(day, zone) - HourJd;
    }

    /// <summary>Showers are stored by the day, which counts everywhere by the clocks there.</summary>
    private static double ByClocks(double jd, AstronomyTimeZoneInfo? zone)
    {
        if (jd <= 0 || zone == null)
            return jd;
        var clock = new AstroDate(jd, AstronomyTimeZoneInfo.Utc);
        return new AstroDate(clock.Year, clock.Month, clock.Day, clock.Hour, clock.Minute, clock.Seconds, zone).Jd;
    }

    private static int FirstFrom(CalendarEvent[] events, double jd)
    {
        var (low, high) = (0, events.Length);
        while (low < high)
        {
            var middle = (low + high) / 2;
            if (events[middle].StartDate < jd)
                low = middle + 1;
            else
                high = middle;
        }
        return low;
    }

    /// <summary>The events as they are stored, and as a zone dates them.</summary>
    private sealed class EventsCache
    {
        private readonly IReadOnlyList<CalendarEvent> _stored;

        public EventsCache(IReadOnlyList<CalendarEvent> stored, AstronomyTimeZoneInfo? zone)
        {
            _stored = stored;
            var showers = SkyObjectsDB.Instance.GetMeteorShowers().ToDictionary(static its => its.Id);
            SortedByJd = [.. stored.Select(e => In(e, zone, e.Objects is [var first, ..] ? showers.GetValueOrDefault(first.Number) : null))
                .OrderBy(static e => e.StartDate)];
            IdToEvent.EnsureCapacity(SortedByJd.Length);
            foreach (var e in SortedByJd)
                if (e.Id != null)
                    IdToEvent[e.Id] = e;
            Showers = SortedByJd.Where(static e => e.Type == CalendarEventType.MeteorShower && e.Objects is [_, ..])
                .GroupBy(static e => e.Objects![0].Number).ToDictionary(static its => its.Key, static its => its.ToArray());
        }

        public CalendarEvent[] SortedByJd { get; }

        public KnownYears Known => field ??= KnownYears.Of(_stored);
        public Dictionary<string, CalendarEvent> IdToEvent { get; } = [];

        /// <summary>Each year's days, by the id of the shower.</summary>
        public Dictionary<int, CalendarEvent[]> Showers { get; }

        public EventsCache In(AstronomyTimeZoneInfo? zone) => new(_stored, zone);

        private static CalendarEvent In(CalendarEvent e, AstronomyTimeZoneInfo? zone, Data.MeteorShower? shower) => e.Type switch
        {
            CalendarEventType.MeteorShower => e.At(ByClocks(e.StartDate, zone), ByClocks(e.EndDate, zone)),
            CalendarEventType.MeteorShowerPeak => e.At(EveningOf(e.StartDate, zone, shower), EveningOf(e.EndDate, zone, shower)),
            _ => e,
        };
    }
}
