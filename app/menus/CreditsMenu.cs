namespace Ostrel.NoctovaPro;

/// <summary>Thanks to everybody whose work the program shows.</summary>
public sealed class CreditsMenu : MenuBase
{
    protected override string TabName => "HELP_CREDITS";
    protected override string MenuDescription => "credits.json";
    protected override IMenuController MenuControllerInstance => new CreditsMenuController();
}
