using HarfBuzzSharp;

namespace Ostrel;

/// <summary>Sets texts in lines. There is one, on the main thread; its lists are used again for each text.</summary>
internal sealed class Typesetter
{
    private const int TabSpaces = 4;

    // Otherwise it would be the user's locale, and pictures would differ between machines.
    private static readonly Language _language = new("en");

    private readonly TextTags _tags = new();
    private readonly HarfBuzzSharp.Buffer _buffer = new();
    private readonly List<Run> _runs = [];
    private readonly List<ShapedGlyph> _shaped = [];
    private readonly List<(int Start, int End, bool IsWrapped)> _lines = [];
    private readonly List<Piece> _pieces = [];
    private readonly List<PlacedGlyph> _placed = [];
    private readonly List<TextPart> _plainPart = [];
    private byte[] _levels = [];
    private float[] _widths = [];
    private bool[] _isClusterStart = [];

    /// <summary>What the lines are made from, handed to the layout that keeps it.</summary>
    public readonly record struct Result(TextLine[] Lines, PlacedGlyph[] Glyphs, Color?[] Colors, float[] Leading, float[] Trailing, int[]? Source, float MinWidth, float MaxWidth, float Width, float Height);

    public Result Set(string text, in TextStyle style, float width)
    {
        var font = style.Font ?? Font.Find("main");
        var plain = text.AsSpan();
        var parts = _plainPart;
        int[]? source = null;
        if (style.Rich && text.Contains('<'))
        {
            _tags.Read(text, style);
            plain = System.Runtime.InteropServices.CollectionsMarshal.AsSpan(_tags.Plain);
            parts = _tags.Parts;
            source = [.. _tags.Source];
        }
        else
        {
            _plainPart.Clear();
            _plainPart.Add(new TextPart(0, style.Size, style.Face, null));
        }

        MakeRoom(plain.Length);
        Shape(plain, parts, font);
        BreakLines(plain, style.Wrap ? width : 0, out var minWidth, out var maxWidth);
        return Place(plain, parts, font, style, width, source, minWidth, maxWidth);
    }

    private void MakeRoom(int length)
    {
        _runs.Clear();
        _shaped.Clear();
        _lines.Clear();
        _placed.Clear();
        if (_levels.Length < length)
        {
            _levels = new byte[length * 2];
            _widths = new float[length * 2];
            _isClusterStart = new bool[length * 2];
        }
        _levels.AsSpan(0, length).Clear();
        _widths.AsSpan(0, length).Clear();
        _isClusterStart.AsSpan(0, length).Clear();
    }

    /// <summary>Splits the text into runs of one face, look and direction, and shapes each of them.</summary>
    private void Shape(ReadOnlySpan<char> text, List<TextPart> parts, Font font)
    {
        if (TextDirection.HasRight(text))
        {
            for (var start = 0; start < text.Length;)
            {
                var length = text[start..].IndexOf('\n');
                var end = length < 0 ? text.Length : start + length;
                TextDirection.Levels(text[start..end], _levels.AsSpan(start, end - start));
                start = end + 1;
            }
        }

        var part = 0;
        var run = default(Run);
        for (var i = 0; i < text.Length; i++)
        {
            while (part + 1 < parts.Count && parts[part + 1].Start <= i)
                part++;
            var look = parts[part];
            var isControl = char.IsControl(text[i]);
            var face = isControl ? null
                : i > run.Start && run.Face != null && LineBreaks.IsJoined(text, i) ? run.Face
                : font.FaceFor(CodePoint(text, i), look.Face) ?? font.First(look.Face);
            if (i > 0 && face == run.Face && look.Size == run.Size && _levels[i] == run.Level && isControl == run.IsControl)
                continue;
            if (i > 0)
                Shape(text, run with { End = i });
            run = new Run(i, 0, face, look.Size, _levels[i], isControl, 0, 0);
        }
        if (text.Length > 0)
            Shape(text, run with { End = text.Length });
    }

    private static int CodePoint(ReadOnlySpan<char> text, int index) =>
        char.IsHighSurrogate(text[index]) && index + 1 < text.Length && char.IsLowSurrogate(text[index + 1]) ? char.ConvertToUtf32(text[index], text[index + 1])
        : char.IsSurrogate(text[index]) ? '\uFFFD' : text[index];

