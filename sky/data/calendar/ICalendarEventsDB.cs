using Ostrel.Sky.SkyCalculator;

namespace Ostrel.Sky;

/// <summary>The dated events of the sky that the program knows. Lists are new ones each time.</summary>
public interface ICalendarEventsDB : IDisposable
{
    /// <summary>Stores a page of changes from the server with its cursor. No event beside an id is a removal.</summary>
    /// <returns>False, after a report, when the page couldn't be stored: nothing has changed then.</returns>
    bool ApplyEventsChangesFeed(IReadOnlyDictionary<string, CalendarEvent?>? eventsChanges, string? feedCursor);
    string? GetEventsFeedCursor();
    List<CalendarEvent> GetEvents();

    /// <summary>Events of a kind or an object that touch a span of Julian dates. What is null, or a date not above 0, doesn't count.</summary>
    List<CalendarEvent> GetEvents(CalendarEventObject? eventObject, CalendarEventType? type, double startJd, double endJd);
    CalendarEvent? GetEvent(string id);
}
