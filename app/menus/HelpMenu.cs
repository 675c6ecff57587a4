namespace Ostrel.NoctovaPro;

/// <summary>The way to questions, how-to lists and glossary.</summary>
public sealed class HelpMenu : MenuBase
{
    protected override string TabName => "MENU_HELP";
    protected override string MenuDescription => "menu.json";
    protected override IMenuController MenuControllerInstance => new HelpMenuController(null);
}
