/*
 * Gives the main screen test one name: no panel type.
 */
namespace Ostrel;

public static class IPanelStateExtensions
{
    public static bool IsMainScreen(this IPanelState panelState) => panelState.PanelType == null;
}
