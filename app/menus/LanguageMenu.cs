/*
 * Opens the list MENU_LANGUAGES of general.json as a panel, whose rows read and write through a
 * LanguageMenuController.
 */
namespace Ostrel.NoctovaPro;

/// <summary>The languages of the program.</summary>
public sealed class LanguageMenu : MenuBase
{
    protected override string TabName => "MENU_LANGUAGES";
    protected override string MenuDescription => "general.json";
    protected override IMenuController MenuControllerInstance => new LanguageMenuController();
}
