using System.Globalization;
using System.Numerics;
using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.Core;
using Ostrel.NoctovaPro.UI.Appearances;
using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;
using Xunit;

namespace Ostrel.Tests;

/// <summary>What is up in a night, as the panel asks for it. Local times.</summary>
public sealed class TonightTests : IDisposable
{
    private const double Minute = 1 / 1440.0;

    private readonly Observatory _sky = new();

    public void Dispose() => _sky.Dispose();

    /// <summary>Rise and set as published for Greenwich, cut to the night.</summary>
    [Theory]
    [InlineData("2026-12-23 12:00", 0, "Moon 15:54 8:04, Venus 3:53 8:04, Mars 21:34 7:30, Jupiter 20:34 7:49, Saturn 16:34 0:31")]
    // The same night after midnight, and the one that comes.
    [InlineData("2026-12-24 02:00", -1, "Moon 15:54 8:04, Venus 3:53 8:04, Mars 21:34 7:30, Jupiter 20:34 7:49")]
    [InlineData("2026-12-24 02:00", 0, "Moon 16:07 8:04, Venus 3:54 8:04, Mars 21:31 7:30, Jupiter 20:30 7:49, Saturn 16:35 0:27")]
    // Both low in the dawn, and bright: the calendar shows them side by side.
    [InlineData("2027-03-04 12:00", 0, "Moon 5:39 6:37, Venus 5:12 6:36, Mars 18:07 6:04, Jupiter 17:56 5:55, Saturn 18:20 20:23")]
    public void The_planets_have_their_hours(string now, int day, string expected) =>
        Observatory.AssertTimes(expected, Hours(Ask(now, day: day).Where(IsPlanet)));

    /// <summary>Round midsummer it climbs three degrees high in Stockholm, and nobody overlooks it.</summary>
    [Fact]
    public void A_low_full_Moon_is_listed()
    {
        Set("2026-06-29 12:00");
        Assert.Contains(Request(new VisibleTonightDataProvider(), Midnight(new(59.33, 18.07, 20, "Europe/Stockholm", Location.Type.User))),
            static it => it.Type == CalendarEventType.AboveHorizon && it.Objects![0] == CalendarEventObject.Moon);
    }

    [Fact]
    public void The_brightest_of_each_kind_are_there()
    {
        var up = Ask("2026-12-23 12:00").Where(static it => it.Type == CalendarEventType.AboveHorizon).Select(static it => it.Objects![0]).ToList();
        // Sirius, Arcturus, Vega, Capella, Rigel, Procyon: two of them never set.
        Assert.Equal([32349, 69673, 91262, 24608, 24436, 37279], Of(SkyObjectType.Star));
        Assert.Equal([37, 42, 76, 59, 4, 82], Of(SkyObjectType.Constellation));
        Assert.Equal([45, 162, 44, 31, 42, 151], Of(SkyObjectType.DeepSpace));

        IEnumerable<int> Of(SkyObjectType type) => up.Where(it => it.Type == type).Select(static it => it.Number);
    }

    /// <summary>In the white nights the Sun is two degrees down, and nothing comes out. The cards say the same.</summary>
    [Theory]
    [InlineData("Europe/Oslo", 69.65, 18.96, "")]
    [InlineData("Pacific/Honolulu", 21.3, -157.86, "Planet Constellation Star DeepSpace")]
    public void Faint_things_wait_for_a_dark_sky(string zone, double latitude, double longitude, string kinds)
    {
        Set("2027-08-01 20:00");
        var place = new Location(latitude, longitude, 10, zone, Location.Type.User);
        var up = Request(new VisibleTonightDataProvider(), Midnight(place)).Where(static it => it.Type == CalendarEventType.AboveHorizon).ToList();
        Assert.Equal(kinds, string.Join(' ', up.Select(static it => it.Objects![0].Type).Distinct()));
        var here = Observatory.At(place);
        var sun = here.GetSkyObject(CalendarEventObject.Sun)!;
        foreach (var pass in up)
        {
            var (one, hours) = (pass.Objects![0], EventHere.StoredWith(pass)!.Hours!.Value);
            var limit = one.Type switch { SkyObjectType.DeepSpace or SkyObjectType.Constellation => -8, _ => 0 };
            Assert.All([hours.Low, hours.High],
                jd => Assert.InRange(SunlightPhaseCalculator.SunlightPhaseAltitude(sun, jd, here.Navigator!, limit), -90, 0.01));
        }

        var (cluster, night) = (here.GetSkyObject(new(SkyObjectType.DeepSpace, 15)), Observatory.Jd("2027-08-01 12:00"));
        Assert.Equal(kinds.Contains("DeepSpace", StringComparison.Ordinal),
            Factory.GetProvider(cluster, here.Navigator, sun).VisibleAppearances(1, night, night + 1, ZoneOf(place)).Length > 0);
    }

