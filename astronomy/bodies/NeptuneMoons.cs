/*
 * Builds Neptune's moons, each from an orbit and a rotation model. Larissa, Proteus and Nereid
 * move in Neptune's equator and keep the planet passed in, to ask it for its orientation at each
 * date; Triton uses fixed axes. The type of the last constructor argument decides: a body is
 * wrapped in a BodyMeanEquatorFrame, a frame is used as it is.
 */
using Ostrel.Astronomy.Planets.Theories;
using Ostrel.Astronomy.Planets.Theories.Rotation;

namespace Ostrel.Astronomy;

/// <summary>The moons of Neptune: shared models for the main thread, new ones for anybody else.</summary>
public static class NeptuneMoons
{
    public static readonly IBodyMath Triton = CreateTriton(PrimaryPlanets.Neptune);
    public static readonly IBodyMath Larissa = CreateLarissa(PrimaryPlanets.Neptune);
    public static readonly IBodyMath Proteus = CreateProteus(PrimaryPlanets.Neptune);
    public static readonly IBodyMath Nereid = CreateNereid(PrimaryPlanets.Neptune);

    /// <summary>Its theory counts from the equator of the Earth and knows no parent's.</summary>
    public static BodyMath CreateTriton(IBodyMath neptune) => new(
        new NeptuneMoonsOrbit.TritonOrbit(), new NeptuneMoonsRotation.IAUTritonRotationModel(), BodyMath.EquatorFrame, BodyMath.EquatorFrame);

    /// <summary>
    /// Orbits answer in kilometres and BodyMath scales them to radii of the Earth: 73445.0328 km
    /// become about 11.53.
    /// </summary>
    public static BodyMath CreateLarissa(IBodyMath neptune) => new(
        new EllipticalOrbit(73445.0328, 0.0014, 0.744, 324.857, 215.004, 157.543, 0.55465386, 2451545.0),
        new NeptuneMoonsRotation.IAULarissaRotationModel(), BodyMath.EquatorFrame, neptune);

    public static BodyMath CreateProteus(IBodyMath neptune) => new(
        new EllipticalOrbit(117529.38241175, 0.0005, 1.09, 330.943, 267.246, 213.916, 1.12231547, 2450085.5),
        new NeptuneMoonsRotation.IAUProteusRotationModel(), BodyMath.EquatorFrame, neptune);

    /// <summary>
    /// The date 2447763.5 stands in both the orbit and the rotation model; changing one leaves the
    /// other as it was.
    /// </summary>
    public static BodyMath CreateNereid(IBodyMath neptune) => new(
        new EllipticalOrbit(1371733.392, 0.7512, 28.385, 190.678, 17.69, 36.056, 360.13619, 2447763.5),
        new UniformRotationModel(0.48, 0, 2447763.5, 0, 0), BodyMath.EquatorFrame, neptune);
}
