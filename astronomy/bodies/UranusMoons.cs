using Ostrel.Astronomy.Planets.Theories;
using Ostrel.Astronomy.Planets.Theories.Rotation;

namespace Ostrel.Astronomy;

/// <summary>The five great moons of Uranus: shared models for the main thread, new ones for anybody else.</summary>
public static class UranusMoons
{
    public static readonly IBodyMath Oberon = CreateOberon(PrimaryPlanets.Uranus);
    public static readonly IBodyMath Titania = CreateTitania(PrimaryPlanets.Uranus);
    public static readonly IBodyMath Umbriel = CreateUmbriel(PrimaryPlanets.Uranus);
    public static readonly IBodyMath Ariel = CreateAriel(PrimaryPlanets.Uranus);
    public static readonly IBodyMath Miranda = CreateMiranda(PrimaryPlanets.Uranus);

    public static BodyMath CreateOberon(IBodyMath uranus) => Create(4, new UranusMoonsRotation.IAUOberonRotationModel(), uranus);

    public static BodyMath CreateTitania(IBodyMath uranus) => Create(3, new UranusMoonsRotation.IAUTitaniaRotationModel(), uranus);

    public static BodyMath CreateUmbriel(IBodyMath uranus) => Create(2, new UranusMoonsRotation.IAUUmbrielRotationModel(), uranus);

    public static BodyMath CreateAriel(IBodyMath uranus) => Create(1, new UranusMoonsRotation.IAUArielRotationModel(), uranus);

    public static BodyMath CreateMiranda(IBodyMath uranus) => Create(0, new UranusMoonsRotation.IAUMirandaRotationModel(), uranus);

    private static BodyMath Create(int moon, RotationModel rotation, IBodyMath uranus) =>
        new(UranMoonsOrbit.CreateUranianSatelliteOrbit(moon), rotation, BodyMath.EquatorFrame, uranus);
}
