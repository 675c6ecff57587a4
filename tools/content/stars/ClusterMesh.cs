using System.Numerics;
using Ostrel.Sky;

namespace Ostrel.Content;

/// <summary>Makes the mesh of the stars in open clusters that the catalogue lacks: it has gaps where stars are crowded.</summary>
internal static class ClusterMesh
{
    [Step("cluster-stars", Reads = ["tables/deep-sky.tsv", "tables/stars.tsv"], Writes = ["Meshes/Stars"],
        Code = ["tools/content/catalogue/StarTable.cs", "tools/content/catalogue/Sheet.cs", "tools/content/deep-sky/ClusterStars.cs",
            "tools/content/deep-sky/DeepSkyPainter.cs", "engine/drawing/Mesh.Files.cs", "sky/model/stars/StarQuads.cs"])]
    private static void Make(StepFiles files)
    {
        var known = new StarTable(files.Read("tables/stars.tsv")).Stars;
        var quads = new StarQuads();
        foreach (var (direction, magnitude, bv) in new Sheet(files.Read("tables/deep-sky.tsv")).Rows().Where(ClusterStars.IsInSky).AsParallel().AsOrdered()
            .SelectMany(row => In(row, known)).OrderBy(static star => star.Magnitude))
            quads.Add(direction, magnitude, bv);
        using var mesh = new Mesh();
        quads.WriteTo(mesh);
        files.Write("Meshes/Stars/Clusters.mesh", mesh.Encode());
    }

    private static IEnumerable<(Vector3 Direction, float Magnitude, float Bv)> In(Sheet.Row row, IReadOnlyList<StarTable.Entry> known)
    {
        var (ra, dec, radius) = (row.Number("ra_deg")!.Value, row.Number("dec_deg")!.Value, row.Number("major_arcmin")!.Value / 120);
        return ClusterStars.Of(row, known).All(DeepSkyPainter.Seed(row)).Where(static star => star.Magnitude < ClusterStars.InSky).Select(star => (
            (Vector3)SkyUtils.RaDecToWorld((ra - (star.Place.Y * radius / Math.Cos(double.DegreesToRadians(dec)))) / 15, dec + (star.Place.X * radius)),
            star.Magnitude, star.Bv));
    }
}
