namespace Ostrel.Astronomy.Planets.Theories;

/// <summary>A Keplerian orbit, elliptic or hyperbolic, from fixed elements.</summary>
/// <remarks>A parabola (eccentricity exactly 1) isn't solved here: its place is the origin. See <see cref="CometOrbit"/>.</remarks>
public sealed partial class EllipticalOrbit : Orbit
{
    private const double RadiansPerDegree = Math.PI / 180;

    /// <summary>Kilometres.</summary>
    public double pericenterDistance;

    public double eccentricity;

    /// <summary>Degrees, like the other three angles. Whoever changes one of the first three calls <see cref="RefreshPlaneRotation"/>.</summary>
    public double inclination;

    public double ascendingNode;
    public double argOfPeriapsis;
    public double meanAnomalyAtEpoch;

    /// <summary>Days; for a hyperbola the time in which the mean anomaly grows by a full turn.</summary>
    public double period;

    /// <summary>Julian date of <see cref="meanAnomalyAtEpoch"/>.</summary>
    public double epoch;

    /// <summary>From the orbit plane (pericentre on +x, pole on +z) to the reference frame.</summary>
    public QuaternionD orbitPlaneRotation;

    public EllipticalOrbit(
        double pericenterDistance,
        double eccentricity,
        double inclination,
        double ascendingNode,
        double argOfPeriapsis,
        double meanAnomalyAtEpoch,
        double period,
        double epoch)
    {
        this.pericenterDistance = pericenterDistance;
        this.eccentricity = eccentricity;
        this.inclination = inclination;
        this.ascendingNode = ascendingNode;
        this.argOfPeriapsis = argOfPeriapsis;
        this.meanAnomalyAtEpoch = meanAnomalyAtEpoch;
        this.period = period;
        this.epoch = epoch;
        RefreshPlaneRotation();
    }

    public EllipticalOrbit(EllipticalOrbit other)
    {
        pericenterDistance = other.pericenterDistance;
        eccentricity = other.eccentricity;
        inclination = other.inclination;
        ascendingNode = other.ascendingNode;
        argOfPeriapsis = other.argOfPeriapsis;
        meanAnomalyAtEpoch = other.meanAnomalyAtEpoch;
        period = other.period;
        epoch = other.epoch;
        orbitPlaneRotation = other.orbitPlaneRotation;
    }

    public override Vector3D positionAtTime(double jd) => positionAtE(eccentricAnomaly(MeanAnomaly(jd)));

    public override Vector3D velocityAtTime(double jd) => velocityAtE(eccentricAnomaly(MeanAnomaly(jd)));

    public override double getPeriod() => period;

    public override double getBoundingRadius() =>
        eccentricity < 1 ? pericenterDistance * (1 + eccentricity) / (1 - eccentricity) : double.PositiveInfinity;

    /// <summary>The place for an eccentric (or hyperbolic) anomaly in radians.</summary>
    public Vector3D positionAtE(double E)
    {
        double semiMajorAxis = pericenterDistance / (1 - eccentricity);
        return eccentricity switch
        {
            < 1 => ToReference(
                semiMajorAxis * (Math.Cos(E) - eccentricity),
                semiMajorAxis * Math.Sqrt(1 - eccentricity * eccentricity) * Math.Sin(E)),
            > 1 => ToReference(
                -semiMajorAxis * (eccentricity - Math.Cosh(E)),
                -semiMajorAxis * Math.Sqrt(eccentricity * eccentricity - 1) * Math.Sinh(E)),
            _ => Vector3D.zero,
        };
    }

    /// <summary>The velocity for an eccentric (or hyperbolic) anomaly in radians, in kilometres a day.</summary>
    public Vector3D velocityAtE(double E)
    {
        double semiMajorAxis = pericenterDistance / (1 - eccentricity);
        double meanMotion = 2 * Math.PI / period;
        if (eccentricity < 1)
        {
            double rate = meanMotion / (1 - eccentricity * Math.Cos(E));
            return ToReference(
                -semiMajorAxis * Math.Sin(E) * rate,
                semiMajorAxis * Math.Sqrt(1 - eccentricity * eccentricity) * Math.Cos(E) * rate);
        }

        if (eccentricity > 1)
        {
            double rate = meanMotion / (eccentricity * Math.Cosh(E) - 1);
            return ToReference(
                semiMajorAxis * Math.Sinh(E) * rate,
                -semiMajorAxis * Math.Sqrt(eccentricity * eccentricity - 1) * Math.Cosh(E) * rate);
        }

        return Vector3D.zero;
    }

    private double MeanAnomaly(double jd) =>
        meanAnomalyAtEpoch * RadiansPerDegree + (jd - epoch) * (2 * Math.PI) / period;

    private Vector3D ToReference(double x, double y)
    {
        Vector3D place = orbitPlaneRotation * new Vector3D(x, y, 0);
        return new Vector3D(place.x, place.z, -place.y);
    }
}
