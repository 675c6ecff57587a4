/*
 * Gives each unit of a left-to-right line a level that says which way it runs. Levels has
 * ResolveNumbers sort the units into kinds and settle digits with their signs, then
 * ResolveBrackets settle pairs, and last gives the remaining neutrals the direction of their
 * surroundings. These steps share one span of kinds, and each relies on what the one before left
 * there. Where HasRight is false all levels would come out 0, so Levels needn't run.
 */
using System.Globalization;

namespace Ostrel;

/// <summary>Which parts of a left-to-right line run from the right: the Unicode rules for a line without direction marks inside marks.</summary>
internal static class TextDirection
{
    /// <summary>
    /// ArabicLetter, Separator, Terminator and Mark are gone once ResolveNumbers returns. The later
    /// steps count on that: they treat whatever is neither Left nor Neutral as running from the
    /// right.
    /// </summary>
    private enum Kind : byte { Left, Right, ArabicLetter, Number, ArabicNumber, Separator, Terminator, Mark, Neutral }

    /// <summary>Whether anything in the text can run from the right; most texts end here.</summary>
    public static bool HasRight(ReadOnlySpan<char> text) =>
        text.IndexOfAnyInRange('\u0590', '\u08FF') >= 0 || text.IndexOfAnyInRange('\uFB1D', '\uFEFC') >= 0 || text.Contains('\u200F');

    /// <summary>Writes 0 for units that run from the left, 1 for those from the right, 2 for numbers among the latter.</summary>
    public static void Levels(ReadOnlySpan<char> paragraph, Span<byte> levels)
    {
        var kinds = paragraph.Length <= 512 ? stackalloc Kind[paragraph.Length] : new Kind[paragraph.Length];
        ResolveNumbers(paragraph, kinds);
        ResolveBrackets(paragraph, kinds);

        // What stands between two words of one direction goes with them; otherwise it goes with the line.
        var before = Kind.Left;
        for (var i = 0; i < kinds.Length;)
        {
            if (kinds[i] != Kind.Neutral)
            {
                before = kinds[i] == Kind.Left ? Kind.Left : Kind.Right;
                levels[i] = kinds[i] switch { Kind.Left => 0, Kind.Right => 1, _ => 2 };
                i++;
                continue;
            }
            var end = i;
            while (end < kinds.Length && kinds[end] == Kind.Neutral)
                end++;
            // The end of the line counts as Left, so a full stop after a last Hebrew word gets 0.
            // Numbers count as Right: two Hebrew letters, a space and 12 give 1 1 1 2 2.
            var after = end == kinds.Length || kinds[end] == Kind.Left ? Kind.Left : Kind.Right;
            levels[i..end].Fill((byte)(before == Kind.Right && after == Kind.Right ? 1 : 0));
            i = end;
        }
    }

    /// <summary>Leaves only letters of both directions, numbers inside Arabic and Hebrew, and neutrals.</summary>
    private static void ResolveNumbers(ReadOnlySpan<char> text, Span<Kind> kinds)
    {
        var letter = Kind.Left;
        for (var i = 0; i < text.Length; i++)
        {
            var kind = KindOf(text[i]);
            // A mark takes the kind already stored for the unit before it, so a vowel sign stays
            // with its letter.
            if (kind == Kind.Mark)
                kind = i > 0 ? kinds[i - 1] : Kind.Neutral;
            if (kind is Kind.Left or Kind.Right or Kind.ArabicLetter)
                letter = kind;
            else if (kind == Kind.Number && letter == Kind.ArabicLetter)
                kind = Kind.ArabicNumber;
            kinds[i] = kind;
        }
        for (var i = 0; i < kinds.Length; i++)
        {
            // A single separator joins two numbers of the same kind: "1,5" becomes three Numbers,
            // but in "1, 5" the comma stays apart and turns neutral below.
            if (kinds[i] == Kind.Separator && i > 0 && i + 1 < kinds.Length && kinds[i - 1] == kinds[i + 1] && kinds[i - 1] is Kind.Number or Kind.ArabicNumber)
                kinds[i] = kinds[i - 1];
            if (kinds[i] != Kind.Terminator)
                continue;
            var end = i;
            while (end < kinds.Length && kinds[end] == Kind.Terminator)
                end++;
            // A run of signs joins a Number that touches it on either side, as in "50%" or "$5";
            // beside only an ArabicNumber it turns neutral.
            var isPartOfNumber = (i > 0 && kinds[i - 1] == Kind.Number) || (end < kinds.Length && kinds[end] == Kind.Number);
            kinds[i..end].Fill(isPartOfNumber ? Kind.Number : Kind.Neutral);
            i = end - 1;
        }
        // This waits until signs have joined their numbers, so that "50%" behind a Latin word
        // becomes Left as a whole. Behind a right-to-left letter it stays Number and gets level 2.
        letter = Kind.Left;
        for (var i = 0; i < kinds.Length; i++)
        {
            kinds[i] = kinds[i] switch
            {
                Kind.ArabicLetter => Kind.Right,
                Kind.Separator => Kind.Neutral,
                Kind.Number when letter == Kind.Left => Kind.Left,
                var kind => kind
            };
            if (kinds[i] is Kind.Left or Kind.Right)
                letter = kinds[i];
        }
    }

