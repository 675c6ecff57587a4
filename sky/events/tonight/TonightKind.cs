using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>What tonight's list can be asked for alone. A row of <see cref="Table"/> is a tile on its sheet, its words, and what is looked for.</summary>
/// <param name="Key">Ends the names of its texts: "TONIGHT_KIND_..." on the tile, "TONIGHT_ONLY_..." in the summary.</param>
/// <param name="Types">None: every type.</param>
public sealed record TonightKind(string Name, string Icon, string Key, params SkyObjectType[] Types)
{
    public static readonly TonightKind All = new("all", "sky", "ALL");
    public static readonly TonightKind SolarObjects = new("solar", "planet", "SOLAR",
        SkyObjectType.Planet, SkyObjectType.Asteroid, SkyObjectType.Dwarf, SkyObjectType.Comet);
    public static readonly TonightKind Satellites = new("satellites", "satellite", "SATELLITES", SkyObjectType.Satellite);
    public static readonly TonightKind MeteorShowers = new("showers", "meteor", "SHOWERS", SkyObjectType.MeteorShower);
    public static readonly TonightKind Stars = new("stars", "star", "STARS", SkyObjectType.Star);
    public static readonly TonightKind Constellations = new("constellations", "constellation", "CONSTELLATIONS", SkyObjectType.Constellation);
    public static readonly TonightKind Dso = new("deepSky", "galaxy", "DEEP_SKY", SkyObjectType.DeepSpace);

    /// <summary>In the order of the tiles.</summary>
    public static readonly TonightKind[] Table = [All, SolarObjects, Satellites, MeteorShowers, Stars, Constellations, Dso];
}
