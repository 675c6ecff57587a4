namespace Ostrel.Sky.SkyCalculator;

/// <summary>
/// A night is called by its evening: until shortly before sunrise the one of the day before is still under way. Where the Sun stays down it lasts to noon.
/// </summary>
public static class LocalNight
{
    /// <summary>From the midnight before a polar night to the noons with which it begins and ends. Days.</summary>
    public const double Noon = 0.5, NextNoon = 1.5;

    /// <summary>From the end of a night to sunrise: with this half hour nobody plans anything any more. Days.</summary>
    public const double Dawn = 1 / 48.0;

    /// <summary>The midnight before the evening of the night that is under way or comes next. Where the Sun doesn't set, that of the day.</summary>
    public static double Of(double jd, AstronomyTimeZoneInfo zone, SkyObject sun, INavigator navigator)
    {
        var day = TimeUtils.StartOfDay(jd, zone);
        var before = TimeUtils.StartOfDay(day - 0.5, zone);
        return jd < End(before, zone, sun, navigator) ? before : day;
    }

    /// <summary>
    /// When the next night takes its place: half an hour before sunrise, though not before midnight, at noon where the Sun stays down, and at midnight where
    /// it stays up.
    /// </summary>
    /// <param name="night">The midnight before its evening.</param>
    public static double End(double night, AstronomyTimeZoneInfo zone, SkyObject sun, INavigator navigator)
    {
        var morning = TimeUtils.StartOfNextDay(night, zone);
        var rise = SkyObjectCalculator.GetTodayRiseTime(sun, morning, navigator, zone);
        if (rise > 0)
            return Math.Max(morning, rise - Dawn);
        return SunlightPhaseCalculator.SunlightPhaseAltitude(sun, morning + Noon, navigator, 0) < 0 ? morning + Noon : morning;
    }
}
