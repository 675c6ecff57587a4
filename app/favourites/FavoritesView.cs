namespace Ostrel.NoctovaPro;

/// <summary>What the user has marked with a star.</summary>
public sealed class FavoritesView : Panel, INavigationPanel
{
    public Control RootControl => this;
    public bool CanBeMinimized => true;
    public bool IsMinimized { get; set; }

    public void SetState(IPanelState state, Action ready) => ready();
}
