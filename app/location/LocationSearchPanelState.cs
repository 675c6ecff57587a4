/*
 * Carries the handler for the chosen city from whoever opens the search to LocationSearchPanel,
 * which reads it in SetState.
 */
namespace Ostrel.NoctovaPro.UI.Controls.LocationPanel;

/// <summary>The search for a city, open.</summary>
public sealed class LocationSearchPanelState(LocationChangedHandler locationChanged, NavigationSource source) : BasePanelState<LocationSearchPanel>(source)
{
    public LocationChangedHandler LocationChanged { get; } = locationChanged;

    public override bool IsSilent => true;
    protected override string Icon => "search";
}
