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

    // Of catalogues, as the table writes them.
    private static readonly Dictionary<string, string> _otherNames =
        new() { ["Cl"] = "Cr", ["LEDA"] = "PGC", ["SH 2"] = "Sh2", ["Sh 2"] = "Sh2", ["SH2"] = "Sh2" };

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
            if (!Take(catalogs, identifier))
                throw row.Wrong("identifiers", "numbers of " + string.Join(", ", DeepSpaceCatalogCollection.Names));
        return catalogs;
    }

    /// <returns>False for a catalogue that cards and search don't know.</returns>
    private static bool Take(DeepSpaceCatalogCollection catalogs, string designation) => NumberOf().Match(designation) is { Success: true } parts
        && catalogs.Add(_otherNames.GetValueOrDefault(parts.Groups[1].Value, parts.Groups[1].Value), parts.Groups[2].Value);

    [GeneratedRegex("^(S[Hh] ?2|[A-Za-z]+)[ -]?0*(.+)$")]
    private static partial Regex NumberOf();
}
