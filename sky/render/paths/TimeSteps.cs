namespace Ostrel.Sky;

/// <summary>How far apart the marks on a path stand, and what is written on them. Times are whole seconds since the beginning of 2000.</summary>
public static class TimeSteps
{
    public const long Day = 86400;

    private const double JD2000 = 2451544.5;
    private const long Hour = 3600;
    private const long Minute = 60;

    /// <summary>Seconds, from a century down to one.</summary>
    private static readonly long[] _steps =
        [36526 * Day, 7306 * Day, 3653 * Day, 1827 * Day, 366 * Day, 183 * Day, 92 * Day, 31 * Day,
            10 * Day, 5 * Day, Day, 28800, 14400, 7200, 3600, 1200, 600, 300, 60, 20, 10, 5, 1];

    public static long SecondByJD(double jd) => (long)(((jd - JD2000) * Day) + 0.5);
    public static double JDBySecond(long second) => ((double)second / Day) + JD2000;

    /// <summary>The finest step that isn't shorter than wanted, and its place in the list.</summary>
    public static (int Index, long Step) Choose(double wanted)
    {
        var index = _steps.Length - 1;
        while (index > 0 && _steps[index] < wanted)
            index--;
        return (index, _steps[index]);
    }

    /// <summary>A clock of 12 hours reads as the region writes it: in Korean, Japanese and Chinese the half of the day comes first.</summary>
    public static string FormatTime(AstroDate date, long timeStep)
    {
        var time = new DateTime(2000, 1, 1, date.Hour, date.Minute, date.Seconds, DateTimeKind.Unspecified);
        if (!Device.Is12HourFormat)
            return time.ToString(timeStep >= Minute ? "%H:mm" : "%H:mm:ss", Localization.RegionCultureInfo);
        return timeStep >= Hour ? DateTimeFormatter.FormatHour(time)
            : DateTimeFormatter.FormatTime(time, timeStep >= Minute ? DateTimeFormatterStyle.Short : DateTimeFormatterStyle.Long);
    }

    public static string FormatDateAndTime(AstroDate date, long timeStep)
    {
        // A full hour that went through a Julian date may come back a hair short: it is still that hour.
        date = date.AddSeconds(0.5);
        return timeStep >= Day ? AstroDateFormatter.FormatDate(date, DateTimeFormatterStyle.Short) : FormatTime(date, timeStep);
    }
}
