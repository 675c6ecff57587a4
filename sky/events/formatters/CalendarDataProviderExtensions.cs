using System.Globalization;

namespace Ostrel.Sky.Calendar;

public static class CalendarDataProviderExtensions
{
    /// <summary>Says which years are known when no event is listed for a date that isn't in them.</summary>
    /// <param name="calendar">Of the events.</param>
    /// <param name="jd">The date.</param>
    /// <param name="otherwise">The key of what is said for all other dates.</param>
    public static string WhyNone(this ICalendarDataProvider? calendar, double jd, string otherwise)
    {
        if (calendar?.Known is not { Eclipses: var (firstEclipses, lastEclipses), Others: var (first, last) } || calendar.Known.HasAll(jd))
            return Localization.Localize(otherwise);
        var text = Localization.Localize("CALENDAR_KNOWN_YEARS");
        foreach (var (name, year) in (ReadOnlySpan<(string, int)>)[("RT_FIRST_ECLIPSES", firstEclipses), ("RT_LAST_ECLIPSES", lastEclipses),
            ("RT_FIRST", first), ("RT_LAST", last)])
            text = text.Replace($"%{{{name}}}", year.ToString(CultureInfo.InvariantCulture), StringComparison.Ordinal);
        return text;
    }
}
