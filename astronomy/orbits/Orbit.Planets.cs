namespace Ostrel.Astronomy.Planets.Theories;

/// <summary>What the older planetary theories share. Their time is in centuries from noon of 31 December 1899, and any thread may ask.</summary>
public abstract partial class Orbit
{
    /// <summary>A step this small (radians) ends the solution of Kepler's equation.</summary>
    private const double AnomalyAccuracy = 1.745e-8;

    private const int AnomalyPasses = 20;

    /// <summary>The mean ellipse of a planet at a time.</summary>
    internal static PlanetElements ComputePlanetElements(double t, PlanetRow planet) => PlanetElements.At(t, planet);

    /// <summary>Radians.</summary>
    internal static double MeanAnomalySun(double t) =>
        double.DegreesToRadians(358.47583 + 360 * (99.99736042 * t % 1) - (0.00015 + 0.0000033 * t) * t * t);

    /// <summary>Solves Kepler's equation for an ellipse; all angles are in radians.</summary>
    internal static void Anomaly(double meanAnomaly, double eccentricity, out double trueAnomaly, out double eccentricAnomaly)
    {
        // Whole turns would leave fewer digits for the angle itself.
        meanAnomaly %= 2 * Math.PI;
        eccentricAnomaly = meanAnomaly;
        for (int pass = 0; pass < AnomalyPasses; pass++)
        {
            double excess = eccentricAnomaly - eccentricity * Math.Sin(eccentricAnomaly) - meanAnomaly;
            eccentricAnomaly -= excess / (1 - eccentricity * Math.Cos(eccentricAnomaly));
            if (Math.Abs(excess) <= AnomalyAccuracy)
            {
                break;
            }
        }

        trueAnomaly = 2 * Math.Atan(Math.Sqrt((1 + eccentricity) / (1 - eccentricity)) * Math.Tan(eccentricAnomaly / 2));
    }

    /// <summary>The heliocentric place of a planet by the ecliptic and equinox of date, from its ellipse and what disturbs it.</summary>
    /// <param name="planet">The mean ellipse at the date.</param>
    /// <param name="map">Mean anomaly in radians.</param>
    /// <param name="da">Added to the axis, in au.</param>
    /// <param name="dhl">Added to the latitude, in radians.</param>
    /// <param name="dl">Added to the longitude, in degrees.</param>
    /// <param name="dm">Added to the mean anomaly, in radians.</param>
    /// <param name="dml">Added to the mean longitude, in radians.</param>
    /// <param name="dr">Added to the distance, in au.</param>
    /// <param name="ds">Added to the eccentricity.</param>
    /// <param name="eclLong">Radians.</param>
    /// <param name="eclLat">Radians.</param>
    /// <param name="distance">Kilometres.</param>
    internal static void ComputePlanetCoords(
        in PlanetElements planet,
        double map,
        double da,
        double dhl,
        double dl,
        double dm,
        double dml,
        double dr,
        double ds,
        out double eclLong,
        out double eclLat,
        out double distance)
    {
        double eccentricity = planet.Eccentricity + ds;
        Anomaly(map + dm, eccentricity, out double trueAnomaly, out _);
        double radius = (1 - eccentricity * eccentricity) * (planet.Axis + da) / (1 + eccentricity * Math.Cos(trueAnomaly));
        distance = (radius + dr) * AstroConstants.KmPerAu;

        double node = double.DegreesToRadians(planet.Node);
        (double sinI, double cosI) = Math.SinCos(double.DegreesToRadians(planet.Inclination));
        (double sinU, double cosU) = Math.SinCos(trueAnomaly + double.DegreesToRadians(planet.Perihelion) + (dml - dm) - node);
        eclLat = Math.Asin(sinI * sinU) + dhl;
        eclLong = Pfmod(Math.Atan2(cosI * sinU, cosU) + node + double.DegreesToRadians(dl), 2 * Math.PI);
    }

    /// <summary>
    /// The angles on which the outer planets' disturbances depend: the slow part of time, the mean longitudes of Jupiter, Saturn and
    /// Uranus, and the two sums of them that hardly move; radians.
    /// </summary>
    internal static void AuxJSun(double t, out double x1, out double x2, out double x3, out double x4, out double x5, out double x6)
    {
        x1 = t / 5 + 0.1;
        x2 = Pfmod(4.14473 + 52.9691 * t, 2 * Math.PI);
        x3 = Pfmod(4.641118 + 21.32991 * t, 2 * Math.PI);
        x4 = Pfmod(4.250177 + 7.478172 * t, 2 * Math.PI);
        x5 = 5 * x3 - 2 * x2;
        x6 = 2 * x2 - 6 * x3 + 3 * x4;
    }
}
