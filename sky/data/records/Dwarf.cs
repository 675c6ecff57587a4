using Ostrel.SQLite;

namespace Ostrel.Sky.Data;

/// <summary>A dwarf planet.</summary>
[Table("dwarf")]
public sealed class Dwarf : SkyObject, IEllipticalObject
{
    public override SkyObjectType Type => SkyObjectType.Dwarf;

    /// <summary>Kilometres.</summary>
    public double Radius { get; set; }
    public double Albedo { get; set; }
    public SourceType? ModelType { get; set; }
    public SourceType? TextureType { get; set; }
    public override double? AbsoluteMagnitude { get; set; }

    [NoColumn]
    public Ephemeris? Ephemeris { get; set; }

    double? IEllipticalObject.Radius
    {
        get => Radius;
        set => Radius = value ?? 0;
    }

    double? IEllipticalObject.Albedo
    {
        get => Albedo;
        set => Albedo = value ?? 0;
    }
}
