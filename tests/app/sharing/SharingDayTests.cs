using System.Globalization;
using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.Settings;
using Ostrel.Sky;
using Ostrel.Sky.Calendar;
using Ostrel.Sky.SkyCalculator;
using Xunit;

namespace Ostrel.Tests;

/// <summary>Cards of days and nights as they are shared, in the running program.</summary>
public sealed class SharingDayTests(SharingProgram program) : IClassFixture<SharingProgram>
{
    /// <summary>Figures of an almanac, for Greenwich.</summary>
    [Theory]
    [InlineData("2027-02-14", "1", "First quarter", "32.4′", "1:46 309.3°", "18:15 63.6°", "February 14, 2027")]
    [InlineData("2027-08-12", "2", "Perseids")]
    [InlineData("2026-12-24", "0", "Full Moon")]
    [InlineData("2025-01-13", "0")]
    [InlineData("2026-12-27", "0", "Moon close to Jupiter", "21:42")]
    [InlineData("2027-08-02", "0", "Total solar eclipse", "Partial here: 9:03 – 10:59")]
    public void A_day(string day, string tab, params string[] told) =>
        program.Check($"day-{day}-{tab}", new SharingCalendarState(On(day), tab), told);

    /// <summary>Seven showers or more stand in two columns.</summary>
    [Fact]
    public void The_fullest_day_has_room()
    {
        var (fullest, most, day) = (default(SkyParams), 0, On("2026-01-01"));
        for (var i = 0; i < 365; i++, day = day.StartOfNextDay())
            ServiceInitializer.Instance<IDayInfoProvider>()!.GetMeteorShowers(day, (asked, events) =>
            {
                if (events.Count > most)
                    (fullest, most) = (asked, events.Count);
            });
        program.Check("day-fullest", new SharingCalendarState(fullest, "2"));
        Assert.True(most > 6);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_light_of_a_day(bool isCircle)
    {
        ServiceInitializer.Instance<ICalendarSettings>()!.IsCircleChartSelected.Value = isCircle;
        program.Check($"light-{(isCircle ? "rings" : "bars")}", new SharingCalendarState(On("2027-03-27"), "3"), "5:47", "18:24");
    }

    [Theory]
    [InlineData("one", VisibleTonightTimeInterval.OneDay, "77%", "December 23, 2026")]
    [InlineData("week", VisibleTonightTimeInterval.Week, "December 23, 2026 – December 30, 2026")]
    public void A_night(string name, VisibleTonightTimeInterval interval, params string[] told)
    {
        var day = On("2026-12-23");
        var events = ServiceInitializer.Instance<ICalendarDataProvider>()!.GetEvents(day.Jd, interval == VisibleTonightTimeInterval.Week ? 7 : 2, false);
        SkyObject[] objects = [.. Enumerable.Range(1, 8).Where(static id => id != 3).Select(program.Planet),
            .. SharingProgram.Objects.SkyObjects(SkyObjectType.Constellation).Take(5)];
        program.Check("tonight-" + name, new SharingVisibleTonightState([.. events], objects, day,
            new(day.Location, 6, interval, VisibleTonightArea.Direction, new(123.9f, 20), default, null)), [.. told, "123°"]);
        program.Check("tonight-objects", new SharingVisibleTonightState([], objects, day, null), "77%");
        program.Check("tonight-deep-sky",
            new SharingVisibleTonightState([], [.. SharingProgram.Objects.SkyObjects(SkyObjectType.DeepSpace).Take(10)], day, null));
        program.Check("tonight-nothing", new SharingVisibleTonightState(null, null, day, null));
    }

    [Fact]
    public void A_week_ends_on_its_day_when_the_clocks_go_back()
    {
        var day = On("2026-10-20");
        program.Check("tonight-longer-week", new SharingVisibleTonightState([], [], day,
            new(day.Location, 6, VisibleTonightTimeInterval.Week, VisibleTonightArea.AboveHorizon, default, default, null)),
            "October 20, 2026 – October 27, 2026");
    }

    /// <summary>Long names and words of other languages.</summary>
    [Fact]
    public void Texts_stay_whole_in_other_languages()
    {
        var day = On("2027-01-02");
        var events = ServiceInitializer.Instance<ICalendarDataProvider>()!.GetEvents(day.Jd, 7, false);
        var comet = SharingProgram.Objects.SkyObjects(SkyObjectType.Comet).First(static it => it.Name == "C/2018 V1 (Machholz-Fujikawa-Iwamoto)");
        try
        {
            Localization.ActiveLanguage = "ru";
            program.Check("moon-ru", new SharingCalendarState(On("2027-02-14"), "1"), "Первая четверть");
            program.Check("tonight-ru", new SharingVisibleTonightState([.. events.Where(static it => it.Type != CalendarEventType.MeteorShower)],
                [comet, program.Planet(5)], day, null), "Венера в наибольшей элонгации");
        }
        finally
        {
            Localization.ActiveLanguage = "en";
        }
    }

    [Theory]
    [InlineData("2027-06-05", "Above the horizon all day", "13:34 38.2°")]
    [InlineData("2027-06-19", "Below the horizon all day")]
    public void Near_the_pole_the_Moon_neither_rises_nor_sets(string day, params string[] told)
    {
        var place = new Location(78.22, 15.65, 10, "Europe/Oslo", Location.Type.User);
        var noon = new SkyParams(On(day).Jd + 0.5, place, AstronomyTimeZoneInfo.FindSystemTimeZoneById(place.TimeZone!));
        program.Check("polar-" + day, new SharingCalendarState(noon.StartOfDay(), "1"), told);
    }

    private static SkyParams On(string day)
    {
        var days = (DateTime.Parse(day, CultureInfo.InvariantCulture) - WallClock.Utc.Date).TotalDays;
        return new SkyParams(SharingProgram.Now.Jd + days, SharingProgram.Now).StartOfDay();
    }
}
