using System.Globalization;
using System.Text.RegularExpressions;

namespace Ostrel.NoctovaPro;

/// <summary>The ways in which people write a day when they look for it.</summary>
internal static partial class SearchDates
{
    // Letters.
    private const int ShortestMonth = 3;

    // What stands between the parts of a date, in all languages.
    private static readonly HashSet<string> _between =
    [
        "of", "the", "in", "on", "st", "nd", "rd", "th", "am", "pm", "im", "vom", "de", "del", "el", "en", "du", "le", "er", "di", "il", "em", "den", "van",
        "op", "в", "г", "года", "年", "月", "日", "년", "월", "일",
    ];

    public static void Add(SearchItem item, AstroDate date)
    {
        var (year, month, day) = (date.year, date.month, date.day);
        item.AddSearchString(string.Create(CultureInfo.InvariantCulture, $"{year} {month:00} {day:00}"), SearchWordPriority.Date, false);
        item.AddSearchString(string.Create(CultureInfo.InvariantCulture, $"{month:00} {year}"), SearchWordPriority.Date, false);
        item.AddSearchString(string.Create(CultureInfo.InvariantCulture, $"{day:00} {month:00} {year}"), SearchWordPriority.Date, false);
    }

    /// <summary>
    /// A day or a month as our rows and people write it, such as "20 March 2027", "Mar 20, 2027" and "3/20/2027", in the order by which it is found.
    /// </summary>
    /// <param name="text">What was typed.</param>
    /// <param name="culture">In whose order numbers stand.</param>
    /// <param name="today">From which the next "12 August" is sought that has no year.</param>
    /// <returns>"2027 03 20", "2027 03", or null for any other text.</returns>
    public static string? Read(string text, CultureInfo culture, AstroDate today)
    {
        if (Parse(text, culture) is not var (year, month, day))
            return null;
        if (year == 0 && day > 0)
            year = NextYear(month, day, today);
        return year == 0 ? null : Write(year, month, day);
    }

    /// <summary>Takes a day or a month from the end or the beginning of a text, such as "eclipse 2 August 2027" and "full moon in March".</summary>
    /// <returns>The other words, and how the texts of such a date begin; null where there is none.</returns>
    public static (string Words, string Date)? Take(string text, CultureInfo culture)
    {
        var words = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        for (var count = words.Length - 1; count > 0; count--)
        {
            if (Parse(string.Join(' ', words[^count..]), culture) is var (year, month, day))
                return (string.Join(' ', words[..^count]), Write(year, month, day));
            if (Parse(string.Join(' ', words[..count]), culture) is var (firstYear, firstMonth, firstDay))
                return (string.Join(' ', words[count..]), Write(firstYear, firstMonth, firstDay));
        }
        return null;
    }

    // After a month alone comes its year, after a day its month: only a year begins with a 2.
    private static string Write(int year, int month, int day) => (year, day) switch
    {
        (0, 0) => FormattableString.Invariant($"{month:00} 2"),
        (0, _) => FormattableString.Invariant($"{day:00} {month:00}"),
        (_, 0) => FormattableString.Invariant($"{year:0000} {month:00}"),
        _ => FormattableString.Invariant($"{year:0000} {month:00} {day:00}"),
    };

    /// <summary>What isn't told is 0: the day, and the year where the month has a name.</summary>
    private static (int Year, int Month, int Day)? Parse(string text, CultureInfo culture)
    {
        var (year, month, isYearFirst) = (0, 0, false);
        var others = new List<int>();
        foreach (Match part in Parts().Matches(text.ToLowerInvariant()))
        {
            if (part.Value.Contains(':'))
                continue;
            if (int.TryParse(part.Value, NumberStyles.None, CultureInfo.InvariantCulture, out var number))
            {
                if (part.Length != 4)
                    others.Add(number);
                else if (year == 0)
                    (year, isYearFirst) = (number, others.Count == 0);
                else
                    return null;
            }
            else if (Month(part.Value, culture) is > 0 and var named && month == 0)
                month = named;
            else if (!_between.Contains(part.Value) && !IsWeekday(part.Value, culture))
                return null;
        }

        int day;
        var isNamed = month != 0;
        if (!isNamed)
        {
            if (others.Count is < 1 or > 2)
                return null;
            var pattern = culture.DateTimeFormat.ShortDatePattern;
            var isMonthFirst = others.Count == 1 || isYearFirst
                || pattern.IndexOf('M', StringComparison.Ordinal) < pattern.IndexOf('d', StringComparison.Ordinal);
            (month, day) = isMonthFirst ? (others[0], others.ElementAtOrDefault(1)) : (others[1], others[0]);
            if (month > 12)
                (month, day) = (day, month);
        }
        else if (others.Count <= 1)
            day = others.FirstOrDefault();
        else
            return null;
        const int LeapYear = 2000;
        return (year == 0 && !isNamed) || month is < 1 or > 12 || day > DateTime.DaysInMonth(year == 0 ? LeapYear : year, month) ? null : (year, month, day);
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

    /// <summary>The year in which a day comes next; 0 for one that no year has.</summary>
    private static int NextYear(int month, int day, AstroDate today)
    {
        const int BetweenLeapYears = 8;
        for (var year = today.year; year <= today.year + BetweenLeapYears; year++)
            if (day <= DateTime.DaysInMonth(year, month) && (year, month, day).CompareTo((today.year, today.month, today.day)) >= 0)
                return year;
        return 0;
    }

    /// <summary>1 to 12, by its full or short name in the language or in English; else 0.</summary>
    private static int Month(string word, CultureInfo culture)
    {
        foreach (var names in (ReadOnlySpan<DateTimeFormatInfo>)[culture.DateTimeFormat, DateTimeFormatInfo.InvariantInfo])
            foreach (var each in (ReadOnlySpan<string[]>)
                [names.MonthNames, names.MonthGenitiveNames, names.AbbreviatedMonthNames, names.AbbreviatedMonthGenitiveNames])
                if (Array.FindIndex(each, name => IsSame(name, word) || Begins(name, word)) is >= 0 and var index)
                    return index + 1;
        return 0;
    }

    /// <summary>"Sept 12", and whoever is still typing.</summary>
    private static bool Begins(string name, string word) =>
        word.Length >= ShortestMonth && PlainSpelling.Of(name.ToLowerInvariant()).StartsWith(PlainSpelling.Of(word), StringComparison.Ordinal);

    private static bool IsWeekday(string word, CultureInfo culture) => Array.Exists(culture.DateTimeFormat.DayNames, name => IsSame(name, word))
        || Array.Exists(culture.DateTimeFormat.AbbreviatedDayNames, name => IsSame(name, word));

    private static bool IsSame(string name, string word) => name.Length > 0 && PlainSpelling.Of(name.ToLowerInvariant().TrimEnd('.')) == PlainSpelling.Of(word);

    // A time of the day is one part.
    [GeneratedRegex(@"\d+(?::\d+)*|[\p{L}\p{M}]+")]
    private static partial Regex Parts();

    private static bool TryRead(string text, int start, int end, int largest, out int number)
    {
        if (int.TryParse(text.AsSpan(start, end - start), NumberStyles.None, CultureInfo.InvariantCulture, out number) && number > 0 && number <= largest)
            return true;
        number = 0;
        return false;
    }
}
