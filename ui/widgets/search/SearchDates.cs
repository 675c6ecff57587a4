using System.Globalization;
using System.Text.RegularExpressions;

namespace Ostrel;

/// <summary>The ways in which people of a region write a date when they look for it, and the English ones.</summary>
internal sealed partial class SearchDates
{
    private const int ShortestMonth = 3, MostWords = 6;

    private static SearchDates? _last;

    private readonly CultureInfo _culture;
    private readonly SearchLanguage _language;
    private readonly Dictionary<string, int> _months = new(StringComparer.Ordinal);
    private readonly Dictionary<string, int> _stems = new(StringComparer.Ordinal);
    private readonly HashSet<string> _weekdays = new(StringComparer.Ordinal);
    private readonly bool _isMonthFirst;

    private SearchDates(CultureInfo culture, SearchLanguage language)
    {
        (_culture, _language) = (culture, language);
        var pattern = culture.DateTimeFormat.ShortDatePattern;
        _isMonthFirst = pattern.IndexOf('M', StringComparison.Ordinal) < pattern.IndexOf('d', StringComparison.Ordinal);
        foreach (var names in (ReadOnlySpan<DateTimeFormatInfo>)[culture.DateTimeFormat, DateTimeFormatInfo.InvariantInfo])
        {
            foreach (var each in (ReadOnlySpan<string[]>)
                [names.MonthNames, names.MonthGenitiveNames, names.AbbreviatedMonthNames, names.AbbreviatedMonthGenitiveNames])
                for (var i = 0; i < each.Length; i++)
                    if (PlainWords.Of(each[i]) is { Length: > 0 } month && !char.IsAsciiDigit(month[0]))
                        _months.TryAdd(month, i + 1);
            for (var i = 0; i < names.MonthNames.Length; i++)
                if (PlainWords.Of(names.MonthNames[i]) is { Length: > 0 } month)
                    _stems.TryAdd(month[..language.Stem(month)], i + 1);
            foreach (var day in names.DayNames.Concat(names.AbbreviatedDayNames))
                _weekdays.Add(PlainWords.Of(day));
        }
    }

    /// <param name="culture">In whose order numbers stand.</param>
    /// <param name="language">Its little words may stand between the parts, and months have its endings.</param>
    public static SearchDates Of(CultureInfo culture, SearchLanguage language) =>
        _last is { } last && last._culture == culture && last._language == language ? last : _last = new(culture, language);

    /// <summary>1 to 12 for the name of a month, also a short one; else 0.</summary>
    public int MonthNamed(ReadOnlySpan<char> word) => _months.GetAlternateLookup<ReadOnlySpan<char>>().TryGetValue(word, out var month)
        || _stems.GetAlternateLookup<ReadOnlySpan<char>>().TryGetValue(word[.._language.Stem(word)], out month) ? month : 0;

    private int Month(string word)
    {
        if (MonthNamed(word) is > 0 and var month)
            return month;
        if (word.Length < ShortestMonth)
            return 0;
        foreach (var (name, number) in _months)
            if (name.StartsWith(word, StringComparison.Ordinal))
                return number;
        return 0;
    }

    /// <summary>Each date that several words or a figure tell, such as "20 March 2027", "Mar 20" and "3 20 2027".</summary>
    /// <param name="words">Plain ones.</param>
    /// <returns>The first word of each date, and the one after it.</returns>
    public IEnumerable<(int Start, int End, SearchDate Date)> Find(string[] words)
    {
        for (var start = 0; start < words.Length; start++)
            for (var end = Math.Min(words.Length, start + MostWords); end > start; end--)
                if (IsPart(words[start]) && IsPart(words[end - 1]) && Read(words.AsSpan(start, end - start)) is { } date && (date.Year > 0 || date.Day > 0))
                    yield return (start, end, date);
    }

    /// <summary>The same for "2027年8月2日", which no blanks part from what follows.</summary>
    public static IEnumerable<(int Start, int End, SearchDate Date)> FindSigns(string letters)
    {
        foreach (Match match in Signs().Matches(letters))
        {
            var date = new SearchDate(Number("y") + Number("only"), Number("m"), Number("d"));
            if (date.IsDate)
                yield return (match.Index, match.Index + match.Length, date);

            int Number(string group) => match.Groups[group] is { Success: true } digits ? int.Parse(digits.ValueSpan, CultureInfo.InvariantCulture) : 0;
        }
    }

    [GeneratedRegex("(?:(?<y>[0-9]{4})[年년])?(?<m>[0-9]{1,2})[月월](?:(?<d>[0-9]{1,2})[日일号號]?)?|(?<only>[0-9]{4})[年년]")]
    private static partial Regex Signs();

    // "1st", "1er" and "20º" too.
    [GeneratedRegex("^([0-9]{1,4})(st|nd|rd|th|er|e|o|a|го|г)?$")]
    private static partial Regex Figure();

    private static int Number(string word) => Figure().Match(word) is { Success: true } match
        ? int.Parse(match.Groups[1].ValueSpan, CultureInfo.InvariantCulture) : -1;

    private bool IsPart(string word) => Number(word) > 0 || Month(word) > 0 || IsBeside(word);

    // The day of the week and the hour follow from the rest.
    private bool IsBeside(string word) => _weekdays.Contains(word) || word.Contains(':', StringComparison.Ordinal);

    private SearchDate? Read(ReadOnlySpan<string> words)
    {
        var (year, month, others, isYearFirst) = (0, 0, new List<int>(), false);
        foreach (var word in words)
            if (Number(word) is >= 0 and var number)
            {
                if (word.Length < 4 || !char.IsAsciiDigit(word[3]))
                    others.Add(number);
                else if (year == 0)
                    (year, isYearFirst) = (number, others.Count == 0);
                else
                    return null;
            }
            else if (Month(word) is > 0 and var named && month == 0)
                month = named;
            else if (!IsBeside(word) && !_language.LittleWords.Contains(word))
                return null;

        if (month > 0)
            return others.Count > 1 ? null : Checked(year, month, others.FirstOrDefault());
        return others.Count switch
        {
            0 => Checked(year, 0, 0),
            1 when year > 0 => Checked(year, others[0], 0),
            2 when year > 0 => _isMonthFirst || isYearFirst ? Checked(year, others[0], others[1]) ?? Checked(year, others[1], others[0])
                : Checked(year, others[1], others[0]) ?? Checked(year, others[0], others[1]),
            _ => null,
        };

        static SearchDate? Checked(int year, int month, int day) => new SearchDate(year, month, day) is { IsDate: true } date ? date : null;
    }
}
