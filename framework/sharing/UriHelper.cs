using System.Collections.Specialized;

namespace Ostrel;

/// <summary>Reads addresses.</summary>
public static class UriHelper
{
    /// <summary>The parameters of an address, or of a query alone. A name that comes twice keeps both values.</summary>
    public static NameValueCollection ParseQueryString(string s)
    {
        var parameters = new NameValueCollection(StringComparer.Ordinal);
        foreach (var pair in s[(s.IndexOf('?', StringComparison.Ordinal) + 1)..].Split('&', StringSplitOptions.RemoveEmptyEntries))
        {
            var parts = pair.Split('=', 2);
            parameters.Add(Plain(parts[0]), parts.Length > 1 ? Plain(parts[1]) : "");
        }

        return parameters;

        static string Plain(string text) => Uri.UnescapeDataString(text.Replace('+', ' '));
    }

    /// <summary>The same address, which keeps path and query letter for letter as they were written.</summary>
    public static Uri ForceCanonicalPathAndQuery(Uri uri) =>
        new(uri.OriginalString, new UriCreationOptions { DangerousDisablePathAndQueryCanonicalization = true });
}
