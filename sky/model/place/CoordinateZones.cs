using System.Globalization;

namespace Ostrel.Sky;

/// <summary>The time zone of any place, from a quadtree of the world: a cell is two characters, a zone or the way to its four parts.</summary>
public static class CoordinateZones
{
    private const int Columns = 48;
    private const int Rows = 24;
    private const int Base = 56;
    private const int Offset = 1995;

    private static readonly Lazy<(string Tree, string[] Zones)?> Data = new(Load);

    /// <summary>An IANA name. Without the table it is the zone of the place's meridian.</summary>
    public static string Find(double latitude, double longitude)
    {
        if (Data.Value is not var (tree, zones))
            return OfMeridian(longitude);
        // Just below the last column and row.
        var (x, y) = ((180 + Math.Clamp(longitude, -180, 180)) / 360 * Columns * (1 - 1e-15), (90 - Math.Clamp(latitude, -90, 90)) / 180 * Rows * (1 - 1e-15));
        var value = Read(tree, ((int)y * Columns) + (int)x);
        var group = -1;
        while (value + zones.Length < Base * Base)
        {
            group += value + 1;
            (x, y) = (x % 1 * 2, y % 1 * 2);
            value = Read(tree, (Columns * Rows) + (4 * group) + (2 * (int)y) + (int)x);
        }
        return zones[value + zones.Length - (Base * Base)];
    }

    private static int Read(string tree, int cell) => (tree[2 * cell] * Base) + tree[(2 * cell) + 1] - Offset;

    // The names count hours to the west.
    private static string OfMeridian(double longitude) =>
        (int)Math.Round(longitude / 15) is var hours && hours == 0
            ? "Etc/GMT"
            : string.Create(CultureInfo.InvariantCulture, $"Etc/GMT{(hours > 0 ? '-' : '+')}{Math.Abs(hours)}");

    private static (string, string[])? Load() =>
        Folders.Locate("catalogs/time_zones.txt") is { } file && File.ReadAllLines(file) is [var tree, .. var zones] ? (tree, zones) : null;
}
