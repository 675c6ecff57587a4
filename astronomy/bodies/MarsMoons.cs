using Ostrel.Astronomy.Planets.Theories;
using Ostrel.Astronomy.Planets.Theories.Rotation;

namespace Ostrel.Astronomy;

/// <summary>The moons of Mars: shared models for the main thread, new ones for anybody else.</summary>
public static class MarsMoons
{
    public static readonly IBodyMath phobos = CreatePhobos(PrimaryPlanets.mars);
    public static readonly IBodyMath deimos = CreateDeimos(PrimaryPlanets.mars);

    public static BodyMath CreatePhobos(IBodyMath mars) => new(
        new EllipticalOrbit(9235.604280000001, 0.0151, 1.082, 16.946, 157.116, 271.138, 0.318910056, 2455198.0),
        new MarsMoonsRotation.IAUPhobosRotationModel(), BodyMath.EquatorFrame, mars);

    public static BodyMath CreateDeimos(IBodyMath mars) => new(
        new EllipticalOrbit(23455.457144, 0.00033, 1.791, 318.37, 358.233, 158.554, 1.2624407, 2455198.0),
        new MarsMoonsRotation.IAUDeimosRotationModel(), BodyMath.EquatorFrame, mars);
}
