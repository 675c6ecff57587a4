namespace Ostrel.NoctovaPro;

/// <summary>A menu in the stack of panels, and how far it was scrolled.</summary>
public class MenuBaseState<T>(NavigationSource source, float scrollPosition) : BasePanelState<T>(source), IMenuState where T : MenuBase
{
    public float ScrollPosition { get; set; } = scrollPosition;
}
