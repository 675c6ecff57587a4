using System.Numerics;
using Ostrel.Sky;

namespace Ostrel.Content;

/// <summary>Makes the mesh of the stars that the catalogue lacks and one looks for: it has gaps in open clusters, where stars are crowded.</summary>
internal static class ClusterMesh
{
    // A screen would lose most of a crowd that the eye sees: so much counts of the magnitudes that they are fainter than the catalogue's.
    private const float Crowded = 0.6f;

    [Step("cluster-stars", Reads = ["tables/deep-sky.tsv", "tables/stars.tsv", DeepStarTiles.Path], Writes = ["Meshes/Stars"],
        Code = ["tools/content/catalogue/StarTable.cs", "tools/content/catalogue/Sheet.cs", "tools/content/deep-sky/ClusterStars.cs",
            "tools/content/deep-sky/DeepSkyPainter.cs", "engine/drawing/Mesh.Files.cs", "sky/model/stars/StarQuads.cs",
            "sky/model/stars/DeepStarTiles.cs"])]
    private static void Make(StepFiles files)
    {
        List<StarTable.Entry> known = [.. new StarTable(files.Read("tables/stars.tsv")).Stars, .. StarTable.Deep(files.Read(DeepStarTiles.Path))];
        var clusters = new Sheet(files.Read("tables/deep-sky.tsv")).Rows().Where(ClusterStars.IsInSky).AsParallel().AsOrdered()
            .SelectMany(row => In(row, known)).ToList();
        var quads = new StarQuads();
        foreach (var (direction, magnitude, bv) in clusters.OrderBy(static star => star.Magnitude))
            quads.Add(direction, DeepStarTiles.Complete + (Crowded * (magnitude - DeepStarTiles.Complete)), bv, DeepStarTiles.Complete);
        using var mesh = new Mesh();
        quads.WriteTo(mesh);
        files.Write("Meshes/Stars/Clusters.mesh", mesh.Encode());
    }

    private static IEnumerable<(Vector3 Direction, float Magnitude, float Bv)> In(Sheet.Row row, IReadOnlyList<StarTable.Entry> known)
    {
        var (ra, dec, radius) = (row.NeededNumber("ra_deg"), row.NeededNumber("dec_deg"), row.NeededNumber("major_arcmin") / 120);
        var ratio = (row.Number("minor_arcmin") / row.Number("major_arcmin")) ?? 1;
        var (sin, cos) = Math.SinCos(double.DegreesToRadians(row.Number("angle_deg") ?? 0));
        return ClusterStars.Of(row, known).All(DeepSkyPainter.Seed(row)).Where(static star => star.Magnitude < ClusterStars.Faintest)
            .Select(star => (Direction(star.Place.X * radius, star.Place.Y * radius * ratio), star.Magnitude, star.Bv));

        Vector3 Direction(double along, double across)
        {
            var (east, north) = ((along * sin) - (across * cos), (along * cos) + (across * sin));
            return (Vector3)SkyUtils.RaDecToWorld((ra + (east / Math.Cos(double.DegreesToRadians(dec)))) / 15, dec + north);
        }
    }
}
