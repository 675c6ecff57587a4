namespace Ostrel.Content;

/// <summary>Galactic longitude and latitude as right ascension and declination of J2000, all in degrees.</summary>
internal static class Galactic
{
    private const double PoleRa = 192.85948;
    private const double PoleDec = 27.12825;

    /// <summary>The galactic longitude of the celestial north pole.</summary>
    private const double PoleLongitude = 122.93192;

    public static (double Ra, double Dec) ToEquator(double longitude, double latitude)
    {
        var (sinB, cosB) = Math.SinCos(double.DegreesToRadians(latitude));
        var (sinL, cosL) = Math.SinCos(double.DegreesToRadians(PoleLongitude - longitude));
        var (sinP, cosP) = Math.SinCos(double.DegreesToRadians(PoleDec));
        var dec = Math.Asin((sinB * sinP) + (cosB * cosP * cosL));
        var ra = Math.Atan2(cosB * sinL, (sinB * cosP) - (cosB * sinP * cosL));
        return ((PoleRa + double.RadiansToDegrees(ra) + 360) % 360, double.RadiansToDegrees(dec));
    }
}
