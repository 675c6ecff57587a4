/*
 * Shows the list MENU_SKY of sky.json, whose rows reach the settings through SkyMenuController.
 */
namespace Ostrel.NoctovaPro;

/// <summary>What the sky shows.</summary>
public sealed class SkyMenu : MenuBase
{
    protected override string TabName => "MENU_SKY";
    protected override string MenuDescription => "sky.json";
    protected override IMenuController MenuControllerInstance => new SkyMenuController();
}
