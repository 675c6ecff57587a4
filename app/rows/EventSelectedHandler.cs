using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro;

public delegate void EventSelectedHandler(CalendarEvent calendarEvent);
