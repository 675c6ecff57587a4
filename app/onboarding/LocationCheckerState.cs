namespace Ostrel.NoctovaPro;

/// <summary>The question for a place, open alone.</summary>
public sealed class LocationCheckerState() : BasePanelState<LocationCheckerPanel>(NavigationSource.None)
{
    public override bool IsModal => true;
    public override bool IsSilent => true;
    public override bool HasWayBack => false;
}
