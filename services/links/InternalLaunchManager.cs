/*
 * Sorts a link by what stands before "://" and sends it one of three ways. A scheme missing from
 * the table goes outside unchanged. A known one is rewritten to the first installed edition, then
 * handed to RedirectInternalURL or to that program. If no edition is installed, the store page
 * opens instead.
 */
namespace Ostrel.Service.Links;

/// <inheritdoc cref="IInternalLaunchManager"/>
public sealed class InternalLaunchManager : IInternalLaunchManager
{
    private const string Self = "self";
    private const string SiblingA = "noctova2", SiblingAFree = "noctova2free";
    private const string SiblingB = "kelvane2", SiblingBFree = "kelvane2free", SiblingBEdu = "kelvane2edu";

    /// <summary>What links to the maker's programs begin with, and by which schemes they can be opened, the best first.</summary>
    private static readonly Dictionary<string, string[]> _schemes = new(StringComparer.OrdinalIgnoreCase)
    {
        [Self] = [OpenURLManager.OwnScheme],
        [OpenURLManager.OwnScheme] = [OpenURLManager.OwnScheme],
        [SiblingA] = [SiblingA, SiblingAFree],
        [SiblingAFree] = [SiblingAFree],
        [SiblingB] = [SiblingB, SiblingBFree, SiblingBEdu],
        [SiblingBFree] = [SiblingBFree],
        [SiblingBEdu] = [SiblingBEdu],
    };

    public OpenedByURLEventHandler? RedirectInternalURL { get; set; }

    public void OpenUrl(string url, string? source, string? linkIdentifier, string analyticEventCategory, string campaignTag)
    {
        // Without "://", or with nothing before it, the scheme is empty, which the table lacks, so
        // the link counts as external.
        var scheme = url.IndexOf("://", StringComparison.Ordinal) is > 0 and var end ? url[..end] : "";
        if (!_schemes.TryGetValue(scheme, out var schemes))
        {
            Report("External", url);
            OpenURLManager.OpenURL(url);
        }
        else if (Array.Find(schemes, OpenURLManager.IsInstalled) is { } installed)
        {
            var link = string.Concat(installed, url.AsSpan(scheme.Length));
            Report("Internal", link);
            // The own scheme always passes for installed, so own links end here and never reach
            // the store. The handler's answer isn't used.
            if (installed == OpenURLManager.OwnScheme)
                RedirectInternalURL?.Invoke(link);
            else
                OpenURLManager.OpenURL(link);
        }
        else
        {
            // The free edition leads to all others.
            var product = scheme.StartsWith(SiblingA, StringComparison.OrdinalIgnoreCase) ? SiblingAFree : SiblingBFree;
            Report("Market", product);
            // Campaign "newsfeed" with identifier "12" gives "newsfeed-12".
            Market.OpenMarket(product, showInsideApp: true, AppIdentifier.ApplicationIdentifier,
                string.IsNullOrEmpty(linkIdentifier) ? campaignTag : $"{campaignTag}-{linkIdentifier}");
        }

        void Report(string type, string target) => Analytics.LogEvent(analyticEventCategory, "Open", new OrderedDictionary<string, string?>
        {
            ["Type"] = type,
            ["Source"] = string.IsNullOrEmpty(source) ? "" : "-" + source,
            ["URL"] = target,
        });
    }
}
