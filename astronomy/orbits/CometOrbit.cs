namespace Ostrel.Astronomy.Planets.Theories;

/// <summary>An orbit from perihelion elements: ellipse, parabola or hyperbola.</summary>
/// <remarks>It reports no velocity; nothing asks a comet for it.</remarks>
public sealed class CometOrbit : Orbit
{
    /// <summary>A step this small (radians) ends the solution of Kepler's equation.</summary>
    private const double EPSILON = 1e-10;

    private const double ParabolicEccentricityBorder = 1.0;
    private const double RadiansPerDegree = Math.PI / 180;

    // Ten corrections after the first always suffice for an ellipse. A hyperbola needs few too; the limit only ends what can't converge.
    private const int EllipticPasses = 11;
    private const int HyperbolicPasses = 50;

    private readonly double pericenterDistance;
    private readonly double eccentricity;
    private readonly double timeAtPerihelion;
    private readonly double meanMotion;
    private readonly double ascendingNode;
    private readonly double inclination;
    private readonly double argOfPerhelion;

    /// <summary>Takes the perihelion distance in au, angles in degrees and the time of perihelion as a Julian date.</summary>
    /// <remarks>
    /// The mean motion is in degrees a day. A parabola has none; for it hand in the degrees of
    /// 3 k / (2 sqrt(2) q^1.5) radians a day, with k = 0.01720209895 and q the perihelion distance in au.
    /// </remarks>
    /// <exception cref="ArgumentException">An element isn't finite.</exception>
    public CometOrbit(
        double pericenterDistance,
        double eccentricity,
        double inclination,
        double ascendingNode,
        double argOfPerhelion,
        double timeAtPerihelion,
        double meanMotion)
    {
        ReadOnlySpan<double> elements =
            [pericenterDistance, eccentricity, inclination, ascendingNode, argOfPerhelion, timeAtPerihelion, meanMotion];
        foreach (double element in elements)
        {
            if (!double.IsFinite(element))
            {
                throw new ArgumentException("An element of a comet's orbit is not a finite number.");
            }
        }

        this.pericenterDistance = pericenterDistance;
        this.eccentricity = eccentricity;
        this.timeAtPerihelion = timeAtPerihelion;
        this.inclination = inclination * RadiansPerDegree;
        this.ascendingNode = ascendingNode * RadiansPerDegree;
        this.argOfPerhelion = argOfPerhelion * RadiansPerDegree;
        this.meanMotion = meanMotion * RadiansPerDegree;
    }

    public override Vector3D positionAtTime(double jd) => positionAtE(eccentricAnomaly(jd - timeAtPerihelion));

    public override Vector3D velocityAtTime(double jd) => Vector3D.zero;

    public override double getPeriod() => isPeriodic() ? 2 * Math.PI / meanMotion : double.PositiveInfinity;

    public override double getBoundingRadius() => isPeriodic()
        ? pericenterDistance * (1 + eccentricity) / (1 - eccentricity) * AstroConstants.KmPerAu
        : double.PositiveInfinity;

    public override bool isPeriodic() => eccentricity < ParabolicEccentricityBorder;

    /// <summary>The eccentric anomaly, for a parabola the tangent of half the true anomaly, <paramref name="t"/> days after perihelion.</summary>
    public double eccentricAnomaly(double t)
    {
        double M = meanMotion * t;
        if (eccentricity == ParabolicEccentricityBorder)
        {
            double s = Math.Cbrt(M + Math.Sqrt(M * M + 1));
            return s - 1 / s;
        }

        if (eccentricity > ParabolicEccentricityBorder)
        {
            return EllipticalOrbit.Iterate(
                EllipticalOrbit.SolveKeplerLaguerreConwayHyp,
                eccentricity,
                M,
                EllipticalOrbit.HyperbolicStart(eccentricity, M),
                EPSILON,
                HyperbolicPasses).Solution;
        }

        M %= 2 * Math.PI;
        if (M < 0)
        {
            M += 2 * Math.PI;
        }

        return EllipticalOrbit.Iterate(
            EllipticalOrbit.SolveKeplerLaguerreConway,
            eccentricity,
            M,
            EllipticalOrbit.EllipticStart(eccentricity, M),
            EPSILON,
            EllipticPasses).Solution;
    }

    /// <summary>The place for an anomaly as <see cref="eccentricAnomaly"/> gives it.</summary>
    public Vector3D positionAtE(double E)
    {
        double x, y;
        double semiMajorAxis = pericenterDistance / (1 - eccentricity);
        if (eccentricity < ParabolicEccentricityBorder)
        {
            x = semiMajorAxis * (Math.Cos(E) - eccentricity);
            y = pericenterDistance * Math.Sqrt((1 + eccentricity) / (1 - eccentricity)) * Math.Sin(E);
        }
        else if (eccentricity > ParabolicEccentricityBorder)
        {
            x = -semiMajorAxis * (eccentricity - Math.Cosh(E));
            y = -semiMajorAxis * Math.Sqrt(eccentricity * eccentricity - 1) * Math.Sinh(E);
        }
        else
        {
            x = pericenterDistance * (1 - E * E);
            y = 2 * pericenterDistance * E;
        }

        (double sinArgument, double cosArgument) = Math.SinCos(argOfPerhelion);
        (double sinNode, double cosNode) = Math.SinCos(ascendingNode);
        (double sinInclination, double cosInclination) = Math.SinCos(inclination);

        double eclipticX = x * (cosArgument * cosNode - sinArgument * sinNode * cosInclination)
            - y * (sinArgument * cosNode + cosArgument * sinNode * cosInclination);
        double eclipticY = x * (cosArgument * sinNode + sinArgument * cosNode * cosInclination)
            + y * (cosArgument * cosNode * cosInclination - sinArgument * sinNode);
        double eclipticZ = x * sinArgument * sinInclination + y * cosArgument * sinInclination;
        return new Vector3D(eclipticX, eclipticZ, -eclipticY) * AstroConstants.KmPerAu;
    }
}
