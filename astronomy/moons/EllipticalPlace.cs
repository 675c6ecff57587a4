namespace Ostrel.Astronomy.Planets.Theories;

/// <summary>The place on a nearly circular ellipse that lies in the x-z plane.</summary>
internal static class EllipticalPlace
{
    /// <param name="axis">Semi-major axis.</param>
    /// <param name="eccentricity">At most a few hundredths: each pass gains as many digits as it has zeros.</param>
    /// <param name="meanAnomaly">Radians from the pericentre, which lies on +x.</param>
    /// <param name="passes">Passes of Kepler's equation.</param>
    public static Vector3D At(double axis, double eccentricity, double meanAnomaly, int passes)
    {
        var anomaly = meanAnomaly;
        for (var pass = 0; pass < passes; pass++)
        {
            anomaly = meanAnomaly + eccentricity * Math.Sin(anomaly);
        }
        var (sin, cos) = Math.SinCos(anomaly);
        return new(axis * (cos - eccentricity), 0, -axis * Math.Sqrt(1 - eccentricity * eccentricity) * sin);
    }
}
