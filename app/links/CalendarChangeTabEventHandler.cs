namespace Ostrel.NoctovaPro;

/// <param name="tab">"0" events, "1" Moon, "2" meteor showers, "3" visibility.</param>
public delegate void CalendarChangeTabEventHandler(string tab);
