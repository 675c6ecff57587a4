namespace Ostrel;

/// <summary>A year, a month or a day that a text tells; 0 for what it leaves open.</summary>
public readonly record struct SearchDate(int Year, int Month, int Day)
{
    private const int YearsAhead = 12, LeapYear = 2000;

    public bool IsDate => Month is >= 0 and <= 12 && Day >= 0 && (Day == 0 || Month > 0) && (Year > 0 || Month > 0)
        && (Day == 0 || Day <= DateTime.DaysInMonth(Year == 0 ? LeapYear : Year, Month));

    /// <summary>With its year, where only a day is told: the coming one.</summary>
    /// <param name="today">In the zone in which days are counted.</param>
    public SearchDate Coming(AstroDate today) => Year > 0 || Day == 0 ? this
        : this with { Year = (Month, Day).CompareTo((today.Month, today.Day)) < 0 ? today.Year + 1 : today.Year };

    /// <summary>When it is, in Julian dates. One without a year comes again and again: from last year on.</summary>
    /// <param name="today">In the zone in which days are counted.</param>
    public List<(double Start, double End)> Spans(AstroDate today)
    {
        var spans = new List<(double, double)>();
        var (first, last) = Year > 0 ? (Year, Year) : (today.Year - 1, today.Year + YearsAhead);
        for (var year = first; year <= last; year++)
            if (Day == 0 || Day <= DateTime.DaysInMonth(year, Month))
            {
                var start = new AstroDate(year, Math.Max(1, Month), Math.Max(1, Day), today.TimeZone);
                spans.Add((start.Jd, Day > 0 ? TimeUtils.StartOfNextDay(start.Jd, today.TimeZone) : start.AddMonths(Month > 0 ? 1 : 12).Jd));
            }
        return spans;
    }
}
