namespace Ostrel.Sky.Calendar;

/// <summary>An attempt to bring the calendar up to date is over.</summary>
/// <param name="notModified">Nothing has changed.</param>
public delegate void CalendarDataUpdatedEventHandler(ICalendarDataProvider provider, bool success, bool notModified);
