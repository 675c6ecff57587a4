namespace Ostrel.Astronomy.Planets.Theories;

/// <summary>What every theory of the Moon shares.</summary>
public abstract class LunarOrbit : CachingOrbit
{
    public override double getPeriod() => 27.321661;

    public override double getBoundingRadius() => 405504 * BoundingRadiusSlack;
}
