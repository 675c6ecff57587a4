namespace Ostrel.Astronomy.Planets.Theories;

/// <summary>The Earth after the older theory: opposite to the Sun's apparent path, and never off the ecliptic of date.</summary>
public sealed class EarthOrbit : CachingOrbit
{
    private const double AphelionKm = 1.52e8;

    public override Vector3D ComputePosition(double jd)
    {
        double t = OlderPlanetOrbit.CenturiesSince1900(jd);
        double meanAnomaly = MeanAnomalySun(t);
        double eccentricity = 0.016751 - 0.0000418 * t - 0.000000126 * t * t;
        Anomaly(meanAnomaly, eccentricity, out double trueAnomaly, out double eccentricAnomaly);

        // Venus twice, Jupiter, the Moon, a slow wave, and Jupiter again.
        double a = Angle(153.23, 62.55209472 * t);
        double b = Angle(216.57, 125.1041894 * t);
        double c = Angle(312.69, 91.56766028 * t);
        double d = Angle(350.74 - 0.00144 * t * t, 1236.853095 * t);
        double e = Angle(231.19 + 20.2 * t, 0);
        double h = Angle(353.4, 183.1353208 * t);

        double degrees = 279.69668 + 360 * (100.0021359 * t % 1) + 0.0003025 * t * t
            + 0.00134 * Math.Cos(a) + 0.00154 * Math.Cos(b) + 0.002 * Math.Cos(c) + 0.00179 * Math.Sin(d) + 0.00178 * Math.Sin(e);
        double longitude = double.DegreesToRadians(degrees) - meanAnomaly + trueAnomaly + Math.PI;
        double radius = 1.0000002 * (1 - eccentricity * Math.Cos(eccentricAnomaly))
            + 5.43e-6 * Math.Sin(a) + 1.575e-5 * Math.Sin(b) + 1.627e-5 * Math.Sin(c) + 3.076e-5 * Math.Cos(d) + 9.27e-6 * Math.Sin(h);

        (double sin, double cos) = Math.SinCos(longitude);
        return new Vector3D(cos, 0, -sin) * (radius * AstroConstants.KmPerAu);
    }

    public override double GetPeriod() => 365.25;

    public override double GetBoundingRadius() => AphelionKm * BoundingRadiusSlack;

    private static double Angle(double degrees, double turns) => double.DegreesToRadians(degrees + 360 * (turns % 1));
}
