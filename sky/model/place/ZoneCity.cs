namespace Ostrel.Sky;

/// <summary>Guesses the user's city: every computer knows its time zone, and most zones are called after a city.</summary>
public static class ZoneCity
{
    private const string LastResort = "Europe/London";

    /// <returns>Named in the language; null only without a list of cities.</returns>
    public static Location? Find(ILocationsDB cities, string timeZone, string language)
    {
        var found = InZone(cities, timeZone) ?? InZone(cities, AstronomyTimeZoneInfo.CanonicalId(timeZone)) ?? InZone(cities, LastResort);
        return found == null ? null : cities.GetLocation(found.id, language) ?? found;
    }

    /// <summary>The city of the zone's name, or the largest.</summary>
    private static Location? InZone(ILocationsDB cities, string timeZone)
    {
        var name = timeZone[(timeZone.LastIndexOf('/') + 1)..].Replace('_', ' ').ToLowerInvariant();
        var all = cities.GetLocationsOfZone(timeZone);
        return all.Find(city => PlainName(city) == name)
            ?? all.Find(city => PlainName(city)?.StartsWith(name + " ", StringComparison.Ordinal) == true)
            ?? all.FirstOrDefault();
    }

    /// <summary>What the city is called elsewhere stands behind tabs.</summary>
    private static string? PlainName(Location city) => city.Search?.Split('\t')[0];
}
