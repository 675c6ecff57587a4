namespace Ostrel.NoctovaPro;

/// <summary>The passes of an object over the observer's place.</summary>
public class PassesView : Panel, INavigationPanel
{
    protected override void UpdateAppearanceProgress(float animationState) { }
    public Control RootControl => this;
    public bool CanBeMinimized => true;
    public bool IsMinimized { get; set; }

    public void SetState(IPanelState panelState, Action ready) => ready();
}
