using Ostrel.NoctovaPro.Core;

namespace Ostrel.Sky.SkyCalculator;

/// <summary>From the objects that take part in an event to those of the sky.</summary>
public static class CalendarEventObjectExtensions
{
    public static SkyObject? GetSkyObject(this CalendarEventObject? eventObject, IObjects objects) =>
        eventObject == null ? null : objects.SkyObject(eventObject.Type, eventObject.Number);

    /// <summary>What the view turns to for an event: the first that takes part, apart from the ground we stand on.</summary>
    public static SkyObject? ObjectToSelect(this CalendarEvent calendarEvent, IObjects objects) =>
        calendarEvent.Objects?.Select(it => it.GetSkyObject(objects)).FirstOrDefault(it => it != objects.Earth);
}
