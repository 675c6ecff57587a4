using System.Globalization;
using System.Text.RegularExpressions;
using Ostrel.Sky;

namespace Ostrel.Content;

/// <summary>The deep-sky objects with their designations.</summary>
internal static partial class DeepSky
{
    private const double UnknownMagnitude = 99;

    private static readonly Dictionary<string, DeepSpaceType> _types = new()
    {
        ["G"] = DeepSpaceType.Galaxy,
        ["GPair"] = DeepSpaceType.InteractingGalaxy,
        ["GTrpl"] = DeepSpaceType.InteractingGalaxy,
        ["GGroup"] = DeepSpaceType.InteractingGalaxy,
        ["OCl"] = DeepSpaceType.OpenStarCluster,
        ["GCl"] = DeepSpaceType.GlobularStarCluster,
        ["*Ass"] = DeepSpaceType.StellarAssociation,
        ["**"] = DeepSpaceType.Star,
        ["Nova"] = DeepSpaceType.Star,
        ["PN"] = DeepSpaceType.PlanetaryNebula,
        ["Neb"] = DeepSpaceType.Nebula,
        ["HII"] = DeepSpaceType.HIIRegion,
        ["Cl+N"] = DeepSpaceType.ClusterAssociatedWithNebulosity,
        ["RfN"] = DeepSpaceType.ReflectionNebula,
        ["SNR"] = DeepSpaceType.SupernovaRemnant,
        ["EmN"] = DeepSpaceType.EmissionNebula,
        ["DrkN"] = DeepSpaceType.DarkNebula,
        ["Other"] = DeepSpaceType.Unknown,
    };

    /// <param name="table">The objects.</param>
    /// <param name="distances">By their names there, in light years; not all have one.</param>
    /// <param name="ids">Their numbers.</param>
    public static IEnumerable<Ostrel.Sky.Data.DeepSpace> Read(string table, string distances, Ids ids)
    {
        var lightYears = new Sheet(distances).Rows().ToDictionary(row => row["name"], row => row.NeededNumber("distance_ly"));
        var all = new Sheet(table).Rows().ToList();
        var names = new CommonNames(all);
        var constellations = ids.All("constellation");
        foreach (var row in all)
        {
            var common = CommonNames.Of(row);
            var blue = row.Number("b_mag");
            var catalogs = Catalogs(row);
            yield return new()
            {
                Id = ids.Of("deepSpace", row["name"]),
                Name = common.Length > 0 ? common : Designation(catalogs, row["name"]),
                L10nTag = names.TagOf(row),
                Ra = row.NeededNumber("ra_deg") / 15,
                Dec = row.NeededNumber("dec_deg"),
                // Most galaxies were measured in blue only. What stands there for others is as the eye sees them.
                Magnitude = row.Number("v_mag") ?? (blue != null ? Math.Round(blue.Value - (row["type"].StartsWith('G') ? 0.8 : 0), 2) : UnknownMagnitude),
                Distance = lightYears.TryGetValue(row["name"], out var distance) ? distance / FormatUtils.PC2LY : null,
                ConstellationId = row.One("constellation", constellations),
                DeepSpaceType = row.One("type", _types),
                MajorSize = row.Number("major_arcmin"),
                MinorSize = row.Number("minor_arcmin") ?? row.Number("major_arcmin"),
                OrientationAngle = row.Number("angle_deg"),
                Catalogs = catalogs,
            };
        }
    }

    private static string Designation(DeepSpaceCatalogCollection catalogs, string name) =>
        catalogs.M is { } messier ? $"M{messier}" : catalogs.NGC is { } ngc ? $"NGC {ngc}" : catalogs.IC is { } ic ? $"IC {ic}" : name;

    private static DeepSpaceCatalogCollection Catalogs(Sheet.Row row)
    {
        var catalogs = new DeepSpaceCatalogCollection { M = row.Whole("messier"), C = row.Whole("caldwell") };
        Take(catalogs, row["name"]);
        if (catalogs.NGC == null && row.Text("other_ngc") is { } ngc)
            Take(catalogs, "NGC" + ngc.Split(',', ';')[0]);
        if (catalogs.IC == null && row.Text("other_ic") is { } ic)
            Take(catalogs, "IC" + ic.Split(',', ';')[0]);
        foreach (var identifier in row["identifiers"].Split(';', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries))
            Take(catalogs, identifier);
        return catalogs;
    }

    private static void Take(DeepSpaceCatalogCollection catalogs, string designation)
    {
        if (NumberOf().Match(designation) is not { Success: true } parts)
            return;
        var rest = parts.Groups[2].Value;
        int? number = int.TryParse(rest, NumberStyles.None, CultureInfo.InvariantCulture, out var whole) ? whole : null;
        switch (parts.Groups[1].Value)
        {
            case "NGC":
                catalogs.NGC ??= number;
                break;
            case "IC":
                catalogs.IC ??= number;
                break;
            case "PGC" or "LEDA":
                catalogs.PGC ??= number;
                break;
            case "UGC":
                catalogs.UGC ??= number;
                break;
            case "LBN":
                catalogs.LBN ??= number;
                break;
            case "LDN":
                catalogs.LDN ??= number;
                break;
            case "B":
                catalogs.B ??= number;
                break;
            case "Mel":
                catalogs.Mel ??= number;
                break;
            case "RCW":
                catalogs.RCW ??= number;
                break;
            case "SH" or "Sh" when rest.StartsWith("2-") || rest.StartsWith("2 "):
                catalogs.Sh2 ??= int.TryParse(rest[2..], out var sharpless) ? sharpless : null;
                break;
            case "ESO":
                catalogs.ESO ??= rest;
                break;
            case "PK":
                catalogs.PK ??= rest;
                break;
            case "PN" when rest.StartsWith('G'):
                catalogs.PN ??= rest;
                break;
            case "HCG":
                catalogs.HCG ??= rest;
                break;
        }
    }

    [GeneratedRegex(@"^([A-Za-z]+) ?0*(.+)$")]
    private static partial Regex NumberOf();
}
