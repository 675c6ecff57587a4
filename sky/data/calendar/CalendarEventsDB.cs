namespace Ostrel.Sky;

/// <summary>The one calendar of events of the program.</summary>
public static class CalendarEventsDB
{
    private static readonly SharedDatabase<ICalendarEventsDB> _shared = new(() => Create(null));

    public static ICalendarEventsDB Instance => _shared.Instance;

    /// <summary>The shipped one without a path.</summary>
    public static ICalendarEventsDB Create(string? dbPath) => new SQLiteCalendarEventsDB(dbPath);
}
