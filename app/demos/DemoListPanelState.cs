namespace Ostrel.NoctovaPro;

internal sealed class DemoListPanelState(NavigationSource source) : BasePanelState<DemoListPanel>(source)
{
    /// <summary>Where the list was left.</summary>
    public double Offset { get; set; }
}
