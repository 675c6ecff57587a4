using Ostrel.Sky.SkyCalculator;

namespace Ostrel.Sky.Calendar;

/// <summary>Of which years a calendar knows all events: eclipses are told for longer than the rest.</summary>
/// <param name="Eclipses">The first and the last year; null when none is known.</param>
/// <param name="Others">Those of all other events.</param>
public sealed record KnownYears((int First, int Last)? Eclipses, (int First, int Last)? Others)
{
    /// <summary>Every month has its full Moon: where these end, all but eclipses do.</summary>
    public static KnownYears Of(IReadOnlyCollection<CalendarEvent> events) =>
        new(YearsOf(events.Where(static e => e.Type.IsEclipse())), YearsOf(events.Where(static e => e.Type == CalendarEventType.FullMoon)));

    /// <summary>Whether events of a kind are known around a date.</summary>
    public bool Has(CalendarEventType type, double jd) => Has(type.IsEclipse() ? Eclipses : Others, jd);

    /// <summary>Whether all events are known around a date.</summary>
    public bool HasAll(double jd) => Has(Eclipses, jd) && Has(Others, jd);

    private static bool Has((int First, int Last)? years, double jd) => years is var (first, last) && YearOf(jd) is var year && first <= year && year <= last;

    private static (int First, int Last)? YearsOf(IEnumerable<CalendarEvent> events)
    {
        var dates = events.Select(static e => e.StartDate).ToList();
        return dates.Count > 0 ? (YearOf(dates.Min()), YearOf(dates.Max())) : null;
    }

    private static int YearOf(double jd) => new AstroDate(jd, AstronomyTimeZoneInfo.Utc).Year;
}
