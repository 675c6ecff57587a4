namespace Ostrel.NoctovaPro.UI.Controls.LocationPanel;

/// <summary>Where the user sets the place from which the sky is seen.</summary>
public class LocationPickPanel : Panel, INavigationPanel
{
    public Control RootControl => this;
    public bool CanBeMinimized => true;
    public bool IsMinimized { get; set; }

    public virtual void SetState(IPanelState panelState, Action? completion) => completion?.Invoke();
}
