namespace Ostrel.NoctovaPro;

/// <summary>Asks at the first start for what the sky needs, one page after another.</summary>
public sealed class IntroPanel : Panel, INavigationPanel
{
    public Control RootControl => this;
    public bool CanBeMinimized => false;
    public bool IsMinimized { get; set; }

    public void SetState(IPanelState state, Action ready) => ready();

    protected override void UpdateAppearanceProgress(float animationState) { }
}
