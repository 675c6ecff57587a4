namespace Ostrel.Sky.SkyCalculator;

public static class CalendarEventExtensions
{
    /// <summary>Whether it is about the space station.</summary>
    public static bool HasIss(this CalendarEvent calendarEvent) => calendarEvent.Objects is [var first, ..] && first == CalendarEventObject.Iss;
}
