namespace Ostrel.NoctovaPro;

/// <summary>One photo after the other.</summary>
public sealed class PhotoView : Panel, INavigationPanel
{
    public Control RootControl => this;
    public bool CanBeMinimized => true;
    public bool IsMinimized { get; set; }

    public void SetState(IPanelState state, Action ready) => ready();
}
