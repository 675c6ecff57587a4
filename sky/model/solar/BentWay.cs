using Ostrel.Astronomy.Planets.Theories;

namespace Ostrel.Sky;

/// <summary>The way of a small body as the planets bend it.</summary>
/// <param name="Elements">From which it was worked out.</param>
/// <param name="Points">It leads through them.</param>
/// <param name="Certain">Julian dates between which the body is where its way says.</param>
public sealed record BentWay(Ephemeris Elements, Waypoint[] Points, DoubleRange Certain);
