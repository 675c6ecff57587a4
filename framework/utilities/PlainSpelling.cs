using System.Globalization;
using System.Text;

namespace Ostrel;

/// <summary>
/// Names as people type them who leave out accents, with Chinese signs in the one form that stands for those of all countries.
/// Marks of Japanese, Korean and other scripts are part of the letter and stay.
/// </summary>
public static class PlainSpelling
{
    // Latin, Greek and Cyrillic letters, with those that carry several marks.
    private const int EndOfCyrillic = 0x530, Additional = 0x1E00, EndOfAdditional = 0x2000;

    private const char FirstSign = '\u3400', LastSign = '\u9FFF';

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

    // For each letter of those scripts what stands for it; null keeps it.
    private static readonly string?[] _plain = [.. Enumerable.Range(0, EndOfAdditional).Select(static code => Find((char)code))];

    // For each Chinese sign the one that stands for it; null keeps it.
    private static readonly Lazy<string?[]?> _signs = new(ReadSigns);

    /// <param name="text">In small letters.</param>
    /// <returns>The text itself when there is nothing to leave out.</returns>
    public static string Of(string text)
    {
        var from = 0;
        while (from < text.Length && Plain(text[from]) == null)
            from++;
        if (from == text.Length)
            return text;
        var plain = new StringBuilder(text, 0, from, text.Length + 4);
        foreach (var letter in text.AsSpan(from))
            if (Plain(letter) is { } same)
                plain.Append(same);
            else
                plain.Append(letter);
        return plain.ToString();
    }

    private static string? Plain(char letter) => letter < EndOfAdditional ? _plain[letter]
        : letter is >= FirstSign and <= LastSign ? _signs.Value?[letter - FirstSign] : _letters.GetValueOrDefault(letter);

    /// <summary>The file has pairs: a sign, and what stands for it.</summary>
    private static string?[]? ReadSigns()
    {
        if (Folders.Locate("catalogs/ideographs.txt") is not { } file)
            return null;
        var (pairs, signs) = (File.ReadAllText(file), new string?[LastSign - FirstSign + 1]);
        for (var i = 0; i + 1 < pairs.Length; i += 2)
            signs[pairs[i] - FirstSign] = pairs[i + 1].ToString();
        return signs;
    }

    private static string? Find(char letter)
    {
        if (_letters.TryGetValue(letter, out var same))
            return same;
        if (letter is < (char)0x80 or (>= (char)EndOfCyrillic and < (char)Additional))
            return null;
        var bare = string.Concat(letter.ToString().Normalize(NormalizationForm.FormD)
            .Where(static part => char.GetUnicodeCategory(part) != UnicodeCategory.NonSpacingMark));
        return bare.Length == 1 && bare[0] == letter ? null : bare.ToLowerInvariant();
    }
}
