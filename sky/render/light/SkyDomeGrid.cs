using System.Numerics;

namespace Ostrel.Sky;

/// <summary>
/// Grids over the picture, at whose corners the light of the sky is computed.
/// Their cells measure little more than a degree, so a narrow field needs few of them; where the light is as even as in a dark night, twice that.
/// </summary>
internal static class SkyDomeGrid
{
    private static readonly (float Field, string Path)[] _grids =
        [(8, "Meshes/SkyDome/Close"), (32, "Meshes/SkyDome/Near"), (64, "Meshes/SkyDome/Middle"), (float.MaxValue, "Meshes/SkyDome/Wide")];

    public static Mesh?[] LoadAll() => [.. _grids.Select(grid => Resources.Load<Mesh>(grid.Path))];

    /// <summary>Which of them serves a field, in degrees across the longer side.</summary>
    public static int For(float field, bool isEven)
    {
        var i = 0;
        while (field > _grids[i].Field * (isEven ? 2 : 1))
            i++;
        return i;
    }

    [Resource("Meshes/SkyDome/Close")]
    private static Mesh Close() => Make(16, 10);

    [Resource("Meshes/SkyDome/Near")]
    private static Mesh Near() => Make(32, 20);

    [Resource("Meshes/SkyDome/Middle")]
    private static Mesh Middle() => Make(48, 30);

    [Resource("Meshes/SkyDome/Wide")]
    private static Mesh Wide() => Make(96, 60);

    private static Mesh Make(int columns, int rows)
    {
        var corners = new Vector3[(columns + 1) * (rows + 1)];
        for (var i = 0; i < corners.Length; i++)
            corners[i] = new((2f * (i % (columns + 1)) / columns) - 1, (2f * (i / (columns + 1)) / rows) - 1, 0);
        var triangles = new List<int>();
        for (var row = 0; row < rows; row++)
            for (var column = 0; column < columns; column++)
            {
                var corner = (row * (columns + 1)) + column;
                triangles.AddRange([corner, corner + columns + 1, corner + 1, corner + 1, corner + columns + 1, corner + columns + 2]);
            }
        var mesh = new Mesh { NeverCull = true };
        mesh.SetPositions(corners);
        mesh.SetTriangles([.. triangles]);
        return mesh;
    }
}
