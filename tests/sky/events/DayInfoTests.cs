using Ostrel.Sky;
using Ostrel.Sky.Calendar;
using Ostrel.Sky.SkyCalculator;
using Xunit;

namespace Ostrel.Tests;

/// <summary>Moon and light of single days, against the tables of the observatories, and the lanes of the shipped meteor showers.</summary>
public sealed class DayInfoTests : IDisposable
{
    private const double Minute = 1 / 1440.0, HundredthOfSecond = 0.01 / 86400;

    private static readonly Location _auckland = new(-36.85, 174.76, 20, "Pacific/Auckland", Location.Type.User),
        _singapore = new(1.29, 103.85, 20, "Asia/Singapore", Location.Type.User),
        _sydney = new(-33.87, 151.21, 20, "Australia/Sydney", Location.Type.User),
        _tromso = new(69.65, 18.96, 10, "Europe/Oslo", Location.Type.User),
        _newYork = new(40.71, -74.01, 10, "America/New_York", Location.Type.User);

    private readonly Observatory _sky = new();

    public void Dispose() => _sky.Dispose();

    private static SkyParams Day(Location place, int year, int month, int day)
    {
        var zone = AstronomyTimeZoneInfo.FindSystemTimeZoneById(place.TimeZone!);
        return new(TimeUtils.StartOfDay(year, month, day, zone), place, zone);
    }

    private static VisibilityInfo Light(IDayInfoProvider days, SkyParams day)
    {
        VisibilityInfo? found = null;
        days.GetVisibilityInfo(day, (_, info) => found = info);
        return found!.Value;
    }

    private static MoonFullInfo Moon(IDayInfoProvider days, SkyParams day)
    {
        MoonFullInfo? found = null;
        days.GetMoonFullInfo(day, (_, info) => found = info);
        return found!.Value;
    }

    // Rise and set of the Sun, both nights' darkness, the Moon; from the tables of the Naval Observatory, to a minute.
    [Theory]
    [InlineData("Greenwich", 2027, 3, 27, "5:47 18:24", "20:19- 0:08 20:21 2:15+", "0:08 7:21")]
    [InlineData("Greenwich", 2027, 6, 21, "4:43 21:21", "", "6:38 23:12")]
    [InlineData("Greenwich", 2027, 10, 31, "6:51 16:35", "19:30- 4:58 18:28 5:00+", "9:35 17:01")]
    [InlineData("Tromso", 2027, 1, 5, "- -", "17:11- 6:27 17:13 6:26+", "")]
    // A day of 25 hours keeps what happens in its last one.
    [InlineData("NewYork", 2026, 11, 1, "6:27 16:52", "19:26- 22:59- 18:25 23:13", "13:07 23:13")]
    public void A_day_has_the_published_light(string place, int year, int month, int date, string sun, string dark, string moon)
    {
        var day = Day(place switch { "Tromso" => _tromso, "NewYork" => _newYork, _ => Observatory.Greenwich }, year, month, date);
        var light = Light(new CachedDayInfoProvider(), day);
        Near(sun, day, light.SunAppearance.Rise, light.SunAppearance.Set);
        Near(dark, day, [.. new[] { light.FirstTotalDarkness, light.SecondTotalDarkness }.OfType<TimePeriodInterval>()
            .SelectMany(it => new[] { it.StartJd, it.EndJd })]);
        Near(moon, day, [.. light.MoonAppearances.Select(it => it.Jd)]);
        Assert.Equal(sun != "- -", light.IsSunAboveHorizon);
        Assert.False(light.IsMoonAllDayAboveHorizon);
    }

    /// <summary>Some seconds would make another minute.</summary>
    [Fact]
    public void The_Sun_rises_and_sets_when_its_card_says_so()
    {
        var calculator = Observatory.At(Observatory.Greenwich);
        var sun = calculator.GetSkyObject(CalendarEventObject.Sun)!;
        foreach (var (month, date) in new[] { (1, 5), (3, 28), (6, 21), (10, 31) })
        {
            var day = Day(Observatory.Greenwich, 2027, month, date);
            var light = Light(new BaseDayInfoProvider(), day).SunAppearance;
            Assert.Equal(SkyObjectCalculator.GetTodayRiseTime(sun, day.Jd, calculator.Navigator!, day.TimeZone!), light.Rise, AstroConstants.Second);
            Assert.Equal(SkyObjectCalculator.GetTodaySetTime(sun, day.Jd, calculator.Navigator!, day.TimeZone!), light.Set, AstroConstants.Second);
        }
    }

