using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro;

/// <param name="calendarEvent">Carries the hours in which the object can be seen.</param>
public delegate void ObjectWithIntervalSelectedHandler(SkyObject skyObject, CalendarEvent calendarEvent);
