using static Ostrel.AstroConstants;

namespace Ostrel.Astronomy.Planets.Theories;

/// <summary>A precise theory inside a span of years, with Keplerian orbits fitted to its ends before and after.</summary>
public sealed class MixedOrbit : Orbit
{
    private const double DegreesPerRadian = 180 / Math.PI;
    private const double OneMinute = 1.0 / 1440.0;

    private readonly Orbit primary;
    private readonly EllipticalOrbit afterApprox;
    private readonly EllipticalOrbit beforeApprox;
    private readonly double begin;
    private readonly double end;
    private readonly double boundingRadius;

    /// <summary>Takes the theory, the Julian dates between which it holds (the second excluded) and the mass of the central body in kilograms.</summary>
    public MixedOrbit(Orbit orbit, double t0, double t1, double mass)
    {
        primary = orbit;
        begin = t0;
        end = t1;
        beforeApprox = Fit(orbit, t0, mass);
        afterApprox = Fit(orbit, t1, mass);
        boundingRadius = Math.Max(
            primary.getBoundingRadius(),
            Math.Max(beforeApprox.getBoundingRadius(), afterApprox.getBoundingRadius()));
    }

    public override Vector3D positionAtTime(double jd) => At(jd).positionAtTime(jd);

    public override Vector3D velocityAtTime(double jd) => At(jd).velocityAtTime(jd);

    public override double getPeriod() => primary.getPeriod();

    public override double getBoundingRadius() => boundingRadius;

    /// <summary>The ellipse on which a body runs from a place (km) with a velocity (km/s) about a central mass (kg) at a Julian date.</summary>
    /// <remarks>An exactly circular path has no pericentre; its elements are not numbers.</remarks>
    public static EllipticalOrbit StateVectorToOrbit(Vector3D position, Vector3D v, double mass, double t)
    {
        double mu = mass * 6.672e-20;
        double distance = position.magnitude;
        Vector3D momentum = Vector3D.Cross(position, v);
        Vector3D pole = momentum.normalized;
        Vector3D outward = position.normalized;
        Vector3D ahead = Vector3D.Cross(pole, outward);

        double semiMajorAxis = 1 / (2 / distance - v.sqrMagnitude / mu);
        double eSinE = Vector3D.Dot(position, v) / Math.Sqrt(mu * semiMajorAxis);
        double eCosE = 1 - distance / semiMajorAxis;
        double E = Math.Atan2(eSinE, eCosE);
        double e = Math.Sqrt(eCosE * eCosE + eSinE * eSinE);

        // The pole of the reference plane is +y.
        double inclination = pole.y < 1 ? Math.Acos(pole.y) : 0;
        double node = Math.Atan2(pole.x, pole.z);

        double k = momentum.magnitude / mu;
        double cosTrueAnomaly = (k * Vector3D.Dot(v, ahead) - 1) / e;
        double sinTrueAnomaly = k * Vector3D.Dot(v, outward) / e;
        Vector3D pericentre = outward * cosTrueAnomaly - ahead * sinTrueAnomaly;
        Vector3D quarterTurnAhead = outward * sinTrueAnomaly + ahead * cosTrueAnomaly;
        double argument = Math.Atan2(pericentre.y, quarterTurnAhead.y);

        return new EllipticalOrbit(
            semiMajorAxis * (1 - e),
            e,
            inclination * DegreesPerRadian,
            node * DegreesPerRadian,
            argument * DegreesPerRadian,
            (E - eSinE) * DegreesPerRadian,
            2 * Math.PI * Math.Sqrt(semiMajorAxis * semiMajorAxis * semiMajorAxis / mu) / SecondsPerDay,
            t);
    }

    private static EllipticalOrbit Fit(Orbit orbit, double jd, double mass)
    {
        Vector3D start = orbit.positionAtTime(jd);
        Vector3D perMinute = orbit.positionAtTime(jd + OneMinute) - start;
        return StateVectorToOrbit(start, perMinute / 60, mass, jd);
    }

    private Orbit At(double jd) => jd < begin ? beforeApprox : jd < end ? primary : afterApprox;
}
