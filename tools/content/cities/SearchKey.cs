namespace Ostrel.Content;

/// <summary>What people type for a name: small Latin letters without accents.</summary>
internal static class SearchKey
{
    /// <summary>The whole name first, which is what lists are sorted by; then once more in single words, each of which a search may begin with.</summary>
    public static string Of(string name)
    {
        var whole = Plain(name);
        var words = string.Join(' ', whole.Replace("'", "").Split([' ', '-', '/', '(', ')', ',', '.'], StringSplitOptions.RemoveEmptyEntries));
        return words == whole ? whole : $"{whole} {words}";
    }

    public static string Plain(string name) => PlainSpelling.Of(name.ToLowerInvariant());
}
