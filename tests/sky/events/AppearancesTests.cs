using Ostrel.NoctovaPro.UI.Appearances;
using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;
using Xunit;

namespace Ostrel.Tests;

/// <summary>Which passes over Greenwich are listed, and which are seen.</summary>
public sealed class AppearancesTests : IDisposable
{
    private const double Minute = 1 / 1440.0;

    private readonly Observatory _sky = new();
    private readonly Calculator _greenwich = Observatory.At(Observatory.Greenwich);

    public void Dispose() => _sky.Dispose();

    /// <summary>It rises shortly before midnight and is still low then: the next day decides.</summary>
    [Fact]
    public void A_planet_that_is_high_before_dawn_has_a_visible_pass()
    {
        var pass = Assert.Single(Of(CalendarEventObject.Jupiter)
            .VisibleAppearances(1, Observatory.Jd("2027-12-20 20:00"), Observatory.Jd("2027-12-21 00:00"), AstronomyTimeZoneInfo.Utc));
        Assert.Equal(Observatory.Jd("2027-12-20 23:36"), pass.Rise, Minute);
        Assert.Equal(Observatory.Jd("2027-12-21 05:51"), pass.Max, Minute);
        Assert.Equal(40.9, Of(CalendarEventObject.Jupiter).CalcElevation(pass.Max), 0.1);
    }

    /// <summary>Bright ones are seen below ten degrees: Jupiter in the dusk a month before it is beside the Sun, and the Moon of midsummer.</summary>
    [Theory]
    [InlineData(5, "America/Chicago", 41.85, -87.65, "2027-08-01 06:00", "2027-08-02 02:10")]
    [InlineData(5, "America/Chicago", 41.85, -87.65, "2027-08-13 06:00", null)]
    [InlineData(31, "Europe/London", 55.86, -4.25, "2027-06-18 12:00", "2027-06-19 03:07")]
    // The midnight sun ended at 0:40 for a few minutes, and Venus is up by day only.
    [InlineData(2, "Europe/Oslo", 69.65, 18.96, "2026-07-26 06:00", null)]
    public void A_card_lists_the_low_passes_that_Tonight_lists(int id, string zoneName, double latitude, double longitude, string from, string? set)
    {
        var zone = AstronomyTimeZoneInfo.FindSystemTimeZoneById(zoneName);
        var here = Observatory.At(new(latitude, longitude, 100, zoneName, Location.Type.User));
        var passes = Factory.GetProvider(here.GetSkyObject(new(SkyObjectType.Planet, id)), here.Navigator, here.GetSkyObject(CalendarEventObject.Sun))
            .VisibleAppearances(1, Observatory.Jd(from), Observatory.Jd(from) + 1, zone);
        if (set == null)
            Assert.Empty(passes);
        else
            Assert.Equal(Observatory.Jd(set), Assert.Single(passes).Set, 2 * Minute);
    }

    [Fact]
    public void The_space_station_is_seen_when_it_is_lit_high_up_in_a_dark_sky()
    {
        WallClock.Utc = new(2026, 11, 24, 12, 0, 0, DateTimeKind.Utc);
        var station = Of(CalendarEventObject.Iss);
        var (from, to) = (Observatory.Jd("2026-11-24"), Observatory.Jd("2026-11-25"));
        var seen = station.VisibleAppearances(int.MaxValue, from, to, AstronomyTimeZoneInfo.Utc);
        Assert.Equal(["2026-11-24 16:46", "2026-11-24 18:23"], seen.Select(static it => Observatory.Text(it.Rise)[..16]));

        // Both end where it goes out, the second one high up in the sky.
        var its = (Satellite)station.SkyObject!;
        Assert.All(seen, it => Assert.Equal((false, false, true),
            (its.CheckInEarthShadow(it.Max), its.CheckInEarthShadow(it.Set), its.CheckInEarthShadow(it.Set + (Minute / 30)))));
        Assert.True(station.CalcElevation(seen[1].Set) > 15);
        // It was still climbing.
        Assert.Equal(seen[1].Set, seen[1].Max);
        // Passes that aren't seen don't use up the number asked for.
        Assert.Equal(seen[0], Assert.Single(station.VisibleAppearances(1, from, to, AstronomyTimeZoneInfo.Utc)));
        Assert.True(station.AllAppearances(int.MaxValue, from, to, AstronomyTimeZoneInfo.Utc).Length > 2);

        // Its elements say nothing of next year.
        Assert.Empty(station.AllAppearances(int.MaxValue, from + 365, to + 365, AstronomyTimeZoneInfo.Utc));
        Assert.Equal(0, station.SkyObject!.RiseSetEventJd(new(from + 365, Observatory.Greenwich, AstronomyTimeZoneInfo.Utc), _greenwich.Navigator!).Jd);
    }

    /// <summary>A minute before it sets and a minute after.</summary>
    [Theory]
    [InlineData(-1, CalendarEventType.Set)]
    [InlineData(1, CalendarEventType.Rise)]
    public void The_next_rise_or_set_is_never_a_day_late(int minutes, CalendarEventType next)
    {
        var sun = _greenwich.GetSkyObject(CalendarEventObject.Sun)!;
        var (_, set) = _greenwich.CalcRiseSetTime(CalendarEventObject.Sun, Observatory.Jd("2027-03-01"), takeFirst: true);
        var (type, jd) = sun.RiseSetEventJd(new(set + (minutes * Minute), Observatory.Greenwich, AstronomyTimeZoneInfo.Utc), _greenwich.Navigator!);
        Assert.Equal(next, type);
        Assert.InRange(jd - set, next == CalendarEventType.Set ? -Minute : 0.4, next == CalendarEventType.Set ? Minute : 0.6);
    }

    /// <summary>Refraction shows it for some seconds more than its passes say.</summary>
    [Fact]
    public void A_satellite_that_sets_has_no_other_set_before_its_next_rise()
    {
        WallClock.Utc = new(2026, 11, 24, 12, 0, 0, DateTimeKind.Utc);
        var from = Observatory.Jd("2026-11-24");
        var passes = Of(CalendarEventObject.Iss).AllAppearances(3, from, from + 1, AstronomyTimeZoneInfo.Utc);
        var (set, rise) = (passes[1].Set, passes[2].Rise);
        for (var seconds = -20; seconds <= 20; seconds++)
        {
            var (type, jd) = Of(CalendarEventObject.Iss).SkyObject!.RiseSetEventJd(
                new(set + (seconds / 86400.0), Observatory.Greenwich, AstronomyTimeZoneInfo.Utc), _greenwich.Navigator!);
            Assert.Equal(seconds < 0 ? CalendarEventType.Set : CalendarEventType.Rise, seconds == 0 ? CalendarEventType.Rise : type);
            Assert.Equal(type == CalendarEventType.Set ? set : rise, jd, Minute);
        }
    }

    private AppearancesProvider Of(CalendarEventObject one) =>
        (AppearancesProvider)Factory.GetProvider(_greenwich.GetSkyObject(one), _greenwich.Navigator, _greenwich.GetSkyObject(CalendarEventObject.Sun));
}
