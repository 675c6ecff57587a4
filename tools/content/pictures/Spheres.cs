using System.Numerics;

namespace Ostrel.Content;

/// <summary>Makes the ball on which the maps of globes lie.</summary>
/// <remarks>
/// Its radius is 1. The north pole is up, longitude 0 towards x and 90 degrees east towards z, as the model turns bodies. Tangents point east.
/// </remarks>
internal static class Spheres
{
    /// <summary>
    /// Faces round the equator by level: so many that no corner shows at the size for which the level is meant, and no more:
    /// small faces cost more than large areas.
    /// </summary>
    private static readonly int[] _faces = [48, 64, 80, 96, 128];

    [Step("spheres", Writes = ["Planets/Mesh"], Code = ["engine/drawing/Mesh.Files.cs"])]
    private static void Make(StepFiles files)
    {
        for (var lod = 0; lod < _faces.Length; lod++)
        {
            using var mesh = Ball(_faces[lod]);
            files.Write($"{LodResourceLoaderHelper.CombineNameWithLOD("Planets/Mesh/Default", lod)}.{Utils.BundleExtension}", mesh.Encode());
        }
    }

    /// <param name="around">Faces round the equator.</param>
    public static Mesh Ball(int around)
    {
        var up = around / 2;
        var count = (around + 1) * (up + 1);
        var (positions, tangents, places) = (new Vector3[count], new Vector4[count], new Vector2[count]);
        var triangles = new List<int>(around * up * 6);
        for (var row = 0; row <= up; row++)
        {
            for (var column = 0; column <= around; column++)
            {
                // The first and the last column stand at the same place, at both edges of the map.
                var (u, v) = (column / (float)around, row / (float)up);
                var (sin, cos) = MathF.SinCos((column % around / (float)around * MathF.Tau) - MathF.PI);
                var (height, width) = row == 0 ? (-1f, 0f) : row == up ? (1f, 0f) : MathF.SinCos((v - 0.5f) * MathF.PI);
                var i = (row * (around + 1)) + column;
                positions[i] = new(width * cos, height, width * sin);
                tangents[i] = new(-sin, 0, cos, -1);
                places[i] = new(u, v);
                if (row == up || column == around)
                    continue;
                var above = i + around + 1;
                if (row > 0)
                    triangles.AddRange([i, above + 1, i + 1]);
                if (row < up - 1)
                    triangles.AddRange([i, above, above + 1]);
            }
        }

        var mesh = new Mesh { Name = "ball" };
        mesh.SetPositions(positions);
        mesh.SetNormals(positions);
        mesh.SetTangents(tangents);
        mesh.SetUv0(places);
        mesh.SetTriangles([.. triangles]);
        return mesh;
    }
}
