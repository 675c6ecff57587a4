using Ostrel.SQLite;

namespace Ostrel.Sky.Data;

/// <summary>A comet.</summary>
[Table("comet")]
public sealed class Comet : SkyObject, IEllipticalObject
{
    public override SkyObjectType Type => SkyObjectType.Comet;

    /// <summary>Kilometres.</summary>
    public double? Radius { get; set; }
    public double? Albedo { get; set; }
    public SourceType? ModelType { get; set; }
    public SourceType? TextureType { get; set; }

    /// <summary>Of the magnitudes, Julian date.</summary>
    public double? ObservationJd { get; set; }
    public override double? AbsoluteMagnitude { get; set; }

    /// <summary>How fast it fades with distance.</summary>
    public double? Slope { get; set; }
    public double? AngularComaDiameter { get; set; }
    public double? ComaMagnitude { get; set; }

    [NoColumn]
    public Ephemeris? Ephemeris { get; set; }
}
