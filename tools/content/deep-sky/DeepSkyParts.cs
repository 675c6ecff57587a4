using System.Numerics;

namespace Ostrel.Content;

/// <summary>Finds the objects that the picture of a larger one shows already: they have names, but neither pictures nor spots of their own.</summary>
internal static class DeepSkyParts
{
    /// <param name="painter">Of the pictures.</param>
    /// <param name="all">Objects.</param>
    /// <param name="painted">Those that may have pictures.</param>
    /// <param name="tag">Under which name a picture is kept.</param>
    /// <returns>Their names.</returns>
    public static HashSet<string> Find(DeepSkyPainter painter, IEnumerable<Sheet.Row> all, IReadOnlyList<Sheet.Row> painted, Func<Sheet.Row, string> tag)
    {
        var tags = painted.ToLookup(tag);
        var nebulae = painted.Where(painter.KnowsNebula).ToList();
        return [.. all.Where(IsPart).Select(static row => row["name"])];

        // Two galaxies with one name are two galaxies.
        bool IsPart(Sheet.Row row) => row["name"] is Galaxies.Companion or Galaxies.SouthernAntenna
            || (row["type"] != "G" && tags[tag(row)].Any(whole => IsWithin(row, whole)))
            || (row["type"] is "Neb" or "HII" or "RfN" or "EmN" or "SNR" && !painter.Knows(row) && nebulae.Exists(whole => IsWithin(row, whole)));

        bool IsWithin(Sheet.Row row, Sheet.Row whole) => row["name"] != whole["name"]
            && float.RadiansToDegrees(MathF.Acos(Math.Clamp(Vector3.Dot(Direction(row), Direction(whole)), -1, 1))) * 60
                < painter.Reach(whole) * whole.NeededNumber("major_arcmin") / 2;
    }

    private static Vector3 Direction(Sheet.Row row) => SkyWindow.Direction(row.NeededNumber("ra_deg") / 15, row.NeededNumber("dec_deg"));
}
