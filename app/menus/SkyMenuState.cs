/*
 * Ties SkyMenu to a navigation source and scroll position, with "constellation" as its icon.
 */
namespace Ostrel.NoctovaPro;

/// <summary>This menu, open.</summary>
public sealed class SkyMenuState(NavigationSource source, float scrollPosition) : MenuBaseState<SkyMenu>(source, scrollPosition), IChangesSky
{
    protected override string Icon => "constellation";
}
