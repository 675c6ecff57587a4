/*
 * Builds a square of ground as a grid mesh and paints the grey dust that covers it. Build first
 * scatters the craters, then asks Height for the level at each grid point, and last joins mesh,
 * material and texture on the given root. Both random sequences have fixed seeds, so the ground
 * and its dust come out the same each time. LevelRadius ties the steps together: the craters and
 * the waves both stay outside it, so a craft stands on flat ground.
 */
using System.Numerics;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>Makes the plain round a landed craft: level where it stands, with dips, stones and small craters further out.</summary>
internal static class GroundPiece
{
    /// <summary>From the craft to each side.</summary>
    public const float Half = 14;

    private const int Cells = 160, PictureSide = 256;
    private const float LevelRadius = 1.5f;

    public static void Build(SceneObject root, float height, Color color, int craters)
    {
        var holes = new (Vector2 Place, float Radius)[craters];
        var random = new Random(11);
        for (var i = 0; i < craters; i++)
        {
            // The fourth power makes small craters common: a draw of 0.5 gives 0.15 + 1.3 × 0.0625
            // ≈ 0.23, and the largest stay below 1.45. The root spreads them more evenly over the
            // area instead of crowding them in the middle. Starting at LevelRadius + 2 × radius
            // keeps even the outer slope of a crater, which ends at two radii, off the level
            // place.
            var (radius, angle, way) = (0.15f + (1.3f * MathF.Pow(random.NextSingle(), 4)), random.NextSingle() * MathF.Tau, MathF.Sqrt(random.NextSingle()));
            holes[i] = (new Vector2(MathF.Cos(angle), MathF.Sin(angle)) * float.Lerp(LevelRadius + (2 * radius), Half, way), radius);
        }

        var (places, uvs, tangents, triangles) = (new List<Vector3>(), new List<Vector2>(), new List<Vector4>(), new List<int>());
        for (var row = 0; row <= Cells; row++)
        {
            for (var column = 0; column <= Cells; column++)
            {
                var at = (new Vector2(column, row) / Cells * 2 * Half) - new Vector2(Half);
                places.Add(new(at.X, height + Height(at, holes), at.Y));
                uvs.Add(at / 3);
                // The tangent follows x, as u does. With -1, the cross product of normal and
                // tangent is turned to +z, where v grows.
                tangents.Add(new(1, 0, 0, -1));
                // The last row and column only close the cells before them and begin none.
                if (row == Cells || column == Cells)
                    continue;
                var i = (row * (Cells + 1)) + column;
                // Two triangles with the same winding, so their normals point to one side. For row
                // 1, column 2, i is 163 and the opposite corner 163 + 162 = 325, which is row 2,
                // column 3.
                triangles.AddRange([i, i + Cells + 1, i + Cells + 2, i, i + Cells + 2, i + 1]);
            }
        }
        var mesh = new Mesh { Name = "ground" };
        mesh.SetPositions([.. places]);
        mesh.SetUv0([.. uvs]);
        mesh.SetTangents([.. tangents]);
        mesh.SetTriangles([.. triangles]);
        mesh.ComputeNormals();
        var material = new Material(Shader.Find("body")) { Name = "ground" };
        material.Set("_Color", color);
        material.Set("_MainTex", Resources.Load<Texture>("Textures/Regolith"));
        root.Add<MeshRenderer>(renderer => (renderer.Mesh, renderer.SharedMaterial) = (mesh, material));
        // Mesh and material are new with each call, so the root's owner gets them. The texture
        // comes from Resources and isn't listed.
        root.Add<Owner>().Owned = [mesh, material];
    }

    /// <summary>Dust and stones: grains of all sizes, which repeat without a seam.</summary>
    [Resource("Textures/Regolith")]
    private static Texture Regolith()
    {
        var texture = new Texture(PictureSide, PictureSide, PixelFormat.Rgba8, mips: true) { Name = "regolith", Wrap = Wrap.Repeat, Filter = Filter.Trilinear };
        var pixels = texture.Pixels();
        var random = new Random(5);
        for (var i = 0; i < PictureSide * PictureSide; i++)
        {
            // The whole division by PictureSide comes first and gives the row: pixel 600 is column
            // 88, row 2.
            var (x, y) = (i % PictureSide / (float)PictureSide, i / PictureSide / (float)PictureSide);
            var light = 0.6f + (0.1f * SunPictures.Smooth(x, y, 5)) + (0.16f * SunPictures.Smooth(x, y, 37)) + (0.14f * SunPictures.Smooth(x, y, 83))
                + (0.1f * random.NextSingle());
            // Equal channels keep the dust grey, so one picture serves grounds of any colour.
            // Without the limit, a sum above 1 wouldn't fit into a byte.
            pixels.Slice(4 * i, 3).Fill((byte)(255 * Math.Min(1, light)));
            pixels[(4 * i) + 3] = 255;
        }
        texture.Upload();
        return texture;
    }

    private static float Height(Vector2 at, (Vector2 Place, float Radius)[] craters)
    {
        // 0 up to 1.5 from the craft and 1 from 4.5 on, so the waves fade in without a step.
        var far = Math.Clamp((at.Length() - LevelRadius) / 3, 0, 1);
        var height = far * 0.12f * (MathF.Sin((at.X * 0.9f) + (at.Y * 0.35f)) + MathF.Sin((at.Y * 1.1f) - (at.X * 0.5f) + 2)
            + (0.4f * MathF.Sin((at.X * 2.3f) + 1) * MathF.Cos(at.Y * 2.7f)));
        foreach (var (place, radius) in craters)
        {
            // A bowl with a rim that falls off outside.
            var r = Vector2.Distance(at, place) / radius;
            // Both branches give 0.08 at r = 1, and the outer one reaches 0 at r = 2, so there is
            // no edge. A crater of radius 0.5 is 0.12 deep, with a rim of 0.04.
            if (r < 2)
                height += radius * (r < 1 ? (0.32f * r * r) - 0.24f : 0.08f * (2 - r) * (2 - r));
        }
        return height;
    }
}
