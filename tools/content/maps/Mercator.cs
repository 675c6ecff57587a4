namespace Ostrel.Content;

/// <summary>
/// The square map of the world: 0 to 1 eastwards from the date line, 0 to 1 northwards between the latitudes of 85 degrees. Angles in degrees.
/// </summary>
internal static class Mercator
{
    private const double LargestLatitude = 85.0511;

    public static double X(double longitude) => (longitude + 180) / 360;

    public static double Y(double latitude)
    {
        var sine = Math.Sin(double.DegreesToRadians(Math.Clamp(latitude, -LargestLatitude, LargestLatitude)));
        return 0.5 + (Math.Atanh(sine) / Math.Tau);
    }

    public static double Longitude(double x) => (x * 360) - 180;
    public static double Latitude(double y) => double.RadiansToDegrees(Math.Asin(Math.Tanh((y - 0.5) * Math.Tau)));
}
