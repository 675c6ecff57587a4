/*
 * Hosts the coordinate entry as a screen and ties its control to navigation. SetState hands the
 * panel state to the control, whose events lead back out: a saved place goes to the state's
 * handler, a click on the zone opens the time zones. The zone chosen there is written into the
 * same state, which the control reads at the next SetState.
 */
namespace Ostrel.NoctovaPro.UI.Controls.LocationPanel;

/// <summary>Where the user types the coordinates of a place.</summary>
public sealed class LocationCoordinatePanel : Panel, INavigationPanel
{
    private LocationCoordinatePanelState? _state;

    public LocationCoordinateControl? CoordinatesControl { get; set; }
    public MenuBar? Title { get; set; }

    public Control RootControl => this;
    public bool CanBeMinimized => false;
    public bool IsMinimized { get; set; }

    private static NavigationManager? Navigation => ServiceInitializer.Instance<NavigationManager>();

    /// <summary>Comes again when the user returns from the time zones.</summary>
    public void SetState(IPanelState panelState, Action? completion)
    {
        _state = panelState as LocationCoordinatePanelState;
        if (_state != null)
            CoordinatesControl?.SetState(_state);
        completion?.Invoke();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        Title?.Reset(Localization.Localize("LOCATION_COORDINATES_TITLE"));
        CoordinatesControl?.LocationChanged += location => _state?.LocationChanged(location);
        CoordinatesControl?.TimeZoneClick += () =>
            Navigation?.Open(new LocationTimezonePanelState(TakesZone(_state), CoordinatesControl.GetTimeZone(), NavigationSource.Button));
    }

    protected override void UpdateAppearanceProgress(float animationState) { }

    /// <summary>
    /// Binds the state at the click, so the zone lands there even if _state changes meanwhile.
    /// </summary>
    private static TimezoneChangedHandler TakesZone(LocationCoordinatePanelState? state) => zone =>
    {
        // With the flag still set, the control would prefer the coordinates' zone.
        if (state != null)
            (state.CustomTimeZone, state.IsAutoTimeZone) = (zone, false);
        Navigation?.Back();
    };
}
