namespace Ostrel;

// Which program an address leads to.
public sealed partial class AppIds
{
    private const string Self = "self";
    private const string SelfLink = Self + "://";

    private static readonly string[] _marketHosts = ["play.google.com", "itunes.apple.com", "apps.apple.com"];

    public bool IsSelfScheme(string? url) => url?.StartsWith(SelfLink, StringComparison.Ordinal) == true;

    public bool IsMarketURL(string? url) => url != null && Array.Exists(_marketHosts, host => url.Contains(host, StringComparison.Ordinal));

    /// <summary>What stands before the first colon; nothing without one.</summary>
    public string SchemeByURL(string? url) => url?.IndexOf(':') is > 0 and var colon ? url[..colon] : "";

    /// <summary>"self://news" with this program's own scheme.</summary>
    public string? ReplaceSelfScheme(string? url) => IsSelfScheme(url) && SelfApp is { Scheme.Length: > 0 } self ? WithScheme(url!, self) : url;

    /// <summary>Finds the program of the maker to which an address leads, be it to the program itself or to its page in a store.</summary>
    /// <param name="updatedURL">What to open in its place: the same screen by the scheme of the edition that is installed, or the store's page.</param>
    public AppInfo? AnalyzeURL(string? url, out string? updatedURL, out bool isMarketLink)
    {
        (updatedURL, isMarketLink) = (url, false);
        if (string.IsNullOrEmpty(url))
            return null;
        if (IsMarketURL(url)
            && _ourApps.Where(app => !string.IsNullOrEmpty(app.MarketIdentifier) && url.Contains(app.MarketIdentifier, StringComparison.Ordinal))
                .MaxBy(app => app.MarketIdentifier!.Length) is { } sold)
        {
            isMarketLink = true;
            return sold;
        }

        // A scheme that one edition has may be that of the whole product: then the first edition in the list stands for all.
        var (scheme, self) = (SchemeByURL(url), SelfApp);
        var found = scheme.Length == 0 ? null : scheme == Self && self != null ? self
            : Array.Exists(_ourApps, app => app.Scheme == scheme) ? Array.Find(_ourApps, app => app.Scheme == scheme || app.BaseScheme == scheme) : null;
        if (found == null)
            return null;

        // This program is there, whatever is known of the others.
        isMarketLink = found != self && !found.IsInstalled;
        updatedURL = isMarketLink ? found.MarketURL : WithScheme(url, found);
        return found;
    }

    /// <summary>The scheme's name may stand once more further behind.</summary>
    private static string WithScheme(string url, AppInfo app) =>
        string.IsNullOrEmpty(app.Scheme) ? url : string.Concat(app.Scheme, url.AsSpan(url.IndexOf(':')));
}
