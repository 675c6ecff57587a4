using System.Globalization;
using Ostrel.Sky;

namespace Ostrel.Content;

/// <summary>Paints the well-known and the large deep-sky objects from their kinds, sizes and position angles.</summary>
internal static class DeepSkyPictures
{
    private const double LargeArcMinutes = 30;
    private const double Obliquity = 0.40909;

    [Step("deep-sky-pictures", Reads = ["tables/deep-sky.tsv", "tables/galaxies.tsv", "tables/nebula-shapes.tsv", "tables/stars.tsv", DeepStarTiles.Path,
            "ids/ids.tsv"],
        Writes = ["Search/DSO", "Data/DSO"],
        Code = ["tools/content/pictures/Noise.cs", "tools/content/catalogue/DeepSky.cs", "tools/content/catalogue/SkyCatalogue.cs",
            "tools/content/catalogue/StarTable.cs", "tools/content/stars/StarEpoch.cs", "sky/model/stars/DeepStarTiles.cs",
            "tools/content/catalogue/CommonNames.cs", "tools/content/catalogue/Ids.cs", "tools/content/media/SkyWindow.cs"])]
    private static void Make(StepFiles files)
    {
        var painter = new DeepSkyPainter(Galaxies.Read(files.Read("tables/galaxies.tsv")), NebulaShape.Read(files.Read("tables/nebula-shapes.tsv")),
            [.. new StarTable(files.Read("tables/stars.tsv")).Stars, .. StarTable.Deep(files.Read(DeepStarTiles.Path))]);
        var all = new Sheet(files.Read("tables/deep-sky.tsv")).Rows().ToList();
        var (common, painted) = (new CommonNames(all), new HashSet<string>());
        var rows = all.Where(row => painter.Knows(row) || IsWanted(row, MainTag(row), painter))
            .OrderByDescending(painter.Knows).Where(row => painted.Add(MainTag(row))).ToList();
        var parts = DeepSkyParts.Find(painter, all, rows, MainTag);
        rows.RemoveAll(row => parts.Contains(row["name"]));
        List("painted", rows.Select(static row => row["name"]));
        List("parts", parts);
        Parallel.ForEach(rows, row =>
        {
            var tag = MainTag(row);
            files.Write($"Search/DSO/{tag}.png", painter.Paint(row).Encode());

            // Pictures have celestial north on top, the sky lays them along the ecliptic.
            var angle = NorthFromEcliptic(row.NeededNumber("ra_deg"), row.NeededNumber("dec_deg"));

            // They are as wide as the object is long, and the sky measures it by the mean of both sizes.
            var major = row.NeededNumber("major_arcmin");
            var scale = painter.Reach(row) * 2 * major / (major + (row.Number("minor_arcmin") ?? major));
            var kind = DeepSkyPainter.IsDark(row) ? ", \"covers\": true" : DeepSkyPainter.IsStars(row) ? ", \"isStars\": true" : "";
            File.WriteAllText(files.Write($"Data/DSO/{tag}.json"), string.Create(CultureInfo.InvariantCulture,
                $$"""{ "angle": {{angle:0.##}}, "scale": {{scale:0.###}}{{kind}} }"""));
        });

        string MainTag(Sheet.Row row) => TagOf(row, common, painter);

        void List(string list, IEnumerable<string> names)
        {
            var ids = new Ids(files.Read("ids/ids.tsv"));
            File.WriteAllLines(files.Write($"Data/DSO/{list}.txt"), names.Select(name => ids.Of("deepSpace", name).ToString(CultureInfo.InvariantCulture)));
        }
    }

    private static bool IsWanted(Sheet.Row row, string tag, DeepSkyPainter painter) =>
        row["type"] is not ("DrkN" or "**") && tag.Length > 0 && row.Number("major_arcmin") != null && painter.KnowsKind(row)
        && (row.Text("messier") != null || row.Text("caldwell") != null || row.Number("major_arcmin") > LargeArcMinutes
            || (CommonNames.Of(row).Length > 0 && row["type"] is "PN" or "RfN" or "SNR" or "Neb" or "HII"));

    /// <summary>By the rule of the catalogue: what people call it, else its number.</summary>
    private static string TagOf(Sheet.Row row, CommonNames names, DeepSkyPainter painter)
    {
        if (names.TagOf(row) is { } common)
            return common;
        if (row.Whole("messier") is { } messier)
            return $"M{messier}";
        var name = row["name"].StartsWith("NGC", StringComparison.Ordinal) ? row["name"]
            : row.Text("other_ngc") is { } other ? "NGC" + other.Split(',', ';')[0]
            : "";
        if (int.TryParse(name.AsSpan(Math.Min(3, name.Length)), NumberStyles.None, CultureInfo.InvariantCulture, out var number))
            return $"NGC{number}";
        return painter.Knows(row) || row.Text("caldwell") != null ? "IC" + row["name"][2..].TrimStart('0') : "";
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
