namespace Ostrel.NoctovaPro;

/// <summary>The first menu: the way to everything else.</summary>
public sealed class MainMenu : MenuBase
{
    public override string PanelTag => "menu";
    protected override string TabName => "MENU";
    protected override string MenuDescription => "menu.json";
    protected override IMenuController MenuControllerInstance => new MainMenuController();
}
