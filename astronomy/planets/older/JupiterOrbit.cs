namespace Ostrel.Astronomy.Planets.Theories;

/// <summary>Jupiter after the older theory.</summary>
public sealed class JupiterOrbit() : OlderPlanetOrbit(PlanetRow.Jupiter, 4332.66855, 8.16e8);
