namespace Ostrel.Content;

/// <summary>What people call deep-sky objects, and the tags under which pictures and texts of these names are kept.</summary>
/// <remarks>The galaxies in Sextans and in Draco are both called Spindle: the second one of such a name has its constellation in the tag.</remarks>
internal sealed class CommonNames(IEnumerable<Sheet.Row> objects)
{
    private readonly Dictionary<string, string> _firstConstellations =
        objects.Where(static row => Of(row).Length > 0).DistinctBy(Of).ToDictionary(Of, static row => row["constellation"]);

    /// <summary>Empty for most.</summary>
    public static string Of(Sheet.Row row) => row["common_names"].Split(',', ';')[0].Trim();

    public string? TagOf(Sheet.Row row) => Of(row) is not { Length: > 0 } name ? null
        : SkyCatalogue.Tag(name) + (_firstConstellations[name] == row["constellation"] ? "" : row["constellation"]);
}
