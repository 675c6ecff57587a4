namespace Ostrel.Content;

/// <summary>Paints a deep-sky object after its kind, size and position angle, and those that everybody knows after their own shape.</summary>
internal sealed class DeepSkyPainter(Dictionary<string, Galaxy> galaxies, Dictionary<string, NebulaShape> shapes, IReadOnlyList<StarTable.Entry> stars)
{
    // The curtain and the nearest galaxies are so large that one looks at a part of them.
    private const int Size = 512, LargeSize = 1024;
    private const double LargeArcMinutes = 150;

    /// <summary>Whether it has a shape of its own.</summary>
    public bool Knows(Sheet.Row row) => shapes.ContainsKey(row["name"]) || row["name"] is Horsehead.Curtain or Horsehead.Head;

    /// <summary>Whether it can be painted: a galaxy can't without its kind, and some are so faint that nobody would see them.</summary>
    public bool KnowsKind(Sheet.Row row) => row["type"] != "G" || galaxies.ContainsKey(row["name"]);

    /// <summary>Whether its picture shows all the gas and dust that is there.</summary>
    public bool KnowsNebula(Sheet.Row row) => Knows(row) || IsPleiades(row);

    /// <summary>How many times as far as the object its picture reaches: what is dark needs light round it.</summary>
    public double Reach(Sheet.Row row) => IsDark(row) ? 2 : shapes.GetValueOrDefault(row["name"])?.Reach ?? 1;

    /// <summary>Whether its picture hides what is behind.</summary>
    public static bool IsDark(Sheet.Row row) => row["name"] == Horsehead.Head;

    /// <summary>Whether its picture shows nothing but stars.</summary>
    public static bool IsStars(Sheet.Row row) => row["type"] is "OCl" or "*Ass" or "Other" && !IsPleiades(row);

    private static bool IsPleiades(Sheet.Row row) => row.Whole("messier") == 45;

    /// <summary>The Coathanger is ten stars that the sky has already, M73 is four that are fainter. There is nothing between them.</summary>
    public static bool IsPattern(string name) => name is "Cl399" or "NGC6994";

    /// <summary>The same in every run.</summary>
    public static int Seed(Sheet.Row row) => row["name"].Aggregate(17, static (sum, letter) => ((sum * 31) + letter) & 0xFFFF);

    public ObjectPicture Paint(Sheet.Row row)
    {
        var (major, minor) = (row.NeededNumber("major_arcmin"), row.Number("minor_arcmin") ?? row.NeededNumber("major_arcmin"));
        var ratio = (float)Math.Clamp(minor / major, 0.1, 1);
        var angle = row.Number("angle_deg") ?? 0;
        var picture = new ObjectPicture(row["name"] == Horsehead.Curtain || (row["type"] == "G" && major > LargeArcMinutes) ? LargeSize : Size, ratio, angle);
        if (row["name"] is Horsehead.Curtain or Horsehead.Head)
        {
            Horsehead.Paint(picture, IsDark(row), (float)(Reach(row) * major / 2));
            return picture;
        }

        var seed = Seed(row);
        var shape = shapes.GetValueOrDefault(row["name"]);
        switch (row["type"])
        {
            case "G":
                Galaxies.Paint(picture, row["name"], galaxies[row["name"]], seed, ratio);
                break;
            case "GCl":
                Clusters.Globular(picture, seed, Clusters.Concentration(row["name"]));
                break;
            case "OCl" when IsPleiades(row):
                Nebulae.Pleiades(picture, (float)(major + minor) / 120);
                break;
            case "*Ass" when IsPattern(row["name"]):
                break;
            case "OCl" when major > LargeArcMinutes:
                // So near that the sky has its stars; painted ones would be balls.
                break;
            case "OCl" or "*Ass" or "Other":
                // The wider the field that a cluster needs, the fewer of its faint stars are seen.
                const float ShowsAll = 20;
                var light = MathF.Sqrt(MathF.Min(1, ShowsAll / (float)major));
                var its = ClusterStars.Of(row, stars);
                Clusters.Open(picture, seed, its, ClusterStars.IsInSky(row) && its.Brightest < ClusterStars.InSky ? ClusterStars.InSky : 0, light);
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
                break;
        }
        return picture;

        NebulaShape Chance(bool isReflecting) => NebulaShape.Chance(seed, ratio, angle, isReflecting);
    }
}
