namespace Ostrel.Content;

/// <summary>Paints a deep-sky object after its kind, size and position angle, and those that everybody knows after their own shape.</summary>
internal sealed class DeepSkyPainter(Dictionary<string, Galaxy> galaxies, Dictionary<string, NebulaShape> shapes)
{
    private const int Size = 512;

    /// <summary>Whether it has a shape of its own.</summary>
    public bool Knows(Sheet.Row row) => shapes.ContainsKey(row["name"]);

    public ObjectPicture Paint(Sheet.Row row)
    {
        var (major, minor) = (row.Number("major_arcmin")!.Value, row.Number("minor_arcmin") ?? row.Number("major_arcmin")!.Value);
        var ratio = (float)Math.Clamp(minor / major, 0.1, 1);
        var angle = row.Number("angle_deg") ?? 0;
        var picture = new ObjectPicture(Size, ratio, angle);

        // The same in every run.
        var seed = row["name"].Aggregate(17, static (sum, letter) => ((sum * 31) + letter) & 0xFFFF);
        var shape = shapes.GetValueOrDefault(row["name"]);
        switch (row["type"])
        {
            case "G":
                Galaxies.Paint(picture, row["name"], galaxies[row["name"]], seed, ratio);
                break;
            case "GCl":
                Clusters.Globular(picture, seed);
                break;
            case "OCl" when row.Whole("messier") == 45:
                Nebulae.Pleiades(picture, (float)(major + minor) / 120);
                break;
            case "OCl" or "*Ass" or "Other":
                Clusters.Open(picture, seed, Richness(row, major));
                break;
            case "PN":
                Nebulae.Planetary(picture, shape ?? Nebulae.Ball(seed), seed);
                break;
            case "SNR" when row.Whole("messier") == 1:
                Nebulae.Crab(picture, seed);
                break;
            case "SNR":
                Nebulae.Remnant(picture, shape ?? Chance(isReflecting: false), seed);
                break;
            case var type:
                Nebulae.Cloud(picture, shape ?? Chance(type == "RfN"), seed);
                if (type == "Cl+N" && shape == null)
                    Clusters.Open(picture, seed, richness: 0, stars: 120);
                break;
        }
        return picture;

        NebulaShape Chance(bool isReflecting) => NebulaShape.Chance(seed, ratio, angle, isReflecting);
    }

    /// <summary>The light of a square minute tells how crowded a cluster is, unless a few bright stars make it.</summary>
    private static float Richness(Sheet.Row row, double diameter)
    {
        if (row.Number("v_mag") is not { } magnitude)
            return 0;
        var surface = magnitude + (2.5 * Math.Log10(Math.PI / 4 * diameter * diameter));
        return (float)(Math.Clamp((13 - surface) / 3, 0, 1) * Math.Clamp((magnitude - 2.5) / 3.5, 0, 1));
    }
}
