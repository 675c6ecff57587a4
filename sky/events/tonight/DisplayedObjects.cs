using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>Which kinds of object tonight's list shows; the sheet keeps exactly one flag set.</summary>
public sealed record DisplayedObjects
{
    /// <summary>All kinds.</summary>
    public bool MultiSkyObjectType { get; set; } = true;
    public bool Stars { get; set; }
    public bool Constellations { get; set; }
    public bool Dso { get; set; }
    public bool SolarObjects { get; set; }
    public bool Satellites { get; set; }
    public bool MeteorShowers { get; set; }

    /// <summary>The one kind that is shown; null for all.</summary>
    public string? Only => Stars ? "STARS" : Constellations ? "CONSTELLATIONS" : Dso ? "DEEP_SKY"
        : SolarObjects ? "SOLAR" : Satellites ? "SATELLITES" : MeteorShowers ? "SHOWERS" : null;

    public bool IsMatch(SkyObjectType type) => type switch
    {
        SkyObjectType.Star => Stars,
        SkyObjectType.Planet or SkyObjectType.Asteroid or SkyObjectType.Dwarf or SkyObjectType.Comet => SolarObjects,
        SkyObjectType.Constellation => Constellations,
        SkyObjectType.DeepSpace => Dso,
        SkyObjectType.MeteorShower => MeteorShowers,
        SkyObjectType.Satellite => Satellites,
        _ => false,
    };
}
