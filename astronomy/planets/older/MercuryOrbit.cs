namespace Ostrel.Astronomy.Planets.Theories;

/// <summary>Mercury after the older theory.</summary>
public sealed class MercuryOrbit() : OlderPlanetOrbit(PlanetRow.Mercury, 87.9522, 6.98e7);
