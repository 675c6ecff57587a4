using System.Globalization;

namespace Ostrel.Content;

/// <summary>Paints the well-known and the large deep-sky objects from their kinds, sizes and position angles.</summary>
internal static class DeepSkyPictures
{
    private const int Size = 256;
    private const double LargeArcMinutes = 30;
    private const double Obliquity = 0.40909;

    /// <summary>The table knows galaxies only; these aren't spirals.</summary>
    private static readonly HashSet<string> Elliptical =
    [
        "NGC0147", "NGC0185", "NGC0205", "NGC0221", "NGC3379", "NGC4374", "NGC4382", "NGC4406", "NGC4472", "NGC4486", "NGC4552", "NGC4621", "NGC4649", "NGC4697", "NGC4889", "NGC3115", "PGC088608",
    ];

    private static readonly HashSet<string> Irregular = ["NGC0292", "ESO056-115", "NGC3034", "NGC4449", "IC1613", "NGC6822", "IC0010", "NGC3077"];

    [Step("deep-sky-pictures", Reads = ["tables/deep-sky.tsv"], Writes = ["Search/DSO", "Data/DSO"],
        Code = ["tools/content/pictures/Noise.cs", "tools/content/catalogue/DeepSky.cs", "tools/content/catalogue/SkyCatalogue.cs"])]
    private static void Make(StepFiles files)
    {
        var painted = new HashSet<string>();
        var rows = new Sheet(files.Read("tables/deep-sky.tsv")).Rows().Where(row => IsWanted(row) && painted.Add(MainTag(row))).ToList();
        Parallel.ForEach(rows, row =>
        {
            var tag = MainTag(row);
            files.Write($"Search/DSO/{tag}.png", Paint(row).Encode());

            // Pictures have celestial north on top, the sky lays them along the ecliptic.
            var angle = NorthFromEcliptic(row.Number("ra_deg")!.Value, row.Number("dec_deg")!.Value);
            File.WriteAllText(files.Write($"Data/DSO/{tag}.json"), string.Create(CultureInfo.InvariantCulture, $$"""{ "angle": {{angle:0.##}} }"""));
        });
    }

    private static bool IsWanted(Sheet.Row row) =>
        row["type"] is not ("DrkN" or "**") && MainTag(row).Length > 0 && row.Number("major_arcmin") != null
        && (row.Text("messier") != null || row.Text("caldwell") != null || row.Number("major_arcmin") > LargeArcMinutes);

    /// <summary>By the rule of the catalogue: what people call it, else its number.</summary>
    private static string MainTag(Sheet.Row row)
    {
        var common = row["common_names"].Split(',', ';')[0].Trim();
        if (common.Length > 0) return SkyCatalogue.Tag(common);
        if (row.Whole("messier") is { } messier) return $"M{messier}";
        var name = row["name"].StartsWith("NGC", StringComparison.Ordinal) ? row["name"] : row.Text("other_ngc") is { } other ? "NGC" + other.Split(',', ';')[0] : "";
        return int.TryParse(name.AsSpan(Math.Min(3, name.Length)), NumberStyles.None, CultureInfo.InvariantCulture, out var number) ? $"NGC{number}" : "";
    }

    private static ObjectPicture Paint(Sheet.Row row)
    {
        var (major, minor) = (row.Number("major_arcmin")!.Value, row.Number("minor_arcmin") ?? row.Number("major_arcmin")!.Value);
        var ratio = (float)Math.Clamp(minor / major, 0.1, 1);
        var picture = new ObjectPicture(Size, ratio, row.Number("angle_deg") ?? 0);

        // The same in every run.
        var seed = row["name"].Aggregate(17, static (sum, letter) => ((sum * 31) + letter) & 0xFFFF);
        switch (row["type"])
        {
            case "G" when row.Whole("messier") == 31: Galaxies.Andromeda(picture, ratio); break;
            case "G" when Elliptical.Contains(row["name"]): Galaxies.Elliptical(picture); break;
            case "G" when Irregular.Contains(row["name"]): Galaxies.Irregular(picture, seed); break;
            case "G" or "GPair" or "GTrpl" or "GGroup": Galaxies.Spiral(picture, seed, ratio); break;
            case "GCl": Clusters.Globular(picture, seed); break;
            case "OCl" when row.Whole("messier") == 45: Nebulae.Pleiades(picture, (float)(major + minor) / 120); break;
            case "OCl" or "*Ass" or "Other": Clusters.Open(picture, seed); break;
            case "PN": Nebulae.Ring(picture, seed); break;
            case "SNR": Nebulae.Remnant(picture, seed); break;
            case "Cl+N" when row.Whole("messier") == 42: Nebulae.Orion(picture); break;
            case "Cl+N":
                Nebulae.Cloud(picture, seed, isReflecting: false);
                Clusters.Open(picture, seed, stars: 40);
                break;
            case var type: Nebulae.Cloud(picture, seed, isReflecting: type == "RfN"); break;
        }
        return picture;
    }

    /// <summary>Degrees from the direction of the ecliptic's pole to that of the Earth's, over east.</summary>
    private static double NorthFromEcliptic(double ra, double dec)
    {
        var (sinRa, cosRa) = Math.SinCos(double.DegreesToRadians(ra));
        var (sinDec, cosDec) = Math.SinCos(double.DegreesToRadians(dec));
        var (sin, cos) = Math.SinCos(Obliquity);
        return double.RadiansToDegrees(Math.Atan2(sin * cosRa, (cos * cosDec) + (sin * sinDec * sinRa)));
    }
}
