namespace Ostrel.NoctovaPro;

/// <summary>The sky's year, month by month.</summary>
public sealed class CalendarPanel : Panel, INavigationPanel
{
    public Control RootControl => this;
    public bool CanBeMinimized => true;
    public bool IsMinimized { get; set; }

    public void SetState(IPanelState state, Action ready) => ready();
}