    /// <summary>Sunsets of the library astronomy-engine, 2.1.19: each belongs to its evening, and its light to two days.</summary>
    [Theory]
    [InlineData("Europe/Oslo", 69.65, 18.96, 2027, 5, 18, "0:19 -")]
    [InlineData("Atlantic/Reykjavik", 64.15, -21.94, 2027, 6, 22, "0:04 -")]
    [InlineData("Europe/London", 51.48, 0, 2027, 6, 22, "- -")]
    // Clocks that are behind the Sun: there it rises before midnight.
    [InlineData("Europe/Moscow", 67.5, 64.05, 2027, 5, 24, "- 23:46")]
    public void The_Sun_of_the_neighbouring_days_is_known(string zone, double latitude, double longitude, int year, int month, int date, string expected)
    {
        var day = Day(new(latitude, longitude, 10, zone, Location.Type.User), year, month, date);
        var light = Light(new CachedDayInfoProvider(), day);
        Near(expected, day, light.EarlySunset, light.LateSunrise);
    }

    /// <summary>In Vigo clocks are two and a half hours ahead of the Sun.</summary>
    [Theory]
    [InlineData("Europe/Madrid", 42.24, -8.72, 6, 21, "23:34- 0:29")]
    [InlineData("Europe/Madrid", 42.24, -8.72, 12, 21, "")]
    // Clocks that are behind the Sun.
    [InlineData("Europe/Moscow", 55, 75, 5, 1, "23:11 0:37+")]
    // At the pole it lasts for days.
    [InlineData("Europe/London", 90, 0, 11, 3, "0:00 0:00+")]
    public void Twilight_goes_on_over_midnight(string zone, double latitude, double longitude, int month, int date, string astronomical)
    {
        var day = Day(new(latitude, longitude, 10, zone, Location.Type.User), 2026, month, date);
        var its = Light(new CachedDayInfoProvider(), day).TwilightsOverMidnight.Astronomical;
        Near(astronomical, day, its is { } twilight ? [twilight.StartJd, twilight.EndJd] : []);
    }

    /// <summary>At the North Pole the Sun passes -18 degrees on 13 November and 29 January, and the Moon the horizon every fortnight.</summary>
    [Theory]
    [InlineData(2026, 11, 10, 0)]
    [InlineData(2026, 12, 9, 24)]
    [InlineData(2026, 12, 24, 0)]
    [InlineData(2026, 6, 21, 0)]
    public void The_polar_night_is_dark_for_whole_days(int year, int month, int date, double hours)
    {
        var pole = new Location(90, 0, 0, "Europe/London", Location.Type.User);
        var light = Light(new CachedDayInfoProvider(), Day(pole, year, month, date));
        Assert.Equal(hours, light.FirstTotalDarkness is { } dark ? (dark.EndJd - dark.StartJd) * 24 : 0, 0.01);
        Assert.Null(light.SecondTotalDarkness is { } next && next.StartJd < Day(pole, year, month, date).Jd + 1 - Minute ? next : null);
    }

    /// <summary>At midnight it is higher than on its next culmination, and the 20th has none. From the library astronomy-engine, 2.1.19.</summary>
    [Theory]
    [InlineData(19, "23:25", 63.5)]
    [InlineData(20, "0:17+", 56.9)]
    [InlineData(21, "0:17", 56.9)]
    public void The_full_Moon_culminates_when_it_turns_down(int date, string time, double altitude)
    {
        var day = Day(_newYork, 2027, 2, date);
        var moon = Moon(new BaseDayInfoProvider(), day);
        Near(time, day, moon.MaxTime);
        Assert.Equal(altitude, moon.MaxAltitude, 0.1);
    }

