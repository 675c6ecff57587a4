using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>Opens the passes of an object.</summary>
public class PassesViewState(SkyObject obj, (SkyParams, bool) skyParams, NavigationSource source) : ViewPanelState<PassesView>(source, skyParams, true)
{
    public SkyObject Object { get; } = obj;

    /// <summary>Invisible ones too.</summary>
    public bool IsViewAllPasses { get; set; }

    /// <summary>For which the list was last filled.</summary>
    public SkyParams CalculatedParam { get; set; }

    protected override string Icon => "list";
}
