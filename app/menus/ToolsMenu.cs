namespace Ostrel.NoctovaPro;

/// <summary>Names, lines and marks over the sky.</summary>
public sealed class ToolsMenu : MenuBase
{
    protected override string TabName => "MENU_TOOLS";
    protected override string MenuDescription => "tools.json";
    protected override IMenuController MenuControllerInstance => new ToolsMenuController();
}
