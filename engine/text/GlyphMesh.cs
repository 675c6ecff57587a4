using System.Numerics;

namespace Ostrel;

/// <summary>Turns a layout into quads of the atlas: one for each glyph, also for those without a picture, such as spaces.</summary>
internal static class GlyphMesh
{
    /// <summary>The upper left corner of the text, in its pixels from the anchor, y up.</summary>
    public static Vector2 Corner(TextLayout layout, float lineSpacing, Anchor anchor)
    {
        var (row, column) = Math.DivRem((int)anchor, 3);
        return new Vector2(-layout.Size.X * column / 2, layout.Size.Y * lineSpacing * row / 2);
    }

    /// <summary>All edges lie on whole pixels from <paramref name="corner"/>.</summary>
    /// <param name="scale">Units of the object for a pixel of the text.</param>
    public static void Build(Mesh mesh, TextLayout layout, Font font, Vector2 corner, float scale, float lineSpacing)
    {
        var glyphs = layout.Glyphs;
        var positions = mesh.WritePositions(glyphs.Length * 4);
        var uvs = mesh.WriteUv0(glyphs.Length * 4);
        for (var g = 0; g < glyphs.Length; g++)
        {
            var glyph = glyphs[g];
            var pen = (int)MathF.Floor((glyph.X * GlyphAtlas.Phases) + 0.5f);
            var phase = pen & (GlyphAtlas.Phases - 1);
            var picture = GlyphAtlas.Picture(Typeface.At(glyph.Face), glyph.Id, glyph.Size, phase);

            // Wider lines have their room above and below alike.
            var line = layout.Lines[glyph.Line];
            var baseline = (line.Top * lineSpacing) + (line.Height * (lineSpacing - 1) / 2) + font.Ascent(line.Height / font.LineHeight(1));
            var place = corner + new Vector2((pen - phase) / GlyphAtlas.Phases, MathF.Floor(glyph.Y + 0.5f) - MathF.Floor(baseline + 0.5f));
            for (var i = 0; i < 4; i++)
            {
                positions[(g * 4) + i] = new Vector3((place + picture.Edge(Quads.Corners[i])) * scale, 0);
                uvs[(g * 4) + i] = picture.Uv(Quads.Corners[i]);
            }
        }
        var triangles = mesh.WriteTriangles(glyphs.Length * 6);
        for (var i = 0; i < triangles.Length; i++)
            triangles[i] = (i / 6 * 4) + Quads.Triangles[i % 6];
    }

    /// <summary>Coloured parts keep their colour, but fade with the whole.</summary>
    public static void Paint(Mesh mesh, TextLayout layout, Color color)
    {
        var glyphs = layout.Glyphs;
        var colors = mesh.WriteColors(glyphs.Length * 4);
        for (var g = 0; g < glyphs.Length; g++)
            colors.Slice(g * 4, 4).Fill(layout.Colors[glyphs[g].Part] is { } part ? part with { A = part.A * color.A } : color);
    }
}
