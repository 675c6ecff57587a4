/*
 * Builds .NET format strings from the date and time patterns of the region's culture, which
 * PatternHelper trims or adapts where a style needs it. Pattern joins the results of DatePattern
 * and TimePattern. Nothing is kept here between calls: culture, language and the 12-hour setting
 * are read anew.
 */
using System.Globalization;

namespace Ostrel;

/// <summary>Patterns of the region's culture, without weekdays, and with the clock of the user's system.</summary>
public sealed class DefaultDateTimeFormatterPattern : IDateTimeFormatterPattern
{
    public const string Hour12 = "%h tt";
    /// <summary>
    /// The percent sign makes a lone H a custom format; without it .NET takes it for a standard one
    /// and throws.
    /// </summary>
    public const string Hour24 = "%H";

    private const string TwoDigits = "HH";

    private static DateTimeFormatInfo Culture => Localization.RegionCultureInfo.DateTimeFormat;
    private static string Language => Localization.RegionCultureInfo.TwoLetterISOLanguageName;

    /// <summary>
    /// HourWithDesignator gives null for languages without a pattern of their own, which then get
    /// Hour12.
    /// </summary>
    public string HourPattern => !Device.Is12HourFormat
        ? PatternHelper.HasTwoDigits(Language) ? TwoDigits : Hour24
        : PatternHelper.HourWithDesignator(Language) ?? Hour12;

    /// <summary>
    /// Short takes the day out, and ClearPattern the doubled delimiter: "M/d/yyyy" becomes
    /// "M//yyyy", then "M/yyyy".
    /// </summary>
    public string YearMonthPattern(DateTimeFormatterStyle monthStyle) => monthStyle switch
    {
        DateTimeFormatterStyle.Short => PatternHelper.ClearPattern(Culture.ShortDatePattern.Replace("d", "")),
        DateTimeFormatterStyle.Medium => PatternHelper.MediumMonth(Culture.YearMonthPattern, Language),
        DateTimeFormatterStyle.Long => Culture.YearMonthPattern,
        _ => "",
    };

    public string MonthDayPattern(DateTimeFormatterStyle monthStyle) => monthStyle switch
    {
        DateTimeFormatterStyle.Short => PatternHelper.ShortMonthDay(Culture.ShortDatePattern, Language),
        DateTimeFormatterStyle.Medium => PatternHelper.MediumMonth(Culture.MonthDayPattern, Language),
        DateTimeFormatterStyle.Long => Culture.MonthDayPattern,
        _ => "",
    };

    /// <summary>
    /// In Medium "dddd, MMMM d, yyyy" becomes "dddd, MMM d, yyyy", then "MMM d, yyyy".
    /// </summary>
    public string DatePattern(DateTimeFormatterStyle dateStyle) => dateStyle switch
    {
        DateTimeFormatterStyle.Short => Culture.ShortDatePattern,
        DateTimeFormatterStyle.Medium => PatternHelper.RemoveDayOfWeek(PatternHelper.MediumMonth(Culture.LongDatePattern, Language)),
        DateTimeFormatterStyle.Long => PatternHelper.RemoveDayOfWeek(Culture.LongDatePattern),
        _ => "",
    };

    /// <summary>
    /// Medium and Long give the same pattern.
    /// </summary>
    public string TimePattern(DateTimeFormatterStyle timeStyle) => timeStyle switch
    {
        DateTimeFormatterStyle.None => "",
        DateTimeFormatterStyle.Short => PatternHelper.Clock(Culture.ShortTimePattern, Device.Is12HourFormat, Language),
        _ => PatternHelper.Clock(Culture.LongTimePattern, Device.Is12HourFormat, Language),
    };

    public string Pattern(DateTimeFormatterStyle dateStyle, DateTimeFormatterStyle timeStyle)
    {
        if (dateStyle == DateTimeFormatterStyle.None)
            return TimePattern(timeStyle);
        // The blank comes only between two parts, so a date alone has none behind it.
        return timeStyle == DateTimeFormatterStyle.None ? DatePattern(dateStyle) : DatePattern(dateStyle) + " " + TimePattern(timeStyle);
    }
}
