namespace Ostrel.Sky;

/// <summary>The one list of cities of the program.</summary>
public static class LocationsDB
{
    private static readonly Lock Gate = new();
    private static ILocationsDB? _instance;

    static LocationsDB() => Engine.OnReset(() =>
    {
        _instance?.Dispose();
        _instance = null;
    });

    public static ILocationsDB Instance
    {
        get { lock (Gate) return _instance ??= Create(null); }
    }

    public static ILocationsDB Create(string? dbPath) => new SQLiteLocationsDB(dbPath);
}
