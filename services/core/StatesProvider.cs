namespace Ostrel.Service.Core;

/// <summary>
/// The request context with what the servers want to know about this device.
/// The time zone and the maker's other programs are those of the first question, until <see cref="Update"/>.
/// </summary>
public class StatesProvider : BaseServiceStates, IStatesProvider
{
    private int? _timeZoneOffset;
    private string[]? _installedApps;

    public event StatesUpdatedEventHandler? StatesUpdated;

    /// <summary>Set by who shows ads; without it there are none.</summary>
    public Func<string[]>? GetAdUnitIds { get; set; }

    public string[] AdUnitIds => GetAdUnitIds?.Invoke() ?? [];

    public int TimeZoneOffset => _timeZoneOffset ??= ReadTimeZone();

    public string TimeZoneName
    {
        get
        {
            _timeZoneOffset ??= ReadTimeZone();
            return field;
        }
        private set;
    } = "";

    public string[] InstalledApps => _installedApps ??= ReadInstalledApps();

    public void Update()
    {
        var isChanged = false;
        if (_timeZoneOffset is { } offset)
            isChanged = (_timeZoneOffset = ReadTimeZone()) != offset;
        if (_installedApps is { } apps && ReadInstalledApps() is var now && !now.ToHashSet().SetEquals(apps))
            (_installedApps, isChanged) = (now, true);
        if (isChanged)
            StatesUpdated?.Invoke();
    }

    /// <summary>The names by which the ad server knows them.</summary>
    private static string[] ReadInstalledApps() =>
        [.. AppIds.Instance.InstalledApps.Select(static app => app.AdServiceIdentifier).OfType<string>().Where(static id => id.Length > 0)];

    private int ReadTimeZone()
    {
        TimeZoneInfo.ClearCachedData();
        var zone = TimeZoneInfo.Local;
        TimeZoneName = zone.StandardName;
        return (int)zone.GetUtcOffset(WallClock.Utc).TotalMinutes;
    }
}
