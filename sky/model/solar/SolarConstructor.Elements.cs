using Ostrel.Astronomy;
using Ostrel.Astronomy.Planets.Theories;
using Ostrel.Astronomy.Planets.Theories.Rotation;

namespace Ostrel.Sky;

// The ways of small bodies, from their elements.
public static partial class SolarConstructor
{
    /// <summary>Null for elements that can't be used, and for any other kind.</summary>
    public static IBodyMath? BodyMathOf(SkyObjectType type, Ephemeris elements, IBodyMath sun)
    {
        try
        {
            return OrbitOf(type, elements) is { } orbit ? Turning(orbit, elements, sun) : null;
        }
        catch (ArgumentException reason)
        {
            Log.Warning($"Elements of a body of the kind {type} can't be used: {reason.Message}");
            return null;
        }
    }

    /// <summary>
    /// Where a body is at the epoch of its elements, and how it moves. Null for one that doesn't come back, or for elements that can't be used.
    /// </summary>
    public static Waypoint? StartOf(SkyObjectType type, Ephemeris e)
    {
        if (!(e.EC is >= 0 and < 1 && e.QR > 0 && double.IsFinite(e.A + e.IN + e.OM + e.W + e.MA + e.N + e.PR + e.JD)))
            return null;

        // A comet's passage of the Sun is measured, an asteroid's only follows from its place at the epoch.
        var passage = type == SkyObjectType.Comet ? e.Tp
            : e.JD - (Math.IEEERemainder(e.MA, 360) / 360 * Waypoint.DaysOfRevolution(e.QR / (1 - e.EC)));
        return double.IsFinite(passage) ? Waypoint.Perihelion(passage, e.QR, e.EC, e.IN, e.OM, e.W).Coast(e.JD) : null;
    }

    /// <summary>On the way that the planets have bent.</summary>
    internal static IBodyMath BentBodyMath(SkyObjectType type, BentWay way, IBodyMath sun) =>
        Turning(new BentOrbit(way.Points, OrbitOf(type, way.Elements)!), way.Elements, sun);

    /// <exception cref="ArgumentException">An element isn't a finite number.</exception>
    private static Orbit? OrbitOf(SkyObjectType type, Ephemeris e) => type switch
    {
        SkyObjectType.Asteroid or SkyObjectType.Dwarf => Ellipse(e.A, e.EC, e.IN, e.OM, e.W, e.MA, e.PR, e.JD),
        SkyObjectType.Comet => new CometOrbit(e.QR, e.EC, e.IN, e.OM, e.W, e.Tp, e.N),
        _ => null,
    };

    /// <summary>The comet that everybody remembers from 1986: run backwards, its present orbit would miss that visit by half the sky.</summary>
    /// <remarks>Only until its bent way is there.</remarks>
    private static BodyMath HalleyBodyMath(Ephemeris e, IBodyMath sun)
    {
        const double PerihelionDistance = 0.5871036, Eccentricity = 0.9672769, MeanMotion = 0.0129692129;
        // On 1 January 2005 both orbits agree to 0.04 degrees.
        const double Change = 2453371.5;
        return Turning(new DisturbedOrbit(new CometOrbit(PerihelionDistance, Eccentricity, 162.24217, 58.86013, 111.86566, 2446470.95895, MeanMotion),
            OrbitOf(SkyObjectType.Comet, e)!, Change), e, sun);
    }

    // Nobody knows how most of them turn: once in ten days, upright.
    private static BodyMath Turning(Orbit orbit, Ephemeris e, IBodyMath sun) =>
        new(orbit, new UniformRotationModel(10, 0, e.JD, 0, 0), BodyMath.EquatorFrame, sun);

    /// <param name="semiMajorAxis">Astronomical units.</param>
    /// <param name="eccentricity">Above 1 for a body that never comes back.</param>
    /// <param name="inclination">Degrees, as the three angles after it.</param>
    /// <param name="node">Of the ascending node.</param>
    /// <param name="pericenter">From the node.</param>
    /// <param name="meanAnomaly">At the epoch.</param>
    /// <param name="period">Days.</param>
    /// <param name="epoch">Julian date.</param>
    private static EllipticalOrbit Ellipse(double semiMajorAxis, double eccentricity, double inclination,
        double node, double pericenter, double meanAnomaly, double period, double epoch) =>
        double.IsFinite(semiMajorAxis + eccentricity + inclination + node + pericenter + meanAnomaly + period + epoch)
            ? new(AstroConstants.Pericenter(semiMajorAxis, eccentricity), eccentricity, inclination, node, pericenter, meanAnomaly, period, epoch)
            : throw new ArgumentException("An element of an orbit is not a finite number.");
}
