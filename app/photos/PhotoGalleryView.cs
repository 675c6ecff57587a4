namespace Ostrel.NoctovaPro;

/// <summary>All photos that the user has taken.</summary>
public sealed class PhotoGalleryView : Panel, INavigationPanel
{
    public Control RootControl => this;
    public bool CanBeMinimized => true;
    public bool IsMinimized { get; set; }

    public void SetState(IPanelState state, Action ready) => ready();
}
