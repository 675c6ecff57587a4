using System.Globalization;

namespace Ostrel;

/// <summary>Writes dates and times as the user's region has them.</summary>
public static class DateTimeFormatter
{
    public static readonly IReadOnlyList<string> MonthNames = ["Jan", "Feb", "Mar", "Apr", "May", "Jun", "Jul", "Aug", "Sep", "Oct", "Nov", "Dec"];

    private const string Table = "common";
    private static readonly string[] _monthKeys = [.. MonthNames.Select(name => "COMMON_CALENDAR_" + name.ToUpperInvariant())];

    public static IDateTimeFormatterPattern Formatter { get; set; } = new DefaultDateTimeFormatterPattern();
    public static string HourPattern => Formatter.HourPattern;

    public static string DatePattern(DateTimeFormatterStyle dateStyle) => Formatter.DatePattern(dateStyle);
    public static string TimePattern(DateTimeFormatterStyle timeStyle) => Formatter.TimePattern(timeStyle);
    public static string Pattern(DateTimeFormatterStyle dateStyle, DateTimeFormatterStyle timeStyle) => Formatter.Pattern(dateStyle, timeStyle);
    public static string MonthDayPattern(DateTimeFormatterStyle monthStyle) => Formatter.MonthDayPattern(monthStyle);
    public static string YearMonthPattern(DateTimeFormatterStyle monthStyle) => Formatter.YearMonthPattern(monthStyle);

    public static string FormatDate(DateTime date, DateTimeFormatterStyle dateStyle) => Write(date, DatePattern(dateStyle));
    public static string FormatTime(DateTime date, DateTimeFormatterStyle timeStyle) => Write(date, TimePattern(timeStyle));
    public static string Format(DateTime date, DateTimeFormatterStyle dateStyle, DateTimeFormatterStyle timeStyle) =>
        Write(date, Pattern(dateStyle, timeStyle));
    public static string FormatMonthDay(DateTime date, DateTimeFormatterStyle monthStyle) => Write(date, MonthDayPattern(monthStyle));
    public static string FormatYearMonth(DateTime date, DateTimeFormatterStyle monthStyle) => Write(date, YearMonthPattern(monthStyle));
    public static string FormatHour(DateTime date) => Write(date, HourPattern);

    /// <summary>"2024", "44 BC". Astronomers count a year 0: it is 1 BC.</summary>
    public static string FormatYear(int year) => year switch
    {
        > 99 => Number(year),
        > 0 => Number(year) + Text("COMMON_YEAR_AD"),
        _ => Number(1 - year) + Text("COMMON_YEAR_BC"),
    };

    public static string FormatYearInDate(int year) =>
        Text(year > 99 ? "COMMON_YEAR_IN_DATE" : year > 0 ? "COMMON_YEAR_AD_IN_DATE" : "COMMON_YEAR_BC_IN_DATE")
            .Replace("%{RT_YEAR}", Number(year > 0 ? year : 1 - year));

    /// <summary>Of a date that is written in fields of its own: day, month, year. Elsewhere the year comes first.</summary>
    public static bool IsDayFirst => DatePattern(DateTimeFormatterStyle.Medium).StartsWith('d');

    /// <summary>The name of a month; 13 is January again. Japanese dates have its number instead.</summary>
    public static string FormatMonthName(int month, bool inDate) =>
        inDate && Localization.ActiveLanguage == "ja" ? Number(month) : Text(_monthKeys[(((month - 1) % 12) + 12) % 12]);

    public static string FormatMonthInDate(int month) => Text("COMMON_MONTH_IN_DATE").Replace("%{RT_MONTH}", FormatMonthName(month, false));
    public static string FormatDayInDate(int day) => Text("COMMON_DAY_IN_DATE").Replace("%{RT_DAY}", day.ToString("00", CultureInfo.InvariantCulture));

    /// <summary>Writes by a pattern; a single letter means itself, not one of the platform's own patterns.</summary>
    internal static string Write(DateTime date, string pattern)
    {
        var culture = Localization.RegionCultureInfo;
        return pattern.Length switch
        {
            0 => "",
            1 => date.ToString("%" + pattern, culture),
            _ => date.ToString(PatternHelper.ForMoment(pattern, date, culture.TwoLetterISOLanguageName), culture),
        };
    }

    private static string Number(int value) => value.ToString(CultureInfo.InvariantCulture);
    private static string Text(string key) => Localization.Localize(key, Table);
}
