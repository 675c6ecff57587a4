namespace Ostrel.Sky.Calendar;

/// <summary>The dated events of the sky, as the calendar and the cards show them.</summary>
public interface ICalendarDataProvider
{
    /// <summary>The days of meteor showers are counted in it.</summary>
    AstronomyTimeZoneInfo? TimeZone { get; set; }

    /// <summary>Asks the server for what has changed.</summary>
    void Update();
}
