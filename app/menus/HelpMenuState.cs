/*
 * Stands for the open help menu, with scroll position 0.
 */
namespace Ostrel.NoctovaPro;

/// <summary>The help, open.</summary>
public sealed class HelpMenuState(NavigationSource source) : MenuBaseState<HelpMenu>(source, 0)
{
    protected override string Icon => "help";
}
