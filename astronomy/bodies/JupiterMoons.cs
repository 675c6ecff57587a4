/*
 * Builds the four moons, each from an orbit theory, an IAU rotation model and a given Jupiter. The
 * orbit counts from Jupiter's equator at the date asked for, the rotation from the Earth's equator
 * of J2000. The shared fields hang on PrimaryPlanets.Jupiter, so their first use also builds the
 * shared planets.
 */
using Ostrel.Astronomy.Planets.Theories;
using Ostrel.Astronomy.Planets.Theories.Rotation;

namespace Ostrel.Astronomy;

/// <summary>The four great moons of Jupiter: shared models for the main thread, new ones for anybody else.</summary>
public static class JupiterMoons
{
    public static readonly IBodyMath Callisto = CreateCallisto(PrimaryPlanets.Jupiter);
    public static readonly IBodyMath Ganymede = CreateGanymede(PrimaryPlanets.Jupiter);
    public static readonly IBodyMath Europa = CreateEuropa(PrimaryPlanets.Jupiter);
    public static readonly IBodyMath Io = CreateIo(PrimaryPlanets.Jupiter);

    /// <summary>
    /// The model keeps this Jupiter and asks it for its equator at each position, so another thread
    /// must pass a Jupiter of its own, not the shared one.
    /// </summary>
    public static BodyMath CreateCallisto(IBodyMath jupiter) =>
        new(new JupiterMoonsOrbit.CallistoOrbit(), new JupiterMoonsRotation.IAUCallistoRotationModel(), BodyMath.EquatorFrame, jupiter);

    public static BodyMath CreateGanymede(IBodyMath jupiter) =>
        new(new JupiterMoonsOrbit.GanymedeOrbit(), new JupiterMoonsRotation.IAUGanymedeRotationModel(), BodyMath.EquatorFrame, jupiter);

    public static BodyMath CreateEuropa(IBodyMath jupiter) =>
        new(new JupiterMoonsOrbit.EuropaOrbit(), new JupiterMoonsRotation.IAUEuropaRotationModel(), BodyMath.EquatorFrame, jupiter);

    public static BodyMath CreateIo(IBodyMath jupiter) =>
        new(new JupiterMoonsOrbit.IoOrbit(), new JupiterMoonsRotation.IAUIoRotationModel(), BodyMath.EquatorFrame, jupiter);
}
