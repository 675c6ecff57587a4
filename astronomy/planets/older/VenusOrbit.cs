namespace Ostrel.Astronomy.Planets.Theories;

/// <summary>Venus after the older theory.</summary>
public sealed class VenusOrbit() : OlderPlanetOrbit(PlanetRow.Venus, 224.7018, 1.089e8);
