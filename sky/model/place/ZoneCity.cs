namespace Ostrel.Sky;

/// <summary>Guesses the user's city: every computer knows its time zone, and most zones are called after a city.</summary>
public static class ZoneCity
{
    private const string LastResort = "Europe/London";

    /// <returns>Named in the language; null only without a list of cities.</returns>
    public static Location? Find(ILocationsDB cities, string timeZone, string language)
    {
        var found = InZone(cities, timeZone) ?? InZone(cities, AstronomyTimeZoneInfo.CanonicalId(timeZone))
            ?? WithSameTime(cities, timeZone) ?? InZone(cities, LastResort);
        return found == null ? null : cities.GetLocation(found.Id, language) ?? found;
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

    /// <summary>No city of the list lies in "America/Metlakatla", but the clocks of Anchorage show the same time all year round.</summary>
    private static Location? WithSameTime(ILocationsDB cities, string timeZone)
    {
        var (continent, now) = (timeZone.IndexOf('/', StringComparison.Ordinal) + 1, TimeUtils.GetNowJD());
        if (continent == 0 || !AstronomyTimeZoneInfo.SystemTimeZones.Contains(timeZone))
            return null;
        var wanted = Clocks(timeZone);
        return AstronomyTimeZoneInfo.SystemTimeZones.Where(zone => zone.StartsWith(timeZone[..continent], StringComparison.Ordinal) && Clocks(zone) == wanted)
            .Select(zone => InZone(cities, zone)).OfType<Location>().MaxBy(static city => city.Population);

        (TimeSpan Now, TimeSpan InHalfAYear) Clocks(string zone) =>
            AstronomyTimeZoneInfo.ReadSystemTimeZone(zone) is var its ? (its.GetUtcOffset(now), its.GetUtcOffset(now + 182)) : default;
    }

    /// <summary>What the city is called elsewhere stands behind tabs.</summary>
    private static string? PlainName(Location city) => city.Search?.Split('\t')[0];
}
