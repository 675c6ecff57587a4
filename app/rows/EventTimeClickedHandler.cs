using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro;

/// <param name="param">The moment that the link names.</param>
public delegate void EventTimeClickedHandler(CalendarEvent calendarEvent, SkyParams param);
