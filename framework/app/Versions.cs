using System.Text.Json;

namespace Ostrel;

/// <summary>Which build this is, and whether it starts for the first time. The build writes its facts to "versions.json".</summary>
public static class Versions
{
    private const string FileName = "versions.json";
    private const string Unknown = "Unknown";
    private const string VersionKey = "Version";

    private static Lazy<bool> _isNewVersionLaunch = new(CompareWithLastStart);

    static Versions()
    {
        Engine.OnReset(() => Init());
        Init();
    }

    public static Version Version { get; private set; } = new(0, 0, 0);

    /// <summary>The version of the last start, 0.0 before the first; known once <see cref="IsNewVersionLaunch"/> was asked.</summary>
    public static Version PreviousVersion { get; private set; } = new(0, 0);
    public static string GitHash { get; private set; } = Unknown;
    public static string BundleId { get; private set; } = Unknown;
    public static string FilePath { get; private set; } = "";
    public static bool IsInited { get; private set; }

    /// <summary>Whether the last start ran another version, or there was none. The first question makes this version the last one for the next start.</summary>
    public static bool IsNewVersionLaunch => _isNewVersionLaunch.Value;

    /// <summary>Reads the build's facts, as at every start; false when there are none.</summary>
    public static bool Init()
    {
        FilePath = Paths.Shipped(FileName);
        Version = new Version(0, 0, 0);
        GitHash = Unknown;
        BundleId = Unknown;
        IsInited = false;
        _isNewVersionLaunch = new(CompareWithLastStart);
        if (Utils.LoadTextFromStreamingAssets(FilePath) is not { } text)
            return false;
        try
        {
            using var json = JsonDocument.Parse(text);
            string? Member(string name) =>
                json.RootElement.TryGetProperty(name, out var value) && value.ValueKind == JsonValueKind.String ? value.GetString() : null;

            if (Version.TryParse(Member("version"), out var version))
                Version = version;
            GitHash = Member("gitHash") ?? Unknown;
            BundleId = Member("bundleId") ?? Unknown;
            IsInited = true;
        }
        catch (Exception e) when (e is JsonException or InvalidOperationException)
        {
            Log.Error($"{FilePath} can't be read: {e.Message}");
        }
        return IsInited;
    }

    private static bool CompareWithLastStart()
    {
        PreviousVersion = Version.TryParse(PreferencesEx.GetString(VersionKey), out var previous) ? previous : new Version(0, 0);
        if (PreviousVersion == Version)
            return false;
        PreferencesEx.SetString(VersionKey, Version.ToString());
        PreferencesEx.Save();
        return true;
    }
}
