/*
 * Turns a location into a dictionary of plain values and back, and compares two locations by
 * distance and time zone. The two conversions share their key names, so a key must change in both.
 */
namespace Ostrel.Sky.SkyCalculator;

/// <summary>Places in the stored caches of computed events.</summary>
public static class LocationHelper
{
    private const double NearMetres = 5000;

    /// <summary>
    /// Kind and id are widened to long because FromDictionary matches boxed longs only; a boxed int
    /// would count as absent.
    /// </summary>
    public static Dictionary<string, object?>? ToDictionary(Location? location) => location == null ? null : new()
    {
        ["latitude"] = location.Latitude,
        ["longitude"] = location.Longitude,
        ["altitude"] = location.Altitude,
        ["type"] = (long)location.Kind,
        ["timeZoneName"] = location.TimeZone,
        ["id"] = (long)location.Id,
    };

    /// <summary>Null without readable coordinates.</summary>
    public static Location? FromDictionary(IReadOnlyDictionary<string, object?>? map)
    {
        if (JsonHelper.GetDouble(map, "latitude") is not { } latitude || JsonHelper.GetDouble(map, "longitude") is not { } longitude)
            return null;
        var altitude = JsonHelper.GetDouble(map, "altitude") ?? 0;
        var timeZone = map!.GetValueOrDefault("timeZoneName") as string;
        // A stored id of 0 or more selects the constructor with an id, and the stored type is then
        // not read; -1 or a missing id goes on to the type.
        if (map!.GetValueOrDefault("id") is long and >= 0 and var id)
            return new((int)id, null, null, timeZone, null, latitude, longitude, altitude);
        // A number that the enum doesn't define, or none, becomes Default.
        var type = map!.GetValueOrDefault("type") is long number && Enum.IsDefined((Location.Type)(int)number)
            ? (Location.Type)(int)number
            : Location.Type.Default;
        return new(latitude, longitude, altitude, timeZone, type);
    }

    /// <summary>Whether what was computed for one place holds for the other.</summary>
    public static bool AreNear(Location? a, Location? b) =>
        a == b || (a is not null && b is not null && a.Distance(b) <= NearMetres && a.TimeZone == b.TimeZone);
}
