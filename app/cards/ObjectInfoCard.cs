namespace Ostrel.NoctovaPro;

/// <summary>Tells all about one object of the sky.</summary>
public sealed class ObjectInfoCard : Panel, INavigationPanel
{
    public Control RootControl => this;
    public bool CanBeMinimized => true;
    public bool IsMinimized { get; set; }

    public void SetState(IPanelState state, Action ready) => ready();
}
