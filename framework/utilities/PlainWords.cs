using System.Globalization;
using System.Text;

namespace Ostrel;

/// <summary>Texts as their words are compared: small letters without accents and marks, and one blank between words.</summary>
public static class PlainWords
{
    // What follows an apostrophe is a word of its own in "d'Andromède", and only an ending in "Barnard's".
    private const int LettersOfWord = 3;

    // The letters by which stars are called are spoken and written out.
    private const char FirstGreek = 'α';

    /// <summary>The signs of Japanese by which a word is written as it sounds.</summary>
    public const char FirstHiragana = '\u3041', LastHiragana = '\u3096';

    private static readonly string[] _greek =
    [
        "alpha", "beta", "gamma", "delta", "epsilon", "zeta", "eta", "theta", "iota", "kappa", "lambda", "mu", "nu", "xi", "omicron", "pi", "rho", "sigma",
        "sigma", "tau", "upsilon", "phi", "chi", "psi", "omega",
    ];

    public static string Of(string text)
    {
        if (IsPlain(text))
            return text;
        var letters = PlainSpelling.Of(Narrow(text).ToLowerInvariant());
        var plain = new StringBuilder(letters.Length + 8);
        for (var i = 0; i < letters.Length; i++)
        {
            var letter = letters[i] == '\u00B5' ? 'μ' : letters[i];
            if (letter is >= FirstGreek and <= 'ω')
            {
                Part();
                plain.Append(_greek[letter - FirstGreek]);
                if (i + 1 < letters.Length && !char.IsAsciiDigit(letters[i + 1]))
                    Part();
            }
            else if (char.IsLetterOrDigit(letter) || IsMark(letter) || IsInTime(letters, i))
                plain.Append(letter);
            else if (letter != '\'' || LettersFrom(letters, i + 1) >= LettersOfWord)
                Part();
        }
        return plain.ToString().TrimEnd();

        void Part()
        {
            if (plain.Length > 0 && plain[^1] != ' ')
                plain.Append(' ');
        }
    }

    /// <summary>Letters and digits that East Asian keyboards write as wide as ideographs, as everybody else writes them.</summary>
    public static string Narrow(string text)
    {
        const char First = '\uFF01', Last = '\uFF5E';
        const int Shift = First - '!';
        return text.AsSpan().ContainsAnyInRange(First, Last)
            ? string.Create(text.Length, text, static (narrow, wide) =>
            {
                for (var i = 0; i < narrow.Length; i++)
                    narrow[i] = wide[i] is >= First and <= Last ? (char)(wide[i] - Shift) : wide[i];
            })
            : text;
    }

    /// <summary>Japanese sounds in the signs in which names from abroad are written.</summary>
    public static string Katakana(string text) => string.Create(text.Length, text, static (signs, sounds) =>
    {
        const int Shift = 0x60;
        for (var i = 0; i < signs.Length; i++)
            signs[i] = sounds[i] is >= FirstHiragana and <= LastHiragana ? (char)(sounds[i] + Shift) : sounds[i];
    });

    /// <summary>Of scripts that don't part words by blanks, or join endings to them: a word may begin and end anywhere.</summary>
    public static bool IsUnparted(char letter) => letter is >= '\u3040' and < '\uA000' or >= '\uAC00' and < '\uD7B0' or >= '\uF900' and < '\uFB00';

    private static bool IsPlain(string text)
    {
        for (var i = 0; i < text.Length; i++)
            if (text[i] is not ((>= 'a' and <= 'z') or (>= '0' and <= '9')) && (text[i] != ' ' || i == 0 || i == text.Length - 1 || text[i - 1] == ' '))
                return false;
        return true;
    }

    private static bool IsMark(char letter) =>
        char.GetUnicodeCategory(letter) is UnicodeCategory.NonSpacingMark or UnicodeCategory.SpacingCombiningMark;

    // "17:58" is one word.
    private static bool IsInTime(string text, int place) => text[place] == ':' && place > 0 && place + 1 < text.Length
        && char.IsAsciiDigit(text[place - 1]) && char.IsAsciiDigit(text[place + 1]);

    private static int LettersFrom(string text, int start)
    {
        var end = start;
        while (end < text.Length && char.IsLetter(text[end]))
            end++;
        return end - start;
    }
}
