using Ostrel.NoctovaPro;
using Ostrel.Sky;

namespace Ostrel;

/// <summary>Stands in for the interface while the sky runs by itself: what one wants to try there is set on it by hand.</summary>
internal sealed class FakeInterface : Component
{
    public SelectionScript? selection { get; set; }
    public NxProStarsScript? starsScript { get; set; }
    public SatellitesScript? satellitesScript { get; set; }
    public double hour { get; set; }
    public int magicDay { get; set; }
    public SkyObjectType typeToSelect { get; set; }
    public int idToSelect { get; set; } = -1;
}
