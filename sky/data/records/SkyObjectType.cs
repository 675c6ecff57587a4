namespace Ostrel.Sky;

/// <summary>The kinds of objects. Stored in databases, favourites and links: a number never changes its meaning.</summary>
public enum SkyObjectType
{
    None,
    Star,

    /// <summary>The Sun, planets and moons.</summary>
    Planet,
    Constellation,
    DeepSpace,
    MeteorShower,
    Satellite,
    Asteroid,
    Dwarf,
    Comet,
    Mission,
    UFO,
    SatelliteGroup,

    /// <summary>How many there are; no object has it.</summary>
    LastSkyObjectType,
}
