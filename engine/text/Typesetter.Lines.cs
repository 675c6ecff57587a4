namespace Ostrel;

internal sealed partial class Typesetter
{
    /// <summary>Characters without spaces: fewer look lost on the last line of a paragraph.</summary>
    private const int FewestOnLastLine = 3;

    /// <returns>The width without any break but the text's own.</returns>
    private float BreakLines(ReadOnlySpan<char> text, float limit)
    {
        // Sums of the same widths in another order differ in the last digits.
        limit = limit > 0 ? limit + 0.01f : float.MaxValue;
        var lineStart = 0;
        var lastBreak = 0;
        float x = 0, sinceBreak = 0, paragraph = 0, maxWidth = 0;
        for (var i = 0; i < text.Length; i++)
        {
            if (text[i] == '\n')
            {
                _lines.Add((FillLastLine(text, lineStart, i, limit), i + 1, false));
                lineStart = lastBreak = i + 1;
                maxWidth = MathF.Max(maxWidth, paragraph);
                x = sinceBreak = paragraph = 0;
                continue;
            }
            var width = _widths[i];
            if (LineBreaks.IsAllowedBefore(text, i))
            {
                lastBreak = i;
                sinceBreak = 0;
            }
            paragraph += width;
            if (!LineBreaks.IsSpace(text[i]))
            {
                if (x + width > limit && i > lineStart)
                {
                    if (lastBreak <= lineStart)
                    {
                        lastBreak = BreakInWord(text, lineStart, i);
                        sinceBreak = Sum(lastBreak, i);
                    }
                    if (lastBreak > lineStart)
                    {
                        _lines.Add((lineStart, lastBreak, true));
                        lineStart = lastBreak;
                        x = sinceBreak;
                    }
                }
            }
            x += width;
            sinceBreak += width;
        }
        maxWidth = MathF.Max(maxWidth, paragraph);
        _lines.Add((FillLastLine(text, lineStart, text.Length, limit), text.Length, false));
        return maxWidth;
    }

    /// <summary>A word longer than the line is broken behind its last hyphen or slash, and without one between its characters.</summary>
    private int BreakInWord(ReadOnlySpan<char> text, int start, int end)
    {
        var sign = text[start..end].LastIndexOfAny("-/");
        if (sign > 0)
            return start + sign + 1;
        var at = end;
        while (at > start && (!_isClusterStart[at] || LineBreaks.IsJoined(text, at)))
            at--;
        _breaksWord |= at > start;
        return at;
    }

    /// <summary>Takes what is missing from the line before, unless that is one word.</summary>
    /// <returns>Where the last line begins.</returns>
    private int FillLastLine(ReadOnlySpan<char> text, int start, int end, float limit)
    {
        if (_lines.Count == 0 || !_lines[^1].IsWrapped)
            return start;
        var (lineBefore, count, width) = (_lines[^1].Start, 0, 0f);
        for (var i = end - 1; i > lineBefore && width <= limit; i--)
        {
            width += _widths[i];
            if (!LineBreaks.IsSpace(text[i]) && !LineBreaks.IsJoined(text, i))
                count++;
            if (count < FewestOnLastLine || width > limit || (i != start && !LineBreaks.IsAllowedBefore(text, i)))
                continue;
            if (i < start)
                _lines[^1] = (lineBefore, i, true);
            return Math.Min(i, start);
        }
        return start;
    }
}
