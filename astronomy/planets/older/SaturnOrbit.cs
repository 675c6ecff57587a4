namespace Ostrel.Astronomy.Planets.Theories;

/// <summary>Saturn after the older theory.</summary>
public sealed class SaturnOrbit() : OlderPlanetOrbit(PlanetRow.Saturn, 10759.42493, 1.5e9);
