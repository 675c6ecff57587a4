namespace Ostrel.Sky.SkyCalculator;

public static class CalendarEventExtensions
{
    /// <summary>Whether it is about the space station.</summary>
    public static bool HasIss(this CalendarEvent calendarEvent) => calendarEvent.Objects is [var first, ..] && first == CalendarEventObject.Iss;

    /// <summary>Whether the Moon stands beside something: in the minute when it is nearest, both may be below the horizon.</summary>
    public static bool IsBesideMoon(this CalendarEvent e) =>
        e.Type.Kind() is var kind && (kind.IsBesideMoon || (kind.IsMeeting && e.Objects?.Contains(CalendarEventObject.Moon) == true));

    /// <summary>Whether bodies stand beside each other. The Moon moves on within hours, and its row tells the best moment; planets stay all night.</summary>
    public static bool IsMeeting(this CalendarEvent e) => e.Type.Kind() is { IsMeeting: true } or { IsBesideMoon: true };

    /// <summary>Its row doesn't tell the moment that holds for all the Earth.</summary>
    public static bool IsToldByPlace(this CalendarEvent e) => e.Type.DependsOnPlace() || e.IsMeeting();
}
