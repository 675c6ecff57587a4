using System.Numerics;

namespace Ostrel.Sky;

/// <summary>The part of a figure's picture that has something on it. Most of the square is empty sky, and what isn't drawn costs nothing.</summary>
internal static class FigureMesh
{
    private const int Cells = 16;

    // Light up to here, of 255, can't be seen.
    private const byte Darkest = 2;

    /// <param name="drawing">The lines, a square of one byte a pixel.</param>
    /// <param name="body">What lies over the same square below them.</param>
    /// <param name="realm">Where it gives way while its neighbours are seen too; it changes so slowly that the corners of the cells are enough.</param>
    /// <returns>Two units wide, with its middle at zero; its first quads are those that have lines.</returns>
    public static (Mesh Mesh, int WithLines) Make(Texture? drawing, Texture? body, Texture? realm)
    {
        var (corners, uvs) = (new Vector3[(Cells + 1) * (Cells + 1)], new Vector2[(Cells + 1) * (Cells + 1)]);
        for (var i = 0; i < corners.Length; i++)
        {
            uvs[i] = new Vector2(i % (Cells + 1), i / (Cells + 1)) / Cells;
            corners[i] = new((2 * uvs[i]) - Vector2.One, 0);
        }
        var (triangles, withLines) = (new List<int>(), 0);
        foreach (var hasLines in (ReadOnlySpan<bool>)[true, false])
        {
            for (var i = 0; i < Cells * Cells; i++)
            {
                var (x, y) = (i % Cells, i / Cells);
                if (IsSeen(drawing, x, y) != hasLines || (!hasLines && !IsSeen(body, x, y)))
                    continue;
                var corner = (y * (Cells + 1)) + x;
                triangles.AddRange([corner, corner + Cells + 1, corner + 1, corner + 1, corner + Cells + 1, corner + Cells + 2]);
            }
            if (hasLines)
                withLines = triangles.Count / 6;
        }
        var mesh = new Mesh { Name = "figure" };
        mesh.SetPositions(corners);
        mesh.SetUv0(uvs);
        mesh.SetUv1([.. uvs.Select(uv => new Vector2(realm?.Sample(uv).R ?? 1, 0))]);
        mesh.SetTriangles([.. triangles]);
        return (mesh, withLines);
    }

    /// <summary>The middles of the cells that have lines, from -1 to 1.</summary>
    public static IEnumerable<Vector2> Drawn(Texture drawing) => Enumerable.Range(0, Cells * Cells).Where(i => IsSeen(drawing, i % Cells, i / Cells))
        .Select(i => ((new Vector2(i % Cells, i / Cells) + new Vector2(0.5f)) * 2 / Cells) - Vector2.One);

    private static bool IsSeen(Texture? picture, int cellX, int cellY) =>
        picture != null && (picture.Format != PixelFormat.R8 || HasLight(picture, cellX, cellY));

    private static bool HasLight(Texture picture, int cellX, int cellY)
    {
        // One pixel more on each side, which shines into the cell when it is enlarged.
        var (left, right) = Range(cellX, picture.Width);
        var (bottom, top) = Range(cellY, picture.Height);
        var pixels = picture.Pixels();
        for (var y = bottom; y < top; y++)
            if (pixels.Slice((y * picture.Width) + left, right - left).ContainsAnyExceptInRange((byte)0, Darkest))
                return true;
        return false;

        static (int From, int To) Range(int cell, int size) => (Math.Max((cell * size / Cells) - 1, 0), Math.Min(((cell + 1) * size / Cells) + 1, size));
    }
}
