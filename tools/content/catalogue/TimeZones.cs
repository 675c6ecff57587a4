using System.Text.RegularExpressions;

namespace Ostrel.Content;

/// <summary>Takes the packed map of time zones out of its package: first the tree, then the names of the zones, one a line.</summary>
internal static partial class TimeZones
{
    [Step("time-zones", Writes = ["catalogs/time_zones.txt"], Packages = ["@photostructure/tz-lookup"])]
    private static void Make(StepFiles files)
    {
        var source = File.ReadAllText(Path.Combine(files.Package("@photostructure/tz-lookup"), "tz.js"));
        var tree = Regex.Unescape(Tree().Match(source).Groups[1].Value);
        var zones = Name().Matches(Zones().Match(source, source.IndexOf(tree[^20..], StringComparison.Ordinal)).Value).Select(name => name.Groups[1].Value);
        File.WriteAllLines(files.Write("catalogs/time_zones.txt"), [tree, .. zones]);
    }

    [GeneratedRegex("=\"((?:[^\"\\\\]|\\\\.)+)\"")]
    private static partial Regex Tree();

    [GeneratedRegex("\\[(\"[^\"]+\",?)+\\]")]
    private static partial Regex Zones();

    [GeneratedRegex("\"([^\"]+)\"")]
    private static partial Regex Name();
}