    private void Shape(ReadOnlySpan<char> text, Run run)
    {
        var first = _shaped.Count;
        if (run.Face?.Shaper is { } shaper)
        {
            _buffer.ClearContents();
            _buffer.AddUtf16(text, run.Start, run.End - run.Start);
            _buffer.Language = _language;
            _buffer.GuessSegmentProperties();
            _buffer.Direction = run.Level == 1 ? Direction.RightToLeft : Direction.LeftToRight;
            shaper.Shape(_buffer, []);
            var scale = run.Face.Unit * run.Size;
            var infos = _buffer.GetGlyphInfoSpan();
            var positions = _buffer.GetGlyphPositionSpan();
            for (var i = 0; i < infos.Length; i++)
            {
                var cluster = (int)infos[i].Cluster;
                var advance = positions[i].XAdvance * scale;
                _shaped.Add(new ShapedGlyph((ushort)infos[i].Codepoint, cluster, advance, positions[i].XOffset * scale, positions[i].YOffset * scale));
                _widths[cluster] += advance;
                _isClusterStart[cluster] = true;
            }
            ShareClusters(run.Start, run.End);
        }
        else
        {
            // Control characters take no room, except tabs. Without any font file a text still has a size.
            for (var i = run.Start; i < run.End; i++)
            {
                _widths[i] = run.Size * (text[i] == '\t' ? TabSpaces * 0.25f : run.IsControl ? 0 : 0.5f);
                _isClusterStart[i] = true;
            }
        }
        _runs.Add(run with { FirstGlyph = first, LastGlyph = _shaped.Count });
    }

    /// <summary>Every unit has its own position, also within a ligature or a pair.</summary>
    private void ShareClusters(int start, int end)
    {
        while (start < end)
        {
            var next = start + 1;
            while (next < end && !_isClusterStart[next])
                next++;
            _widths.AsSpan(start, next - start).Fill(_widths[start] / (next - start));
            start = next;
        }
    }

