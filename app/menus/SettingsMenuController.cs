/*
 * Ties the constellation rows to AppSettings and opens the further settings screens.
 * InitParameters fills the tables by parameter name, and OpenView turns a row's parameter into a
 * panel state. The values stay in the settings, which the Of adapters read and write.
 */
using Ostrel.NoctovaPro.Settings;

namespace Ostrel.NoctovaPro;

/// <summary>The constellations, and the way to the other settings.</summary>
public sealed class SettingsMenuController : MenuController
{
    protected override void InitParameters()
    {
        // Set before the settings are looked up, so the ways to other screens exist even without
        // them.
        MenuActions = new() { ["OpenView"] = OpenView };
        if (ServiceInitializer.Instance<AppSettings>() is not { } settings)
            return;
        BoolParameters = new()
        {
            ["ConstellationImage"] = Of(settings.ConstellationImageVisible),
            ["ConstellationGraph"] = Of(settings.ConstellationGraphVisible),
            ["ConstellationBoundary"] = Of(settings.ConstellationBoundaryVisible),
            ["MagnifyStarsWhenConstellationSelected"] = Of(settings.MagnifyStarsWhenConstellationSelected),
        };
        // A choice among several, kept as the number of the enum member.
        IntParameters = new() { ["ConstellationVisibility"] = Of(settings.ConstellationVisible) };
    }

    private static void OpenView(string? view)
    {
        IPanelState? state = view switch
        {
            "MENU_GENERAL" => new GeneralMenuState(NavigationSource.Menu, 0),
            "MENU_SKY" => new SkyMenuState(NavigationSource.Menu, 0),
            "MENU_TOOLS" => new ToolsMenuState(NavigationSource.Menu, 0),
            "MENU_CALIBRATION" => new CalibrationPanelState(NavigationSource.Menu),
            _ => null,
        };
        // A name not listed above opens nothing.
        if (state != null)
            ServiceInitializer.Instance<NavigationManager>()?.Open(state);
    }
}
