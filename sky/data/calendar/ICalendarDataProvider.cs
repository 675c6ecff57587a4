using Ostrel.Sky.SkyCalculator;

namespace Ostrel.Sky.Calendar;

/// <summary>The dated events of the sky, as the calendar and the cards show them. Lists are new ones each time, in the order of their starts.</summary>
/// <remarks>Julian dates, UTC.</remarks>
public interface ICalendarDataProvider
{
    event CalendarDataUpdatedEventHandler? CalendarDataUpdated;

    /// <summary>Asks the server for what has changed.</summary>
    void Update();

    KnownYears Known => KnownYears.Of(GetEvents());
    List<CalendarEvent> GetEvents();
    CalendarEvent? GetEvent(string? id);

    /// <summary>Of the day that begins at the date.</summary>
    List<CalendarEvent> GetEvents(double jd, bool startDuringPeriod);
    List<CalendarEvent> GetEvents(double jd, double jdPeriod, bool startDuringPeriod);

    /// <param name="eventObject">Takes part in each of them; null for all events.</param>
    /// <param name="startDuringPeriod">Else also those under way at its start, unless they began more than 90 days before.</param>
    List<CalendarEvent> GetEvents(CalendarEventObject? eventObject, double jd, double jdPeriod, bool startDuringPeriod);

    /// <summary>The days of a meteor shower that are nearest to a date; null when none are within half a year.</summary>
    CalendarEvent? GetShower(int id, double jd) => null;

    /// <summary>The days of meteor showers are counted in it.</summary>
    AstronomyTimeZoneInfo? TimeZone { get; set; }
}
