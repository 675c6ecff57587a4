/*
 * Supplies format strings rather than finished text: a style chooses the length of each part, and
 * the caller applies the result to a date.
 */
namespace Ostrel;

/// <summary>Where the patterns of dates and times come from.</summary>
public interface IDateTimeFormatterPattern
{
    string YearMonthPattern(DateTimeFormatterStyle monthStyle);
    string MonthDayPattern(DateTimeFormatterStyle monthStyle);
    string Pattern(DateTimeFormatterStyle dateStyle, DateTimeFormatterStyle timeStyle);
    string DatePattern(DateTimeFormatterStyle dateStyle);
    string TimePattern(DateTimeFormatterStyle timeStyle);
    string HourPattern { get; }
}
