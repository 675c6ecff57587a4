/*
 * Ties ToolsMenu to a navigation source and scroll position, with "tools" as its icon.
 */
namespace Ostrel.NoctovaPro;

/// <summary>This menu, open.</summary>
public sealed class ToolsMenuState(NavigationSource source, float scrollPosition) : MenuBaseState<ToolsMenu>(source, scrollPosition), IChangesSky
{
    protected override string Icon => "tools";
}
