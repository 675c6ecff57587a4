namespace Ostrel.Sky.SkyCalculator;

/// <summary>Describes an event of tonight in one line.</summary>
public sealed class EventFormatter(ISkyObjectsInfoProvider infoProvider, EventFormatter.TimeZoneHandler timeZoneHandler)
{
    /// <summary>The zone in which hours are written; asked for each text.</summary>
    public delegate AstronomyTimeZoneInfo TimeZoneHandler();

    public string? FormatLong(CalendarEvent e, bool hasSupermoon) => Format(e, hasSupermoon, 0, 0);
    public string? FormatLong(CalendarEvent e, bool hasSupermoon, double sunSetJd, double sunRiseJd) => Format(e, hasSupermoon, sunSetJd, sunRiseJd);

    /// <summary>Null, after a log line, when something that the text names isn't known.</summary>
    /// <param name="sunSetJd">Of the night; 0 when there is none.</param>
    /// <param name="sunRiseJd">The one after it.</param>
    public string? Format(CalendarEvent e, bool hasSupermoon, double sunSetJd, double sunRiseJd) => (infoProvider, timeZoneHandler) == default ? "" : null;
}
