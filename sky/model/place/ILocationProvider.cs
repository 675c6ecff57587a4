namespace Ostrel.Sky;

/// <summary>The place from which the sky is seen.</summary>
public interface ILocationProvider
{
    event Action<Location>? CurrentLocationChanged;
    Location CurrentLocation { get; set; }

    /// <summary>Another place for a while, for a picture for instance: what is stored stays the user's.</summary>
    void Borrow(Location location);

    /// <summary>Back to the user's own place.</summary>
    void GiveBack();

    /// <summary>The place follows the machine's.</summary>
    bool UseDeviceLocation { get; set; }
    AstronomyTimeZoneInfo TimeZone { get; }

    /// <summary>False until a place was chosen or found.</summary>
    bool LocationIsDetermined { get; }

    /// <summary>All cities, named and sorted in a language.</summary>
    IReadOnlyList<Location>? Locations(string? language);

    /// <summary>The nearest city within a distance in metres.</summary>
    Location? NearestLocation(Location? location, double maxDistance, string? language);
}
