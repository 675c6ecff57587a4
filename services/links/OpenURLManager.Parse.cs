using System.Text.RegularExpressions;

namespace Ostrel.Service.Links;

// What a link says: a command, and what it is about.
public sealed partial class OpenURLManager
{
    // Far more than any sensible link has.
    private const int MostLetters = 2000;

    /// <summary>Whether a text is a link that may open the program: one of its own, or a page's.</summary>
    public static bool IsLink(string text) => text.Length <= MostLetters && Uri.TryCreate(text, UriKind.Absolute, out var uri)
        && uri.Scheme is OwnScheme or "http" or "https" && text.StartsWith(uri.Scheme + "://", StringComparison.OrdinalIgnoreCase);

    /// <summary>"noctovapro://show/calendar", "https://example.org/app/show/calendar" and "show/calendar" are "show" and "calendar".</summary>
    /// <returns>Both null for what is no link.</returns>
    public static (string? Command, string? Parameters) ParseURL(string url)
    {
        if (url.Length > MostLetters)
        {
            Log.Error($"ParseURL: can't parse url. URL : {Shorten(url)}; exception: it is too long");
            return default;
        }

        var parts = Uri.IsWellFormedUriString(url, UriKind.Absolute) ? ParseUrlScheme(url) : ParseDynamicLink(url);
        return parts.Command != null ? parts : ParseNews(url);
    }

    public static (string? Command, string? Parameters) ParseUrlScheme(string url)
    {
        var parts = ParseAnalyticsSdkUrlScheme(url);
        return parts.Command != null ? parts : Parts(UrlSchemePattern().Match(url), 2, 4);
    }

    public static (string? Command, string? Parameters) ParseAnalyticsSdkUrlScheme(string url) => Parts(AnalyticsSdkDynamicLinkPattern().Match(url), 1, 3);
    public static (string? Command, string? Parameters) ParseDynamicLink(string text) => Parts(DynamicLinkPattern().Match(text), 1, 3);
    public static (string? Command, string? Parameters) ParseNews(string url) =>
        NewsPattern().Match(url) is { Success: true } match ? ("news", match.Groups[1].Value) : default;

    /// <summary>Takes out of a link where it came from.</summary>
    /// <returns>The source is null when it isn't told.</returns>
    public static (string Url, string? From) ExtractFromParameter(string url)
    {
        if (FromPattern().Match(url) is not { Success: true } match)
            return (url, null);
        // What follows needs the sign in front.
        var text = match.Value.EndsWith('&') ? match.Value[1..] : match.Value;
        return (url.Replace(text, "", StringComparison.Ordinal), match.Groups[2].Value);
    }

    /// <summary>For the log: what isn't a link may be as long as it likes.</summary>
    public static string Shorten(string text) => text.Length <= 100 ? text : $"{text[..100]}... ({text.Length} letters)";

    private static (string?, string?) Parts(Match match, int command, int parameters) =>
        match.Success ? (match.Groups[command].Value, match.Groups[parameters].Value) : default;

    [GeneratedRegex(@"^([\w.-]+)://([a-zA-Z]+)($|/([\s\S]*))")]
    private static partial Regex UrlSchemePattern();

    [GeneratedRegex(@"([a-zA-Z]+)($|/([\s\S]*))")]
    private static partial Regex DynamicLinkPattern();

    [GeneratedRegex(@"app/([a-zA-Z]+)($|/([\s\S]*))")]
    private static partial Regex AnalyticsSdkDynamicLinkPattern();

    [GeneratedRegex(@"news/([\w-]+)")]
    private static partial Regex NewsPattern();

    [GeneratedRegex(@"(\?|&)from=([^&]+)($|&)")]
    private static partial Regex FromPattern();
}
