namespace Ostrel.Sky;

public static class LocalizationExtensions
{
    /// <summary>The text of the first tag that has one; null without any, and empty where there is nothing to look for.</summary>
    public static string? Localize(string? prefix, IReadOnlyList<string>? tags, string translationsID, bool useDefault)
    {
        if (prefix == null || tags is not { Count: > 0 })
            return "";
        foreach (var tag in tags)
        {
            var key = prefix + tag;
            if (Localization.Localize(key, useDefault, translationsID) is { } text && text != key)
                return text;
        }
        return null;
    }
}
