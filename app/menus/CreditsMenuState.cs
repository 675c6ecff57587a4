namespace Ostrel.NoctovaPro;

/// <summary>The credits, open. They always begin at the top.</summary>
public sealed class CreditsMenuState(NavigationSource source) : BasePanelState<CreditsMenu>(source)
{
    protected override string Icon => "info";
}
