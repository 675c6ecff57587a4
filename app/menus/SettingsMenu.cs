namespace Ostrel.NoctovaPro;

/// <summary>The constellations, and the way to the other settings.</summary>
public sealed class SettingsMenu : MenuBase
{
    protected override string TabName => "MENU_SETTINGS";
    protected override string MenuDescription => "settings.json";
    protected override IMenuController MenuControllerInstance => new SettingsMenuController();
}
