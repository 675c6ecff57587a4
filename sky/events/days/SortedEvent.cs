using Ostrel.Sky.SkyCalculator;

namespace Ostrel.Sky.Calendar;

/// <param name="CalendarEvent">A meteor shower or its peak.</param>
/// <param name="Number">The shower's lane, 0 to 8; -1 without one.</param>
public readonly record struct SortedEvent(CalendarEvent CalendarEvent, int Number);
