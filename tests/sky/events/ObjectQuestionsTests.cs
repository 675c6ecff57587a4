using System.Globalization;
using Ostrel.NoctovaPro.Core;
using Ostrel.NoctovaPro.Settings;
using Ostrel.NoctovaPro.UI.Appearances;
using Ostrel.Sky;
using Ostrel.Sky.Calendar;
using Ostrel.Sky.SkyCalculator;
using Xunit;

namespace Ostrel.Tests;

/// <summary>What lists ask of objects and events, over Greenwich.</summary>
public sealed class ObjectQuestionsTests : IDisposable
{
    private readonly Observatory _sky = new();
    private readonly Objects _objects = new();
    private readonly ISkyObjectsInfoProvider _titles;
    private readonly PlanetNavigator _greenwich;

    public ObjectQuestionsTests()
    {
        Localization.ActiveLanguage = "en";
        ServiceInitializer.RegisterInstance<ILanguages>(new Service.Languages());
        ServiceInitializer.RegisterInstance<IObjects>(_objects);
        ServiceInitializer.RegisterInstance<IMagnitudeSettings>(new AppSettings());
        _titles = new SkyObjectsInfoProvider();
        ServiceInitializer.RegisterInstance(_titles);
        _objects.Initialize();
        _greenwich = new(_objects.Earth!, Observatory.Greenwich);
    }

    public void Dispose() => _sky.Dispose();

    [Theory]
    [InlineData(SkyObjectType.Planet, 5, "Callisto Europa Ganymede Io")]
    [InlineData(SkyObjectType.Planet, 54, "Callisto Europa Ganymede Jupiter")]
    [InlineData(SkyObjectType.Planet, 31, "")]
    [InlineData(SkyObjectType.MeteorShower, 4, "Gemini")]
    public void Connected_objects_come_by_title(SkyObjectType type, int id, string titles) =>
        Assert.Equal(titles, string.Join(' ', _objects.SkyObject(type, id).ConnectedObjects().Select(it => _titles.GetTitle(it))));

    [Theory]
    [InlineData(SkyObjectType.Planet, 0, "Star", "Stars", "StarObjectCommentColor", "Sun")]
    [InlineData(SkyObjectType.Planet, 31, "Moon", "Moons", "MoonObjectCommentColor", "Moon")]
    [InlineData(SkyObjectType.Planet, 54, "Moon", "Moons", "MoonObjectCommentColor", "PlanetsMoon")]
    [InlineData(SkyObjectType.Planet, 91, "Dwarf planet", "Dwarf planets", "DwarfObjectCommentColor", "Dwarf")]
    [InlineData(SkyObjectType.Satellite, 25544, "Satellite", "Satellites", "SatelliteObjectCommentColor", "Satellite")]
    public void The_line_under_a_name_says_what_it_is(SkyObjectType type, int id, string one, string many, string color, string icon)
    {
        var it = _objects.SkyObject(type, id)!;
        Assert.Equal((one, many, color, icon), (it.Comment(_titles, false), it.Comment(_titles, true), it.CommentColorTag(), it.TypeIcon()));
    }

