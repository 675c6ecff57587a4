using Ostrel.NoctovaPro.Settings;
using Ostrel.Sky;
using Ostrel.Sky.Calendar;

namespace Ostrel.NoctovaPro;

/// <summary>What the days of a calendar need to know, and whom they tell what was touched.</summary>
/// <param name="TimeProvider">The panel's own clock, which stands on the chosen day.</param>
/// <param name="SkyParamsProvider">Over that clock.</param>
public sealed record CalendarGridSettingsProvider(ITimeProvider TimeProvider, IDayInfoProvider DayInfoProvider, IObjects Objects, INavigator Navigator,
    ILocationProvider LocationProvider, SkyParamsProvider SkyParamsProvider, ICalendarSettings CalendarSettings)
{
    /// <summary>Null while the sky doesn't stand.</summary>
    public static CalendarGridSettingsProvider? Create(ITimeProvider clock) =>
        ServiceInitializer.Instance<ISkyCore>() is { } sky && ServiceInitializer.Instance<IDayInfoProvider>() is { } days
        && ServiceInitializer.Instance<IObjects>() is { } objects && ServiceInitializer.Instance<ICalendarSettings>() is { } settings
            ? new(clock, days, objects, sky.Navigator, sky.LocationProvider, sky.SkyParamsProvider(clock), settings)
            : null;
}
