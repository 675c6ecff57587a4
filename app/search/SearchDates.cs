using System.Globalization;

namespace Ostrel.NoctovaPro;

/// <summary>The ways in which people write a day when they look for it.</summary>
internal static class SearchDates
{
    public static void Add(SearchItem item, AstroDate date)
    {
        var (year, month, day) = (date.year, date.month, date.day);
        item.AddSearchString(string.Create(CultureInfo.InvariantCulture, $"{year} {month:00} {day:00}"), SearchWordPriority.Date, false);
        item.AddSearchString(string.Create(CultureInfo.InvariantCulture, $"{month:00} {year}"), SearchWordPriority.Date, false);
        item.AddSearchString(string.Create(CultureInfo.InvariantCulture, $"{day:00} {month:00} {year}"), SearchWordPriority.Date, false);
    }

    /// <summary>A year, a month or a day at the beginning of a text, such as "2027", "2027-08" and "2027 08 02"; 0 for what isn't there.</summary>
    public static bool TryParsePrefix(string text, out int year, out int month, out int day)
    {
        const int YearEnd = 4, MonthEnd = 7, DayEnd = 10;
        (year, month, day) = (0, 0, 0);
        if (text.Length < YearEnd)
            return false;
        for (var i = 0; i < text.Length; i++)
            if (i is YearEnd or MonthEnd ? text[i] is not (' ' or '-' or '/') : !char.IsDigit(text[i]))
                return false;
        if (!TryRead(text, 0, YearEnd, 9999, out year))
            return false;
        if (text.Length < MonthEnd)
            return true;
        if (!TryRead(text, YearEnd + 1, MonthEnd, 12, out month))
            return false;
        return text.Length < DayEnd || TryRead(text, MonthEnd + 1, DayEnd, DateTime.DaysInMonth(year, month), out day);
    }

    private static bool TryRead(string text, int start, int end, int largest, out int number)
    {
        if (int.TryParse(text.AsSpan(start, end - start), NumberStyles.None, CultureInfo.InvariantCulture, out number) && number > 0 && number <= largest)
            return true;
        number = 0;
        return false;
    }
}
