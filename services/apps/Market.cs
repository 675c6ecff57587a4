namespace Ostrel;

/// <summary>Leads to the page that a store has for a program.</summary>
public static class Market
{
    private const string BundleIdPlaceholder = "%BUNDLE_ID%";
    private const string PublisherPlaceholder = "%OSTREL_APPS%";
    private const string PublisherEntry = "publisherName";
    private const string Web = "https://";

    /// <summary>The maker's name in the store, ready to stand in an address.</summary>
    public static string OstrelApps => Uri.EscapeDataString(Edition.Text(PublisherEntry));

    /// <param name="path">A program's name or bundle identifier, a publisher, or an address. It may hold "%BUNDLE_ID%" and "%OSTREL_APPS%".</param>
    /// <returns>Whether a page was opened: a desktop has programs only for those of the web.</returns>
    public static bool OpenMarket(string? path, bool showInsideApp = false, string? source = null, string? campaign = null, bool openToRate = false)
    {
        var link = LinkTo(path, showInsideApp, source, campaign, openToRate);
        if (!Platform.Open(link))
            return false;
        LogOpenMarket("URL", link);
        return true;
    }

    /// <summary>The same page: no store asks for a rating by itself.</summary>
    public static bool OpenMarketToRate(string? path, bool showInsideApp = false, string? source = null, string? campaign = null) =>
        OpenMarket(path, showInsideApp, source, campaign, openToRate: true);

    /// <summary>Whether the web has a page of this program.</summary>
    public static bool HasPage(string? path) => Uri.TryCreate(LinkTo(path, false, null, null, false), UriKind.Absolute, out var link)
        && (link.Scheme == Uri.UriSchemeHttps || link.Scheme == Uri.UriSchemeHttp);

    public static AppInfo? AppByIndentifier(string? identifier) =>
        AppIds.Instance.AppByName(identifier) ?? AppIds.Instance.AppByBundleIdentifier(identifier);

    /// <summary>The link for a program whose page isn't known, or the search for a publisher.</summary>
    public static (string Link, MarketOpeningMethod Method) GetMarketUrl(string path, bool showInsideApp, string? source, string? campaign, bool openToRate)
    {
        var link = AppByIndentifier(path) is { } app
            ? "market://details?id=" + app.MarketIdentifier + Referrer(source, campaign)
            : path.StartsWith(Web, StringComparison.Ordinal) ? path
            : "market://search?q=pub:" + Uri.EscapeDataString(Uri.UnescapeDataString(path));
        return (link, MarketOpeningMethod.OpenByUrl);
    }

    public static void LogOpenMarket(string type, string path) =>
        Analytics.LogEvent("Market", "Open", new Dictionary<string, string?> { ["Type"] = type, ["URL"] = path });

    private static string LinkTo(string? path, bool showInsideApp, string? source, string? campaign, bool openToRate)
    {
        var identifier = (path ?? "").Replace(BundleIdPlaceholder, Versions.BundleId, StringComparison.Ordinal)
            .Replace(PublisherPlaceholder, OstrelApps, StringComparison.Ordinal);
        return AppByIndentifier(identifier) is { MarketURL: { Length: > 0 } page }
            ? page : GetMarketUrl(identifier, showInsideApp, source, campaign, openToRate).Link;
    }

    private static string Referrer(string? source, string? campaign)
    {
        return string.IsNullOrEmpty(source) || string.IsNullOrEmpty(campaign) ? ""
            : $"&referrer=utm_source%3D{Value(source)}%26utm_campaign%3D{Value(campaign)}";

        // It is a list of parameters within one.
        static string Value(string text) => Uri.EscapeDataString(Uri.EscapeDataString(text));
    }
}
