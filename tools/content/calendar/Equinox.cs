namespace Ostrel.Content;

/// <summary>Where longitudes begin.</summary>
internal static class Equinox
{
    /// <summary>How much longitudes have grown since J2000, in degrees: precession, and the largest terms of nutation.</summary>
    public static double Moved(double tdb)
    {
        var t = (tdb - AstroConstants.J2000) / 36525;
        var node = double.DegreesToRadians(125.0445 - (1934.1363 * t));
        var sun = double.DegreesToRadians(280.4665 + (36000.7698 * t));
        var moon = double.DegreesToRadians(218.3165 + (481267.8813 * t));
        var nutation = (-17.2 * Math.Sin(node)) - (1.32 * Math.Sin(2 * sun)) - (0.23 * Math.Sin(2 * moon)) + (0.21 * Math.Sin(2 * node));
        return ((5028.796195 * t) + (1.1054348 * t * t) + nutation) / 3600;
    }
}
