/*
 * Hosts the list of time zones as a panel: a matching state goes on to the list's control, and the
 * title is set once on creation.
 */
namespace Ostrel.NoctovaPro.UI.Controls.LocationPanel;

/// <summary>Where the user picks a time zone.</summary>
public sealed class LocationTimezonePanel : Panel, INavigationPanel
{
    public LocationTimezoneControl? TimezoneControl { get; set; }
    public MenuBar? Title { get; set; }

    public Control RootControl => this;
    public bool CanBeMinimized => false;
    public bool IsMinimized { get; set; }

    public void SetState(IPanelState panelState, Action? completion)
    {
        if (panelState is LocationTimezonePanelState state)
            TimezoneControl?.SetState(state);
        // Runs for a state of another type too, so whoever waits for it goes on.
        completion?.Invoke();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        Title?.Reset(Localization.Localize("LOCATION_TIMEZONE_TITLE"));
    }

    protected override void UpdateAppearanceProgress(float animationState) { }
}
