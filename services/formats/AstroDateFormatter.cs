namespace Ostrel;

/// <summary>Writes astronomical dates in the user's region, years before Christ too, which the platform's own dates don't have.</summary>
public static class AstroDateFormatter
{
    // Any leap year serves for the months and days of a date that the platform can't hold, such as 29 February 1500 of the Julian calendar.
    private const int SurrogateYear = 4;

    private const int FirstYearWithoutEra = 100;

    // The platform fills shorter ones up with zeros.
    private const int FirstLongYear = 1000;

    public static string FormatMonthDay(AstroDate date, DateTimeFormatterStyle monthStyle) => DateTimeFormatter.FormatMonthDay(Surrogate(date), monthStyle);
    public static string FormatTime(AstroDate date, DateTimeFormatterStyle timeStyle) => DateTimeFormatter.FormatTime(Surrogate(date), timeStyle);
    public static string FormatHour(AstroDate date) => DateTimeFormatter.FormatHour(Surrogate(date));
    public static string FormatYear(AstroDate date) => DateTimeFormatter.FormatYear(date.Year);
    public static string FormatYearMonth(AstroDate date, DateTimeFormatterStyle monthStyle) => Write(date, DateTimeFormatter.YearMonthPattern(monthStyle));
    public static string FormatDate(AstroDate date, DateTimeFormatterStyle dateStyle) => Write(date, DateTimeFormatter.DatePattern(dateStyle));

    public static string Format(AstroDate date, DateTimeFormatterStyle dateStyle, DateTimeFormatterStyle timeStyle) =>
        Write(date, DateTimeFormatter.Pattern(dateStyle, timeStyle));

    /// <summary>A moment in a line of its own, joined as the language does it.</summary>
    public static string FormatMoment(AstroDate date, DateTimeFormatterStyle dateStyle, DateTimeFormatterStyle timeStyle) =>
        Localization.Localize("SHARING_DATE_TIME", "share").Replace("%{RT_DATE}", FormatDate(date, dateStyle), StringComparison.Ordinal)
            .Replace("%{RT_TIME}", FormatTime(date, timeStyle), StringComparison.Ordinal);

    /// <summary>The pattern with the year's text in it, quoted: many words for "before Christ" hold letters that mean hours.</summary>
    public static string ReplaceYear(string pattern, int year)
    {
        // The word for "year" is up to the pattern.
        var text = DateTimeFormatter.FormatYearInDate(year).TrimEnd('年', '년');
        if (year < FirstYearWithoutEra)
            pattern = PatternHelper.RemoveYearLetter(pattern);
        return pattern.Replace("yyyy", "'" + text.Replace("'", "''") + "'");
    }

    private static string Write(AstroDate date, string pattern)
    {
        var surrogate = Surrogate(date);
        return DateTimeFormatter.Write(surrogate, surrogate.Year == date.Year && date.Year >= FirstLongYear ? pattern : ReplaceYear(pattern, date.Year));
    }

    private static DateTime Surrogate(AstroDate date) =>
        TimeUtils.LocalDate(date) ?? new DateTime(SurrogateYear, date.Month, date.Day, date.Hour, date.Minute, date.Seconds, DateTimeKind.Local);
}
