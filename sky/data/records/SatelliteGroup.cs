using Ostrel.SQLite;

namespace Ostrel.Sky.Data;

/// <summary>A named group of satellites.</summary>
[Table("satelliteGroup")]
public sealed class SatelliteGroup : SkyObject
{
    public override SkyObjectType Type => SkyObjectType.SatelliteGroup;

    [NoColumn]
    public List<int>? SatelliteIds { get; set; }
}
