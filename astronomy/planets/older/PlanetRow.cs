namespace Ostrel.Astronomy.Planets.Theories;

/// <summary>The planets of the older theories, in the order of their table of elements.</summary>
internal enum PlanetRow
{
    Mercury,
    Venus,
    Mars,
    Jupiter,
    Saturn,
    Uranus,
    Neptune,
    Pluto,
}