    /// <summary>Orion without Rigel and Boötes without Arcturus send nobody out.</summary>
    [Theory]
    [InlineData("2026-12-28 12:00", 51.5, -0.12, "Europe/London")]
    [InlineData("2027-06-10 12:00", -33.87, 151.2, "Australia/Sydney")]
    [InlineData("2027-09-20 12:00", 59.91, 10.75, "Europe/Oslo")]
    public void A_constellation_is_up_with_two_thirds_of_its_light(string now, double latitude, double longitude, string zone)
    {
        Set(now);
        var place = new Location(latitude, longitude, 10, zone, Location.Type.User);
        var (here, known) = (Observatory.At(place), ServiceInitializer.Require<SkyObjectsDataProvider>());
        var question = Question(VisibleTonightTimeInterval.OneDay, types: [SkyObjectType.Constellation]);
        var figures = Request(new VisibleTonightDataProvider(), Midnight(place), question)
            .Where(static it => it.Objects is [{ Type: SkyObjectType.Constellation }]).ToList();
        Assert.True(figures.Count > 20);
        Assert.All(figures, it =>
        {
            var stars = known.Get<Ostrel.Sky.Data.Constellation>((SkyObjectType.Constellation, it.Objects![0].Number))!.StarIds!.Distinct()
                .Select(id => new CalendarEventObject(SkyObjectType.Star, id)).ToList();
            var hours = EventHere.StoredWith(it)!.Hours!.Value;
            foreach (var jd in new[] { hours.Low, hours.High })
                Assert.InRange(stars.Where(star => here.CalcAltitude(star, jd) > -0.01).Sum(Light) / stars.Sum(Light), 0.66, 1);
        });

        double Light(CalendarEventObject star) => Math.Pow(10, -0.4 * ((Star)here.GetSkyObject(star)!).magnitude);
    }

    /// <summary>The Moon comes close each month; only a full one makes that worth a row.</summary>
    [Theory]
    [InlineData("2026-12-23 12:00", "MoonAtPerigee FullMoon")]
    [InlineData("2026-11-25 12:00", "")]
    public void A_close_Moon_is_listed_with_a_full_one(string now, string expected) =>
        Assert.Equal(expected, string.Join(' ', Ask(now).Where(static it => it.Type < CalendarEventType.Rise).Select(static it => it.Type)));

    [Theory]
    [InlineData(6, "Moon Venus Jupiter Mars Saturn Uranus")]
    [InlineData(8, "Moon Venus Jupiter Mars Saturn Uranus Neptune")]
    public void The_solar_system_is_listed_as_far_as_it_is_bright(float magnitude, string expected)
    {
        var events = Ask("2026-12-23 12:00", magnitude, [SkyObjectType.Planet, SkyObjectType.Asteroid, SkyObjectType.Dwarf, SkyObjectType.Comet]);
        Assert.Equal(expected, string.Join(' ', events.Where(IsPlanet).Select(static it => Name(it.Objects![0]))));
    }

    /// <summary>Encke's comet was seen in each of its returns; 342P/SOHO, as near to the Sun in that week, only by solar observatories.</summary>
    [Fact]
    public void No_comet_is_promised_that_nobody_can_see()
    {
        Set("2027-02-20 12:00");
        var calculator = Observatory.At(Observatory.Greenwich);
        var comets = Request(new VisibleTonightDataProvider(), Midnight(new(-33.93, 18.42, 25, "Africa/Johannesburg", Location.Type.User)),
            Question(VisibleTonightTimeInterval.OneDay, types: [SkyObjectType.Comet])).Where(static it => it.Type == CalendarEventType.AboveHorizon);
        Assert.Equal(["2P/Encke"], comets.Select(it => calculator.GetSkyObject(it.Objects![0])!.name));
    }

