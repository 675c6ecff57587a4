using Ostrel.Astronomy.Planets.Theories;
using Ostrel.Astronomy.Planets.Theories.Rotation;

namespace Ostrel.Astronomy;

/// <summary>The moons of Saturn: shared models for the main thread, new ones for anybody else.</summary>
public static class SaturnMoons
{
    public static readonly IBodyMath Hyperion = CreateHyperion(PrimaryPlanets.Saturn);
    public static readonly IBodyMath Iapetus = CreateIapetus(PrimaryPlanets.Saturn);
    public static readonly IBodyMath Titan = CreateTitan(PrimaryPlanets.Saturn);
    public static readonly IBodyMath Rhea = CreateRhea(PrimaryPlanets.Saturn);
    public static readonly IBodyMath Dione = CreateDione(PrimaryPlanets.Saturn);
    public static readonly IBodyMath Tethys = CreateTethys(PrimaryPlanets.Saturn);
    public static readonly IBodyMath Enceladus = CreateEnceladus(PrimaryPlanets.Saturn);
    public static readonly IBodyMath Mimas = CreateMimas(PrimaryPlanets.Saturn);

    /// <summary>It tumbles; a fast precession stands for that.</summary>
    public static BodyMath CreateHyperion(IBodyMath saturn) =>
        new(new SaturnMoonsOrbit.HyperionOrbit(), new PrecessingRotationModel(5, 0, AstroConstants.J2000, 61, 145, 7.0127999999999995), saturn);

    public static BodyMath CreateIapetus(IBodyMath saturn) =>
        new(new SaturnMoonsOrbit.IapetusOrbit(), new SaturnMoonsRotation.IAUIapetusRotationModel(), BodyMath.EquatorFrame, saturn);

    public static BodyMath CreateTitan(IBodyMath saturn) =>
        new(new SaturnMoonsOrbit.TitanOrbit(), new SaturnMoonsRotation.IAUTitanRotationModel(), BodyMath.EquatorFrame, saturn);

    public static BodyMath CreateRhea(IBodyMath saturn) =>
        new(new SaturnMoonsOrbit.RheaOrbit(), new SaturnMoonsRotation.IAURheaRotationModel(), BodyMath.EquatorFrame, saturn);

    public static BodyMath CreateDione(IBodyMath saturn) =>
        new(new SaturnMoonsOrbit.DioneOrbit(), new SaturnMoonsRotation.IAUDioneRotationModel(), BodyMath.EquatorFrame, saturn);

    public static BodyMath CreateTethys(IBodyMath saturn) =>
        new(new SaturnMoonsOrbit.TethysOrbit(), new SaturnMoonsRotation.IAUTethysRotationModel(), BodyMath.EquatorFrame, saturn);

    public static BodyMath CreateEnceladus(IBodyMath saturn) =>
        new(new SaturnMoonsOrbit.EnceladusOrbit(), new SaturnMoonsRotation.IAUEnceladusRotationModel(), BodyMath.EquatorFrame, saturn);

    public static BodyMath CreateMimas(IBodyMath saturn) =>
        new(new SaturnMoonsOrbit.MimasOrbit(), new SaturnMoonsRotation.IAUMimasRotationModel(), BodyMath.EquatorFrame, saturn);
}
