namespace Ostrel;

/// <remarks>Whole units are counted in the smallest one that is written, so that none of them ever shows 60.</remarks>
public static partial class FormatUtils
{
    /// <summary>"7h 50m"; Russian keeps that for places in the sky.</summary>
    public static string TimeToString(int h, int m) => Localization.ActiveLanguage == "ru"
        ? string.Create(Numbers, $"{h} {Unit("COMMON_TIME_HOUR_SHORT")} {m:00} {Unit("COMMON_TIME_MINUTE_MEDIUM")}")
        : string.Create(Numbers, $"{h}{Unit("COMMON_TIME_HOUR_SHORT")} {m:00}{Unit("COMMON_TIME_MINUTE_SHORT")}");

    /// <summary>A right ascension: its hours are a place on a circle, which some languages write otherwise than a span of time.</summary>
    public static string HourToString(double v)
    {
        var (hours, minutes, seconds) = Split(Math.Abs(v), 100);
        return string.Create(Numbers,
            $"{(v < 0 ? Minus : "")}{hours % 24}{Unit("COMMON_RIGHT_ASCENSION_HOUR")} "
                + $"{minutes:00}{Unit("COMMON_TIME_MINUTE_SHORT")} {seconds:00.00}{Unit("COMMON_TIME_SECOND_SHORT")}");
    }

    /// <summary>The same in whole minutes.</summary>
    public static string HourToStringShort(double v)
    {
        var minutes = (int)Math.Round(v * 60, MidpointRounding.AwayFromZero);
        return string.Create(Numbers, $"{minutes / 60 % 24}{Unit("COMMON_RIGHT_ASCENSION_HOUR")} {minutes % 60:00}{Unit("COMMON_TIME_MINUTE_SHORT")}");
    }

    public static string DegreeToString(double v, bool withPlus)
    {
        var (degrees, minutes, seconds) = Split(Math.Abs(v), 10);
        return string.Create(Numbers, $"{Sign(v, withPlus)}{degrees % 360}° {minutes:00}' {seconds:00.0}\"");
    }

    /// <summary>As short as the angle allows: degrees, minutes or seconds, never rounded up to the next.</summary>
    public static string DegreeToStringShort(double v, bool withPlus, bool threeDigit)
    {
        var sign = Sign(v, withPlus);

        // In a fraction of a degree whole minutes and seconds are often a hair less: hundredths of a second are rounded first.
        var (degrees, minutes, seconds) = Split(Math.Abs(v), 100);
        if (degrees >= 10 && threeDigit)
            return string.Create(Numbers, $"{sign}{degrees}°");
        if (degrees > 0 || (threeDigit && minutes >= 10))
            return string.Create(Numbers, $"{sign}{degrees}°{minutes:00}'");
        if (minutes >= 10 && !threeDigit)
            return string.Create(Numbers, $"{sign}{minutes:00}'{Math.Floor(seconds):00}\"");
        if (minutes > 0 || (threeDigit && seconds >= 10))
            return string.Create(Numbers, $"{sign}{minutes}'{Math.Floor(seconds):00}\"");
        return string.Create(Numbers, $"{sign}{seconds:0.00}\"");
    }

    /// <summary>A longitude or latitude with the letter of its half of the globe.</summary>
    /// <param name="v">Degrees; beyond 180 it counts from the other side.</param>
    /// <param name="positive">"E" or "N".</param>
    /// <param name="negative">"W" or "S".</param>
    /// <param name="sign">1: whole degrees, 2: and minutes, else seconds too.</param>
    public static string FormatLonLat(double v, string positive, string negative, int sign)
    {
        var a = Math.Abs(v) > 180 ? 360 - Math.Abs(v) : Math.Abs(v);
        var half = v < 0 || v > 180 ? negative : positive;
        if (sign == 1)
            return string.Create(Numbers, $"{Math.Round(a, MidpointRounding.AwayFromZero)}°{half}");
        if (sign == 2)
        {
            var minutes = (int)Math.Round(a * 60, MidpointRounding.AwayFromZero);
            return string.Create(Numbers, $"{minutes / 60}° {minutes % 60:00}'{half}");
        }
        var (degrees, m, seconds) = Split(a, 1);
        return string.Create(Numbers, $"{degrees}° {m:00}' {seconds:00}\"{half}");
    }

    private static string Sign(double v, bool withPlus) => v < 0 ? Minus : withPlus ? "+" : "";

    // Whole units, minutes and seconds of a value that isn't negative, rounded to a share of a second.
    private static (long Units, int Minutes, double Seconds) Split(double value, int perSecond)
    {
        var parts = (long)Math.Round(value * 3600 * perSecond, MidpointRounding.AwayFromZero);
        return (parts / (3600 * perSecond), (int)(parts / (60 * perSecond) % 60), parts % (60 * perSecond) / (double)perSecond);
    }
}