    [Fact]
    public void A_part_of_the_sky_has_its_own_hours() =>
        Observatory.AssertTimes("Moon 22:55 0:57, Venus 6:52 8:04, Mars 3:13 5:57, Jupiter 2:28 5:06, Saturn 16:49 20:01",
            Hours(Ask("2026-12-23 12:00", direction: new(180, 45)).Where(IsPlanet)));

    /// <summary>Mars is up from midnight, but in the south only before dawn.</summary>
    [Fact]
    public void What_stands_in_a_part_of_the_sky_is_shown_while_it_stands_there()
    {
        var time = new SceneObject("Clock").Add<Ostrel.Sky.TimeProvider>();
        time.Init(new TimeManager(), () => AstronomyTimeZoneInfo.Utc);
        Assert.All(Ask("2026-12-23 12:00", direction: new(180, 45)).Where(IsPlanet), it =>
        {
            var there = EventHere.StoredWith(it)!.Hours!.Value;
            Assert.InRange(TimeRulesHelper.GetSimpleSkyParams(time, Observatory.Greenwich, Observatory.Jd("2026-12-23 12:00"), it).Params.Jd,
                there.Low, there.High);
        });
    }

    /// <summary>Beside the Moon as well, whose rows tell the best moment elsewhere.</summary>
    [Fact]
    public void An_event_in_a_part_of_the_sky_has_the_hours_in_which_it_stands_there()
    {
        var (e, place) = (Assert.Single(Ask("2026-12-27 12:00", direction: new(90, 45)), static it => it.Type == CalendarEventType.MoonCloseToPlanet
                && it.Objects!.Contains(CalendarEventObject.Jupiter)),
            Midnight(Observatory.Greenwich));
        var here = Observatory.At(Observatory.Greenwich);
        var told = EventsHere.Of(e, place, here.Navigator!);
        Assert.Null(told.Best);
        foreach (var jd in new[] { told.Hours!.Value.Low, told.Hours!.Value.High })
            Assert.Equal(90, here.GetSkyObject(CalendarEventObject.Moon)!.GetAzimuth(jd, here.Navigator!), 30.5);

        // And there the sky shows it.
        var time = new SceneObject("Clock").Add<Ostrel.Sky.TimeProvider>();
        time.Init(new TimeManager(), () => AstronomyTimeZoneInfo.Utc);
        Assert.InRange(TimeRulesHelper.GetSimpleSkyParams(time, place.Location, time.NowJd, e).Params.Jd, told.Hours!.Value.Low, told.Hours!.Value.High);
    }

    /// <summary>M 35 rises before the Sun sets at 15:54, and has left this part of the sky at 15:50.</summary>
    [Fact]
    public void What_stands_in_a_part_of_the_sky_by_day_only_is_not_listed() =>
        Assert.DoesNotContain(Ask("2026-12-23 12:00", 9, [SkyObjectType.DeepSpace], new(20, 45)), static it => it.Objects![0].Number == 35);

    /// <summary>Not by day at 15:10, nor in the Earth's shadow at 20:00. A month later its elements are too old for any time.</summary>
    [Theory]
    [InlineData("2026-11-24 12:00", "25544 16:46, 25544 18:23")]
    [InlineData("2027-01-24 12:00", "")]
    public void The_space_station_is_listed_when_it_can_be_seen(string now, string expected) =>
        Observatory.AssertTimes(expected, string.Join(", ", Ask(now, types: [SkyObjectType.Satellite])
            .Where(static it => it.Objects![0] == CalendarEventObject.Iss).Select(it => $"25544 {Clock(EventHere.StoredWith(it)!.Hours!.Value.Low)}")));

    /// <summary>To the second, or one in fifteen differs by a minute.</summary>
    [Fact]
    public void The_space_station_rises_and_sets_as_on_its_card()
    {
        var (here, from) = (Observatory.At(Observatory.Greenwich), Observatory.Jd("2026-11-22 12:00"));
        var listed = here.CalcPasses(CalendarEventObject.Iss, from, 3, 0, 0, false, 0, 1)!;
        var station = (Satellite)here.GetSkyObject(CalendarEventObject.Iss)!;
        var told = Satellite_Appearance.GetAppearances(station, (Navigator)here.Navigator!, 100, from, from + 3, 0);
        Assert.InRange(listed.Count, 15, 25);
        Assert.All(listed, pass => Assert.Contains(told,
            it => Math.Abs(it.rise - pass.StartDate) < Minute / 60 && Math.Abs(it.set - pass.EndDate) < Minute / 60));
    }

