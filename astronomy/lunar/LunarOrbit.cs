namespace Ostrel.Astronomy.Planets.Theories;

/// <summary>What every theory of the Moon shares.</summary>
public abstract class LunarOrbit : CachingOrbit
{
    public override double GetPeriod() => 27.321661;

    public override double GetBoundingRadius() => 405504 * BoundingRadiusSlack;
}
