namespace Ostrel.NoctovaPro.UI.Controls.LocationPanel;

/// <summary>Where the user finds a city by its name.</summary>
public sealed class LocationSearchPanel : Panel, INavigationPanel
{
    public LocationSearchControl? SearchControl { get; set; }
    public MenuBar? Title { get; set; }

    public Control RootControl => this;
    public bool CanBeMinimized => false;
    public bool IsMinimized { get; set; }

    public void SetState(IPanelState panelState, Action? completion)
    {
        SearchControl?.SetState((panelState as LocationSearchPanelState)?.LocationChanged);
        completion?.Invoke();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        Title?.Reset(GetType(), Localization.Localize("LOCATION_SEARCH_TITLE"));
    }

    protected override void UpdateAppearanceProgress(float animationState) { }
}
