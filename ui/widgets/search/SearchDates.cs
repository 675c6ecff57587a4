using System.Globalization;
using System.Text.RegularExpressions;

namespace Ostrel;

/// <summary>The ways in which people of a region write a date when they look for it, the English ones, and "八月", which all of East Asia reads.</summary>
internal sealed partial class SearchDates
{
    private const int ShortestMonth = 3, MostWords = 6;

    // "Match" and "Marco" are no slips of "March" and "março".
    private const int ShortestWithSlip = 6;

    private static readonly string[] _eastAsianMonths = ["一月", "二月", "三月", "四月", "五月", "六月", "七月", "八月", "九月", "十月", "十一月", "十二月"];
    private static SearchDates? _last;

    private readonly CultureInfo _culture;
    private readonly SearchLanguage _language;
    private readonly Dictionary<string, int> _months = new(StringComparer.Ordinal);
    private readonly Dictionary<string, int> _stems = new(StringComparer.Ordinal);
    private readonly List<string> _longNames = [];
    private readonly HashSet<string> _weekdays = new(StringComparer.Ordinal);
    private readonly bool _isYearFirst, _isMonthFirst;

    private SearchDates(CultureInfo culture, SearchLanguage language)
    {
        (_culture, _language) = (culture, language);
        var pattern = culture.DateTimeFormat.ShortDatePattern;
        _isMonthFirst = pattern.IndexOf('M', StringComparison.Ordinal) < pattern.IndexOf('d', StringComparison.Ordinal);
        _isYearFirst = pattern.IndexOf('y', StringComparison.Ordinal) < pattern.IndexOf('M', StringComparison.Ordinal);
        for (var i = 0; i < _eastAsianMonths.Length; i++)
            _months.Add(_eastAsianMonths[i], i + 1);
        foreach (var names in (ReadOnlySpan<DateTimeFormatInfo>)[culture.DateTimeFormat, DateTimeFormatInfo.InvariantInfo])
        {
            foreach (var each in (ReadOnlySpan<string[]>)
                [names.MonthNames, names.MonthGenitiveNames, names.AbbreviatedMonthNames, names.AbbreviatedMonthGenitiveNames])
                for (var i = 0; i < each.Length; i++)
                    if (PlainWords.Of(each[i]) is { Length: > 0 } month && !char.IsAsciiDigit(month[0]))
                        _months.TryAdd(month, i + 1);
            for (var i = 0; i < names.MonthNames.Length; i++)
                if (PlainWords.Of(names.MonthNames[i]) is { Length: > 0 } month)
                {
                    _stems.TryAdd(month[..language.Stem(month)], i + 1);
                    if (month.Length >= ShortestWithSlip)
                        _longNames.Add(month);
                }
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

    /// <summary>The long name of a month that a word means with a slip of the pen; null for none, and for towns such as Augusta.</summary>
    public string? MonthMeant(string word)
    {
        var stem = word[.._language.Stem(word)];
        return _longNames.Find(name => name[.._language.Stem(name)] is var its && its[0] == stem[0] && Math.Abs(its.Length - stem.Length) <= 1
            && !stem.StartsWith(its, StringComparison.Ordinal) && Slips.Between(stem, its, 1) <= 1);
    }

    /// <summary>Writes days that are told in figures with signs, which leave no doubt: "11.8.1999" becomes "1999年8月11日".</summary>
    /// <remarks>The region tells the order, unless only another one is a day. Between points the day stands before the year everywhere.</remarks>
    public string Spelled(string text) => Figures().Replace(text, match =>
    {
        var (mark, first, second, third) = (match.Groups["mark"].Value, match.Groups["first"].Value, match.Groups["second"].Value, match.Groups["third"].Value);
        if (first.Length < 4 && third.Length < 4 && mark == " ")
            return match.Value;
        var isMonthFirst = _isMonthFirst && (mark != "." || (_isYearFirst && third.Length < 4));
        var day = first.Length == 4 ? Day(first, second, third) ?? Day(first, third, second)
            : (_isYearFirst && third.Length is 1 or 2 ? Day(first, second, third) : null)
                ?? (isMonthFirst ? Day(third, first, second) ?? Day(third, second, first) : Day(third, second, first) ?? Day(third, first, second));
        return day is not { } date ? match.Value : date.Year > 0 ? $"{date.Year:0000}年{date.Month}月{date.Day}日" : $"{date.Month}月{date.Day}日";

        static SearchDate? Day(string year, string month, string day) =>
            new SearchDate(Year(Parse(year)), Parse(month), Parse(day)) is { IsDate: true, Month: > 0, Day: > 0 } date ? date : null;

        static int Parse(string figure) => int.TryParse(figure, NumberStyles.None, CultureInfo.InvariantCulture, out var number) ? number : 0;
    });

    // "27" and "99" are of this century and of the last one.
    private static int Year(int written) => written == 0 ? 0 : CultureInfo.InvariantCulture.Calendar.ToFourDigitYear(written);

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

    /// <summary>Each date that several words or a figure tell, such as "20 March 2027", "Mar 20" and "3 2027".</summary>
    /// <param name="words">Plain ones.</param>
    /// <returns>The first word of each date, and the one after it.</returns>
    public IEnumerable<(int Start, int End, SearchDate Date)> Find(string[] words)
    {
        for (var start = 0; start < words.Length; start++)
            for (var end = Math.Min(words.Length, start + MostWords); end > start; end--)
                if (IsPart(words[start]) && IsPart(words[end - 1]) && Read(words.AsSpan(start, end - start)) is { } date && (date.Year > 0 || date.Day > 0))
                    yield return (start, end, date);
    }

    /// <summary>The same for "2027年8月2日", which no blanks part from what follows, and for the year in "日食2027".</summary>
    public static IEnumerable<(int Start, int End, SearchDate Date)> FindSigns(string letters)
    {
        foreach (Match match in Signs().Matches(letters))
        {
            var date = new SearchDate(Year(Number("y") + Number("only")), Number("m"), Number("d"));
            if (date.IsDate)
                yield return (match.Index, match.Index + match.Length, date);

            int Number(string group) => match.Groups[group] is { Success: true } digits ? int.Parse(digits.ValueSpan, CultureInfo.InvariantCulture) : 0;
        }
    }

    // "C/2023 A3", "1998-067A" and times aren't among them.
    [GeneratedRegex("(?<![0-9A-Za-z][./-]?)(?<first>[0-9]{4}|[0-9]{1,2})(?<mark>[./ -]) ?(?<second>[0-9]{1,2})"
        + "(?:\\k<mark> ?(?<third>[0-9]{4}|[0-9]{1,2}))?(?![0-9A-Za-z:])")]
    private static partial Regex Figures();

    [GeneratedRegex("(?:(?<y>[0-9]{4}|[0-9]{2})[年년])?(?<m>[0-9]{1,2})[月월](?:(?<d>[0-9]{1,2})[日일号號]?)?"
        + "|(?<only>[0-9]{4})[年년]|(?<=[\u3040-\uD7AF])(?<only>[12][0-9]{3})(?![0-9])")]
    private static partial Regex Signs();

    // "1st", "1er" and "20º" too, but not "1987A".
    [GeneratedRegex("^([0-9]{1,4})(г|(?<!^[0-9]{4})(st|nd|rd|th|er|e|o|a|го))?$")]
    private static partial Regex Figure();

    private static int Number(string word) => Figure().Match(word) is { Success: true } match
        ? int.Parse(match.Groups[1].ValueSpan, CultureInfo.InvariantCulture) : -1;

    private bool IsPart(string word) => Number(word) > 0 || Month(word) > 0 || IsBeside(word);

    // The day of the week and the hour follow from the rest.
    private bool IsBeside(string word) => _weekdays.Contains(word) || word.Contains(':', StringComparison.Ordinal);

    private SearchDate? Read(ReadOnlySpan<string> words)
    {
        var (year, month, others) = (0, 0, new List<int>());
        foreach (var word in words)
            if (Number(word) is >= 0 and var number)
            {
                if (word.Length < 4 || !char.IsAsciiDigit(word[3]))
                    others.Add(number);
                else if (year == 0)
                    year = number;
                else
                    return null;
            }
            else if (Month(word) is > 0 and var named && month == 0)
                month = named;
            else if (!IsBeside(word) && !_language.AsksOf(word).HasFlag(SearchAsks.Little))
                return null;

        if (month > 0)
            return others.Count > 1 ? null : Checked(year, month, others.FirstOrDefault());
        return others.Count switch
        {
            0 => Checked(year, 0, 0),
            1 when year > 0 => Checked(year, others[0], 0),
            _ => null,
        };

        static SearchDate? Checked(int year, int month, int day) => new SearchDate(year, month, day) is { IsDate: true } date ? date : null;
    }
}
