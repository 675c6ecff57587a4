namespace Ostrel.NoctovaPro;

/// <summary>What is worth seeing tonight, and how good the night is.</summary>
public sealed class VisibleTonightView : Panel, INavigationPanel
{
    public Control RootControl => this;
    public bool CanBeMinimized => true;
    public bool IsMinimized { get; set; }

    public void SetState(IPanelState state, Action ready) => ready();
}
