using System.Globalization;
using System.Text;

namespace Ostrel.Content;

/// <summary>What people type for a name: small Latin letters without accents.</summary>
internal static class SearchKey
{
    private static readonly Dictionary<char, string> _letters = new()
    {
        ['ß'] = "ss",
        ['ø'] = "o",
        ['ł'] = "l",
        ['đ'] = "d",
        ['ð'] = "d",
        ['ħ'] = "h",
        ['æ'] = "ae",
        ['œ'] = "oe",
        ['ı'] = "i",
        ['þ'] = "th",
        ['ə'] = "e",
        ['’'] = "'",
        ['‘'] = "'",
        ['ʼ'] = "'",
        ['ʻ'] = "'",
        ['`'] = "'",
    };

    /// <summary>The whole name first, which is what lists are sorted by; then once more in single words, each of which a search may begin with.</summary>
    public static string Of(string name)
    {
        var whole = Plain(name);
        var words = string.Join(' ', whole.Replace("'", "").Split([' ', '-', '/', '(', ')', ',', '.'], StringSplitOptions.RemoveEmptyEntries));
        return words == whole ? whole : $"{whole} {words}";
    }

    public static string Plain(string name)
    {
        var plain = new StringBuilder();
        foreach (var letter in name.ToLowerInvariant().Normalize(NormalizationForm.FormD))
        {
            if (char.GetUnicodeCategory(letter) == UnicodeCategory.NonSpacingMark)
                continue;
            plain.Append(_letters.TryGetValue(letter, out var same) ? same : letter);
        }
        return plain.ToString();
    }
}
