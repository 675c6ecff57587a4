using System.Numerics;
using System.Runtime.CompilerServices;

namespace Ostrel;

/// <summary>A text set in lines. The same layout draws, measures and answers cursor questions.</summary>
/// <remarks>Main thread only. Indices count the units of the text as given, its tags included.</remarks>
public sealed class TextLayout
{
    private const int KeptLayouts = 1000;

    private static readonly Typesetter _typesetter = new();

    // Two generations: what is asked for moves to the young one, the old one is dropped when that is full.
    // Both have their full size from the beginning, or moving from one to the other would cost memory in a steady frame.
    private static Dictionary<Key, TextLayout> _young = new(KeptLayouts), _old = new(KeptLayouts);

    // Controls ask with the same string object in every frame: this spares them the hash of the text.
    private static readonly (string? Text, TextStyle Style, float Width, TextLayout? Layout)[] _recent = new (string?, TextStyle, float, TextLayout?)[1024];

    private readonly string _text;
    private readonly Typesetter.Result _result;

    private TextLayout(string text, in TextStyle style, float width)
    {
        _text = text;
        _result = _typesetter.Set(text, style, width);
    }

    /// <summary>The width is rounded up to whole pixels.</summary>
    public Vector2 Size => new(_result.Width, _result.Height);

    /// <summary>Width without any break but the text's own.</summary>
    public float MaxWidth => _result.MaxWidth;

    /// <summary>A line ends between the letters of a word that is longer than the line.</summary>
    public bool BreaksWord => _result.BreaksWord;

    /// <summary>At least one; also a text without characters has a height.</summary>
    public ReadOnlySpan<TextLine> Lines => _result.Lines;

    internal ReadOnlySpan<PlacedGlyph> Glyphs => _result.Glyphs;
    internal ReadOnlySpan<Color?> Colors => _result.Colors;

    /// <summary>Grows when all layouts are forgotten, so that whoever drew one knows.</summary>
    internal static int Generation { get; private set; }

    /// <summary>Kept by text, style and width: ask as often as you like.</summary>
    /// <param name="width">Lines are aligned within it, and broken at it if the style wraps. 0: as wide as the text.</param>
    public static TextLayout Of(string text, in TextStyle style, float width = 0)
    {
        ref var recent = ref _recent[(RuntimeHelpers.GetHashCode(text) ^ (style.Size * 31) ^ ((int)width * 17)) & (_recent.Length - 1)];
        if (ReferenceEquals(recent.Text, text) && recent.Width == width && recent.Style == style)
            return recent.Layout!;

        var key = new Key(text, style, width);
        if (!_young.TryGetValue(key, out var layout))
        {
            if (!_old.Remove(key, out layout))
                layout = new TextLayout(text, style, width);
            if (_young.Count >= KeptLayouts)
            {
                (_young, _old) = (_old, _young);
                _young.Clear();
            }
            _young.Add(key, layout);
        }
        recent = (text, style, width, layout);
        return layout;
    }

    /// <summary>Where a caret before this character stands: x from the left, y down from the top to the top of its line.</summary>
    /// <remarks>Characters that run from the right have it at their right edge.</remarks>
    public Vector2 Cursor(int index)
    {
        var unit = PlainIndex(Math.Clamp(index, 0, _text.Length));
        var units = _result.Leading.Length;
        var last = _result.Lines[^1];
        if (unit < units)
            return new Vector2(_result.Leading[unit], _result.Lines[LineOf(unit)].Top);
        return new Vector2(units == 0 || last.Start == _text.Length ? last.Left : _result.Trailing[^1], last.Top);
    }

    /// <summary>The place between two characters that lies nearest to the point.</summary>
    public int IndexAt(Vector2 point)
    {
        var lines = _result.Lines;
        var l = 0;
        while (l + 1 < lines.Length && point.Y >= lines[l + 1].Top)
            l++;
        var start = PlainIndex(lines[l].Start);
        var end = PlainIndex(lines[l].End);

        // Behind the last word, but before the sign that ended the line.
        while (l + 1 < lines.Length && end > start && (PlainUnit(end - 1) == '\n' || LineBreaks.IsSpace(PlainUnit(end - 1)))
            && _result.Leading[end - 1] >= lines[l].Right - 0.01f)
            end--;
        var best = start;
        var distance = float.MaxValue;
        for (var i = start; i <= end; i++)
        {
            if (i > 0 && i < _result.Leading.Length && IsInsideCharacter(i))
                continue;
            var x = i < end ? _result.Leading[i] : i > start ? _result.Trailing[i - 1] : lines[l].Left;
            if (MathF.Abs(x - point.X) >= distance)
                continue;
            distance = MathF.Abs(x - point.X);
            best = i;
        }
        return _result.Source?[best] ?? best;
    }

    internal static void Forget()
    {
        Generation++;
        _young.Clear();
        _old.Clear();
        Array.Clear(_recent);
    }

    private char PlainUnit(int unit) => _text[_result.Source?[unit] ?? unit];

    private bool IsInsideCharacter(int unit)
    {
        ReadOnlySpan<char> pair = [PlainUnit(unit - 1), PlainUnit(unit)];
        return LineBreaks.IsJoined(pair, 1);
    }

    /// <summary>Place in the text without its tags; for a place inside a tag that of the next character.</summary>
    private int PlainIndex(int index)
    {
        if (_result.Source is not { } source)
            return index;
        var found = Array.BinarySearch(source, index);
        return found >= 0 ? found : ~found;
    }

    private int LineOf(int unit)
    {
        var place = _result.Source?[unit] ?? unit;
        int low = 0, high = _result.Lines.Length - 1;
        while (low < high)
        {
            var middle = (low + high + 1) / 2;
            (low, high) = _result.Lines[middle].Start <= place ? (middle, high) : (low, middle - 1);
        }
        return low;
    }

    private readonly record struct Key(string Text, TextStyle Style, float Width);
}
