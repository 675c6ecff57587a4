using Ostrel.SQLite;

namespace Ostrel.Sky.Data;

/// <summary>An asteroid.</summary>
[Table("asteroid")]
public sealed class Asteroid : SkyObject, IEllipticalObject
{
    public override SkyObjectType Type => SkyObjectType.Asteroid;

    /// <summary>Kilometres.</summary>
    public double? Radius { get; set; }
    public double? Albedo { get; set; }
    public SourceType? ModelType { get; set; }
    public SourceType? TextureType { get; set; }
    public override double? AbsoluteMagnitude { get; set; }

    [NoColumn]
    public Ephemeris? Ephemeris { get; set; }
}
