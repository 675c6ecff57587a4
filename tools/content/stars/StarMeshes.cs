using System.Numerics;
using Ostrel.Sky;

namespace Ostrel.Content;

/// <summary>Makes the meshes of the star field, and the index that says which star stands where in them.</summary>
internal static class StarMeshes
{
    private const int MeshCount = 9;
    private const int MaxStars = 16384;

    // From here on stars twinkle, and show their colours in any field; brighter than magnitude 5 they shine in the first mesh.
    private const double BrightIndex = 3.35;
    private const double FirstMeshMagnitude = 5;

    private const string Doubles = "tables/double-stars.tsv";

    [Step("stars", Reads = ["tables/stars.tsv", Doubles], Writes = ["catalogs/StarsIndex.bytes", "Meshes/Stars"],
        Code = ["tools/content/catalogue/StarTable.cs", "tools/content/catalogue/Sheet.cs", "engine/drawing/Mesh.Files.cs", "sky/model/stars/StarQuads.cs"])]
    private static void Make(StepFiles files)
    {
        var stars = new StarTable(files.Read("tables/stars.tsv")).Stars.OrderBy(star => star.Magnitude).ThenBy(star => star.Id).ToList();

        // They move, and become two in a close view: the sky draws them by itself. The small solar system has them as they look from afar.
        var parted = new Sheet(files.Read(Doubles)).Rows()
            .SelectMany(static row => new[] { StarTable.Id(row, "star"), StarTable.Id(row, "companion") }).ToHashSet();
        List<StarTable.Entry> doubles = [.. stars.Where(star => parted.Contains(star.Id))];
        using (var mesh = Build(doubles))
            files.Write("Meshes/Stars/Doubles.mesh", mesh.Encode());
        var meshes = Split([.. stars.Except(doubles)]);
        for (var i = 0; i < MeshCount; i++)
        {
            using var mesh = Build(meshes[i]);
            files.Write($"Meshes/Stars/{i}.mesh", mesh.Encode());
        }

        using var trails = BuildTrails([.. meshes[0], .. meshes[1], .. doubles]);
        files.Write("Meshes/Stars/Trails.mesh", trails.Encode());

        using var index = new BinaryWriter(File.Create(files.Write("catalogs/StarsIndex.bytes")));
        index.Write(MeshCount);
        foreach (var mesh in meshes)
            index.Write(mesh.Count);
        foreach (var star in meshes.SelectMany(mesh => mesh))
            index.Write(star.Id);
    }

    /// <summary>Two meshes of bright stars, then bands of faint ones; the faintest are left out when there is no more room.</summary>
    private static List<List<StarTable.Entry>> Split(List<StarTable.Entry> stars)
    {
        var first = stars.TakeWhile(star => star.Magnitude < FirstMeshMagnitude).ToList();
        var second = stars.Skip(first.Count).TakeWhile(star => MeshIndex(star) >= BrightIndex).ToList();
        var faint = stars.Skip(first.Count + second.Count).Chunk(MaxStars).Take(MeshCount - 2).Select(band => band.ToList()).ToList();
        while (faint.Count < MeshCount - 2)
            faint.Add([]);
        return [first, second, .. faint];
    }

    private static double MeshIndex(StarTable.Entry star) => 50 * Math.Pow(10, -star.Magnitude / 5);

    private static Mesh Build(List<StarTable.Entry> stars, Func<Vector3D, Vector3D>? turn = null)
    {
        var quads = new StarQuads();
        foreach (var star in stars)
        {
            var direction = SkyUtils.RaDecToWorld(star.Ra / 15, star.Dec);
            quads.Add((Vector3)(turn?.Invoke(direction) ?? direction), (float)star.Magnitude, (float)star.Bv);
        }
        var mesh = new Mesh();
        quads.WriteTo(mesh);
        return mesh;
    }

    /// <summary>In the axes of the equator, so that the shader can turn them round the pole; in their own colours.</summary>
    private static Mesh BuildTrails(List<StarTable.Entry> stars)
    {
        var mesh = Build(stars, direction => AstroConstants.J2000EquatorFrameRotD * direction);
        mesh.SetColors([.. stars.SelectMany(star => Enumerable.Repeat(SkyUtils.ColorFromBV((float)star.Bv), 4))]);
        return mesh;
    }
}
