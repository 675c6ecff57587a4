namespace Ostrel;

/// <summary>The maker's other programs that are offered here: one draw for the whole run, in which those with a higher rate come first more often.</summary>
public static class OurApps
{
    // The rates of the whole list are added up.
    private const int HighestRate = 1_000_000;

    private static AppInfo[]? _appInfos;

    static OurApps() => Engine.OnReset(() => _appInfos = null);

    /// <summary>Null behind the last one.</summary>
    public static AppInfo? GetAppInfo(int index) => (_appInfos ??= Draw()).ElementAtOrDefault(index);

    /// <summary>Whoever has one edition of a product isn't offered another.</summary>
    private static AppInfo[] Draw()
    {
        var installed = AppIds.Instance.InstalledApps.Select(app => app.BaseScheme).ToHashSet();
        var apps = AppIds.Instance.CanBeInstalledApps.Where(app => !string.IsNullOrEmpty(app.Icon.SourceUrl) && !installed.Contains(app.BaseScheme)).ToArray();
        apps.WeightedShuffle([.. apps.Select(app => Math.Clamp(app.FeatureRate, 0, HighestRate) + 1)]);
        return apps;
    }
}
