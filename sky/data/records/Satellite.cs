using Ostrel.SQLite;

namespace Ostrel.Sky.Data;

/// <summary>An artificial satellite.</summary>
[Table("satellite")]
public sealed class Satellite : SkyObject
{
    public override SkyObjectType Type => SkyObjectType.Satellite;
    public string? NoradId { get; set; }
    public string? CosparId { get; set; }
    public double? IntrinsicMagnitude { get; set; }
    public double? MaximumMagnitude { get; set; }
    public string? Model { get; set; }

    [NoColumn]
    public Tle? Tle { get; set; }

    [NoColumn]
    public List<int>? SatelliteGroupIds { get; set; }
}
