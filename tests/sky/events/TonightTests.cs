using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.Core;
using Ostrel.NoctovaPro.UI.Appearances;
using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;
using Xunit;

namespace Ostrel.Tests;

/// <summary>What is listed, and with which hours.</summary>
public sealed class TonightTests : TonightTest
{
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

    /// <summary>The Double Cluster never sets in Athens, and creeps along its northern horizon for half the night of June.</summary>
    [Fact]
    public void Nobody_is_sent_to_look_for_a_cluster_in_the_haze()
    {
        Set("2027-06-21 12:00");
        var place = new Location(37.98, 23.73, 100, "Europe/Athens", Location.Type.User);
        var here = Observatory.At(place);
        var clusters = Request(new VisibleTonightDataProvider(), Midnight(place))
            .Where(static it => it.Objects is [{ Type: SkyObjectType.DeepSpace }]).ToList();
        Assert.Contains(clusters, it => here.GetSkyObject(it.Objects![0])!.Name == "Double Cluster");
        Assert.All(clusters, it => Assert.All([EventHere.StoredWith(it)!.Hours!.Value.Low, EventHere.StoredWith(it)!.Hours!.Value.High],
            jd => Assert.InRange(here.CalcAltitude(it.Objects![0], jd)!.Value, 7, 90)));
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

        double Light(CalendarEventObject star) => Math.Pow(10, -0.4 * ((Star)here.GetSkyObject(star)!).Magnitude);
    }

    /// <summary>The Moon comes close each month; only a full one makes that worth a row.</summary>
    [Theory]
    [InlineData("2026-12-23 12:00", "MoonAtPerigee FullMoon")]
    [InlineData("2026-11-25 12:00", "")]
    public void A_close_Moon_is_listed_with_a_full_one(string now, string expected) =>
        Assert.Equal(expected, string.Join(' ', Ask(now).Select(static it => it.Type)
            .Where(static type => type is CalendarEventType.MoonAtPerigee or CalendarEventType.FullMoon)));

    [Theory]
    [InlineData(6, "Moon Venus Jupiter Mars Saturn Uranus")]
    [InlineData(8, "Moon Venus Jupiter Mars Saturn Uranus Neptune")]
    public void The_solar_system_is_listed_as_far_as_it_is_bright(float magnitude, string expected)
    {
        var events = Ask("2026-12-23 12:00", magnitude, [SkyObjectType.Planet, SkyObjectType.Asteroid, SkyObjectType.Dwarf, SkyObjectType.Comet]);
        Assert.Equal(expected, string.Join(' ', events.Where(IsPlanet).Select(static it => Name(it.Objects![0]))));
    }

    /// <summary>To the chosen magnitude; where that is too many, no famous one makes way for a brighter one that nobody knows.</summary>
    [Theory]
    [InlineData(12, false)]
    [InlineData(15, true)]
    public void One_kind_is_listed_as_far_as_it_is_bright(float magnitude, bool isShortened)
    {
        Set("2026-12-29 12:00");
        var provider = new VisibleTonightDataProvider();
        var listed = Request(provider, Midnight(Observatory.Greenwich), Question(VisibleTonightTimeInterval.OneDay, magnitude, [SkyObjectType.DeepSpace]))
            .Select(static it => it.Objects![0]).Where(static it => it.Type == SkyObjectType.DeepSpace).ToHashSet();
        Assert.Equal(isShortened, provider.IsShortened);
        Assert.All([1, 27, 31, 51, 57, 81, 104], messier => Assert.Contains(new(SkyObjectType.DeepSpace, messier), listed));
        Assert.InRange(listed.Count, 1000, 1300);
    }

    /// <summary>Encke's comet was seen in each of its returns; 342P/SOHO, as near to the Sun in that week, only by solar observatories.</summary>
    [Fact]
    public void No_comet_is_promised_that_nobody_can_see()
    {
        Set("2027-02-20 12:00");
        var calculator = Observatory.At(Observatory.Greenwich);
        var comets = Request(new VisibleTonightDataProvider(), Midnight(new(-33.93, 18.42, 25, "Africa/Johannesburg", Location.Type.User)),
            Question(VisibleTonightTimeInterval.OneDay, types: [SkyObjectType.Comet])).Where(static it => it.Type == CalendarEventType.AboveHorizon);
        Assert.Equal(["2P/Encke"], comets.Select(it => calculator.GetSkyObject(it.Objects![0])!.Name));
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

    private static bool IsPlanet(CalendarEvent e) => e.Type == CalendarEventType.AboveHorizon && e.Objects![0].Type == SkyObjectType.Planet;

    private static string Hours(IEnumerable<CalendarEvent> events) => string.Join(", ", events
        .OrderBy(static it => it.Objects![0] == CalendarEventObject.Moon ? 0 : it.Objects![0].Number)
        .Select(static it => EventHere.StoredWith(it)!.Hours!.Value is var p ? $"{Name(it.Objects![0])} {Clock(p.Low)} {Clock(p.High)}" : ""));
}
