namespace Ostrel.NoctovaPro;

/// <summary>The form for the newsletter.</summary>
public sealed class NxProEmailSubscriptionView : Panel, INavigationPanel
{
    public Control RootControl => this;
    public bool CanBeMinimized => false;
    public bool IsMinimized { get; set; }

    public void SetState(IPanelState state, Action ready) => ready();

    protected override void UpdateAppearanceProgress(float animationState) { }
}
