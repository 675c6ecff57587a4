using System.Globalization;

namespace Ostrel.NoctovaPro;

/// <summary>
/// What a date reads in the time machine, field by field. The texts are made when they are asked for, so that two dates can be compared for nothing.
/// </summary>
public readonly struct DateText(AstroDate date, bool amPm) : IEquatable<DateText>
{
    public const string DefaultDoubleDigitNumber = "22";

    private const string Table = "common";

    private readonly AstroDate _date = date;
    private readonly bool _amPm = amPm;

    public static string AMstring => Localization.Localize("COMMON_HOUR_AM", Table);
    public static string PMstring => Localization.Localize("COMMON_HOUR_PM", Table);

    // As wide as such texts get.
    public static string DefaultYear => DateTimeFormatter.FormatYearInDate(2222);
    public static string DefaultAdYear => DateTimeFormatter.FormatYearInDate(22);
    public static string DefaultBcYear => DateTimeFormatter.FormatYearInDate(-221);
    public static string DefaultDay => DateTimeFormatter.FormatDayInDate(22);

    /// <summary>Its year needs more room than four digits.</summary>
    public bool HasEra => _date.Year < 100;

    public string Year => DateTimeFormatter.FormatYearInDate(_date.Year);
    public string Month => DateTimeFormatter.FormatMonthInDate(_date.Month);
    public string Day => DateTimeFormatter.FormatDayInDate(_date.Day);
    public string Hour => TwoDigits(_amPm ? ((HourOfDay + 11) % 12) + 1 : HourOfDay);
    public string Minute => TwoDigits(((_date.Minute % 60) + 60) % 60);
    public string Second => TwoDigits(_date.Seconds);

    /// <summary>None with a clock of 24 hours.</summary>
    public string? AmPmText => !_amPm ? null : HourOfDay > 11 ? PMstring : AMstring;

    private int HourOfDay => ((_date.Hour % 24) + 24) % 24;

    public string Text(TimePickMode mode) => mode switch
    {
        TimePickMode.Year => Year,
        TimePickMode.Month => Month,
        TimePickMode.Day => Day,
        TimePickMode.Hour => Hour,
        TimePickMode.Minute => Minute,
        TimePickMode.Second => Second,
        _ => "",
    };

    public bool Equals(DateText other) => _amPm == other._amPm && Fields(_date) == Fields(other._date);
    public override bool Equals(object? obj) => obj is DateText other && Equals(other);
    public override int GetHashCode() => HashCode.Combine(_amPm, Fields(_date));

    private static (int, int, int, int, int, int) Fields(AstroDate date) => (date.Year, date.Month, date.Day, date.Hour, date.Minute, date.Seconds);
    private static string TwoDigits(int value) => value.ToString("00", CultureInfo.InvariantCulture);
}
