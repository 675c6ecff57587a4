using System.Text.Json.Nodes;
using Ostrel.Initializer;
using Ostrel.Service.Configs;

namespace Ostrel;

/// <summary>The catalogue of programs: the maker's own and those of partners. By it links to them are told from others.</summary>
/// <remarks>Belongs to the main thread. Its first user must come after the configuration.</remarks>
public sealed partial class AppIds
{
    private const string AppsTag = "apps";

    private static AppIds? _instance;

    private readonly IConfigDataProvider? _configuration;
    private AppInfo[] _ourApps = [];
    private readonly AppInfo[] _thirdPartyApps;

    static AppIds() => Engine.OnReset(() => _instance = null);

    private AppIds()
    {
        _configuration = ServiceInitializer.Instance<ConfigInitializer>()?.ConfigDataProvider;
        _configuration?.DataFetchCompleted += _ => LoadOurApps();
        LoadOurApps();
        _thirdPartyApps = ThirdPartyAppsProvider.GetData() is JsonArray partners ? Parse(partners, isThirdPartyApp: true) : [];
    }

    public delegate void AppListUpdatedEventHandler();

    /// <summary>The maker's list has come anew.</summary>
    public event AppListUpdatedEventHandler? AppListUpdated;

    public static AppIds Instance => _instance ??= new();

    /// <summary>This program's own entry.</summary>
    public AppInfo? SelfApp => AppByBundleIdentifier(Versions.BundleId);

    /// <summary>What this program's own links begin with, without "://".</summary>
    public string? SelfScheme => SelfApp?.Scheme;

    public IReadOnlyList<string> SupportedSchemes =>
        [.. _ourApps.Where(app => app.IsCurrentPlatform).Select(app => app.Scheme).OfType<string>().Where(scheme => scheme.Length > 0).Distinct()];

    /// <summary>Of the maker's own.</summary>
    public IReadOnlyList<AppInfo> InstalledApps => [.. _ourApps.Where(app => app is { IsCurrentPlatform: true, IsInstalled: true })];

    /// <summary>Those of the maker that have a page in the store and aren't here yet.</summary>
    public IReadOnlyList<AppInfo> CanBeInstalledApps =>
        [.. _ourApps.Where(app => app is { IsCurrentPlatform: true, MarketIdentifier.Length: > 0, Scheme.Length: > 0, IsInstalled: false })];

    public AppInfo? AppById(string? id) => Find(id, app => app.Identifier);
    public AppInfo? AppByName(string? appName) => Find(appName, app => app.Name);
    public AppInfo? AppByTitle(string? appTitle) => Find(appTitle, app => app.Title);
    public AppInfo? AppByBundleIdentifier(string? bundleIdentifier) => Find(bundleIdentifier, app => app.BundleIdentifier);
    public AppInfo? AppByURLScheme(string? scheme) => Find(scheme, app => app.Scheme);
    public AppInfo? AppByMarketIdentifier(string? marketIdentifier) => Find(marketIdentifier, app => app.MarketIdentifier);

    /// <summary>The maker's editions of a product, or else a partner's.</summary>
    public AppInfo[] AppsByURLBaseScheme(string? baseScheme)
    {
        AppInfo[] In(AppInfo[] apps) => [.. apps.Where(app => app.IsCurrentPlatform && app.BaseScheme == baseScheme)];

        return In(_ourApps) is { Length: > 0 } own ? own : In(_thirdPartyApps);
    }

    private AppInfo? Find(string? value, Func<AppInfo, string?> field) => string.IsNullOrEmpty(value) ? null
        : Array.Find(_ourApps, app => app.IsCurrentPlatform && field(app) == value) ?? Array.Find(_thirdPartyApps, app => field(app) == value);

    private void LoadOurApps()
    {
        if (_configuration?.Data(AppsTag) is not JsonArray list)
            return;
        _ourApps = Parse(list, isThirdPartyApp: false);
        AppListUpdated?.Invoke();
    }

    /// <summary>A bad entry costs only itself.</summary>
    private static AppInfo[] Parse(JsonArray list, bool isThirdPartyApp)
    {
        var apps = new List<AppInfo>(list.Count);
        foreach (var node in list)
            try
            {
                apps.Add(AppInfo.Parse(node, isThirdPartyApp));
            }
            catch (FormatException e)
            {
                Log.Error($"AppIds.LoadAppsInfo: can't parse app: {e.Message}");
            }

        return [.. apps];
    }
}
