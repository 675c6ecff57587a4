namespace Ostrel.NoctovaPro;

/// <summary>Tells all about one dated event.</summary>
public sealed class EventInfoCard : Panel, INavigationPanel
{
    public Control RootControl => this;
    public bool CanBeMinimized => true;
    public bool IsMinimized { get; set; }

    public void SetState(IPanelState state, Action ready) => ready();
}
