namespace Ostrel.NoctovaPro;

/// <summary>The events of one object or article, with the days on which they fall.</summary>
public sealed class ConnectedEventsView : Panel, INavigationPanel
{
    public Control RootControl => this;
    public bool CanBeMinimized => true;
    public bool IsMinimized { get; set; }

    public void SetState(IPanelState state, Action ready) => ready();
}