    /// <summary>The second pass ends in the Earth's shadow before its middle: the row's marks, and the sky to which it leads, are of a moment before.</summary>
    [Fact]
    public void The_space_station_is_lit_when_its_row_says_so()
    {
        var passes = Ask("2026-11-24 12:00", types: [SkyObjectType.Satellite]).Where(static it => it.Objects![0] == CalendarEventObject.Iss).ToList();
        var (here, place) = (Observatory.At(Observatory.Greenwich), Midnight(Observatory.Greenwich));
        var station = (Satellite)here.GetSkyObject(CalendarEventObject.Iss)!;
        Assert.Contains(passes, it => station.CheckInEarthShadow((it.StartDate + it.EndDate) / 2));
        var time = new SceneObject("Clock").Add<Ostrel.Sky.TimeProvider>();
        time.Init(new TimeManager(), () => AstronomyTimeZoneInfo.Utc);
        foreach (var pass in passes)
            foreach (var jd in new[] { pass.MagnitudeParam(place).Jd, TimeRulesHelper.GetSimpleSkyParams(time, place.Location, time.NowJd, pass).Params.Jd })
                Assert.Equal((false, true), (station.CheckInEarthShadow(jd), station.GetAltitude(jd, here.Navigator!) > 10));
    }

    /// <summary>The second pass is lit in the west only: who looks east sees nothing of it.</summary>
    [Theory]
    [InlineData(270, 2)]
    [InlineData(90, 1)]
    public void The_space_station_is_listed_where_it_is_lit(float azimuth, int count)
    {
        var passes = Ask("2026-11-24 12:00", types: [SkyObjectType.Satellite], direction: new(azimuth, 45))
            .Where(static it => it.Objects![0] == CalendarEventObject.Iss).ToList();
        var station = (Satellite)Observatory.At(Observatory.Greenwich).GetSkyObject(CalendarEventObject.Iss)!;
        Assert.Equal(count, passes.Count);
        Assert.All(passes, it => Assert.False(station.CheckInEarthShadow(it.MagnitudeParam(Midnight(Observatory.Greenwich)).Jd)));
    }

    /// <summary>Both stations outshine every star when they pass. At midnight they are beyond the Earth, and one has magnitude 12.4.</summary>
    [Fact]
    public void A_satellite_is_listed_by_its_brightness_in_its_pass() =>
        Assert.Equal([25544, 25544, 48274, 48274], Ask("2026-11-24 12:00", 1, [SkyObjectType.Satellite])
            .Where(static it => it.Objects![0].Type == SkyObjectType.Satellite).Select(static it => it.Objects![0].Number).Order());

    /// <summary>White nights, a Sun that sets after midnight, and the polar night, which is one from noon to noon.</summary>
    [Theory]
    [InlineData("2027-06-21 12:00", 64.15, -21.94, "Atlantic/Reykjavik", "22 0:03 22 2:55")]
    [InlineData("2027-06-21 12:00", 69.65, 18.96, "Europe/Oslo", "")]
    [InlineData("2026-12-21 12:00", 69.65, 18.96, "Europe/Oslo", "21 12:00 22 12:00")]
    [InlineData("2026-12-21 22:00", 69.65, 18.96, "Europe/Oslo", "21 12:00 22 12:00")]
    public void The_night_is_the_coming_one(string now, double latitude, double longitude, string zone, string expected)
    {
        var place = new Location(latitude, longitude, 10, zone, Location.Type.User);
        Set(now);
        var data = TodayDataHelper.CreateTodayData(Midnight(place))!;
        data.RecalculateData();
        var night = new TodaySpecialEventsCalculator(data).SkyTodayPeriodOfInterest().Night;
        Observatory.AssertTimes(expected, night is { } found ? $"{Date(found.Low)} {Date(found.High)}" : "");

        string Date(double jd) => new AstroDate(jd + (Minute / 2), ZoneOf(place)) is var d ? $"{d.day} {d.hour}:{d.minute:00}" : "";
    }

