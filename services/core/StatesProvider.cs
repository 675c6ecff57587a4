namespace Ostrel.Service.Core;

/// <summary>
/// The request context with what the servers want to know about this device.
/// Offset and name of the time zone are those of the first question, until <see cref="Update"/>.
/// </summary>
public class StatesProvider : BaseServiceStates, IServiceStates, IStatesProvider
{
    private int? _timeZoneOffset;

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

    /// <summary>A desktop doesn't tell.</summary>
    public string[] InstalledApps { get; } = [];

    public void Update()
    {
        if (_timeZoneOffset is not { } before)
            return;
        _timeZoneOffset = ReadTimeZone();
        if (_timeZoneOffset != before)
            StatesUpdated?.Invoke();
    }

    private int ReadTimeZone()
    {
        TimeZoneInfo.ClearCachedData();
        var zone = TimeZoneInfo.Local;
        TimeZoneName = zone.StandardName;
        return (int)zone.GetUtcOffset(WallClock.Utc).TotalMinutes;
    }
}
