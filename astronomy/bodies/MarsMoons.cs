using Ostrel.Astronomy.Planets.Theories;
using Ostrel.Astronomy.Planets.Theories.Rotation;

namespace Ostrel.Astronomy;

/// <summary>The moons of Mars: shared models for the main thread, new ones for anybody else.</summary>
public static class MarsMoons
{
    public static readonly IBodyMath Phobos = CreatePhobos(PrimaryPlanets.Mars);
    public static readonly IBodyMath Deimos = CreateDeimos(PrimaryPlanets.Mars);

    // Their theories count from the equator of the Earth and know no parent's.
    public static BodyMath CreatePhobos(IBodyMath mars) => new(
        new MarsMoonsOrbit.PhobosOrbit(), new MarsMoonsRotation.IAUPhobosRotationModel(), BodyMath.EquatorFrame, BodyMath.EquatorFrame);

    public static BodyMath CreateDeimos(IBodyMath mars) => new(
        new MarsMoonsOrbit.DeimosOrbit(), new MarsMoonsRotation.IAUDeimosRotationModel(), BodyMath.EquatorFrame, BodyMath.EquatorFrame);
}
