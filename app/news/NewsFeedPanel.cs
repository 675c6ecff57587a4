/*
 * Meets the navigation contract with the panel itself: it can't be minimized, and SetState reports
 * ready at once.
 */
namespace Ostrel.NoctovaPro;

/// <summary>All articles, newest first.</summary>
public sealed class NewsFeedPanel : Panel, INavigationPanel
{
    public Control RootControl => this;
    public bool CanBeMinimized => false;
    public bool IsMinimized { get; set; }
    public void SetState(IPanelState panelState, Action ready) => ready();
}
