namespace Ostrel.Astronomy.Planets.Theories;

/// <summary>Uranus after the older theory.</summary>
public sealed class UranusOrbit() : OlderPlanetOrbit(PlanetRow.Uranus, 30686.07698, 3.01e9);
