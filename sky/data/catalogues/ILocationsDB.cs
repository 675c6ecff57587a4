namespace Ostrel.Sky;

/// <summary>The cities of the world, named and sorted in each language.</summary>
public interface ILocationsDB : IDisposable
{
    /// <summary>Null when the file lacks the language.</summary>
    List<Location>? GetLocations(string language);
    Location? GetLocation(int id, string language);
    List<string> GetLanguages();
}
