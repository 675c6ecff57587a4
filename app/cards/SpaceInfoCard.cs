namespace Ostrel.NoctovaPro;

/// <summary>Shows where a body stands among the planets.</summary>
public sealed class SpaceInfoCard : Panel, INavigationPanel
{
    public Control RootControl => this;
    public bool CanBeMinimized => true;
    public bool IsMinimized { get; set; }

    public void SetState(IPanelState state, Action ready) => ready();
}
