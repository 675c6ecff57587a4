/*
 * Carries the source, scroll position and icon with which the navigation opens LanguageMenu.
 */
namespace Ostrel.NoctovaPro;

/// <summary>This menu, open.</summary>
public sealed class LanguageMenuState(NavigationSource source, float scrollPosition) : MenuBaseState<LanguageMenu>(source, scrollPosition)
{
    protected override string Icon => "language";
}
