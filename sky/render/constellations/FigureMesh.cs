using System.Numerics;

namespace Ostrel.Sky;

/// <summary>The part of a figure's picture that has something on it. Most of the square is empty sky, and what isn't drawn costs nothing.</summary>
internal static class FigureMesh
{
    private const int Cells = 16;

    // Light up to here, of 255, can't be seen.
    private const byte Darkest = 2;

    /// <param name="pictures">Squares that lie over one another, each of one byte a pixel.</param>
    /// <returns>Two units wide, with its middle at zero.</returns>
    public static Mesh Make(params ReadOnlySpan<Texture?> pictures)
    {
        var (corners, uvs) = (new Vector3[(Cells + 1) * (Cells + 1)], new Vector2[(Cells + 1) * (Cells + 1)]);
        for (var i = 0; i < corners.Length; i++)
        {
            uvs[i] = new Vector2(i % (Cells + 1), i / (Cells + 1)) / Cells;
            corners[i] = new((2 * uvs[i]) - Vector2.One, 0);
        }
        var triangles = new List<int>();
        for (var y = 0; y < Cells; y++)
            for (var x = 0; x < Cells; x++)
            {
                if (!IsSeen(pictures, x, y))
                    continue;
                var corner = (y * (Cells + 1)) + x;
                triangles.AddRange([corner, corner + Cells + 1, corner + 1, corner + 1, corner + Cells + 1, corner + Cells + 2]);
            }
        var mesh = new Mesh { Name = "figure" };
        mesh.SetPositions(corners);
        mesh.SetUv0(uvs);
        mesh.SetTriangles([.. triangles]);
        return mesh;
    }

    private static bool IsSeen(ReadOnlySpan<Texture?> pictures, int cellX, int cellY)
    {
        foreach (var picture in pictures)
            if (picture != null && (picture.Format != PixelFormat.R8 || HasLight(picture, cellX, cellY)))
                return true;
        return false;
    }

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
