namespace Ostrel.Sky;

/// <summary>A navigator of one's own for work in the background. Satellites answer it from the search for their passes.</summary>
public sealed class PlanetNavigator : Navigator
{
    public PlanetNavigator(SolarObject planet, Location location) : base(new Observer(planet, location)) { }

    public PlanetNavigator(Observer observer) : base(observer) { }
}
