using HarfBuzzSharp;

namespace Ostrel;

internal sealed partial class Typesetter
{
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
}
