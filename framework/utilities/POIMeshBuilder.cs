using System.Numerics;

namespace Ostrel;

/// <summary>A line of text as plain geometry, to be bent round a globe or a drum. Character k always owns the vertices 4k to 4k + 3.</summary>
public static class POIMeshBuilder
{
    /// <summary>Corners of the two triangles of a character.</summary>
    private static ReadOnlySpan<int> Quad => [0, 3, 1, 0, 2, 3];

    /// <summary>Pixels of the font at its size, y up, the text's middle at the origin.</summary>
    public static Mesh BuildPlainTextMesh(string text, Font font, int fontSize)
    {
        var layout = TextLayout.Of(text, new TextStyle(font, fontSize));
        var (positions, triangles) = (new Vector3[text.Length * 4], new int[text.Length * 6]);
        var ascent = font.Ascent(fontSize);
        for (var k = 0; k < text.Length; k++)
        {
            if (font.Glyph(text[k], fontSize) is not { } glyph)
                continue;
            var cursor = layout.Cursor(k);
            var (x, baseline) = (cursor.X - (layout.Size.X / 2), (layout.Size.Y / 2) - cursor.Y - ascent);
            var (left, right, top, bottom) = (x + glyph.Left, x + glyph.Right, baseline + glyph.Top, baseline + glyph.Bottom);
            (positions[4 * k], positions[(4 * k) + 1]) = (new(left, top, 0), new(left, bottom, 0));
            (positions[(4 * k) + 2], positions[(4 * k) + 3]) = (new(right, top, 0), new(right, bottom, 0));
            for (var i = 0; i < Quad.Length; i++)
                triangles[(6 * k) + i] = (4 * k) + Quad[i];
        }

        var mesh = new Mesh { Name = text };
        mesh.SetPositions(positions);
        mesh.SetTriangles(triangles);
        UpdateTextMeshUV(mesh, text, font, fontSize);
        return mesh;
    }

    /// <summary>Finds the glyphs again after the font's atlas has been packed anew.</summary>
    public static void UpdateTextMeshUV(Mesh mesh, string text, Font font, int fontSize)
    {
        var uv = new Vector2[text.Length * 4];
        for (var k = 0; k < text.Length; k++)
        {
            if (font.Glyph(text[k], fontSize) is not { } glyph)
                continue;
            (uv[4 * k], uv[(4 * k) + 1], uv[(4 * k) + 2], uv[(4 * k) + 3]) = (glyph.UvUpperLeft, glyph.UvLowerLeft, glyph.UvUpperRight, glyph.UvLowerRight);
        }
        mesh.SetUv0(uv);
        mesh.ComputeNormals();
        mesh.ComputeBounds();
    }

    /// <summary>Wraps a flat mesh round a lying cylinder: its middle comes to <paramref name="angleDeg"/>, which is 0 towards -z.</summary>
    public static void MakeCylindricalMesh(float angleDeg, float radius, Mesh textMesh)
    {
        var middle = textMesh.Bounds.Center.Y;
        var positions = textMesh.Positions.ToArray();
        foreach (ref var position in positions.AsSpan())
        {
            var (sin, cos) = MathF.SinCos(float.DegreesToRadians(angleDeg) + ((position.Y - middle) / radius));
            position = new Vector3(position.X, radius * sin, -radius * cos);
        }
        textMesh.SetPositions(positions);
        textMesh.ComputeNormals();
        textMesh.ComputeBounds();
    }
}
