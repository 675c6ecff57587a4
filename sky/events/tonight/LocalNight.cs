namespace Ostrel.Sky.SkyCalculator;

/// <summary>A night is called by its evening: until sunrise the one of the day before is still under way.</summary>
public static class LocalNight
{
    /// <summary>The midnight before the evening of the night that is under way or comes next. Where the Sun doesn't rise, that of the day.</summary>
    public static double Of(double jd, AstronomyTimeZoneInfo zone, SkyObject sun, INavigator navigator)
    {
        var day = TimeUtils.StartOfDay(jd, zone);
        var rise = SkyObjectCalculator.GetTodayRiseTime(sun, day, navigator, zone);
        return rise > 0 && jd < rise ? TimeUtils.StartOfDay(day - 0.5, zone) : day;
    }
}
