namespace Ostrel.Astronomy.Planets.Theories;

/// <summary>A Keplerian orbit, elliptic or hyperbolic, from fixed elements.</summary>
/// <remarks>A parabola (eccentricity exactly 1) isn't solved here: its place is the origin. See <see cref="CometOrbit"/>.</remarks>
public sealed partial class EllipticalOrbit : Orbit
{
    private const double RadiansPerDegree = Math.PI / 180;

    /// <summary>Kilometres.</summary>
    public double PericenterDistance;

    public double Eccentricity;

    /// <summary>Degrees, like the other three angles. Whoever changes one of the first three calls <see cref="RefreshPlaneRotation"/>.</summary>
    public double Inclination;

    public double AscendingNode;
    public double ArgOfPeriapsis;
    public double MeanAnomalyAtEpoch;

    /// <summary>Days; for a hyperbola the time in which the mean anomaly grows by a full turn.</summary>
    public double Period;

    /// <summary>Julian date of <see cref="MeanAnomalyAtEpoch"/>.</summary>
    public double Epoch;

    /// <summary>From the orbit plane (pericentre on +x, pole on +z) to the reference frame.</summary>
    public QuaternionD OrbitPlaneRotation;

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
        this.PericenterDistance = pericenterDistance;
        this.Eccentricity = eccentricity;
        this.Inclination = inclination;
        this.AscendingNode = ascendingNode;
        this.ArgOfPeriapsis = argOfPeriapsis;
        this.MeanAnomalyAtEpoch = meanAnomalyAtEpoch;
        this.Period = period;
        this.Epoch = epoch;
        RefreshPlaneRotation();
    }

    public EllipticalOrbit(EllipticalOrbit other)
    {
        PericenterDistance = other.PericenterDistance;
        Eccentricity = other.Eccentricity;
        Inclination = other.Inclination;
        AscendingNode = other.AscendingNode;
        ArgOfPeriapsis = other.ArgOfPeriapsis;
        MeanAnomalyAtEpoch = other.MeanAnomalyAtEpoch;
        Period = other.Period;
        Epoch = other.Epoch;
        OrbitPlaneRotation = other.OrbitPlaneRotation;
    }

    public override Vector3D PositionAtTime(double jd) => PositionAtE(EccentricAnomaly(MeanAnomaly(jd)));

    public override Vector3D VelocityAtTime(double jd) => VelocityAtE(EccentricAnomaly(MeanAnomaly(jd)));

    public override double GetPeriod() => Period;

    public override double GetBoundingRadius() =>
        Eccentricity < 1 ? PericenterDistance * (1 + Eccentricity) / (1 - Eccentricity) : double.PositiveInfinity;

    /// <summary>The place for an eccentric (or hyperbolic) anomaly in radians.</summary>
    public Vector3D PositionAtE(double eccentricAnomaly)
    {
        double semiMajorAxis = PericenterDistance / (1 - Eccentricity);
        return Eccentricity switch
        {
            < 1 => ToReference(
                semiMajorAxis * (Math.Cos(eccentricAnomaly) - Eccentricity),
                semiMajorAxis * Math.Sqrt(1 - Eccentricity * Eccentricity) * Math.Sin(eccentricAnomaly)),
            > 1 => ToReference(
                -semiMajorAxis * (Eccentricity - Math.Cosh(eccentricAnomaly)),
                -semiMajorAxis * Math.Sqrt(Eccentricity * Eccentricity - 1) * Math.Sinh(eccentricAnomaly)),
            _ => Vector3D.Zero,
        };
    }

    /// <summary>The velocity for an eccentric (or hyperbolic) anomaly in radians, in kilometres a day.</summary>
    public Vector3D VelocityAtE(double eccentricAnomaly)
    {
        double semiMajorAxis = PericenterDistance / (1 - Eccentricity);
        double meanMotion = 2 * Math.PI / Period;
        if (Eccentricity < 1)
        {
            double rate = meanMotion / (1 - Eccentricity * Math.Cos(eccentricAnomaly));
            return ToReference(
                -semiMajorAxis * Math.Sin(eccentricAnomaly) * rate,
                semiMajorAxis * Math.Sqrt(1 - Eccentricity * Eccentricity) * Math.Cos(eccentricAnomaly) * rate);
        }

        if (Eccentricity > 1)
        {
            double rate = meanMotion / (Eccentricity * Math.Cosh(eccentricAnomaly) - 1);
            return ToReference(
                semiMajorAxis * Math.Sinh(eccentricAnomaly) * rate,
                -semiMajorAxis * Math.Sqrt(Eccentricity * Eccentricity - 1) * Math.Cosh(eccentricAnomaly) * rate);
        }

        return Vector3D.Zero;
    }

    private double MeanAnomaly(double jd) =>
        MeanAnomalyAtEpoch * RadiansPerDegree + (jd - Epoch) * (2 * Math.PI) / Period;

    private Vector3D ToReference(double x, double y)
    {
        Vector3D place = OrbitPlaneRotation * new Vector3D(x, y, 0);
        return new Vector3D(place.X, place.Z, -place.Y);
    }
}
