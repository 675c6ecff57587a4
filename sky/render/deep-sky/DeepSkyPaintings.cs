using System.Globalization;

namespace Ostrel.Sky;

/// <summary>Which deep-sky objects have pictures in the program, and which of the others those show too.</summary>
public static class DeepSkyPaintings
{
    private static readonly HashSet<int> _painted = Read("painted"), _parts = Read("parts");

    public static bool Has(DeepSpaceObject dso) => _painted.Contains(dso.Id);
    public static bool IsPart(DeepSpaceObject dso) => _parts.Contains(dso.Id);

    private static HashSet<int> Read(string list) => [.. (Resources.Load<string>("Data/DSO/" + list) ?? "")
        .Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries).Select(static id => int.Parse(id, CultureInfo.InvariantCulture))];
}