    [Fact]
    public void A_night_goes_through_a_file_and_comes_back()
    {
        Set("2026-12-23 12:00");
        var data = TodayDataHelper.CreateTodayData(Midnight(Observatory.Greenwich))!;
        data.RecalculateData();
        var other = TodayDataHelper.CreateTodayData(new(data.LocalNightJd + 3, Midnight(Observatory.Greenwich)))!;
        other.FromDictionary(Json.Deserialize(Json.Serialize(data.ToDictionary())) as IReadOnlyDictionary<string, object?>);
        Assert.False(other.NeedCalculateData);
        Assert.Equal((data.LocalNightJd, data.MoonPhase, data.MoonPhasePercent, data.SunNextRiseTime),
            (other.LocalNightJd, other.MoonPhase, other.MoonPhasePercent, other.SunNextRiseTime));
        Assert.Equal(data.CalendarEvents, other.CalendarEvents);
        Assert.Equal(data.PlanetsAboveHorizon, other.PlanetsAboveHorizon);
        Assert.Equal(data.PlanetEvents![CalendarEventObject.Moon], other.PlanetEvents![CalendarEventObject.Moon]);
    }

    [Fact]
    public void The_list_for_the_log_has_words_for_every_event()
    {
        Set("2026-12-23 12:00");
        Localization.activeLanguage = "en";
        ServiceInitializer.RegisterInstance<ILanguages>(new Service.Languages());
        ServiceInitializer.RegisterInstance<ISkyObjectsInfoProvider>(new SkyObjectsInfoProvider());
        var data = TodayDataHelper.CreateTodayData(Midnight(Observatory.Greenwich))!;
        data.RecalculateData();
        var special = new TodaySpecialEventsCalculator(data);
        using var log = new LogLines();
        special.Print("Planet Events", special.PlanetEvents());
        special.Print("Fake Events", special.FakeEvents());
        Assert.Empty(log.Errors);
        Assert.Contains(log.All, static line => line.Contains("Id: MoonCloseToPlanet_2", StringComparison.Ordinal)
            && !line.Contains("[Not intended]", StringComparison.Ordinal) && line.Contains("AlertFireDate: 2026.12.23", StringComparison.Ordinal));
        Assert.Contains(log.All, static line => line.Contains("Name: Rise-Planet 31 Id: [Local]", StringComparison.Ordinal));
        Assert.Equal(2, log.All.Count(static line => line.Contains("PrintEvents END", StringComparison.Ordinal)));
    }

    [Fact]
    public void Without_a_time_zone_the_answer_is_empty_and_the_next_one_isnt()
    {
        using var log = new LogLines();
        Set("2026-12-23 12:00");
        var provider = new VisibleTonightDataProviderCached();
        var day = Midnight(Observatory.Greenwich);
        Assert.Empty(Request(provider, new(day.Jd, day.Location, null)));
        Assert.True(provider.HasFailed);
        Assert.Single(log.Errors);
        Assert.NotEmpty(Request(provider, day));
        Assert.False(provider.HasFailed);
    }

    /// <summary>A week is seven nights in order, and each one of them is known then.</summary>
    [Fact]
    public void A_night_that_was_seen_comes_at_once()
    {
        Set("2027-03-24 12:00");
        var provider = new VisibleTonightDataProviderCached();
        var (first, answers) = (Midnight(Observatory.Greenwich), 0);
        var week = Request(provider, first, VisibleTonightTimeInterval.Week);
        var moons = week.Where(static it => it.Type == CalendarEventType.AboveHorizon && it.Objects![0] == CalendarEventObject.Moon)
            .Select(static it => it.StartDate).ToList();
        Assert.Equal(7, moons.Count);
        Assert.Equal(moons.Order(), moons);

        // Clocks change on the 28th: the next midnight comes after 23 hours.
        var day = first.Jd;
        for (var i = 0; i < 6; i++)
            day = TimeUtils.StartOfNextDay(day, first.TimeZone!);
        provider.RequestEvents(new(day, first), Question(VisibleTonightTimeInterval.OneDay), (_, _) => answers++);
        Assert.Equal(1, answers);
        provider.AdditionalObjects = [(new(SkyObjectType.Star, 11767), 1)];
        provider.RequestEvents(new(day, first), Question(VisibleTonightTimeInterval.OneDay), (_, _) => answers++);
        Assert.Equal(1, answers);
    }

