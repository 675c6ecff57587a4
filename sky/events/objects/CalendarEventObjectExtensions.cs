using Ostrel.Sky.Calendar;

namespace Ostrel.Sky.SkyCalculator;

/// <summary>From the objects that take part in an event to those of the sky, and to their names.</summary>
public static class CalendarEventObjectExtensions
{
    public static SkyObject? GetSkyObject(this CalendarEventObject? eventObject, IObjects objects) =>
        eventObject == null ? null : objects.SkyObject(eventObject.Type, eventObject.Number);

    public static CalendarEventObject? ToCalendarEventObject(this SkyObject? skyObject) => skyObject == null ? null : new(skyObject.Type, skyObject.Id);

    /// <summary>Without the ground we stand on, and without what the registry lacks.</summary>
    public static SkyObject[] GetRelatedSkyObjects(this CalendarEvent calendarEvent, IObjects objects) =>
        [.. (calendarEvent.Objects ?? []).Where(IsRelatedSkyObject).Select(it => it.GetSkyObject(objects)).OfType<SkyObject>()];

    public static string GetRelatedSkyObjectTitles(this CalendarEvent calendarEvent, DataFormatter dataFormatter) =>
        string.Join(FormatUtils.ListSeparator,
            (calendarEvent.Objects ?? []).Where(IsRelatedSkyObject).Select(it => dataFormatter.FormatEventObjectTitle(calendarEvent, it)));

    /// <summary>The Earth included.</summary>
    public static string GetSkyObjectTitles(this CalendarEvent calendarEvent, DataFormatter dataFormatter) =>
        string.Join(FormatUtils.ListSeparator, (calendarEvent.Objects ?? []).Select(it => dataFormatter.FormatEventObjectTitle(calendarEvent, it)));

    /// <summary>The same event as the calendar dates it at the present place: the nights of showers aren't the same everywhere.</summary>
    public static CalendarEvent DatedHere(this CalendarEvent e) => e.Type.IsOfMeteors()
        && ServiceInitializer.Instance<ICalendarDataProvider>()?.GetEvent(e.Id) is { } here ? here : e;

    /// <summary>The shower that a peak belongs to, or the other way round.</summary>
    public static CalendarEvent? GetRelatedMeteorEvent(this CalendarEvent calendarEvent) =>
        calendarEvent.Objects is [var first, ..] && ServiceInitializer.Instance<ICalendarDataProvider>() is { } calendar
            ? calendar.GetEvents(first, calendarEvent.StartDate, calendarEvent.EndDate - calendarEvent.StartDate, startDuringPeriod: false)
                .Find(it => it.Type.IsOfMeteors() && it != calendarEvent)
            : null;

    /// <summary>A shower, or its peak, whose meteors come from where the Sun is.</summary>
    public static bool IsOfMeteorsByDay(this CalendarEvent e, Func<CalendarEventObject, SkyObject?> getSkyObject) =>
        e.Type.IsOfMeteors() && e.Objects is [var radiant, ..]
        && getSkyObject(radiant) is Meteor { IsByDay: true };

    public static bool IsRelatedSkyObject(this CalendarEventObject e) => e != CalendarEventObject.Earth;

    /// <summary>Nothing in the sky takes part.</summary>
    public static bool ConcernsOnlyEarth(this CalendarEvent e) => e.Objects is { Count: > 0 } objects && !objects.Exists(IsRelatedSkyObject);

    /// <summary>
    /// What the view turns to for an event: the first that takes part, apart from the ground we stand on.
    /// Null when that one is unknown, even if a second isn't.
    /// </summary>
    public static SkyObject? ObjectToSelect(this CalendarEvent e, IObjects objects) =>
        e.Objects?.Select(it => it.GetSkyObject(objects)).FirstOrDefault(it => it == null || it != objects.Earth);
}
