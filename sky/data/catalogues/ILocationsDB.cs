namespace Ostrel.Sky;

/// <summary>The cities of the world, named and sorted in each language.</summary>
public interface ILocationsDB : IDisposable
{
    /// <summary>In English.</summary>
    List<Location> GetLocations();

    /// <summary>In the names and the order of the language.</summary>
    List<Location> GetLocations(string language);

    /// <summary>In English, the largest first.</summary>
    /// <param name="timeZone">The IANA name as the cities have it.</param>
    List<Location> GetLocationsOfZone(string timeZone);

    Location? GetLocation(int id);
    Location? GetLocation(int id, string language);

    void UpdateLocationTranslations(LocationTranslations info);
    void UpdateLocation(Location location);
    void UpdateLocationTranslationsSortIds(LocationTranslationsSortIds info);

    /// <summary>All but English.</summary>
    List<string> GetLanguages();
}
