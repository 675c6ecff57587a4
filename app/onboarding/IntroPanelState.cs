namespace Ostrel.NoctovaPro;

/// <summary>The pages of the first start, open.</summary>
public sealed class IntroPanelState() : BasePanelState<IntroPanel>(NavigationSource.None)
{
    public override bool IsModal => true;
    public override bool IsSilent => true;
    public override bool HasWayBack => false;
}