    private void BreakLines(ReadOnlySpan<char> text, float limit, out float minWidth, out float maxWidth)
    {
        // Sums of the same widths in another order differ in the last digits.
        limit = limit > 0 ? limit + 0.01f : float.MaxValue;
        minWidth = maxWidth = 0;
        var lineStart = 0;
        var lastBreak = 0;
        float x = 0, word = 0, sinceBreak = 0, paragraph = 0;
        for (var i = 0; i < text.Length; i++)
        {
            if (text[i] == '\n')
            {
                _lines.Add((lineStart, i + 1, false));
                lineStart = lastBreak = i + 1;
                maxWidth = MathF.Max(maxWidth, paragraph);
                x = word = sinceBreak = paragraph = 0;
                continue;
            }
            var width = _widths[i];
            if (LineBreaks.IsAllowedBefore(text, i))
            {
                lastBreak = i;
                sinceBreak = word = 0;
            }
            paragraph += width;
            if (!LineBreaks.IsSpace(text[i]))
            {
                word += width;
                minWidth = MathF.Max(minWidth, word);
                if (x + width > limit && i > lineStart)
                {
                    // A word longer than the line is broken between its characters.
                    if (lastBreak <= lineStart)
                    {
                        lastBreak = i;
                        while (lastBreak > lineStart && (!_isClusterStart[lastBreak] || LineBreaks.IsJoined(text, lastBreak)))
                            lastBreak--;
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
        _lines.Add((lineStart, text.Length, false));
    }

    private float Sum(int from, int to)
    {
        var sum = 0f;
        for (var i = from; i < to; i++)
            sum += _widths[i];
        return sum;
    }

    private Result Place(ReadOnlySpan<char> text, List<TextPart> parts, Font font, in TextStyle style, float width, int[]? source, float minWidth, float maxWidth)
    {
        var widest = 0f;
        foreach (var (start, end, isWrapped) in _lines)
            widest = MathF.Max(widest, Sum(start, VisibleEnd(text, start, end, isWrapped)));
        var whole = WholePixels(widest);
        if (style.Wrap && width > 0)
            whole = MathF.Min(whole, MathF.Max(width, widest));
        var box = width > 0 ? width : whole;

        var lines = new TextLine[_lines.Count];
        var leading = new float[text.Length];
        var trailing = new float[text.Length];
        var top = 0f;
        for (var l = 0; l < lines.Length; l++)
        {
            var (start, end, isWrapped) = _lines[l];
            var visibleEnd = VisibleEnd(text, start, end, isWrapped);
            var lineWidth = Sum(start, visibleEnd);
            var left = style.Align switch { TextAlign.Center => MathF.Floor((box - lineWidth + 1) / 2), TextAlign.Right => MathF.Floor(box - lineWidth + 0.01f), _ => 0 };
            OrderPieces(start, visibleEnd, end);
            var x = left;
            foreach (var piece in _pieces)
                x = PlacePiece(piece, x, l, parts, leading, trailing);
            var height = font.LineHeight(LargestSize(parts, start, end));
            lines[l] = new TextLine(source?[start] ?? start, source?[end] ?? end, left, left + lineWidth, top, height);
            top += height;
        }
        var colors = new Color?[parts.Count];
        for (var i = 0; i < colors.Length; i++)
            colors[i] = parts[i].Color;
        return new Result(lines, [.. _placed], colors, leading, trailing, source, WholePixels(minWidth), WholePixels(maxWidth), whole, top);
    }

    /// <summary>Sizes are rounded up, so that a control made as large as its text, in whole pixels, holds it.</summary>
    private static float WholePixels(float width) => MathF.Ceiling(width - 0.01f);

    /// <summary>Spaces before a wrap stand outside; those at the end of a paragraph were typed and count.</summary>
    private static int VisibleEnd(ReadOnlySpan<char> text, int start, int end, bool isWrapped)
    {
        while (isWrapped && end > start && LineBreaks.IsSpace(text[end - 1]))
            end--;
        return end;
    }

    private static int LargestSize(List<TextPart> parts, int start, int end)
    {
        var size = 0;
        for (var i = 0; i < parts.Count; i++)
        {
            var partEnd = i + 1 < parts.Count ? parts[i + 1].Start : int.MaxValue;
            if (parts[i].Start < Math.Max(end, start + 1) && partEnd > start)
                size = Math.Max(size, parts[i].Size);
        }
        return size;
    }

    /// <summary>Lists the line's runs from left to right.</summary>
    private void OrderPieces(int start, int visibleEnd, int end)
    {
        _pieces.Clear();
        for (var r = 0; r < _runs.Count; r++)
        {
            var from = Math.Max(_runs[r].Start, start);
            var to = Math.Min(_runs[r].End, end);
            if (from < Math.Min(to, visibleEnd))
                _pieces.Add(new Piece(r, from, Math.Min(to, visibleEnd), _runs[r].Level));
            if (Math.Max(from, visibleEnd) < to)
                _pieces.Add(new Piece(r, Math.Max(from, visibleEnd), to, 0));
        }
        for (var level = 2; level >= 1; level--)
        {
            for (var i = 0; i < _pieces.Count; i++)
            {
                var count = 0;
                while (i + count < _pieces.Count && _pieces[i + count].Level >= level)
                    count++;
                if (count > 1)
                    _pieces.Reverse(i, count);
                i += count;
            }
        }
    }

    private float PlacePiece(Piece piece, float x, int line, List<TextPart> parts, float[] leading, float[] trailing)
    {
        var run = _runs[piece.Run];
        var isRight = run.Level == 1;
        var pen = x;
        for (var g = run.FirstGlyph; g < run.LastGlyph; g++)
        {
            var glyph = _shaped[g];
            if (glyph.Cluster >= piece.End && !isRight)
            {
                // The next line goes on here, so that long texts don't become quadratic.
                _runs[piece.Run] = run with { FirstGlyph = g };
                break;
            }
            if (glyph.Cluster < piece.Start || glyph.Cluster >= piece.End)
                continue;
            _placed.Add(new PlacedGlyph(pen + glyph.X, glyph.Y, glyph.Id, (ushort)run.Size, (byte)run.Face!.Index, (ushort)PartAt(parts, glyph.Cluster), (ushort)line));
            pen += glyph.Advance;
        }
        for (var n = 0; n < piece.End - piece.Start; n++)
        {
            var i = isRight ? piece.End - 1 - n : piece.Start + n;
            var next = x + _widths[i];
            (leading[i], trailing[i]) = isRight ? (next, x) : (x, next);
            x = next;
        }
        return x;
    }

    private static int PartAt(List<TextPart> parts, int index)
    {
        var part = parts.Count - 1;
        while (part > 0 && parts[part].Start > index)
            part--;
        return part;
    }

    private readonly record struct Run(int Start, int End, Typeface? Face, int Size, byte Level, bool IsControl, int FirstGlyph, int LastGlyph);
    private readonly record struct ShapedGlyph(ushort Id, int Cluster, float Advance, float X, float Y);
    private readonly record struct Piece(int Run, int Start, int End, byte Level);
}