    /// <summary>Both brackets of a pair go one way: the line's if anything between them does, else that of the words before them.</summary>
    private static void ResolveBrackets(ReadOnlySpan<char> text, Span<Kind> kinds)
    {
        const string Opening = "([{", Closing = ")]}";
        var before = Kind.Left;
        for (var start = 0; start < text.Length; start++)
        {
            var pair = kinds[start] == Kind.Neutral ? Opening.IndexOf(text[start]) : -1;
            if (pair >= 0)
            {
                var (end, depth) = (start + 1, 1);
                for (; end < text.Length; end++)
                {
                    depth += text[end] == Opening[pair] ? 1 : text[end] == Closing[pair] ? -1 : 0;
                    if (depth == 0)
                        break;
                }
                // A Number inside isn't Left, so "(12)" right behind a Hebrew word takes Right
                // from before and gets 1 2 2 1. Without a partner, or with only neutrals inside,
                // the bracket is left to Levels.
                if (end < text.Length && kinds[start..end].ContainsAnyExcept(Kind.Neutral))
                    kinds[start] = kinds[end] = kinds[start..end].Contains(Kind.Left) ? Kind.Left : before;
            }
            if (kinds[start] != Kind.Neutral)
                before = kinds[start] == Kind.Left ? Kind.Left : Kind.Right;
        }
    }

    /// <summary>
    /// The order of the arms matters: direction marks come before the category lookup, which would
    /// make them Mark as format characters, and the Arabic ranges before the Hebrew one that
    /// overlaps them. Each half of a surrogate pair counts as Left, whatever its script.
    /// </summary>
    private static Kind KindOf(char c) => c switch
    {
        >= '0' and <= '9' or >= '\u06F0' and <= '\u06F9' => Kind.Number,
        >= '\u0660' and <= '\u0669' or '\u066B' or '\u066C' => Kind.ArabicNumber,
        ',' or '.' or ':' or '/' or '+' or '-' or '\u00A0' or '\u2212' => Kind.Separator,
        '#' or '$' or '%' or '°' or '€' or '£' or '\u2032' or '\u2033' or '\u066A' => Kind.Terminator,
        '\u200E' => Kind.Left,
        '\u200F' => Kind.Right,
        '\u061C' => Kind.ArabicLetter,
        _ => char.GetUnicodeCategory(c) switch
        {
            UnicodeCategory.NonSpacingMark or UnicodeCategory.EnclosingMark or UnicodeCategory.Format => Kind.Mark,
            UnicodeCategory.Surrogate => Kind.Left,
            UnicodeCategory.UppercaseLetter or UnicodeCategory.LowercaseLetter or UnicodeCategory.TitlecaseLetter or UnicodeCategory.ModifierLetter
                or UnicodeCategory.OtherLetter or UnicodeCategory.SpacingCombiningMark
                    or UnicodeCategory.DecimalDigitNumber or UnicodeCategory.LetterNumber => c switch
                    {
                        >= '\u0600' and <= '\u07BF' or >= '\u0860' and <= '\u08FF'
                            or >= '\uFB50' and <= '\uFDFF' or >= '\uFE70' and <= '\uFEFC' => Kind.ArabicLetter,
                        >= '\u0590' and <= '\u085F' or >= '\uFB1D' and <= '\uFB4F' => Kind.Right,
                        _ => Kind.Left
                    },
            _ => Kind.Neutral
        }
    };
}