    /// <summary>Where it is low the air lifts it by a tenth of a degree, and its card tells that too.</summary>
    [Fact]
    public void The_Moon_of_a_day_is_as_high_as_it_is_seen()
    {
        var day = Day(Observatory.Greenwich, 2026, 6, 29);
        var (moon, here) = (Moon(new BaseDayInfoProvider(), day), Observatory.At(Observatory.Greenwich));
        var seen = PositionData.GetPositionData(here.GetSkyObject(CalendarEventObject.Moon)!, new(moon.MaxTime, day), here.Navigator!);
        Assert.InRange(seen.CorrectedAltitude - seen.Altitude, 0.05, 0.15);
        Assert.Equal(seen.CorrectedAltitude, moon.MaxAltitude, 0.01);
    }

    [Fact]
    public void The_Moon_of_a_day_is_the_published_one()
    {
        var days = new BaseDayInfoProvider();
        var day = Day(Observatory.Greenwich, 2026, 12, 23);
        var moon = Moon(days, day);
        Near("7:54 14:48 23:55", day, [.. moon.Appearances.Select(it => it.Jd), moon.MaxTime]);
        Assert.Equal([317.7, 42.2], moon.Appearances.Select(it => Math.Round(it.Azimuth, 1)));
        Assert.Equal([false, true], moon.Appearances.Select(it => it.IsRise));
        Assert.Equal((65.5, 99.9, 15.0, 34.0), (Math.Round(moon.MaxAltitude, 1), Math.Round(moon.Illumination * 100, 1),
            Math.Round(moon.Age, 1), Math.Round(double.RadiansToDegrees(moon.AngularSize) * 60, 1)));

        // Full at 0:04 on the 16th.
        Assert.Equal([MoonPhase.WaxingGibbous, MoonPhase.Full, MoonPhase.WaningGibbous],
            Enumerable.Range(15, 3).Select(date => Moon(days, Day(Observatory.Greenwich, 2027, 9, date)).Phase));

        // The same half, seen upside down.
        var (north, south) = (Moon(days, Day(Observatory.Greenwich, 2027, 2, 14)), Moon(days, Day(_sydney, 2027, 2, 14)));
        Assert.Equal((MoonPhase.FirstQuarter, MoonPhase.FirstQuarter), (north.Phase, south.Phase));
        Assert.True(Math.Sin(north.PhaseAngle) * Math.Cos(north.Angle) > 0.9 && Math.Sin(south.PhaseAngle) * Math.Cos(south.Angle) < -0.9);

        // No transit between these midnights: the next one counts, and not a Moon below the ground.
        day = Day(_singapore, 2027, 1, 21);
        Near("0:28+", day, Moon(days, day).MeridianTime);
    }

    /// <summary>Made of midnights, the names of these two would be the same.</summary>
    [Fact]
    public void Days_are_known_by_their_dates()
    {
        var days = new CachedDayInfoProvider();
        Assert.NotEqual(Light(days, Day(_auckland, 2026, 9, 27)).AstronomicalTwilight, Light(days, Day(_auckland, 2026, 9, 28)).AstronomicalTwilight);
        foreach (var day in new[] { Day(_auckland, 2026, 9, 27), Day(_newYork, 2026, 11, 1), Day(_tromso, -500, 2, 28), Day(_singapore, 1582, 10, 15) })
            Assert.Equal(day.Jd, LocalDay.Of(day).Start(day.TimeZone), 1e-8);
    }

    [Fact]
    public void Shipped_showers_lie_in_lanes()
    {
        var shipped = new CalendarDataProvider(null);
        ServiceInitializer.RegisterInstance<ICalendarDataProvider>(shipped);
        var days = new BaseDayInfoProvider();
        Assert.Equal([(0, 7), (2, 12), (4, 5), (6, 1), (8, 191)],
            Showers(days, Day(Observatory.Greenwich, 2027, 8, 12)).Where(it => it.CalendarEvent.Type == CalendarEventType.MeteorShower)
                .Select(it => (it.Number, it.CalendarEvent.Objects![0].Number)));

        var lanes = new Dictionary<CalendarEvent, int>();
        var last = LocalDay.Of(Day(Observatory.Greenwich, 2030, 1, 1)).Number;
        for (var day = LocalDay.Of(Day(Observatory.Greenwich, 2026, 1, 1)); day.Number < last; day = day.Add(1))
            foreach (var (shower, lane) in Showers(days, new(day.Start(null), Observatory.Greenwich, AstronomyTimeZoneInfo.Utc)))
                Assert.Equal(lanes.TryAdd(shower, lane) ? lane : lanes[shower], lane);
        Assert.NotEmpty(lanes);
        days.GetEvents(Day(Observatory.Greenwich, 2027, 8, 2), (_, events) =>
            Assert.Equal([CalendarEventType.TotalSolarEclipse, CalendarEventType.NewMoon],
                events.Select(it => it.Type).Where(it => it != CalendarEventType.MoonAtPerigee)));
    }

