namespace Ostrel.Sky.SkyCalculator;

/// <summary>What tonight's data takes from the server: the calendar, the space station and extra files. And the brightest objects of each kind, in order.</summary>
/// <param name="serverDataRequest">Addresses by request.</param>
/// <param name="containerName">The folder shared with other programs; none on the desktop.</param>
public sealed class DataProvider(IReadOnlyDictionary<string, string?>? serverDataRequest, string? containerName, AstronomyTimeZoneInfo? timeZone)
{
    public const string ServerEventsRequest = "serverEvents";
    public const string IssRequest = "ISS";
    public const string IssCrewRequest = "ISSCrew";

    public IReadOnlyDictionary<string, string?>? ServerDataRequest { get; } = serverDataRequest;
    public string? ContainerName { get; } = containerName;
    public AstronomyTimeZoneInfo? TimeZone { get; } = timeZone;

    /// <summary>All events of the calendar, as they were at the first question.</summary>
    public List<CalendarEvent>? ServerEvents => null;

    // Ids, brightest first.
    public IReadOnlyList<int> StarsIdsSortedByBrightness => [];
    public IReadOnlyList<int> ConstellationIdsSortedByBrightness => [];
    public IReadOnlyList<int> DsoIdsSortedByBrightness => [];

    /// <summary>Missions to the space station; null without a file.</summary>
    public IReadOnlyList<object?>? IssCrews => null;

    /// <summary>Runs all requests; true when one of them has succeeded.</summary>
    public void LoadServerData(Action<bool> completion) => completion(false);
    public void LoadServerEvents(Action<bool> completion) => completion(false);
    public void Load(string? url, string fileName, Action<bool> completion) => completion(false);

    public static string CombineContainerPath(string fileName, string? containerName) => Path.Combine(Paths.TemporaryCachePath, fileName);
    public static string RequestFilename(string requestKey) => requestKey;
}
