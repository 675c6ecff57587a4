namespace Ostrel.Sky;

/// <summary>The one catalogue of the program.</summary>
public static class SkyObjectsDB
{
    private static readonly Lock Gate = new();
    private static ISkyObjectsDB? _instance;

    static SkyObjectsDB() => Engine.OnReset(() =>
    {
        _instance?.Dispose();
        _instance = null;
    });

    public static ISkyObjectsDB Instance
    {
        get { lock (Gate) return _instance ??= Create(null); }
    }

    /// <summary>The shipped catalogue without a path.</summary>
    public static ISkyObjectsDB Create(string? dbPath) => new SQLiteSkyObjectsDB(dbPath);
}
