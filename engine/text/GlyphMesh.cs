using System.Numerics;
using System.Runtime.InteropServices;

namespace Ostrel;

/// <summary>Turns a layout into quads of the atlas.</summary>
internal static class GlyphMesh
{
    private static readonly List<Vector3> _positions = [];
    private static readonly List<Vector2> _uvs = [];
    private static readonly List<Color> _colors = [];
    private static readonly List<int> _triangles = [];

    /// <summary>The upper left corner of the text, in its pixels from the anchor, y up.</summary>
    public static Vector2 Corner(TextLayout layout, float lineSpacing, Anchor anchor)
    {
        var (row, column) = Math.DivRem((int)anchor, 3);
        return new Vector2(-layout.Size.X * column / 2, layout.Size.Y * lineSpacing * row / 2);
    }

    /// <summary>Writes one quad for each glyph that has a picture. Coloured parts keep their colour, but fade with the whole. All edges lie on whole pixels from <paramref name="corner"/>.</summary>
    /// <param name="scale">Units of the object for a pixel of the text.</param>
    public static void Build(Mesh mesh, TextLayout layout, Font font, Vector2 corner, float scale, float lineSpacing, Color color)
    {
        _positions.Clear();
        _uvs.Clear();
        _colors.Clear();
        _triangles.Clear();
        foreach (var glyph in layout.Glyphs)
        {
            var pen = MathF.Floor((glyph.X * GlyphAtlas.Phases) + 0.5f);
            var phase = (int)pen & (GlyphAtlas.Phases - 1);
            var picture = GlyphAtlas.Picture(Typeface.At(glyph.Face), glyph.Id, glyph.Size, phase);
            if (picture.IsEmpty)
                continue;

            // Wider lines have their room above and below alike.
            var line = layout.Lines[glyph.Line];
            var baseline = (line.Top * lineSpacing) + (line.Height * (lineSpacing - 1) / 2) + font.Ascent(line.Height / font.LineHeight(1));
            var x = corner.X + ((pen - phase) / GlyphAtlas.Phases) + picture.Left;
            var y = corner.Y - MathF.Floor(baseline + 0.5f) + MathF.Floor(glyph.Y + 0.5f) + picture.Bottom;
            var own = layout.Colors[glyph.Part] is { } part ? part with { A = part.A * color.A } : color;
            _colors.AddRange([own, own, own, own]);
            AddQuad(x * scale, y * scale, picture.Width * picture.Scale * scale, picture.Height * picture.Scale * scale, picture.Glyph(0));
        }
        mesh.Clear();
        mesh.SetPositions(CollectionsMarshal.AsSpan(_positions));
        mesh.SetUv0(CollectionsMarshal.AsSpan(_uvs));
        mesh.SetTriangles(CollectionsMarshal.AsSpan(_triangles));
        mesh.SetColors(CollectionsMarshal.AsSpan(_colors));
    }

    /// <summary>Writes the colours alone, for a text without coloured parts.</summary>
    public static void Paint(Mesh mesh, Color color)
    {
        _colors.Clear();
        for (var i = 0; i < mesh.VertexCount; i++)
            _colors.Add(color);
        mesh.SetColors(CollectionsMarshal.AsSpan(_colors));
    }

    private static void AddQuad(float x, float y, float width, float height, Glyph glyph)
    {
        var first = _positions.Count;
        _positions.AddRange([new(x, y, 0), new(x, y + height, 0), new(x + width, y, 0), new(x + width, y + height, 0)]);
        _uvs.AddRange([glyph.UvLowerLeft, glyph.UvUpperLeft, glyph.UvLowerRight, glyph.UvUpperRight]);
        _triangles.AddRange([first, first + 1, first + 2, first + 2, first + 1, first + 3]);
    }
}
