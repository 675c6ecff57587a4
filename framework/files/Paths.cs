namespace Ostrel;

/// <summary>The folders of the program and the addresses of its servers, which are empty where a deployment has none.</summary>
public static class Paths
{
    static Paths() => Engine.OnReset(() => (TemporaryCachePath, PersistentDataPath, StreamingAssetsPath) = (null!, null!, null!));

    public static string ServerURL => Edition.Address("serverURL");
    public static string CouchServerURL => Edition.Address("couchServerURL");
    public static string SatellitesCouchServerURL => Edition.Address("satellitesCouchServerURL");

    // These two aren't kept: a thread that asks while the profile changes would settle the old one for all.

    /// <summary>What can be fetched or computed again.</summary>
    public static string TemporaryCachePath { get => field ?? Folders.Cache; set; }

    /// <summary>What belongs to the user.</summary>
    public static string PersistentDataPath { get => field ?? Folders.Persistent; set; }

    /// <summary>The shipped files; what the build makes lies elsewhere, see <see cref="Shipped"/>.</summary>
    public static string StreamingAssetsPath { get => field ??= Folders.Content; set; }

    /// <summary>The full path of a shipped file or of one that the build makes.</summary>
    public static string Shipped(string file)
    {
        var path = Path.Combine(StreamingAssetsPath, file);
        return File.Exists(path) ? path : Path.Combine(Folders.BuiltContent, file);
    }

    /// <summary>Makes the folders that nobody has set.</summary>
    public static void InitEngineApplicationPaths() => _ = (TemporaryCachePath, PersistentDataPath, StreamingAssetsPath);
}
