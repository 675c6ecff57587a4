/*
 * Checks how CalendarDataProvider finds stored events and moves meteor showers to the clocks of a
 * time zone, and how CalendarEvent compares itself and survives storage. Tests of the provider
 * first put events into the shared CalendarEventsDB through Store and then create a provider that
 * reads them. Most of those events lie at offsets in days from Day, far from the shipped ones, so
 * that period searches return just what the test stored.
 */
using Ostrel.Sky;
using Ostrel.Sky.Calendar;
using Ostrel.Sky.SkyCalculator;
using Xunit;

namespace Ostrel.Tests;

/// <summary>Events of a year without others, among those of the shipped calendar.</summary>
public sealed class CalendarDataProviderTests : IDisposable
{
    private const double Day = 2385500.5;

    /// <summary>
    /// The sign in Etc names is reversed: Etc/GMT-3 is three hours ahead of UTC and Etc/GMT+7 seven
    /// hours behind. Neither has summer time, so the expected shifts are fixed.
    /// </summary>
    private static readonly AstronomyTimeZoneInfo _moscow = AstronomyTimeZoneInfo.FindSystemTimeZoneById("Etc/GMT-3"),
        _phoenix = AstronomyTimeZoneInfo.FindSystemTimeZoneById("Etc/GMT+7");

    private readonly Observatory _sky = new();

    public void Dispose() => _sky.Dispose();

    [Fact]
    public void A_period_finds_what_begins_in_it_or_runs_into_it()
    {
        // "after" begins exactly where the day ends and is outside, and "over" ended before it
        // began. "long" overlaps the day as "running" does, yet is not found, as it began 100 days
        // before.
        Store(Event("running", -10, 10), Event("long", -100, 20), Event("inside", .5, .5),
            Event("after", 1, 1), Event("over", -5, -.1), Event("nobody", .2, .2));
        var calendar = new CalendarDataProvider(null);
        string Ids(List<CalendarEvent> events) => string.Join(' ', events.Select(static e => e.Id));
        Assert.Equal("running nobody inside", Ids(calendar.GetEvents(Day, startDuringPeriod: false)));
        Assert.Equal("nobody inside", Ids(calendar.GetEvents(Day, startDuringPeriod: true)));
        // An event without objects can't match a search by object, so "nobody" is missing here.
        Assert.Equal("running inside", Ids(calendar.GetEvents(CalendarEventObject.Moon, Day, 1, false)));
        Assert.Equal("inside", calendar.GetEvent("inside")!.Id);
        Assert.Null(calendar.GetEvent(""));
    }

    [Fact]
    public void A_close_approach_is_found_by_the_id_it_had_as_a_conjunction()
    {
        Store(Event("CloseApproach-4-5-1901-01-01", 0, 0), Event("Conjunction-2-3-1901-01-01", 0, 0));
        var calendar = new CalendarDataProvider(null);
        // No event has this id, so the one with the same objects and date under the other prefix
        // is returned. An id that is stored as a conjunction is found as it is, and other objects
        // give null.
        Assert.Equal("CloseApproach-4-5-1901-01-01", calendar.GetEvent("Conjunction-4-5-1901-01-01")?.Id);
        Assert.Equal("Conjunction-2-3-1901-01-01", calendar.GetEvent("Conjunction-2-3-1901-01-01")?.Id);
        Assert.Null(calendar.GetEvent("Conjunction-4-6-1901-01-01"));
    }

    [Fact]
    public void Showers_follow_the_clocks_of_a_place_and_stay_in_order()
    {
        Store(Event("shower", 0, 1, type: CalendarEventType.MeteorShower), Event("moon", .1, .1));
        var calendar = new CalendarDataProvider(null);
        var before = calendar.GetEvent("shower")!;
        (double Start, string Order) In(AstronomyTimeZoneInfo zone)
        {
            // The period begins a day early and lasts three, so the shower's start stays inside
            // whichever way the zone moves it.
            calendar.TimeZone = zone;
            return (calendar.GetEvent("shower")!.StartDate - Day, string.Join(' ', calendar.GetEvents(Day - 1, 3, true).Select(static e => e.Id)));
        }
        // Midnight comes three hours earlier there, and -3/24 is -.125. Seven hours behind UTC it
        // is 7/24, about .29, which is later than the other event at .1 and turns the order round.
        Assert.Equal((-.125, "shower moon"), In(_moscow));
        // There it begins after the other event, which must not hide it.
        Assert.Equal(.25, In(_phoenix).Start, .05);
        Assert.Equal("moon shower", In(_phoenix).Order);
        // Going back to UTC gives exactly 0, so a shift starts from the stored date and doesn't
        // add up over changes of zone.
        Assert.Equal((0, "shower moon"), In(AstronomyTimeZoneInfo.Utc));
        // What was handed out before never changes.
        Assert.Equal(Day, before.StartDate);
    }

    /// <summary>A start that is a millisecond short of midnight is on the day before.</summary>
    [Theory]
    [InlineData("Australia/Sydney")]
    [InlineData("America/New_York")]
    public void A_shower_lasts_from_the_first_to_the_last_of_its_days_everywhere(string zone)
    {
        // Read as plain moments, these would slip by a day: the end is already the 21st in Sydney,
        // and the start is still the 3rd in New York.
        Store(new CalendarEvent("shower", CalendarEventType.MeteorShower, Observatory.Jd("2026-12-04"), Observatory.Jd("2026-12-20 23:59"), []));
        var there = AstronomyTimeZoneInfo.FindSystemTimeZoneById(zone);
        var shower = new CalendarDataProvider(null) { TimeZone = there }.GetEvent("shower")!;
        Assert.Equal((4, 20), (new AstroDate(shower.StartDate, there).Day, new AstroDate(shower.EndDate, there).Day));
    }

