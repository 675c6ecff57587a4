/*
 * Keeps five grid providers for its whole life, hands them shared settings through Init, which has
 * to run before any of them is used, and picks one by a mode given as text.
 */
using System.Globalization;
using Ostrel.NoctovaPro.Settings;

namespace Ostrel.NoctovaPro;

/// <summary>Finds what fills the pages of a mode: "0" events, "1" Moon, "2" meteor showers, "3" visibility.</summary>
public sealed class CalendarGridFactory(ICalendarSettings settings)
{
    private const int Visibility = 3;

    // Visibility as rings, then as bars.
    private readonly CalendarGridProvider[] _providers =
        [new EventsCalendarGridProvider(), new MoonCalendarGridProvider(), new MeteorsCalendarGridProvider(),
            new VisibilityCalendarGridProvider(true), new VisibilityCalendarGridProvider(false)];

    public void Init(CalendarGridSettingsProvider settingsProvider, INavigationPanel panel, CalendarPanelState panelState)
    {
        foreach (var provider in _providers)
            provider.Init(settingsProvider, panel, panelState);
    }

    public CalendarGridProvider? GetProvider(string mode)
    {
        // NumberStyles.None takes digits only, so "-1", " 1" and null fail here, and "4" is
        // refused although the array has that index.
        if (!int.TryParse(mode, NumberStyles.None, CultureInfo.InvariantCulture, out var number) || number > Visibility)
        {
            Log.Error($"no provider for mod {mode}!");
            return null;
        }

        // Visibility has two places, 3 for rings and 4 for bars, and the setting is read at each
        // call.
        return _providers[number == Visibility && !settings.IsCircleChartSelected.Value ? number + 1 : number];
    }
}
