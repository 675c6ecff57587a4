using System.Text.Json.Nodes;

namespace Ostrel;

/// <summary>One program of the catalogue: of the maker's own, or a partner's.</summary>
public sealed class AppInfo
{
    /// <summary>By this name the servers know the platform of this program.</summary>
    public const string CurrentPlatform = "android";

    private const string MakersPrefix = "com.ostrel";

    private static HashSet<string>? _installed;

    static AppInfo() => Engine.OnReset(() => _installed = null);

    private AppInfo(string bundleIdentifier, string name) => (BundleIdentifier, Name) = (bundleIdentifier, name);

    public enum PlatformType { iOS = 0, Android = 1, WSA = 2, Editor = 3, Huawei = 4 }

    /// <summary>All editions of one product.</summary>
    public enum AppFamily { None = 0, Kelvane2 = 1, Noctova2 = 2, NoctovaPro = 3 }

    /// <summary>The catalogue's key; what the user reads is <see cref="Title"/>.</summary>
    public string Name { get; }
    public string? Title { get; private init; }
    public string? Identifier { get; private init; }
    public PlatformType Platform { get; private init; }
    public string BundleIdentifier { get; }

    /// <summary>Without "://".</summary>
    public string? Scheme { get; private init; }

    /// <summary>Shared by all editions.</summary>
    public string? BaseScheme { get; private init; }

    /// <summary>In the store. A program without one is never offered.</summary>
    public string? MarketIdentifier { get; private init; }
    public string? MarketURL { get; private init; }
    public string? AdServiceIdentifier { get; private init; }
    public int FeatureRate { get; private init; }
    public bool IsThirdPartyApp { get; private init; }
    public AppIcon Icon { get; private init; }

    public string IconName => Icon.Name ?? Identifier ?? "";
    public string? FormattedScheme => string.IsNullOrEmpty(Scheme) ? null : Scheme + "://";
    public bool IsCurrentPlatform => Platform == PlatformType.Android;

    /// <summary>Only what a store has can be.</summary>
    public bool IsInstalled => !string.IsNullOrEmpty(MarketIdentifier) && IsAppInstalledByIDFast(BundleIdentifier, IsThirdPartyApp);

    public AppFamily Family => BaseScheme switch
    {
        "kelvane2" => AppFamily.Kelvane2,
        "noctova2" => AppFamily.Noctova2,
        "NoctovaPro" => AppFamily.NoctovaPro,
        _ => AppFamily.None,
    };

    /// <summary>Looks only among the maker's programs, or only among all others. The system is asked once in a run.</summary>
    public static bool IsAppInstalledByIDFast(string appid, bool isThirdPartyApp)
    {
        _installed ??= (ServiceInitializer.Instance<IInstalledPackages>()?.Identifiers ?? []).Append(Versions.BundleId)
            .ToHashSet(StringComparer.OrdinalIgnoreCase);
        return appid.StartsWith(MakersPrefix, StringComparison.OrdinalIgnoreCase) != isThirdPartyApp && _installed.Contains(appid);
    }

    /// <exception cref="FormatException">What the entry lacks.</exception>
    internal static AppInfo Parse(JsonNode? node, bool isThirdPartyApp)
    {
        string? Text(string key) => JsonHelper.ParseString((node as JsonObject)?[key]);
        string Required(string key, string what) => Text(key) is { Length: > 0 } text ? text : throw new FormatException(what + " is empty");

        return new(Required("bundleId", "Bundle identifier"), Required("name", "Name"))
        {
            Platform = isThirdPartyApp ? PlatformType.Android : ParsePlatform(Required("platform", "Platform")),
            IsThirdPartyApp = isThirdPartyApp,
            Title = Text("title"),
            Identifier = Text("id"),
            Scheme = Text("scheme"),
            BaseScheme = Text("baseScheme"),
            MarketIdentifier = Text("marketId"),
            AdServiceIdentifier = Text("adserviceId"),
            FeatureRate = JsonHelper.ParseInt(node!["featureRate"]) ?? 0,
            MarketURL = Text("marketUrl"),
            Icon = ParseIcon(node["icon"], Text("name")),
        };
    }

    private static PlatformType ParsePlatform(string text) => text switch
    {
        "ios" => PlatformType.iOS,
        "android" => PlatformType.Android,
        "wsa" => PlatformType.WSA,
        "editor" => PlatformType.Editor,
        "huawei" => PlatformType.Huawei,
        _ => throw new FormatException("Platform is wrong"),
    };

    private static AppIcon ParseIcon(JsonNode? icon, string? app)
    {
        try
        {
            return AppIcon.Parse(icon);
        }
        catch (FormatException e)
        {
            Log.Error($"Can't parse icon: app name: {app}: {e.Message}");
            return default;
        }
    }
}