    [Fact]
    public void The_weakest_of_ten_showers_has_no_lane()
    {
        const int Start = 2461000;
        var showers = Enumerable.Range(0, 10).Select(i => Shower(i, Start, Start + 2)).ToList();
        var peak = new CalendarEvent("peak", CalendarEventType.MeteorShowerPeak, Start + 1, Start + 1, showers[3].Objects);
        var index = new DayEvents([.. showers, peak], null, e => new Meteor { Rating = e.Objects![0].Number == 5 ? 4 : 1, Zhr = 10 });
        Assert.Equal([0, 1, 2, 3, 4, 5, 6, 7, 8, -1], index.MeteorsOf(LocalDay.Of(Start, null)).Select(it => it.Number));
        // In the order of the list: 4, 2, 6, 0, 8, 3, 5, 1, 7.
        Assert.Equal([4, 2, 6, 0, 8, -1, 3, 5, 1, 7], index.MeteorsOf(LocalDay.Of(Start, null))
            .OrderBy(it => it.CalendarEvent.Objects![0].Number).Select(it => it.Number));
        Assert.Equal((peak, 0), (index.MeteorsOf(LocalDay.Of(Start + 1, null))[0].CalendarEvent, index.MeteorsOf(LocalDay.Of(Start + 1, null))[0].Number));
        Assert.Equal(-1, index.MeteorsOf(LocalDay.Of(Start + 2, null))[^1].Number);
        Assert.Empty(index.MeteorsOf(LocalDay.Of(Start + 3, null)));
    }

    /// <summary>Free from the next day on; after days without any shower one day later.</summary>
    [Theory]
    [InlineData(3, 3, 2)]
    [InlineData(3, 4, 4)]
    [InlineData(4, 4, 2)]
    [InlineData(5, 5, 4)]
    public void A_lane_is_taken_again_when_it_has_rested(int otherEnds, int starts, int lane)
    {
        const int Start = 2461000;
        var other = otherEnds == starts ? [] : new[] { Shower(1, Start + 3, Start + otherEnds) };
        var index = new DayEvents([Shower(0, Start, Start + 2), .. other, Shower(2, Start + starts, Start + 9)], null, _ => null);
        Assert.Equal(lane, index.MeteorsOf(LocalDay.Of(Start + starts, null)).Single(it => it.CalendarEvent.Objects![0].Number == 2).Number);
    }

    [Fact]
    public void Wrong_dates_are_named_and_left_out()
    {
        using var log = new LogLines();
        var index = new DayEvents([Shower(1, 2461000, 2460990), Shower(2, 2461000, 3561000), Shower(3, 2461000, 2461001),
            new("bare", CalendarEventType.MeteorShower, 2461000, 2461001, null),
            new("peak", CalendarEventType.MeteorShowerPeak, 2461000, 0, null)], null, _ => null);
        Assert.Equal(["3", "bare"], index.MeteorsOf(LocalDay.Of(2461000, null)).Select(it => it.CalendarEvent.Id!).Order());
        Assert.Equal(2, log.All.Count(line => line.Contains("is left out", StringComparison.Ordinal)));
        Assert.Empty(new DayEvents([], null, _ => null).EventsOf(LocalDay.Of(2461000, null)));
    }