    [Theory]
    [InlineData("2025-01-12 20:20", SkyObjectType.Planet, 4, true, true, true)]
    [InlineData("2025-01-12 20:20", SkyObjectType.Planet, 8, false, true, true)]
    // Bright enough, but beside Jupiter.
    [InlineData("2025-01-12 20:20", SkyObjectType.Planet, 52, false, true, true)]
    // Callisto far out, Ganymede in Jupiter's shadow, and a week before behind its disc.
    [InlineData("2027-01-03 23:10", SkyObjectType.Planet, 51, false, true, true)]
    [InlineData("2027-01-03 23:10", SkyObjectType.Planet, 52, false, false, false)]
    [InlineData("2026-12-27 23:40", SkyObjectType.Planet, 52, false, false, false)]
    [InlineData("2025-01-12 20:20", SkyObjectType.MeteorShower, 10, true, false, false)]
    // The Sun is three degrees down: a planet is out, a star of the fourth magnitude only in a telescope, the Andromeda Galaxy not at all.
    [InlineData("2025-01-12 16:40", SkyObjectType.Planet, 2, true, true, true)]
    [InlineData("2025-01-12 16:40", SkyObjectType.Star, 4436, false, false, true)]
    [InlineData("2025-01-12 16:40", SkyObjectType.DeepSpace, 31, false, false, false)]
    [InlineData("2025-01-12 20:20", SkyObjectType.Star, 4436, true, true, true)]
    [InlineData("2025-01-12 20:20", SkyObjectType.DeepSpace, 31, true, true, true)]
    [InlineData("2025-01-12 12:00", SkyObjectType.Planet, 2, false, false, false)]
    // Nobody may look at the Sun without a filter.
    [InlineData("2025-01-12 12:00", SkyObjectType.Planet, 0, false, false, false)]
    // With the Sun two degrees down Polaris isn't out, and Venus is.
    [InlineData("2025-01-12 16:28", SkyObjectType.Star, 11767, false, false, true)]
    [InlineData("2025-01-12 16:28", SkyObjectType.Planet, 2, true, true, true)]
    // Totally eclipsed on 31 December 2028: everybody looks up.
    [InlineData("2028-12-31 16:50", SkyObjectType.Planet, 31, true, true, true)]
    [InlineData("2029-01-01 18:50", SkyObjectType.Planet, 31, true, true, true)]
    // New on 12 August 2026 at 17:36, it is up beside the Sun; a day later its crescent is lost in the blue, and after five it is seen by day.
    [InlineData("2026-08-12 09:00", SkyObjectType.Planet, 31, false, false, false)]
    [InlineData("2026-08-13 12:00", SkyObjectType.Planet, 31, false, false, false)]
    [InlineData("2026-08-17 15:00", SkyObjectType.Planet, 31, true, true, true)]
    public void Eye_binoculars_and_telescope_show_what_they_can(string date, SkyObjectType type, int id, bool eye, bool binoculars, bool telescope) =>
        Assert.Equal((eye, binoculars, telescope), _objects.SkyObject(type, id)!.Visibility(_objects, At(date), _greenwich));

    /// <summary>On a dark night with Vega on the northern horizon. By Allen's tables a star shines through 20 air masses two degrees high, through 9 at six
    /// degrees and 2 at thirty; each takes a fifth of a magnitude.</summary>
    [Theory]
    [InlineData(0, 2, 2.3)]
    [InlineData(2, 6, 4.5)]
    [InlineData(30, 90, 6)]
    public void Stars_in_the_haze_are_not_promised_to_the_eye(double from, double to, double faintest)
    {
        var night = At("2027-02-06 21:30");
        var stars = _objects.SkyObjects<Star>(SkyObjectType.Star)
            .Where(it => it.GetCorrectedAltitude(night.Jd, _greenwich) is var height && height > from && height < to).ToList();
        var seen = stars.Where(it => it.Visibility(_objects, night, _greenwich).Eye).ToList();
        Assert.NotEmpty(seen);
        Assert.All(seen, it => Assert.InRange(it.Magnitude, -2, faintest));
        Assert.Equal(stars.Count(it => it.Magnitude < faintest - 1.8), seen.Count(it => it.Magnitude < faintest - 1.8));
    }

    /// <summary>At the best moments of their predicted returns. Brorsen's and Gale's comets have been lost for generations, Encke's comes each time.</summary>
    [Theory]
    [InlineData("2P/Encke", "2027-02-10", false)]
    [InlineData("5D/Brorsen", "2028-11-10", true)]
    [InlineData("34D/Gale", "2026-08-20", true)]
    [InlineData("255P/Levy", "2027-09-20", true)]
    public void Comets_that_nobody_finds_are_too_faint(string name, string date, bool isTooFaint) => Assert.Equal(isTooFaint,
        _objects.SkyObjects(SkyObjectType.Comet).Single(it => it.Name == name).GetMagnitude(_objects.Sun!, At(date).Jd, _greenwich).IsTooFaint());

    /// <summary>The Orionids last from 2 October to 7 November: in the years of the calendar by that, in later ones by the catalogue.</summary>
    [Theory]
    [InlineData(2027)]
    [InlineData(2045)]
    public void A_meteor_shower_is_seen_from_its_first_evening_to_its_last_morning(int year)
    {
        ServiceInitializer.RegisterInstance<ICalendarDataProvider>(new CalendarDataProvider(null));
        var orionids = _objects.SkyObject(SkyObjectType.MeteorShower, 8)!;
        Assert.Equal([false, true, true, false], new[] { "10-02", "10-03", "11-08", "11-09" }.Select(day =>
            orionids.Visibility(_objects, At($"{year}-{day} 03:00"), _greenwich).Eye));
        var passes = Factory.GetProvider(orionids, _greenwich, _objects.Sun)
            .VisibleAppearances(int.MaxValue, At($"{year}-09-15").Jd, At($"{year}-12-15").Jd, AstronomyTimeZoneInfo.Utc);
        Assert.Equal((37, $"{year}-10-02", $"{year}-11-07"), (passes.Length, Observatory.Text(passes[0].Rise)[..10], Observatory.Text(passes[^1].Rise)[..10]));
    }

