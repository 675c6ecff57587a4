/*
 * Stands for the open general menu in navigation and passes the caller's scroll position on.
 */
namespace Ostrel.NoctovaPro;

/// <summary>This menu, open.</summary>
public sealed class GeneralMenuState(NavigationSource source, float scrollPosition) : MenuBaseState<GeneralMenu>(source, scrollPosition)
{
    protected override string Icon => "filter";
}
