using Ostrel.Sky.Calendar;

namespace Ostrel.Sky;

public static class MeteorSeasonExtension
{
    private const double Noon = 0.5;

    /// <summary>The nights in which a shower has meteors, from the noon before the first to the noon after the last, in the year that is nearest to a
    /// date.</summary>
    /// <remarks>As the calendar dates them here; beyond its years, the usual ones.</remarks>
    public static DoubleRange Nights(this Meteor shower, double jd, AstronomyTimeZoneInfo zone)
    {
        if (ServiceInitializer.Instance<ICalendarDataProvider>()?.GetShower(shower.Id, jd) is { } known)
            return DoubleRange.CreateFromBounds(known.StartDate + Noon, known.EndDate + Noon);
        var days = shower.UsualDays(jd, zone);
        return new(days.Low + Noon, days.Length + 1);
    }

    /// <summary>The days of the season that comes next; null while one is under way.</summary>
    public static DoubleRange? NextSeason(this Meteor shower, double jd, AstronomyTimeZoneInfo zone)
    {
        const double Year = 365, Minute = 1 / 1440.0;
        var nights = shower.Nights(jd, zone) is var nearest && nearest.High < jd ? shower.Nights(jd + Year, zone) : nearest;

        // Midnight would be the day after the last.
        return nights.Low > jd ? new(nights.Low - Noon, nights.Length - Minute) : null;
    }
}
