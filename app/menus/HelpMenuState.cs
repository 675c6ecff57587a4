namespace Ostrel.NoctovaPro;

/// <summary>The help, open.</summary>
public sealed class HelpMenuState(NavigationSource source) : BasePanelState<HelpMenu>(source)
{
    protected override string Icon => "help";
}