    /// <summary>The Daytime Arietids and Sextantids.</summary>
    [Fact]
    public void Two_showers_come_from_the_Sun_and_are_never_seen()
    {
        var byDay = _objects.SkyObjects<Meteor>(SkyObjectType.MeteorShower).Where(static shower => shower.IsByDay).ToList();
        Assert.Equal(["Daytime Arietids", "Daytime Sextantids"], byDay.Select(shower => _titles.GetTitle(shower)).Order());
        var (here, events) = (new EventSight(Observatory.At(Observatory.Greenwich)), new CalendarDataProvider(null).GetEvents());
        foreach (var shower in byDay)
        {
            var its = events.FindAll(e => e.Objects!.Contains(shower.ToCalendarEventObject()!));
            Assert.NotEmpty(its);
            Assert.All(its, e => Assert.False(here.Of(e).IsSeen));
            Assert.False(shower.Visibility(_objects, At("2027-06-08 02:30"), _greenwich).Eye);
        }
    }

    /// <summary>At 20:00 it flies into the Earth's shadow. A month later the elements are too old for any time.</summary>
    [Theory]
    [InlineData("2026-11-24 12:00", "16 18 20")]
    [InlineData("2027-01-24 12:00", "")]
    public void A_group_of_satellites_is_seen_when_its_first_one_is(string now, string hours)
    {
        WallClock.Utc = DateTime.Parse(now, CultureInfo.InvariantCulture);
        var group = _objects.SkyObjects<SatelliteGroup>(SkyObjectType.SatelliteGroup).Single(static it => it.SatelliteIds[0] == 25544);
        var minutes = Minutes(group);
        Assert.Equal(hours, string.Join(' ', minutes.Select(static minute => 12 + (minute / 60)).Distinct()));
        Assert.Equal(Minutes(group.Leader), minutes);

        // To the second: two rows of one list tell both.
        var noon = new SkyParams(Observatory.Jd(now), Observatory.Greenwich, AstronomyTimeZoneInfo.Utc);
        Assert.Equal(group.Leader.RiseSetEventJd(noon, _greenwich), group.RiseSetEventJd(noon, _greenwich));

        int[] Minutes(SkyObject one) => [.. Enumerable.Range(0, 12 * 60).Where(minute => one.Visibility(_objects,
            new(Observatory.Jd(now) + (minute / 1440.0), Observatory.Greenwich, AstronomyTimeZoneInfo.Utc), _greenwich).Telescope)];
    }

    /// <summary>Cards ask for the present, lists for the middle of the event: then the Moon may be in the shadow, or the Sun up or down.</summary>
    [Theory]
    [InlineData("PartialLunarEclipse", 31, "2028-01-12", 51.48, true, true)]
    [InlineData("TotalLunarEclipse", 31, "2028-12-31", 51.48, true, true)]
    [InlineData("PenumbralLunarEclipse", 31, "2027-08-17", 51.48, false, false)]
    [InlineData("TotalSolarEclipse", 0, "2027-08-02", 51.48, false, false)]
    [InlineData("TotalSolarEclipse", 0, "2027-08-02", -51.48, false, false)]
    [InlineData("MeteorShower", 4, "2026-12-04", 51.48, true, false)]
    [InlineData("MeteorShowerPeak", 4, "2026-12-14", 51.48, true, false)]
    [InlineData("MeteorShower", 4, "2026-12-04", -75, false, false)]
    [InlineData("Equinox", 0, "2027-03-20", 51.48, false, false)]
    [InlineData("Solstice", 0, "2026-12-21", 75, false, false)]
    [InlineData("Elongation", 2, "2027-01-03", 51.48, true, true)]
    [InlineData("NewMoon", 31, "2027-02-06", 51.48, false, false)]
    // Eclipsed at midnight.
    [InlineData("FullMoon", 31, "2029-12-20", 51.48, true, true)]
    public void Events_are_marked_as_seen_where_any_of_them_is(string kind, int number, string day, double latitude, bool eye, bool instruments)
    {
        var type = Enum.Parse<CalendarEventType>(kind);
        var place = new Location(latitude, 0, 0);
        var e = Assert.Single(new CalendarDataProvider(null).GetEvents(Observatory.Jd(day), 1, startDuringPeriod: true),
            it => it.Type == type && it.Objects!.Exists(its => its.Number == number));
        var now = new SkyParams(Observatory.Jd("2026-12-24 12:00"), place, AstronomyTimeZoneInfo.Utc);
        var navigator = new PlanetNavigator(_objects.Earth!, place);
        foreach (var param in new[] { now, e.MagnitudeParam(now) })
            Assert.Equal((eye, instruments, instruments), e.Visibility(_objects, param, navigator));
    }

