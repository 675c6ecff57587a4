using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro.Core;

/// <summary>
/// The moment for which the sky is set when the user wants to see an event: now while it is on, else its start. Eclipses and occultations are shown
/// when most of them is seen here, what the Moon and the planets do when they are up in the dark, meteors when their radiant is,
/// and a pass when it has got high enough, that of a satellite while the Sun shines on it.
/// </summary>
public static class TimeRulesHelper
{
    private const double Millisecond = 1.1574074074074074e-8;

    // What has just risen isn't seen yet, and at sunset hardly anything is.
    private const double HighEnough = 1 / 24.0;

    public static (SkyParams Params, bool IsNow) GetSimpleSkyParams(ITimeProvider timeProvider,
        Location? location, double curJd, double startDate, double endDate) =>
        At(timeProvider, location, curJd > endDate || curJd < startDate ? startDate : curJd);

    public static (SkyParams Params, bool IsNow) GetSimpleSkyParams(ITimeProvider timeProvider,
        Location? location, double curJd, CalendarEvent calendarEvent)
    {
        if (calendarEvent.Type == CalendarEventType.AboveHorizon)
        {
            // In a part of the sky, while it stands there.
            var look = EventHere.StoredWith(calendarEvent);
            var up = look?.Hours ?? DoubleRange.CreateFromBounds(calendarEvent.StartDate, calendarEvent.EndDate);
            return GetSimpleSkyParams(timeProvider, location, curJd, look?.Best ?? up.Low + Math.Min(HighEnough, up.Length / 2), up.High);
        }

        if (BestHere(timeProvider, location, curJd, calendarEvent) is { } best)
            return At(timeProvider, location, best);

        // The first night of a shower may come days after its start. Whoever looks between them stays where they are.
        var isShowerOn = calendarEvent.Type == CalendarEventType.MeteorShower && curJd >= calendarEvent.StartDate && curJd <= calendarEvent.EndDate;
        return GetSimpleSkyParams(timeProvider, location, curJd,
            isShowerOn ? curJd : WithRadiant(timeProvider, location, calendarEvent, calendarEvent.StartDate), calendarEvent.EndDate);
    }

    /// <summary>Now while it is seen from there, else its best moment there; null for what has none of its own.</summary>
    public static double? BestHere(ITimeProvider timeProvider, Location? location, double curJd, CalendarEvent calendarEvent) =>
        Here(timeProvider, location, calendarEvent) is { Best: { } best, Hours: { } hours } ? curJd >= hours.Low && curJd <= hours.High ? curJd : best : null;

    /// <summary>Seen from another day than today, its midnight takes the place of the present.</summary>
    public static (SkyParams Params, bool IsNow) GetSkyParams(ITimeProvider timeProvider, Location? location, double fromJd, CalendarEvent calendarEvent)
    {
        var today = TimeUtils.StartOfDay(timeProvider.NowJd, timeProvider.TimeZone);
        var day = TimeUtils.StartOfDay(fromJd, timeProvider.TimeZone);
        if (Math.Abs(day - today) < Millisecond)
            return GetSimpleSkyParams(timeProvider, location, timeProvider.NowJd, calendarEvent);
        return Here(timeProvider, location, calendarEvent)?.Best is { } best
            ? At(timeProvider, location, best)
            : GetSimpleSkyParams(timeProvider, location, WithRadiant(timeProvider, location, calendarEvent, day), calendarEvent);
    }

    /// <summary>A shower lasts for weeks: of the night round a midnight, the moment for a look. Anything else keeps the date.</summary>
    /// <remarks>Many a radiant comes out of the twilight days after the first of them: then the nearest night counts that shows it.</remarks>
    private static double WithRadiant(ITimeProvider timeProvider, Location? location, CalendarEvent e, double jd)
    {
        // Before the evening of its first day it has no meteors.
        const double Evening = 23 / 24.0;
        if (e.Type != CalendarEventType.MeteorShower)
            return jd;
        return Look(Math.Max(jd, e.StartDate + Evening))
            ?? (Here(timeProvider, location, e)?.Hours is { } season ? Look(Math.Clamp(jd, season.Low, season.High)) : null) ?? jd;

        double? Look(double night) => Here(timeProvider, location, new(CalendarEventType.MeteorShowerPeak, night, night, e.Objects))?.Best;
    }

    private static (SkyParams Params, bool IsNow) At(ITimeProvider timeProvider, Location? location, double jd) =>
        (new SkyParams(jd, location, timeProvider.TimeZone), timeProvider.Now && Math.Abs(jd - timeProvider.NowJd) < Millisecond);

    /// <summary>Null without a place or a sky. What was looked for in a part of the sky is shown while it stands there.</summary>
    private static EventHere? Here(ITimeProvider timeProvider, Location? location, CalendarEvent e) =>
        e.IsToldByPlace() && EventHere.StoredWith(e) is { Best: null, Hours: { } there } stored ? stored with { Best = there.Low + (there.Length / 2) }
        : location != null && ServiceInitializer.Instance<ISkyCore>()?.Navigator is { } navigator
            ? EventsHere.Of(e, new(e.StartDate, location, timeProvider.TimeZone), navigator) : null;
}