    /// <summary>Perseids, Geminids and Ursids of 2026: the nights that almanacs name for Europe, America and Japan. The next is stored by the day. And the
    /// η Aquariids rise after midnight, the Draconids set in the evening: on the border of two days the night counts in which they are up sooner.</summary>
    [Theory]
    [InlineData("2026-08-13 02:09", "Europe/London", 12)]
    [InlineData("2026-12-14 13:49", "America/New_York", 13)]
    [InlineData("2026-12-14 13:49", "Asia/Tokyo", 14)]
    [InlineData("2026-12-22 22:17", "Europe/London", 22)]
    [InlineData("2026-12-22 22:17", "Asia/Tokyo", 22)]
    [InlineData("2026-12-14 00:00", "America/New_York", 14)]
    [InlineData("2027-05-06 15:19", "America/Montevideo", 5, 31)]
    [InlineData("2027-05-06 15:19", "Asia/Tokyo", 6, 31)]
    [InlineData("2030-10-09 02:00", "Asia/Tokyo", 9, 9)]
    public void The_peak_of_a_shower_is_dated_by_the_evening_of_its_night(string peak, string zone, int evening, int shower = 7)
    {
        var jd = Observatory.Jd(peak);
        Store(new CalendarEvent("peak", CalendarEventType.MeteorShowerPeak, jd, jd, [new(SkyObjectType.MeteorShower, shower)]));
        var there = AstronomyTimeZoneInfo.FindSystemTimeZoneById(zone);
        var date = new AstroDate(new CalendarDataProvider(null) { TimeZone = there }.GetEvent("peak")!.StartDate, there);
        // The peak is put at 23 hours on the evening its night begins. 02:09 UTC on 13 August is
        // 03:09 in London, so the evening is the 12th. A peak stored at exactly midnight names a
        // day and keeps it: 14 December stays the 14th in New York, though the moment would be the
        // 13th there.
        Assert.Equal((evening, 23), (date.Day, date.Hour));
    }

    [Fact]
    public void Computed_events_are_equal_to_the_second_and_stored_ones_by_id()
    {
        CalendarEvent At(double seconds, string? id = null) =>
            new(id, CalendarEventType.Rise, Day + (seconds / 86400), Day + (seconds / 86400), [CalendarEventObject.Moon]);
        // Times are rounded to whole seconds, not compared by distance: 10.3 and 10.4 both give
        // 10, while 10.6 gives 11 though it is only 0.2 away. Equal events must also share a hash
        // code, which a mere tolerance couldn't promise.
        Assert.Equal(At(10.3), At(10.4));
        Assert.Equal(At(10.3).GetHashCode(), At(10.4).GetHashCode());
        Assert.NotEqual(At(10.4), At(10.6));
        // Once both have an id, the times no longer matter; an event with an id and one without
        // differ even at the same second.
        Assert.Equal(At(10, "a"), At(20, "a"));
        Assert.NotEqual(At(10, "a"), At(10));
    }

    [Fact]
    public void A_stored_event_comes_back_or_is_left_out()
    {
        var e = new CalendarEvent("id", CalendarEventType.Conjunction, Day, Day + 1,
            [CalendarEventObject.Mars, CalendarEventObject.Iss])
        { NameTag = "name", AssociatedInfo = { ["a"] = 1.5 } };
        // Each call goes through JSON again, so numbers have the types a stored event really
        // gives, and a change made by With doesn't leak into the next check.
        Dictionary<string, object?> Stored() => (Dictionary<string, object?>)Json.Deserialize(Json.Serialize(e.ToDictionary()))!;
        var read = CalendarEvent.FromDictionary(Stored())!;
        Assert.Equal(("name", null, Day + 1, 1.5), (read.NameTag, read.Magnitude, read.EndDate, read.AssociatedInfo["a"]));
        Assert.Equal(e.Objects, read.Objects);

        CalendarEvent? With(string key, object? value)
        {
            var changed = Stored();
            changed[key] = value;
            return CalendarEvent.FromDictionary(changed);
        }
        // A wrong type or id makes the whole event null, even 3.0, which is a whole number but not
        // an integer. A bad end date only becomes 0, and bad entries among the objects are left
        // out one by one.
        Assert.Null(With("type", 1000L));
        Assert.Null(With("type", 3.0));
        Assert.Null(With("id", 1L));
        Assert.Equal(0, With("endDate", "never")!.EndDate);
        Assert.Equal(CalendarEventObject.Iss,
            Assert.Single(With("objects", new List<object?> { new Dictionary<string, object?> { ["type"] = 14L, ["number"] = 1L },
                7L, CalendarEventObject.Iss.ToDictionary() })!.Objects!));
    }

    private static CalendarEvent Event(string id, double start, double end, CalendarEventType type = CalendarEventType.Custom) =>
        new(id, type, Day + start, Day + end, id == "nobody" ? [] : [CalendarEventObject.Moon]);

    /// <summary>
    /// Call this before creating the provider, as the tests do. Ids must differ within a call,
    /// since ToDictionary throws on a duplicate key.
    /// </summary>
    private static void Store(params CalendarEvent[] events) =>
        Assert.True(CalendarEventsDB.Instance.ApplyEventsChangesFeed(events.ToDictionary(static e => e.Id!, static e => (CalendarEvent?)e), null));
}
