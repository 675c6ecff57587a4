namespace Ostrel.NoctovaPro;

/// <summary>Finds objects and events by what one types.</summary>
public sealed class SearchPanel : Panel, INavigationPanel
{
    public Control RootControl => this;
    public bool CanBeMinimized => true;
    public bool IsMinimized { get; set; }

    public void SetState(IPanelState state, Action ready) => ready();

    /// <summary>Puts the keyboard focus into the field.</summary>
    public void TurnOnKeyboard()
    {
    }
}
