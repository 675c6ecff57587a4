using Ostrel.Astronomy.Planets.Theories;

namespace Ostrel.Astronomy;

/// <summary>Pluto and Charon about their common centre, which lies outside both: shared models for the main thread, new ones for anybody else.</summary>
public static class PlutoSystem
{
    public static readonly IBodyMath Pluto = CreatePluto();
    public static readonly IBodyMath Charon = CreateCharon();

    public static BodyMath CreatePluto() => new(
        new EllipticalOrbit(2035.9818396, 0.003484, 96.168, 223.0539, 337.92, -483.0139, 6.387223, 2452600.5),
        new IAUPrecessingRotationModel(132.993, 0, -6.163, 0, 302.695, 56.3625225), BodyMath.EquatorFrame, BodyMath.EquatorFrame);

    public static BodyMath CreateCharon() => new(
        new EllipticalOrbit(17466.3345384, 0.003484, 96.168, 223.0539, 157.92, -123.0139, 6.387223, 2452600.5),
        new IAUPrecessingRotationModel(132.993, 0, -6.163, 0, 122.695, 56.3625225), BodyMath.EquatorFrame, BodyMath.EquatorFrame);
}
