using static Ostrel.AstroConstants;

namespace Ostrel.Sky.Calendar;

/// <summary>A date of the calendar, whatever the zone: it is counted, so that neighbours differ by one.</summary>
/// <remarks>Days last 23 to 25 hours. Moments and numbers made of them aren't safe names for a day; its date is.</remarks>
public readonly record struct LocalDay(int Number)
{
    public static LocalDay Of(SkyParams param) => Of(param.Jd, param.TimeZone);

    /// <summary>The date that a zone shows at a moment.</summary>
    public static LocalDay Of(double jd, AstronomyTimeZoneInfo? zone)
    {
        var date = new AstroDate(jd, zone ?? AstronomyTimeZoneInfo.Utc);
        return new((int)Math.Round(new AstroDate(date.Year, date.Month, date.Day, AstronomyTimeZoneInfo.Utc).Jd + 0.5));
    }

    /// <summary>Its midnight in a zone. Julian date.</summary>
    public double Start(AstronomyTimeZoneInfo? zone)
    {
        var date = new AstroDate(Number - 0.5 + Second, AstronomyTimeZoneInfo.Utc);
        return new AstroDate(date.Year, date.Month, date.Day, zone ?? AstronomyTimeZoneInfo.Utc).Jd;
    }

    public LocalDay Add(int days) => new(Number + days);
}
