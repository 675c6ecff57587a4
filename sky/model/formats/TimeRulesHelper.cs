using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro.Core;

/// <summary>The moment for which the sky is set when the user wants to see an event: now while it is on, else its start.</summary>
public static class TimeRulesHelper
{
    private const double Millisecond = 1.1574074074074074e-8;

    public static (SkyParams Params, bool IsNow) GetSimpleSkyParams(ITimeProvider timeProvider,
        Location? location, double curJd, double startDate, double endDate)
    {
        if (curJd > endDate || curJd < startDate)
            curJd = startDate;
        return (new SkyParams(curJd, location, timeProvider.TimeZone), timeProvider.Now && Math.Abs(curJd - timeProvider.NowJd) < Millisecond);
    }

    public static (SkyParams Params, bool IsNow) GetSimpleSkyParams(ITimeProvider timeProvider,
        Location? location, double curJd, CalendarEvent calendarEvent) =>
        GetSimpleSkyParams(timeProvider, location, curJd, calendarEvent.StartDate, calendarEvent.EndDate);

    /// <summary>Seen from another day than today, its midnight takes the place of the present.</summary>
    public static (SkyParams Params, bool IsNow) GetSkyParams(ITimeProvider timeProvider, Location? location, double fromJd, CalendarEvent calendarEvent)
    {
        var today = TimeUtils.StartOfDay(timeProvider.NowJd, timeProvider.TimeZone);
        var day = TimeUtils.StartOfDay(fromJd, timeProvider.TimeZone);
        return GetSimpleSkyParams(timeProvider, location, Math.Abs(day - today) < Millisecond ? timeProvider.NowJd : day, calendarEvent);
    }
}
