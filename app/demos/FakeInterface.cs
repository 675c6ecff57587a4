using Ostrel.NoctovaPro;
using Ostrel.Sky;

namespace Ostrel;

/// <summary>Stands in for the interface while the sky runs by itself: what one wants to try there is set on it by hand.</summary>
internal sealed class FakeInterface : Component
{
    public SelectionScript? Selection { get; set; }
    public NxProStarsScript? StarsScript { get; set; }
    public SatellitesScript? SatellitesScript { get; set; }
    public double Hour { get; set; }
    public int MagicDay { get; set; }
    public SkyObjectType TypeToSelect { get; set; }
    public int IdToSelect { get; set; } = -1;
}
