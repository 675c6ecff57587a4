namespace Ostrel;

internal sealed partial class Typesetter
{
    private Result Place(ReadOnlySpan<char> text, List<TextPart> parts, Font font,
        in TextStyle style, float width, int[]? source, float maxWidth)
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
            var left = style.Align switch
            {
                TextAlign.Center => MathF.Floor((box - lineWidth + 1) / 2),
                TextAlign.Right => MathF.Floor(box - lineWidth + 0.01f),
                _ => 0
            };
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
        return new Result(lines, [.. _placed], colors, leading, trailing, source, WholePixels(maxWidth), whole, top, _breaksWord);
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
            _placed.Add(new PlacedGlyph(pen + glyph.X, glyph.Y, glyph.Id, (ushort)run.Size,
                (byte)run.Face!.Index, (ushort)PartAt(parts, glyph.Cluster), (ushort)line));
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
}
