namespace Ostrel.Astronomy.Planets.Theories;

/// <summary>Neptune after the older theory.</summary>
public sealed class NeptuneOrbit() : OlderPlanetOrbit(PlanetRow.Neptune, 60190.64325, 4.54e9);
