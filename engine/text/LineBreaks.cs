using System.Globalization;

namespace Ostrel;

/// <summary>Where a line may end: after spaces and hyphens, and between most Chinese and Japanese signs.</summary>
/// <remarks>Words in katakana stay whole, as do a number and the sign behind it: "19日".</remarks>
internal static class LineBreaks
{
    private const string NotFirst = "、。，．：；！？）］｝」』】〉》〕〗〙〛”’ーぁぃぅぇぉっゃゅょゎァィゥェォッャュョヮヵヶ々〻ゝゞヽヾ・…‥〜～％!%),.:;?]}°";
    private const string NotLast = "（［｛「『【〈《〔〖〘〚“‘([{";

    public static bool IsSpace(char c) => c is ' ' or '\t' or '\u3000' or '\u200B' or (>= '\u2000' and <= '\u200A' and not '\u2007');

    /// <summary>Whether this unit belongs to the character before it: nothing may come between them, neither a line's end nor a caret.</summary>
    public static bool IsJoined(ReadOnlySpan<char> text, int index)
    {
        if (index == 0)
            return false;
        var c = text[index];
        if (c < '\u0300')
            return c == '\n' && text[index - 1] == '\r';
        if (char.IsLowSurrogate(c))
            return char.IsHighSurrogate(text[index - 1]);
        return c == '\u200D' || text[index - 1] == '\u200D' || char.GetUnicodeCategory(c) is UnicodeCategory.NonSpacingMark or UnicodeCategory.EnclosingMark;
    }

    public static bool IsAllowedBefore(ReadOnlySpan<char> text, int index)
    {
        if (index == 0 || IsSpace(text[index]) || IsJoined(text, index))
            return false;
        var before = text[index - 1];
        var after = text[index];
        if (IsSpace(before))
            return true;
        if (before is '-' or '\u2010' or '\u2013' or '\u2014')
            return char.IsLetter(after) && index > 1 && char.IsLetterOrDigit(text[index - 2]);
        if (IsKatakana(before) && IsKatakana(after) || char.IsAsciiDigit(before) && after < '\uFF00')
            return false;
        return (IsEastAsian(before) || IsEastAsian(after)) && !NotFirst.Contains(after) && !NotLast.Contains(before) && after != '\u00A0' && before != '\u00A0';
    }

    private static bool IsKatakana(char c) => c is >= '\u30A1' and <= '\u30FC' and not '・';

    /// <summary>Korean isn't here: it has spaces between its words.</summary>
    private static bool IsEastAsian(char c) => c is >= '\u2E80' and <= '\u312F' or >= '\u31A0' and <= '\u9FFF'
        or >= '\uF900' and <= '\uFAFF' or >= '\uFF01' and <= '\uFF9F' or (>= '\uD840' and <= '\uD88F');
}
