namespace Ostrel.Sky;

/// <summary>The numbers of the Sun, the planets and their largest moons in the catalogue, where all of them are of the kind "Planet".</summary>
public static class BodyId
{
    public const int Sun = 0, Mercury = 1, Venus = 2, Earth = 3, Mars = 4, Jupiter = 5, Saturn = 6, Uranus = 7, Neptune = 8;

    /// <summary>The point round which Pluto and its moons go: no body to look at.</summary>
    public const int PlutoCentre = 9;

    /// <summary>Moons have two digits, the first of them that of their planet; and so has Pluto.</summary>
    public const int FirstMoon = 10, Moon = 31, Iapetus = 62, Pluto = 91, Charon = 92;
}
