namespace Ostrel.Astronomy.Planets.Theories;

/// <summary>Pluto on an ellipse that nothing disturbs.</summary>
public sealed class PlutoOrbit() : OlderPlanetOrbit(PlanetRow.Pluto, 90779.235, 7.38e9);
