using Ostrel.Sky;

namespace Ostrel.NoctovaPro.UI.Controls.LocationPanel;

/// <summary>Where the user sets the place from which the sky is seen.</summary>
public sealed class LocationPickPanel : Panel, INavigationPanel
{
    private IPanelState? _state;
    private bool _init;

    public LocationPickControl? LocationPickControl { get; set; }
    public MenuBar? Title { get; set; }

    public Control RootControl => this;
    public override string PanelTag => "location";
    public bool CanBeMinimized => true;
    public bool IsMinimized { get; set; }

    public void SetState(IPanelState panelState, Action? completion)
    {
        _state = panelState;
        Init();
        LocationPickControl?.UpdateLocation(null);

        // The search is a click away, and opens with the list of them.
        if (ServiceInitializer.Instance<ISkyCore>()?.LocationProvider is LocationProvider cities)
            _ = cities.ReadCitiesAhead(Localization.ActiveLanguage);
        completion?.Invoke();
    }

    protected override void UpdateAppearanceProgress(float animationState) { }

    private void Init()
    {
        if (_init)
            return;
        _init = true;
        Title?.Reset(Localization.Localize("LOCATION_TITLE"));
        LocationPickControl?.OpenSearchLocation += () => Navigation?.Open(new LocationSearchPanelState(TakesPlace(_state), NavigationSource.Button));
        LocationPickControl?.OpenManualCoordinates += () => Navigation?.Open(new LocationCoordinatePanelState(TakesPlace(_state), NavigationSource.Button));
        LocationPickControl?.CurrentLocationFound += () =>
        {
            if (Asker(_state) is { } asker)
                Navigation?.Back(asker);
        };
    }

    private static NavigationManager? Navigation => ServiceInitializer.Instance<NavigationManager>();

    /// <summary>The screen of the first start that wanted a place. It goes on by itself once it has one.</summary>
    private static IPanelState? Asker(IPanelState? state)
    {
        if (state is not { Source: NavigationSource.Intro } || Navigation?.OpenedStack is not { } stack)
            return null;
        for (var i = 1; i < stack.Count; i++)
            if (stack[i] == state)
                return stack[i - 1];
        return null;
    }

    /// <summary>By the time somebody has found a place, this panel may have ended: another one shows it then.</summary>
    private static LocationChangedHandler TakesPlace(IPanelState? state) => location =>
    {
        ServiceInitializer.Instance<ISkyCore>()?.LocationProvider.CurrentLocation = location;

        // From the coordinates the way back may lead through the search.
        Navigation?.Back(Asker(state) ?? state);
    };
}
