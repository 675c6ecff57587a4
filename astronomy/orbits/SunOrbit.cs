namespace Ostrel.Astronomy.Planets.Theories;

/// <summary>The Sun, at rest in the origin of the heliocentric frame.</summary>
public sealed class SunOrbit : CachingOrbit
{
    public override Vector3D ComputePosition(double jd) => Vector3D.Zero;

    public override double GetPeriod() => 0;

    public override double GetBoundingRadius() => 0;
}
