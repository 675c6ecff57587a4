namespace Ostrel.Sky;

/// <summary>The one list of cities of the program.</summary>
public static class LocationsDB
{
    private static readonly SharedDatabase<ILocationsDB> _shared = new(() => Create(null));

    public static ILocationsDB Instance => _shared.Instance;

    /// <summary>The shipped one without a path.</summary>
    public static ILocationsDB Create(string? dbPath) => new SQLiteLocationsDB(dbPath);
}
