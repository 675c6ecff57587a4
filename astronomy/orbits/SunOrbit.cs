namespace Ostrel.Astronomy.Planets.Theories;

/// <summary>The Sun, at rest in the origin of the heliocentric frame.</summary>
public sealed class SunOrbit : CachingOrbit
{
    public override Vector3D computePosition(double jd) => Vector3D.zero;

    public override double getPeriod() => 0;

    public override double getBoundingRadius() => 0;
}
