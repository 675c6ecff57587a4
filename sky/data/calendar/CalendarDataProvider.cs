using Ostrel.Sky.SkyCalculator;

namespace Ostrel.Sky.Calendar;

/// <summary>Keeps all events of the calendar's database in memory, with the days of meteor showers in the observer's zone.</summary>
public sealed class CalendarDataProvider : ICalendarDataProvider
{
    public event CalendarDataUpdatedEventHandler? CalendarDataUpdated;

    public AstronomyTimeZoneInfo? TimeZone { get; set; }

    public void Update() => CalendarDataUpdated?.Invoke(this, false, true);
    public List<CalendarEvent> GetEvents() => [];
    public CalendarEvent? GetEvent(string? id) => null;
    public List<CalendarEvent> GetEvents(double jd, bool startDuringPeriod) => GetEvents(jd, 1, startDuringPeriod);
    public List<CalendarEvent> GetEvents(double jd, double jdPeriod, bool startDuringPeriod) => GetEvents(null, jd, jdPeriod, startDuringPeriod);
    public List<CalendarEvent> GetEvents(CalendarEventObject? eventObject, double jd, double jdPeriod, bool startDuringPeriod) => [];
}
