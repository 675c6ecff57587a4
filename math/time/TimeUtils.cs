namespace Ostrel;

/// <summary>The present moment, and where the hours, days, months and years of a zone begin, as Julian dates (UTC).</summary>
public static class TimeUtils
{
    public static readonly DateTime ReferenceTime1970 = DateTime.UnixEpoch;

    /// <summary>The identifier of this computer's zone in the IANA database.</summary>
    public static string CurrentTimeZoneName
    {
        get
        {
            var id = TimeZoneInfo.Local.Id;
            return TimeZoneInfo.TryConvertWindowsIdToIanaId(id, out var iana) ? iana : id;
        }
    }

    public static DayOfWeek FirstDayOfWeek => MathHost.FirstDayOfWeek();

    /// <summary>To the millisecond.</summary>
    public static double GetNowJD() => AstroDate.Convert(WallClock.Utc)!.Value.Jd;

    /// <summary>The full hours since the local day began.</summary>
    public static int GetNowHour(AstronomyTimeZoneInfo info)
    {
        var now = GetNowJD();
        return (int)((now - StartOfDay(now, info)) * 24);
    }

    public static double StartOfMinute(double jd, AstronomyTimeZoneInfo info) => new AstroDate(jd, info).StartOfMinute.Jd;

    public static double StartOfHour(double jd, AstronomyTimeZoneInfo info) => new AstroDate(jd, info).StartOfHour.Jd;

    public static double StartOfDay(double jd, AstronomyTimeZoneInfo info) => new AstroDate(jd, info).Date.Jd;

    public static double StartOfDay(int year, int month, int day, AstronomyTimeZoneInfo info) => new AstroDate(year, month, day, info).Jd;

    /// <summary>Days have 23 to 25 hours: noon is always on the same day as the midnight before it, and so is the noon after.</summary>
    public static double StartOfNextDay(double jd, AstronomyTimeZoneInfo info) => StartOfDay(StartOfDay(jd, info) + 1.5, info);

    public static double StartOfMonth(double jd, AstronomyTimeZoneInfo info)
    {
        var date = new AstroDate(jd, info);
        return new AstroDate(date.Year, date.Month, 1, info).Jd;
    }

    public static double StartOfYear(double jd, AstronomyTimeZoneInfo info) => new AstroDate(new AstroDate(jd, info).Year, 1, 1, info).Jd;

    public static double StartOfToday(AstronomyTimeZoneInfo info) => StartOfDay(GetNowJD(), info);

    /// <summary>The offset from UTC in hours; seconds of an offset, as local mean times have them, are dropped.</summary>
    public static float LocalZoneHour(double jd, AstronomyTimeZoneInfo info) =>
        ReferenceEquals(info, AstronomyTimeZoneInfo.Utc) ? 0 : Hours(info.GetUtcOffset(jd));

    public static float LocalZoneHour(AstroDate date) => LocalZoneHour(date.Jd, date.TimeZone);

    public static float LocalZoneHour(DateTime utc, AstronomyTimeZoneInfo info) => Hours(info.GetUtcOffset(utc));

    /// <summary>What the date's zone shows, as the platform's local time; nothing where that has no such day.</summary>
    public static DateTime? LocalDate(AstroDate date)
    {
        if (AstroDate.Convert(date) is null)
        {
            return null;
        }

        // Convert has refused all fields that don't make a date.
        return new DateTime(date.Year, date.Month, date.Day, date.Hour, date.Minute, date.Seconds, DateTimeKind.Local);
    }

    public static DateTime? LocalDate(double jd, AstronomyTimeZoneInfo info) => LocalDate(new AstroDate(jd, info));

    public static DateTime ConvertFromUnixTimestamp(double timestamp) => ReferenceTime1970.AddSeconds(timestamp);

    public static long ConvertToUnixTimestamp(DateTime date) => (long)Math.Floor((date.ToUniversalTime() - ReferenceTime1970).TotalSeconds);

    private static float Hours(TimeSpan offset) => offset.Hours + (offset.Minutes / 60f);
}
