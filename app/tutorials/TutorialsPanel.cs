namespace Ostrel.NoctovaPro;

/// <summary>The list of all tutorials.</summary>
public sealed class TutorialsPanel : Panel, INavigationPanel
{
    public Control RootControl => this;
    public bool CanBeMinimized => true;
    public bool IsMinimized { get; set; }

    public void SetState(IPanelState state, Action ready) => ready();

    protected override void UpdateAppearanceProgress(float animationState) { }
}
