/*
 * Sets the clock, builds the question and fetches the answer for the tests of a night's events.
 * Ask does all of it for Greenwich with a new provider; Request takes the provider from the test,
 * which can so question the same one repeatedly. Both end in the last Request, which steps the
 * stage until the callback has run. Set has to come before Midnight, which starts from the present
 * day.
 */
using System.Globalization;
using System.Numerics;
using Ostrel.NoctovaPro;
using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;
using Xunit;

namespace Ostrel.Tests;

/// <summary>What is up in a night, as the panel asks for it. Local times.</summary>
public abstract class TonightTest : IDisposable
{
    /// <summary>
    /// Julian dates count days, and a day has 1440 minutes.
    /// </summary>
    protected const double Minute = 1 / 1440.0;

    private protected readonly Observatory Sky = new();

    public void Dispose() => Sky.Dispose();

    /// <summary>
    /// The text is read as UTC whatever the place: 20:00 is 10:00 in the morning in Honolulu.
    /// </summary>
    protected static void Set(string now) =>
        WallClock.Utc = DateTime.Parse(now, CultureInfo.InvariantCulture, DateTimeStyles.AssumeUniversal | DateTimeStyles.AdjustToUniversal);

    protected static AstronomyTimeZoneInfo ZoneOf(Location place) => AstronomyTimeZoneInfo.FindSystemTimeZoneById(place.TimeZone!);
    protected static SkyParams Midnight(Location place) => new(TimeUtils.StartOfToday(ZoneOf(place)), place, ZoneOf(place));

    protected static VisibleTonightParams Question(VisibleTonightTimeInterval nights,
        float magnitude = 12, SkyObjectType[]? types = null, Vector2? direction = null) =>
        new(Observatory.Greenwich, magnitude, nights, direction == null ? VisibleTonightArea.AboveHorizon : VisibleTonightArea.Direction,
            direction ?? default, new(30, 45), types?.ToHashSet());

    /// <param name="day">From the present one.</param>
    protected CalendarEvent[] Ask(string now, float magnitude = 12, SkyObjectType[]? types = null, Vector2? direction = null, int day = 0)
    {
        // At 2:00 today's midnight belongs to the coming night, so day -1 asks for the one still
        // going on.
        Set(now);
        return Request(new VisibleTonightDataProvider(), Midnight(Observatory.Greenwich) is var today ? new(today.Jd + day, today) : default,
            Question(VisibleTonightTimeInterval.OneDay, magnitude, types, direction));
    }

    protected CalendarEvent[] Request(VisibleTonightDataProvider provider, SkyParams day,
        VisibleTonightTimeInterval nights = VisibleTonightTimeInterval.OneDay) =>
        Request(provider, day, Question(nights));

    protected CalendarEvent[] Request(VisibleTonightDataProvider provider, SkyParams day, VisibleTonightParams question)
    {
        // Null means not answered yet; an empty list ends the waiting as well.
        CalendarEvent[]? answer = null;
        provider.RequestEvents(day, question, (_, events) => answer = events);
        Assert.True(Sky.Stage.StepUntil(() => answer != null));
        return answer!;
    }

    /// <summary>
    /// Looks at the number alone, so the caller must have picked out the planets first.
    /// </summary>
    protected static string Name(CalendarEventObject one) => one.Number switch
    {
        31 => "Moon",
        1 => "Mercury",
        2 => "Venus",
        4 => "Mars",
        5 => "Jupiter",
        6 => "Saturn",
        7 => "Uranus",
        8 => "Neptune",
        _ => "?",
    };

    /// <summary>
    /// Seconds are cut, not rounded.
    /// </summary>
    protected static string Clock(double jd) => new AstroDate(jd, ZoneOf(Observatory.Greenwich)) is var d ? $"{d.Hour}:{d.Minute:00}" : "";
}
