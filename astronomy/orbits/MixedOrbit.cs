using static Ostrel.AstroConstants;

namespace Ostrel.Astronomy.Planets.Theories;

/// <summary>A precise theory inside a span of years, with Keplerian orbits fitted to its ends before and after.</summary>
public sealed class MixedOrbit : Orbit
{
    private const double DegreesPerRadian = 180 / Math.PI;
    private const double OneMinute = 1.0 / 1440.0;

    private readonly Orbit _primary;
    private readonly EllipticalOrbit _afterApprox;
    private readonly EllipticalOrbit _beforeApprox;
    private readonly double _begin;
    private readonly double _end;
    private readonly double _boundingRadius;

    /// <summary>Takes the theory, the Julian dates between which it holds (the second excluded) and the mass of the central body in kilograms.</summary>
    public MixedOrbit(Orbit orbit, double t0, double t1, double mass)
    {
        _primary = orbit;
        _begin = t0;
        _end = t1;
        _beforeApprox = Fit(orbit, t0, mass);
        _afterApprox = Fit(orbit, t1, mass);
        _boundingRadius = Math.Max(
            _primary.GetBoundingRadius(),
            Math.Max(_beforeApprox.GetBoundingRadius(), _afterApprox.GetBoundingRadius()));
    }

    public override Vector3D PositionAtTime(double jd) => At(jd).PositionAtTime(jd);

    public override Vector3D VelocityAtTime(double jd) => At(jd).VelocityAtTime(jd);

    public override double GetPeriod() => _primary.GetPeriod();

    public override double GetBoundingRadius() => _boundingRadius;

    /// <summary>The ellipse on which a body runs from a place (km) with a velocity (km/s) about a central mass (kg) at a Julian date.</summary>
    /// <remarks>An exactly circular path has no pericentre; its elements are not numbers.</remarks>
    public static EllipticalOrbit StateVectorToOrbit(Vector3D position, Vector3D v, double mass, double t)
    {
        double mu = mass * 6.672e-20;
        double distance = position.Length;
        Vector3D momentum = Vector3D.Cross(position, v);
        Vector3D pole = momentum.Normalized;
        Vector3D outward = position.Normalized;
        Vector3D ahead = Vector3D.Cross(pole, outward);

        double semiMajorAxis = 1 / (2 / distance - v.LengthSquared / mu);
        double eSinE = Vector3D.Dot(position, v) / Math.Sqrt(mu * semiMajorAxis);
        double eCosE = 1 - distance / semiMajorAxis;
        double eccentricAnomaly = Math.Atan2(eSinE, eCosE);
        double e = Math.Sqrt(eCosE * eCosE + eSinE * eSinE);

        // The pole of the reference plane is +y.
        double inclination = pole.Y < 1 ? Math.Acos(pole.Y) : 0;
        double node = Math.Atan2(pole.X, pole.Z);

        double k = momentum.Length / mu;
        double cosTrueAnomaly = (k * Vector3D.Dot(v, ahead) - 1) / e;
        double sinTrueAnomaly = k * Vector3D.Dot(v, outward) / e;
        Vector3D pericentre = outward * cosTrueAnomaly - ahead * sinTrueAnomaly;
        Vector3D quarterTurnAhead = outward * sinTrueAnomaly + ahead * cosTrueAnomaly;
        double argument = Math.Atan2(pericentre.Y, quarterTurnAhead.Y);

        return new EllipticalOrbit(
            semiMajorAxis * (1 - e),
            e,
            inclination * DegreesPerRadian,
            node * DegreesPerRadian,
            argument * DegreesPerRadian,
            (eccentricAnomaly - eSinE) * DegreesPerRadian,
            2 * Math.PI * Math.Sqrt(semiMajorAxis * semiMajorAxis * semiMajorAxis / mu) / SecondsPerDay,
            t);
    }

    private static EllipticalOrbit Fit(Orbit orbit, double jd, double mass)
    {
        Vector3D start = orbit.PositionAtTime(jd);
        Vector3D perMinute = orbit.PositionAtTime(jd + OneMinute) - start;
        return StateVectorToOrbit(start, perMinute / 60, mass, jd);
    }

    private Orbit At(double jd) => jd < _begin ? _beforeApprox : jd < _end ? _primary : _afterApprox;
}
