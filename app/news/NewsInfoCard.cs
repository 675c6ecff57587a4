namespace Ostrel.NoctovaPro;

/// <summary>One article with all that it leads on to.</summary>
public sealed class NewsInfoCard : Panel, INavigationPanel
{
    public Control RootControl => this;
    public bool CanBeMinimized => true;
    public bool IsMinimized { get; set; }
    public void SetState(IPanelState panelState, Action ready) => ready();
}
