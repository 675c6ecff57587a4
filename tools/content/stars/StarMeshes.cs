using System.Numerics;
using Ostrel.Sky;

namespace Ostrel.Content;

/// <summary>Makes the meshes of the star field, and the index that says which star stands where in them.</summary>
internal static class StarMeshes
{
    private const int MeshCount = 9;
    private const int MaxStars = 16384;

    // From here on stars have a colour of their own; brighter than magnitude 5 they shine in the first mesh.
    private const double BrightIndex = 3.35;
    private const double FirstMeshMagnitude = 5;

    private static readonly Vector2[] _corners = [new(-1, -1), new(-1, 1), new(1, -1), new(1, 1)];

    [Step("stars", Reads = ["tables/stars.tsv"], Writes = ["catalogs/StarsIndex.bytes", "Meshes/Stars"],
        Code = ["tools/content/catalogue/StarTable.cs", "tools/content/catalogue/Sheet.cs", "engine/drawing/Mesh.Files.cs"])]
    private static void Make(StepFiles files)
    {
        var stars = new StarTable(files.Read("tables/stars.tsv")).Stars.OrderBy(star => star.Magnitude).ThenBy(star => star.Hip).ToList();
        var meshes = Split(stars);
        for (var i = 0; i < MeshCount; i++)
        {
            using var mesh = Build(meshes[i], hasColors: i < 2);
            files.Write($"Meshes/Stars/{i}.mesh", mesh.Encode());
        }

        using var index = new BinaryWriter(File.Create(files.Write("catalogs/StarsIndex.bytes")));
        index.Write(MeshCount);
        foreach (var mesh in meshes) index.Write(mesh.Count);
        foreach (var star in meshes.SelectMany(mesh => mesh)) index.Write(star.Hip);
    }

    /// <summary>Two meshes of bright stars, then bands of faint ones; the faintest are left out when there is no more room.</summary>
    private static List<List<StarTable.Entry>> Split(List<StarTable.Entry> stars)
    {
        var first = stars.TakeWhile(star => star.Magnitude < FirstMeshMagnitude).ToList();
        var second = stars.Skip(first.Count).TakeWhile(star => MeshIndex(star) >= BrightIndex).ToList();
        var faint = stars.Skip(first.Count + second.Count).Chunk(MaxStars).Take(MeshCount - 2).Select(band => band.ToList()).ToList();
        while (faint.Count < MeshCount - 2) faint.Add([]);
        return [first, second, .. faint];
    }

    private static double MeshIndex(StarTable.Entry star) => 50 * Math.Pow(10, -star.Magnitude / 5);

    /// <summary>Four corners a star, all at its direction; the normals carry the half size of each corner and the magnitude.</summary>
    private static Mesh Build(List<StarTable.Entry> stars, bool hasColors)
    {
        var positions = new Vector3[stars.Count * 4];
        var normals = new Vector3[positions.Length];
        var uvs = new Vector2[positions.Length];
        var triangles = new int[stars.Count * 6];
        for (var i = 0; i < stars.Count; i++)
        {
            var star = stars[i];
            var direction = (Vector3)SkyUtils.RaDecToWorld(star.Ra / 15, star.Dec);
            var half = (float)(MeshIndex(star) / 2);
            for (var c = 0; c < 4; c++)
            {
                positions[(4 * i) + c] = direction;
                normals[(4 * i) + c] = new Vector3(_corners[c] * half, (float)star.Magnitude);
                uvs[(4 * i) + c] = ColorCell((float)star.Bv, (_corners[c] + Vector2.One) / 2);
            }
            ReadOnlySpan<int> quad = [0, 1, 2, 2, 1, 3];
            for (var c = 0; c < 6; c++) triangles[(6 * i) + c] = (4 * i) + quad[c];
        }

        var mesh = new Mesh { NeverCull = true };
        mesh.SetPositions(positions);
        mesh.SetNormals(normals);
        if (hasColors) mesh.SetUv0(uvs);
        mesh.SetTriangles(triangles);
        return mesh;
    }

    /// <summary>The star's picture among those of all colours: two columns of four rows, the bluest at the top left.</summary>
    private static Vector2 ColorCell(float bv, Vector2 uv)
    {
        var color = SkyUtils.ColorIndexFromBV(bv);
        return new Vector2(0.5f * (uv.X + (color >> 6)), 0.25f * (uv.Y + 3 - ((color >> 4) & 3)));
    }
}
