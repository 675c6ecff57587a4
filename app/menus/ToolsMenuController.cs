/*
 * Binds the sky tools menu to the application's settings. InitParameters fills one table of
 * switches and one of numbered choices, both keyed by name, and the grid's choice passes through
 * the two converters in either direction.
 */
using Ostrel.NoctovaPro.Settings;

namespace Ostrel.NoctovaPro;

/// <summary>Names, lines and marks over the sky, and the red light.</summary>
public sealed class ToolsMenuController : MenuController
{
    /// <summary>The choices run off, equatorial, azimuth; the stored numbers don't.</summary>
    public static int GetGridVisibilityValue(GridVisibility grid) => grid switch { GridVisibility.Azimuth => 2, GridVisibility.Equatorial => 1, _ => 0 };

    /// <inheritdoc cref="GetGridVisibilityValue"/>
    public static GridVisibility SetGridVisibility(int choice) =>
        choice switch { 1 => GridVisibility.Equatorial, 2 => GridVisibility.Azimuth, _ => GridVisibility.Off };

    protected override void InitParameters()
    {
        // Without settings the method leaves both tables as they were.
        if (ServiceInitializer.Instance<AppSettings>() is not { } settings)
            return;
        BoolParameters = new()
        {
            ["ObjectCaptions"] = Of(settings.ObjectCaptions),
            ["Ecliptic"] = Of(settings.Ecliptic),
            ["ZenithNadir"] = Of(settings.ZenithNadir),
            ["CardinalPoints"] = Of(settings.CardinalPoints),
            ["Horizon"] = Of(settings.Horizon),
            ["TrajectoryTimeMarks"] = Of(settings.TimeMarks),
            ["NightMode"] = Of(settings.NightMode),
        };
        // The grid's accessors read and write the setting at each call. Choice 2 is stored as
        // Azimuth and read back as 2; a number outside the list, such as 7, is stored as Off and
        // read back as 0.
        IntParameters = new()
        {
            ["TrajectoryVisible"] = Of(settings.TrajectoryVisible),
            ["GridVisible"] = new(() => GetGridVisibilityValue(settings.GridVisible.Value), value => settings.GridVisible.Value = SetGridVisibility(value)),
            ["ToolSelection"] = Of(settings.SelectedTool),
            ["CenterCoordinates"] = Of(settings.CenterCoordinates),
        };
    }
}
