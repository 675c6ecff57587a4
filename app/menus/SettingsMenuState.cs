/*
 * Opens SettingsMenu and marks it with IChangesSky, as its switches alter the constellations.
 */
namespace Ostrel.NoctovaPro;

/// <summary>This menu, open.</summary>
public sealed class SettingsMenuState(NavigationSource source, float scrollPosition) : MenuBaseState<SettingsMenu>(source, scrollPosition), IChangesSky
{
    protected override string Icon => "settings";
}
