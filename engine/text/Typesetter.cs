using HarfBuzzSharp;

namespace Ostrel;

/// <summary>Sets texts in lines. There is one, on the main thread; its lists are used again for each text.</summary>
internal sealed partial class Typesetter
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
    private bool _breaksWord;

    /// <summary>What the lines are made from, handed to the layout that keeps it.</summary>
    public readonly record struct Result(TextLine[] Lines, PlacedGlyph[] Glyphs, Color?[] Colors, float[] Leading,
        float[] Trailing, int[]? Source, float MaxWidth, float Width, float Height, bool BreaksWord);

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
        var maxWidth = BreakLines(plain, style.Wrap ? width : 0);
        return Place(plain, parts, font, style, width, source, maxWidth);
    }

    private void MakeRoom(int length)
    {
        _runs.Clear();
        _shaped.Clear();
        _lines.Clear();
        _placed.Clear();
        _breaksWord = false;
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

    private float Sum(int from, int to)
    {
        var sum = 0f;
        for (var i = from; i < to; i++)
            sum += _widths[i];
        return sum;
    }

    private readonly record struct Run(int Start, int End, Typeface? Face, int Size, byte Level, bool IsControl, int FirstGlyph, int LastGlyph);
    private readonly record struct ShapedGlyph(ushort Id, int Cluster, float Advance, float X, float Y);
    private readonly record struct Piece(int Run, int Start, int End, byte Level);
}