    [Fact]
    public void A_worker_answers_whole_pages_and_never_after_a_reset()
    {
        using var log = new LogLines();
        var days = new ThreadDayInfoProvider();
        var asked = new List<int>();
        void Ask(int month, Action<int> answer)
        {
            for (var date = 1; date <= 30; date++)
            {
                var day = date;
                days.GetMoonInfo(Day(_auckland, 2027, month, day), (_, _) => answer(day));
            }
        }

        Ask(3, _ => Assert.Fail("Forgotten"));
        days.Reset();
        Ask(4, day => throw new InvalidOperationException("nobody listens"));
        Ask(4, asked.Add);
        Assert.True(_sky.StepUntil(() => asked.Count == 30));
        Assert.Equal(Enumerable.Range(1, 30), asked);

        // Known now: at once.
        Ask(4, asked.Add);
        Assert.Equal(60, asked.Count);
        var (direct, worked) = (Light(new CachedDayInfoProvider(), Day(_auckland, 2027, 4, 7)).SunAppearance, Light(days, Day(_auckland, 2027, 4, 7))
            .SunAppearance);
        Assert.Equal(direct.Rise, worked.Rise, HundredthOfSecond);
        Assert.Equal(direct.Set, worked.Set, HundredthOfSecond);

        // Another place knows nothing of this one.
        var isAnswered = false;
        days.GetVisibilityInfo(Day(_tromso, 2027, 4, 7), (day, light) => isAnswered = light.SunAppearance.Rise > 0 && day.Location == _tromso);
        Assert.False(isAnswered);
        Assert.True(_sky.StepUntil(() => isAnswered));
        Assert.All(log.Errors, line => Assert.Contains("an answer was refused", line));
    }

    /// <summary>Twenty years, page by page.</summary>
    [Fact]
    public void A_worker_forgets_days_that_are_far_from_the_page()
    {
        var (days, answers) = (new ThreadDayInfoProvider(), 0);
        var pages = Enumerable.Range(0, 200).Select(static page => Day(_auckland, 2027 + (page / 10), 1 + (page % 10), 5)).ToArray();
        foreach (var page in pages)
            days.GetMoonInfo(page, (_, _) => answers++);
        Assert.True(_sky.StepUntil(() => answers == pages.Length));
        Assert.True(days.IsKnown(LocalDay.Of(pages[^1])));
        Assert.False(days.IsKnown(LocalDay.Of(pages[^50])));
    }

    /// <summary>A place without a location: no day of it can be worked out.</summary>
    [Fact]
    public void A_worker_that_fails_says_so_once_for_each_place()
    {
        using var log = new LogLines();
        var (days, isAnswered) = (new ThreadDayInfoProvider(), false);
        days.GetMoonInfo(new(Day(_auckland, 2027, 3, 1).Jd, null!, AstronomyTimeZoneInfo.Utc), (_, _) => Assert.Fail("There is no such day"));
        Assert.True(_sky.StepUntil(() => log.Errors.Count > 0));
        days.GetMoonInfo(Day(_auckland, 2027, 3, 1), (_, _) => isAnswered = true);
        Assert.True(_sky.StepUntil(() => isAnswered));
        Assert.Single(log.Errors);
    }

    private static CalendarEvent Shower(int number, double start, double end) =>
        new(number.ToString(System.Globalization.CultureInfo.InvariantCulture),
            CalendarEventType.MeteorShower, start, end, [new(SkyObjectType.MeteorShower, number)]);

    private static IReadOnlyList<SortedEvent> Showers(IDayInfoProvider days, SkyParams day)
    {
        IReadOnlyList<SortedEvent> found = [];
        days.GetMeteorShowers(day, (_, showers) => found = showers);
        return found;
    }

    private static void Near(string expected, SkyParams day, params double[] found)
    {
        var times = expected.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        Assert.Equal(times.Length, found.Length);
        for (var i = 0; i < times.Length; i++)
        {
            if (times[i] == "-")
            {
                Assert.Equal(0, found[i]);
                continue;
            }

            var away = times[i][^1] switch { '-' => -1, '+' => 1, _ => 0 };
            var clock = times[i].TrimEnd('-', '+').Split(':').Select(int.Parse).ToArray();
            var date = new AstroDate(LocalDay.Of(day).Add(away).Start(day.TimeZone) + 0.5, day.TimeZone!);
            Assert.Equal(new AstroDate(date.Year, date.Month, date.Day, clock[0], clock[1], 0, day.TimeZone!).Jd, found[i], 1.5 * Minute);
        }
    }
}