    /// <summary>The times are those of the library astronomy-engine, 2.1.19, of 12 and 13 January 2025.</summary>
    [Theory]
    [InlineData(2, "2025-01-12 20:38:38")]
    [InlineData(4, "2025-01-13 08:56:03")]
    [InlineData(5, "2025-01-13 05:15:25")]
    [InlineData(6, "2025-01-12 21:04:49")]
    [InlineData(31, "2025-01-13 08:20:04")]
    public void Planets_and_Moon_set_to_the_second(int id, string set)
    {
        var (type, jd) = _objects.SkyObject(SkyObjectType.Planet, id)!
            .RiseSetEventJd(new(Observatory.Jd("2025-01-12 20:20"), Observatory.Greenwich, AstronomyTimeZoneInfo.Utc), _greenwich);
        Assert.Equal(CalendarEventType.Set, type);
        Assert.Equal(Observatory.Jd(set), jd, 10 / 86400.0);
    }

    /// <summary>Times of the same library, after 20:20. Venus is up and has been higher, Mars comes higher yet.</summary>
    [Theory]
    [InlineData(0, "2025-01-13 08:00:12", "2025-01-13 12:08:57", "2025-01-13 16:17:44")]
    [InlineData(2, "2025-01-13 09:52:57", "2025-01-13 15:16:42", "2025-01-12 20:38:39")]
    [InlineData(4, "2025-01-13 15:59:31", "2025-01-13 00:30:46", "2025-01-13 08:56:04")]
    [InlineData(31, "2025-01-13 15:21:20", "2025-01-12 23:17:40", "2025-01-13 08:20:05")]
    public void Whoever_asks_for_one_moment_gets_the_next_of_that_kind(int id, string rise, string highest, string set)
    {
        foreach (var (asked, time) in (ReadOnlySpan<(CalendarEventType, string)>)
            [(CalendarEventType.Rise, rise), (CalendarEventType.Culmination, highest), (CalendarEventType.Set, set)])
        {
            var (type, jd) = _objects.SkyObject(SkyObjectType.Planet, id)!.Next(asked, At("2025-01-12 20:20"), _greenwich);
            Assert.Equal(asked, type);
            Assert.Equal(Observatory.Jd(time), jd, 15 / 86400.0);
        }
    }

    [Fact]
    public void An_event_is_as_bright_as_its_dimmest_object()
    {
        var param = At("2025-01-12 20:20");
        var pair = new CalendarEvent(CalendarEventType.Conjunction, param.Jd, param.Jd + 1,
            [CalendarEventObject.Earth, CalendarEventObject.Moon, CalendarEventObject.Mars]);
        Assert.Equal(4, pair.DimmestObject(_objects, param, _greenwich)!.Id);
        Assert.Equal(31, new CalendarEvent(CalendarEventType.Conjunction, 1, 1, pair.Objects![1..]).BrightestObject(_objects, param, _greenwich)!.Id);
        Assert.Equal(-1.4, pair.GetMagnitude(it => it.GetSkyObject(_objects), param, _greenwich), 0.1);
        Assert.Equal(param.Jd + 0.5, pair.MagnitudeParam(param).Jd);
        Assert.Equal("Moon, Mars", pair.GetRelatedSkyObjectTitles(new(_titles)));
        Assert.Equal("Earth, Moon, Mars", pair.GetSkyObjectTitles(new(_titles)));
        Assert.Equal(31, pair.ObjectToSelect(_objects)!.Id);

        // The first one decides, though it is unknown.
        CalendarEvent unknown = new(CalendarEventType.Conjunction, 1, 1, [new(SkyObjectType.Star, -7), CalendarEventObject.Mars]),
            nobody = new(CalendarEventType.Custom, 1, 1, null);
        Assert.Null(unknown.ObjectToSelect(_objects));
        Assert.Equal(4, Assert.Single(unknown.GetRelatedSkyObjects(_objects)).Id);
        Assert.Equal(((SkyObject?)null, float.MinValue, (double)float.MaxValue),
            (nobody.BrightestObject(_objects, param, _greenwich), nobody.DimmestObject(it => it.GetSkyObject(_objects), param, _greenwich).Magnitude,
                nobody.GetMagnitude(it => it.GetSkyObject(_objects), param, _greenwich)));
    }

    private static SkyParams At(string date) => new(Observatory.Jd(date), Observatory.Greenwich, AstronomyTimeZoneInfo.Utc);
}
