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

    private readonly double _pericenterDistance;
    private readonly double _eccentricity;
    private readonly double _timeAtPerihelion;
    private readonly double _meanMotion;
    private readonly double _ascendingNode;
    private readonly double _inclination;
    private readonly double _argOfPerhelion;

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

        _pericenterDistance = pericenterDistance;
        _eccentricity = eccentricity;
        _timeAtPerihelion = timeAtPerihelion;
        _inclination = inclination * RadiansPerDegree;
        _ascendingNode = ascendingNode * RadiansPerDegree;
        _argOfPerhelion = argOfPerhelion * RadiansPerDegree;
        _meanMotion = meanMotion * RadiansPerDegree;
    }

    public override Vector3D PositionAtTime(double jd) => PositionAtE(EccentricAnomaly(jd - _timeAtPerihelion));

    public override Vector3D VelocityAtTime(double jd) => Vector3D.Zero;

    public override double GetPeriod() => IsPeriodic() ? 2 * Math.PI / _meanMotion : double.PositiveInfinity;

    public override double GetBoundingRadius() => IsPeriodic()
        ? _pericenterDistance * (1 + _eccentricity) / (1 - _eccentricity) * AstroConstants.KmPerAu
        : double.PositiveInfinity;

    public override bool IsPeriodic() => _eccentricity < ParabolicEccentricityBorder;

    /// <summary>The eccentric anomaly, for a parabola the tangent of half the true anomaly, <paramref name="t"/> days after perihelion.</summary>
    public double EccentricAnomaly(double t)
    {
        double meanAnomaly = _meanMotion * t;
        if (_eccentricity == ParabolicEccentricityBorder)
        {
            double s = Math.Cbrt(meanAnomaly + Math.Sqrt(meanAnomaly * meanAnomaly + 1));
            return s - 1 / s;
        }

        if (_eccentricity > ParabolicEccentricityBorder)
        {
            return EllipticalOrbit.Iterate(
                EllipticalOrbit.SolveKeplerLaguerreConwayHyp,
                _eccentricity,
                meanAnomaly,
                EllipticalOrbit.HyperbolicStart(_eccentricity, meanAnomaly),
                EPSILON,
                HyperbolicPasses).Solution;
        }

        meanAnomaly %= 2 * Math.PI;
        if (meanAnomaly < 0)
        {
            meanAnomaly += 2 * Math.PI;
        }

        return EllipticalOrbit.Iterate(
            EllipticalOrbit.SolveKeplerLaguerreConway,
            _eccentricity,
            meanAnomaly,
            EllipticalOrbit.EllipticStart(_eccentricity, meanAnomaly),
            EPSILON,
            EllipticPasses).Solution;
    }

    /// <summary>The place for an anomaly as <see cref="EccentricAnomaly"/> gives it.</summary>
    public Vector3D PositionAtE(double eccentricAnomaly)
    {
        double x, y;
        double semiMajorAxis = _pericenterDistance / (1 - _eccentricity);
        if (_eccentricity < ParabolicEccentricityBorder)
        {
            x = semiMajorAxis * (Math.Cos(eccentricAnomaly) - _eccentricity);
            y = _pericenterDistance * Math.Sqrt((1 + _eccentricity) / (1 - _eccentricity)) * Math.Sin(eccentricAnomaly);
        }
        else if (_eccentricity > ParabolicEccentricityBorder)
        {
            x = -semiMajorAxis * (_eccentricity - Math.Cosh(eccentricAnomaly));
            y = -semiMajorAxis * Math.Sqrt(_eccentricity * _eccentricity - 1) * Math.Sinh(eccentricAnomaly);
        }
        else
        {
            x = _pericenterDistance * (1 - eccentricAnomaly * eccentricAnomaly);
            y = 2 * _pericenterDistance * eccentricAnomaly;
        }

        (double sinArgument, double cosArgument) = Math.SinCos(_argOfPerhelion);
        (double sinNode, double cosNode) = Math.SinCos(_ascendingNode);
        (double sinInclination, double cosInclination) = Math.SinCos(_inclination);

        double eclipticX = x * (cosArgument * cosNode - sinArgument * sinNode * cosInclination)
            - y * (sinArgument * cosNode + cosArgument * sinNode * cosInclination);
        double eclipticY = x * (cosArgument * sinNode + sinArgument * cosNode * cosInclination)
            + y * (cosArgument * cosNode * cosInclination - sinArgument * sinNode);
        double eclipticZ = x * sinArgument * sinInclination + y * cosArgument * sinInclination;
        return new Vector3D(eclipticX, eclipticZ, -eclipticY) * AstroConstants.KmPerAu;
    }
}