    /// <summary>The program ends while a night is worked out, and what the work needs with it.</summary>
    [Fact]
    public void Nobody_is_answered_after_the_end()
    {
        using var log = new LogLines();
        Set("2026-12-23 12:00");
        var (provider, ending, answers) = (new VisibleTonightDataProvider(), new EndWhileAsked(), 0);
        var question = Question(VisibleTonightTimeInterval.OneDay);
        question.SkyObjectTypes = new(ending) { SkyObjectType.Planet };
        ending.End = provider.Dispose;
        provider.RequestEvents(Midnight(Observatory.Greenwich), question, (_, _) => answers++);
        Assert.True(_sky.Stage.StepUntil(() => log.Errors.Count > 0));
        Thread.Sleep(50);
        _sky.Stage.Step(2);
        Assert.Equal(0, answers);
    }

    /// <summary>Also when the computer has slept, and the program with it.</summary>
    [Fact]
    public void What_has_set_leaves_the_present_night()
    {
        var provider = new VisibleTonightDataProviderCached();
        Set("2027-03-24 20:00");
        var night = Midnight(Observatory.Greenwich);
        var before = Request(provider, night);
        Set("2027-03-25 03:00");
        var now = TimeUtils.GetNowJD();
        Assert.Contains(before, it => it.EndDate < now);
        Assert.DoesNotContain(Request(provider, night), it => it.EndDate < now);
    }

    private sealed class EndWhileAsked : IEqualityComparer<SkyObjectType>
    {
        public Action? End { get; set; }

        public bool Equals(SkyObjectType x, SkyObjectType y) => x == y;

        public int GetHashCode(SkyObjectType type)
        {
            if (End == null)
                return (int)type;
            End();
            throw new ObjectDisposedException("the sky");
        }
    }

    private static void Set(string now) =>
        WallClock.Utc = DateTime.Parse(now, CultureInfo.InvariantCulture, DateTimeStyles.AssumeUniversal | DateTimeStyles.AdjustToUniversal);

    private static AstronomyTimeZoneInfo ZoneOf(Location place) => AstronomyTimeZoneInfo.FindSystemTimeZoneById(place.TimeZone!);
    private static SkyParams Midnight(Location place) => new(TimeUtils.StartOfToday(ZoneOf(place)), place, ZoneOf(place));

    private static VisibleTonightParams Question(VisibleTonightTimeInterval nights,
        float magnitude = 12, SkyObjectType[]? types = null, Vector2? direction = null) =>
        new(Observatory.Greenwich, magnitude, nights, direction == null ? VisibleTonightArea.AboveHorizon : VisibleTonightArea.Direction,
            direction ?? default, new(30, 45), types?.ToHashSet());

    /// <param name="day">From the present one.</param>
    private CalendarEvent[] Ask(string now, float magnitude = 12, SkyObjectType[]? types = null, Vector2? direction = null, int day = 0)
    {
        Set(now);
        return Request(new VisibleTonightDataProvider(), Midnight(Observatory.Greenwich) is var today ? new(today.Jd + day, today) : default,
            Question(VisibleTonightTimeInterval.OneDay, magnitude, types, direction));
    }

    private CalendarEvent[] Request(VisibleTonightDataProvider provider, SkyParams day,
        VisibleTonightTimeInterval nights = VisibleTonightTimeInterval.OneDay) =>
        Request(provider, day, Question(nights));

    private CalendarEvent[] Request(VisibleTonightDataProvider provider, SkyParams day, VisibleTonightParams question)
    {
        CalendarEvent[]? answer = null;
        provider.RequestEvents(day, question, (_, events) => answer = events);
        Assert.True(_sky.Stage.StepUntil(() => answer != null));
        return answer!;
    }

    private static bool IsPlanet(CalendarEvent e) => e.Type == CalendarEventType.AboveHorizon && e.Objects![0].Type == SkyObjectType.Planet;

    private static string Hours(IEnumerable<CalendarEvent> events) => string.Join(", ", events
        .OrderBy(static it => it.Objects![0] == CalendarEventObject.Moon ? 0 : it.Objects![0].Number)
        .Select(static it => EventHere.StoredWith(it)!.Hours!.Value is var p ? $"{Name(it.Objects![0])} {Clock(p.Low)} {Clock(p.High)}" : ""));

    private static string Name(CalendarEventObject one) => one.Number switch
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

    private static string Clock(double jd) => new AstroDate(jd, ZoneOf(Observatory.Greenwich)) is var d ? $"{d.hour}:{d.minute:00}" : "";
}
