namespace Ostrel.NoctovaPro.UI.Controls.LocationPanel;

/// <summary>The choice of the place, open.</summary>
public class LocationPickPanelState(NavigationSource source) : BasePanelState<LocationPickPanel>(source)
{
    public override bool IsSilent => true;
    protected override string Icon => "location";
}
