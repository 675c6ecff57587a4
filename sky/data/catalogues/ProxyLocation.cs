/*
 * Carries a city's basic fields in settable properties and turns them into a Location through
 * Convert.
 */
namespace Ostrel.Sky;

/// <summary>The plain row of a city.</summary>
public sealed class ProxyLocation
{
    public int Id { get; set; }
    public string? Name { get; set; }

    /// <summary>What a search compares.</summary>
    public string? Search { get; set; }
    public string? TimeZone { get; set; }
    public string? Country { get; set; }
    public double Latitude { get; set; }
    public double Longitude { get; set; }

    /// <summary>Metres.</summary>
    public double Altitude { get; set; }

    /// <summary>
    /// The values go by position, so their order must follow Location's constructor. Population,
    /// airport type and region have no property here and are not passed.
    /// </summary>
    public static Location Convert(ProxyLocation proxyLocation) =>
        new(proxyLocation.Id, proxyLocation.Name, proxyLocation.Search, proxyLocation.TimeZone, proxyLocation.Country,
        proxyLocation.Latitude, proxyLocation.Longitude, proxyLocation.Altitude);
}
