/*
 * Joins a title key, the description general.json and a controller for MenuBase.
 */
namespace Ostrel.NoctovaPro;

/// <summary>Place, units, sounds and controls.</summary>
public sealed class GeneralMenu : MenuBase
{
    protected override string TabName => "MENU_GENERAL";
    protected override string MenuDescription => "general.json";
    /// <summary>
    /// Each read makes a new controller.
    /// </summary>
    protected override IMenuController MenuControllerInstance => new GeneralMenuController();
}
