namespace Ostrel.NoctovaPro;

/// <summary>A menu that the navigation opens.</summary>
public abstract class MenuBase : Panel, INavigationPanel
{
    public Control RootControl => this;
    public bool CanBeMinimized => true;
    public bool IsMinimized { get; set; }

    public virtual void SetState(IPanelState panelState, Action? completion) => completion?.Invoke();
}
