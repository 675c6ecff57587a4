namespace Ostrel.Astronomy.Planets.Theories;

/// <summary>Mars after the older theory.</summary>
public sealed class MarsOrbit() : OlderPlanetOrbit(PlanetRow.Mars, 686.998725, 2.49e8);
