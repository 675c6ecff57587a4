using System.Globalization;
using System.Text;

namespace Ostrel;

public partial class SpriteText
{
    private const string Dots = "...";

    // More than the largest window full of the smallest letters shows. A server may send a title of any length.
    private const int MostInLine = 2_000;
    private const int MostInLines = 20_000;

    // Pixels. The typesetter breaks no line and gives no text another pixel for less.
    private const float Hair = 0.01f;

    private void LayoutText()
    {
        if (!_needsLayout || Font?.Font is not { } used)
            return;
        _needsLayout = false;
        _laidOutScale = PixelScale;
        _parent ??= Parent;
        _laidOutSize = ExpectedSize(_parent, false);
        var room = _expectedWidth != 0 ? _expectedWidth * PixelScale : _laidOutSize.X;
        var height = _expectedHeight != 0 ? _expectedHeight * PixelScale : _laidOutSize.Y;
        Analyzer?.ClearHrefs();
        if (_text.Length == 0)
            Show(used, "", null);
        else if (IsSimple || TruncateMode != TruncateMode.Truncate)
            Show(used, _text, null);
        else if (room < 0 || (HasVerticalLimit && height <= 0))
            Show(used, "", null);
        else
            Fit(used, room, HasVerticalLimit ? height : float.PositiveInfinity);
        if (IsSimple || TruncateMode == TruncateMode.Resize)
            DesignSize = new(RealTextWidth, RealTextHeight);
        else if (TruncateMode == TruncateMode.Truncate && (!HasVerticalLimit || ShouldResizeToFit))
            DesignSize = DesignSize with { Y = RealTextHeight };
        UpdateMesh();
    }

    // Smaller and smaller until it fits; then whatever lines there is room for.
    private void Fit(Font used, float room, float height)
    {
        var text = float.IsFinite(height) ? Seen(_text, Multiline ? MostInLines : MostInLine) : _text;
        if (text.Contains('\t', StringComparison.Ordinal))
            text = text.Replace("\t", new string(' ', TabSize), StringComparison.Ordinal);
        List<HrefInfo>? links = null;
        if (RichText)
            (text, _, links) = TagProcessing.Process(text);
        Shrink(used, text, room, height);
        if (Row is { } row)
            _realCharacterSize = row.Share(this, _realCharacterSize, room);
        var layout = TextLayout.Of(text, StyleOf(used, Multiline), Multiline ? room : 0);
        var lines = layout.Lines;
        var shown = new StringBuilder(text.Length + 8);
        for (var (i, from) = (0, 0); i < lines.Length; from = lines[i].End, i++)
        {
            // A line's own units leave out the tags before its first word.
            while (i > 0 && from < lines[i].Start && char.IsWhiteSpace(text[from]))
                from++;
            var isLast = i + 1 == lines.Length || (lines[i + 1].Top + lines[i + 1].Height) * LineSpacing > height;
            if (!isLast)
            {
                // The break takes the place of the space at which the line was broken.
                shown.Append(text.AsSpan(from, lines[i].End - from).TrimEnd()).Append('\n');
                continue;
            }
            if (i + 1 == lines.Length && (room == 0 || lines[i].Right - lines[i].Left <= room + Hair))
                shown.Append(text.AsSpan(from));
            else
                Cut(used, shown, text[from..], room);
            break;
        }
        Show(used, shown.ToString(), links);
    }

    /// <summary>Better smaller letters than a broken word, and better that than a cut text.</summary>
    private void Shrink(Font used, string text, float room, float height)
    {
        var withBrokenWord = 0f;
        while (true)
        {
            var layout = TextLayout.Of(text, StyleOf(used, Multiline), Multiline ? room : 0);
            var fits = Fits(layout, room, height);
            if (fits && !layout.BreaksWord)
                return;
            if (fits && withBrokenWord == 0)
                withBrokenWord = _realCharacterSize;
            if (MinCharacterSize <= 0 || _realCharacterSize - 1 < MinCharacterSize)
                break;
            _realCharacterSize--;
        }

        if (withBrokenWord > 0)
            _realCharacterSize = withBrokenWord;
    }

    /// <summary>How far this text would have to shrink in the place of another one.</summary>
    internal float Shrunk(float size, SpriteText place, float room)
    {
        if (Font?.Font is not { } used)
            return size;
        var text = Localize(_text);
        while (size - 1 >= place.MinCharacterSize
            && TextLayout.Of(text, new(used, (int)(size * place.PixelScale), Wrap: Multiline), Multiline ? room : 0) is var layout
            && (layout.BreaksWord || Widest(layout) > room + Hair))
            size--;
        return size;
    }

    internal void LayoutAgain()
    {
        ResetSize();
        _needsLayout = true;
    }

    /// <summary>What lies behind this many characters needn't be laid out to be cut.</summary>
    private static string Seen(string text, int most) =>
        text.Length <= most ? text : text[..(char.IsHighSurrogate(text[most - 1]) ? most - 1 : most)];

    private bool Fits(TextLayout layout, float room, float height) =>
        (room == 0 || Widest(layout) <= room + Hair) && (!Multiline || layout.Lines.Length == 1 || layout.Size.Y * LineSpacing <= height);

    private static float Widest(TextLayout layout)
    {
        var widest = 0f;
        foreach (var line in layout.Lines)
            widest = Math.Max(widest, line.Right - line.Left);
        return widest;
    }

    // As many whole characters of the rest as leave room for the dots.
    private void Cut(Font used, StringBuilder shown, string rest, float room)
    {
        var before = shown.ToString();
        var ends = new List<int> { 0 };
        for (var p = 0; p < rest.Length && rest[p] != '\n';)
        {
            var isTag = RichText && rest[p] == '<' && rest.IndexOf('>', p) > p;
            p = isTag ? rest.IndexOf('>', p) + 1 : p + StringInfo.GetNextTextElementLength(rest, p);
            ends.Add(p);
        }
        var (low, high) = (0, ends.Count - 1);
        while (low < high)
        {
            var middle = (low + high + 1) / 2;
            var lines = TextLayout.Of(With(ends[middle]), StyleOf(used, false)).Lines;
            if (room == 0 || lines[^1].Right - lines[^1].Left <= room + Hair)
                low = middle;
            else
                high = middle - 1;
        }
        shown.Clear().Append(With(ends[low]));

        string With(int end)
        {
            var text = before + rest[..end].TrimEnd();
            return (RichText ? TagProcessing.Fix(text) : text) + Dots;
        }
    }

    private void Show(Font used, string display, List<HrefInfo>? links)
    {
        DisplayString = display;
        if (display.Length == 0)
        {
            (RealTextWidth, RealTextHeight) = (0, 0);
            return;
        }
        var layout = TextLayout.Of(display, StyleOf(used, false));
        (RealTextWidth, RealTextHeight) = (layout.Size.X / PixelScale, layout.Size.Y * LineSpacing / PixelScale);
        if (links is { Count: > 0 })
            Analyzer?.PrepareHrefs(links, layout, display);
    }

    private TextStyle StyleOf(Font used, bool wraps) =>
        new(used, Math.Max(1, (int)(_realCharacterSize * PixelScale)), RichText, wraps,
            HorizontalAlignment switch
            {
                HorizontalAlignment.Left => TextAlign.Left,
                HorizontalAlignment.Right => TextAlign.Right,
                _ => TextAlign.Center
            });
}
