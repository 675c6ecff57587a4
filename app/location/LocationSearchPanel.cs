/*
 * Hosts the city search as a navigation panel and links its control to the navigation. SetState
 * passes the state's handler on, so the chosen city goes from the control straight to whoever
 * opened the panel. OnCreate wires the button for coordinates, which opens that panel with the
 * same handler, and listens for OpenStarted, so that typed text gathered at the opening of this
 * panel reaches the field.
 */
namespace Ostrel.NoctovaPro.UI.Controls.LocationPanel;

/// <summary>Where the user finds a city by its name.</summary>
public sealed class LocationSearchPanel : Panel, INavigationPanel
{
    private NavigationManager? _navigation;
    private LocationSearchPanelState? _state;

    public LocationSearchControl? SearchControl { get; set; }
    public MenuBar? Title { get; set; }

    public Control RootControl => this;
    public bool CanBeMinimized => false;
    public bool IsMinimized { get; set; }

    public void SetState(IPanelState panelState, Action? completion)
    {
        // Any other kind of state becomes null here: the control then gets no handler, and the way
        // to the coordinates does nothing.
        _state = panelState as LocationSearchPanelState;
        SearchControl?.SetState(_state?.LocationChanged);
        completion?.Invoke();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        Title?.Reset(Localization.Localize("LOCATION_SEARCH_TITLE"));
        _navigation = ServiceInitializer.Instance<NavigationManager>();
        SearchControl?.CoordinatesWanted += () =>
        {
            if (_state != null)
                _navigation?.Open(new LocationCoordinatePanelState(_state.LocationChanged, NavigationSource.Button));
        };
        _navigation?.OpenStarted += OnOpenStarted;
    }

    protected override void OnDestroy()
    {
        // Without this the manager would go on calling, and holding, a destroyed panel.
        _navigation?.OpenStarted -= OnOpenStarted;
        base.OnDestroy();
    }

    protected override void UpdateAppearanceProgress(float animationState) { }

    private void OnOpenStarted(NavigationManager sender, INavigationPanel? oldPanel, IPanelState oldState, INavigationPanel? newPanel, IPanelState newState)
    {
        if (ReferenceEquals(newPanel, this))
            TypingAhead.Gather(sender, this, (typed, _) => Take(typed));
    }

    private void Take(string typed)
    {
        if (SearchControl?.EditText is not { } field)
            return;
        field.TurnKeyboard(true);
        field.Text += typed;
    }
}
