/*
 * Reads a moment's Julian date as a day or month in the moment's own zone, or in UTC where it has
 * none, and steps to other days and months, carrying the old moment into the new SkyParams.
 */
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>How moments are read as days here: always by the clocks of their own place.</summary>
internal static class CalendarDates
{
    public static AstronomyTimeZoneInfo Zone(this SkyParams moment) => moment.TimeZone ?? AstronomyTimeZoneInfo.Utc;
    public static AstroDate Date(this SkyParams moment) => new(moment.Jd, moment.Zone());
    /// <summary>
    /// The var pattern matches whatever it is given, so the date is worked out once for both parts.
    /// </summary>
    public static (int Year, int Month) Month(this SkyParams moment) => moment.Date() is var date ? (date.Year, date.Month) : default;
    public static SkyParams StartOfDay(this SkyParams moment) => new(TimeUtils.StartOfDay(moment.Jd, moment.Zone()), moment);
    public static SkyParams StartOfNextDay(this SkyParams moment) => new(TimeUtils.StartOfNextDay(moment.Jd, moment.Zone()), moment);
    public static SkyParams AddDays(this SkyParams moment, int days) => new(moment.Date().AddDays(days).Jd, moment);
    public static SkyParams AddMonths(this SkyParams moment, int months) => new(moment.Date().AddMonths(months).Jd, moment);
}
