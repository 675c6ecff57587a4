/*
 * Gives navigation a panel whose title is set once, in OnCreate, and which takes nothing from its
 * state.
 */
namespace Ostrel.NoctovaPro;

/// <summary>Helps the user to calibrate the compass.</summary>
public sealed class CalibrationPanel : Panel, INavigationPanel
{
    public MenuBar? MenuBar { get; set; }

    public Control RootControl => this;
    public bool CanBeMinimized => true;
    public bool IsMinimized { get; set; }

    /// <summary>
    /// The state is not read, so completion runs before this method returns.
    /// </summary>
    public void SetState(IPanelState panelState, Action? completion) => completion?.Invoke();

    protected override void OnCreate()
    {
        base.OnCreate();
        MenuBar?.Reset(Localization.Localize("MENU_CALIBRATION"));
    }

    protected override void UpdateAppearanceProgress(float animationState) { }
}
