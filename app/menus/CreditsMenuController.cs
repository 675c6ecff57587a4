namespace Ostrel.NoctovaPro;

/// <summary>Thanks to everybody whose work the program shows.</summary>
public sealed class CreditsMenuController : MenuController
{
    protected override void InitParameters() => MenuActions = new() { ["OpenUrl"] = MainMenuController.OpenUrl };
}
