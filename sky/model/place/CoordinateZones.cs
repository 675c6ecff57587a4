using System.Globalization;

namespace Ostrel.Sky;

/// <summary>The time zone of any place: that of a map of the world, and round the towns that this puts into a wrong one, such as many on a border,
/// theirs.</summary>
public static class CoordinateZones
{
    private const double TownMetres = 5000;

    private static readonly Lazy<(ZoneMap Map, Location[] Towns)?> _data = new(Load);

    /// <summary>An IANA name. Without the table it is the zone of the place's meridian.</summary>
    public static string Find(double latitude, double longitude)
    {
        if (_data.Value is not var (map, towns))
            return OfMeridian(longitude);
        var place = new Location(latitude, longitude, 0);
        return towns.Where(town => Math.Abs(town.Latitude - latitude) < 0.1 && Location.Distance(town, place) < TownMetres)
            .MinBy(town => Location.Distance(town, place))?.TimeZone ?? map.Find(latitude, longitude);
    }

    // The names count hours to the west.
    private static string OfMeridian(double longitude) =>
        (int)Math.Round(longitude / 15) is var hours && hours == 0
            ? "Etc/GMT"
            : string.Create(CultureInfo.InvariantCulture, $"Etc/GMT{(hours > 0 ? '-' : '+')}{Math.Abs(hours)}");

    // The tree, the names of its zones, and behind an empty line the towns.
    private static (ZoneMap, Location[])? Load() =>
        Folders.Locate("catalogs/time_zones.txt") is { } file && File.ReadAllLines(file) is [var tree, .. var rows]
            ? (new(tree, [.. rows.TakeWhile(static row => row.Length > 0)]), [.. rows.SkipWhile(static row => row.Length > 0).Skip(1).Select(Town)]) : null;

    private static Location Town(string row)
    {
        var parts = row.Split(' ');
        return new(double.Parse(parts[0], CultureInfo.InvariantCulture), double.Parse(parts[1], CultureInfo.InvariantCulture), 0, parts[2], Location.Type.User);
    }
}
