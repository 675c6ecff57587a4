namespace Ostrel.Sky;

/// <summary>The one catalogue of the program.</summary>
public static class SkyObjectsDB
{
    private static readonly SharedDatabase<ISkyObjectsDB> Shared = new(() => Create(null));

    public static ISkyObjectsDB Instance => Shared.Instance;

    /// <summary>The shipped catalogue is missing or damaged: there is nothing to draw a sky from.</summary>
    public static bool IsMissing => Instance is SQLiteSkyObjectsDB { IsMissing: true };

    /// <summary>The shipped catalogue without a path.</summary>
    public static ISkyObjectsDB Create(string? dbPath) => new SQLiteSkyObjectsDB(dbPath);
}
