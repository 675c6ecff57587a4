using System.Globalization;

namespace Ostrel;

/// <summary>Counts launches and days, and tells when data from the servers has grown old behind a long pause.</summary>
public sealed class AppAnalytics : Component
{
    private static readonly TimeSpan _maxRefreshPeriod = TimeSpan.FromHours(1);

    private readonly IntState _installDay = new(Today, "InstallDay", "");
    private readonly IntState _launchesAfterInstall = new(0, "LaunchesAfterInstall", "");
    private readonly IntState _lastUpdateDay = new(Today, "LastUpdateDay", "");
    private readonly IntState _launchesAfterLastUpdate = new(0, "LaunchesAfterLastUpdate", "");
    private DateTime _lastForeground = WallClock.Utc;

    /// <summary>Data from the servers should be fetched again.</summary>
    public event Action? NeedToRefreshData;

    public int DaysAfterInstall => Today - _installDay.Value;
    public int LaunchesAfterInstall => _launchesAfterInstall.Value;
    public int DaysAfterLastUpdate => Today - _lastUpdateDay.Value;
    public int LaunchesAfterLastUpdate => _launchesAfterLastUpdate.Value;

    /// <summary>Seconds, pauses included.</summary>
    public float TimeSinceStartup => (float)Clock.Real;

    /// <summary>Seconds since the program was last brought back, or else started.</summary>
    public float TimeSinceBackground => (float)(WallClock.Utc - _lastForeground).TotalSeconds;

    /// <summary>Whole days since the year 1.</summary>
    private static int Today => (int)(WallClock.Utc.Ticks / TimeSpan.TicksPerDay);

    public void PrintCurrentStates() => Log.Info(string.Create(CultureInfo.InvariantCulture,
        $"DaysAfterInstall: {DaysAfterInstall}\nLaunchesAfterInstall: {LaunchesAfterInstall}\nDaysAfterLastUpdate: {DaysAfterLastUpdate}\n")
        + string.Create(CultureInfo.InvariantCulture,
            $"LaunchesAfterLastUpdate: {LaunchesAfterLastUpdate}\nTimeSinceStartup: {TimeSinceStartup}\nTimeSinceBackground: {TimeSinceBackground}"));

    protected override void OnCreate()
    {
        if (!PreferencesEx.HasKey(_installDay.PrefsKey))
            _installDay.Value = Today;
        if (Versions.IsNewVersionLaunch)
        {
            _lastUpdateDay.Value = Today;
            _launchesAfterLastUpdate.Value = 0;
        }
        _launchesAfterInstall.Value++;
        _launchesAfterLastUpdate.Value++;
    }

    protected override void OnPause(bool paused)
    {
        if (paused)
            return;
        var isOld = WallClock.Utc - _lastForeground > _maxRefreshPeriod;
        _lastForeground = WallClock.Utc;
        if (isOld)
            NeedToRefreshData?.Invoke();
    }
}
