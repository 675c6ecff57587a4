using Ostrel.Sky;

namespace Ostrel.NoctovaPro.Core;

public static class LocationExtensions
{
    private const double NearMetres = 30000;

    /// <summary>What a place is called: "Tokyo, Japan", or its coordinates with the city that is near.</summary>
    public static string FormatLocation(this Location location) => location.Kind switch
    {
        Location.Type.User when location.Id >= 0 => location.Name + FormatUtils.PartSeparator + Localization.Localize("iso3166_" + location.Country, "iso"),
        Location.Type.User or Location.Type.GPS => WithCity(location),
        _ => location.ToString(false),
    };

    private static string WithCity(Location location) =>
        ServiceInitializer.Instance<ISkyCore>()?.LocationProvider.NearestLocation(location, NearMetres, Localization.ActiveLanguage) is { } city
            ? $"{location.ToString(false)} ({city.FormatLocation()})" : location.ToString(false);
}
