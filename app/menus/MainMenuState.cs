/*
 * Carries the source, scroll position and icon for opening MainMenu.
 */
namespace Ostrel.NoctovaPro;

/// <summary>This menu, open.</summary>
public sealed class MainMenuState(NavigationSource source, float scrollPosition) : MenuBaseState<MainMenu>(source, scrollPosition)
{
    protected override string Icon => "menu";
}
