/*
 * Picks the kind of calendar card from the tab's name once, as the state is made, so a later
 * change of the chart setting doesn't alter it.
 */
using Ostrel.NoctovaPro.Settings;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>A day of the calendar.</summary>
/// <param name="tabName">Of the calendar: "0" events, "1" Moon, "2" meteor showers, "3" visibility.</param>
public sealed class SharingCalendarState(SkyParams param, string tabName) : BaseSharingState<SharingCalendar>(param, TypeOf(tabName))
{
    /// <summary>
    /// The guarded "3" must stand first; without registered settings null == true is false, and the
    /// line chart is taken.
    /// </summary>
    private static SharingTypes TypeOf(string tabName) => tabName switch
    {
        "0" => SharingTypes.CalendarEvents,
        "1" => SharingTypes.CalendarMoon,
        "2" => SharingTypes.CalendarMeteors,
        "3" when ServiceInitializer.Instance<ICalendarSettings>()?.IsCircleChartSelected.Value == true => SharingTypes.CalendarVisibilityCircleChart,
        "3" => SharingTypes.CalendarVisibilityLineChart,
        _ => SharingTypes.None,
    };
}
