/*
 * Tests the conversions between Julian dates, time zones, Unix time and the platform's DateTime.
 * Expected values are mostly written as calendar text, because AstroDate prints a Julian date in a
 * chosen zone. Some tests replace static state, the clock in WallClock and the log and report
 * handlers in MathHost, and put it back at their end.
 */
using NodaTime;
using NodaTime.TimeZones;
using Xunit;

namespace Ostrel.Tests;

/// <summary>
/// Tests in one xUnit collection don't run in parallel, which matters because WallClock and
/// MathHost are shared by the whole process.
/// </summary>
[Collection("Shared state")]
public class TimeUtilsTests
{
    private static readonly AstronomyTimeZoneInfo _utc = AstronomyTimeZoneInfo.Utc;
    private static readonly AstronomyTimeZoneInfo _berlin = AstronomyTimeZoneInfo.FindSystemTimeZoneById("Europe/Berlin");

    [Fact]
    public void The_old_offset_holds_at_the_very_instant_of_a_change()
    {
        // At 01:00 UTC on this day Berlin goes from one hour ahead to two. The instant itself
        // still has the old offset, and a millisecond later the new one holds.
        var change = new AstroDate(2024, 3, 31, 1, 0, 0, _utc);
        Assert.Equal(1, TimeUtils.LocalZoneHour(change.Jd, _berlin));
        Assert.Equal(2, TimeUtils.LocalZoneHour(change.AddSeconds(0.001).Jd, _berlin));
        // The sign in Etc names is reversed: GMT+3 lies three hours behind UTC, so this is -3 -
        // 0.5.
        Assert.Equal(-3.5f, TimeUtils.LocalZoneHour(change.Jd, AstronomyTimeZoneInfo.FindSystemTimeZoneById("Etc/GMT+3")) - 0.5f);
        Assert.Equal(-3.5f,
            TimeUtils.LocalZoneHour(new DateTime(2024, 1, 1, 0, 0, 0, DateTimeKind.Utc), AstronomyTimeZoneInfo.FindSystemTimeZoneById("America/St_Johns")));
        // These Julian dates lie far outside the years a DateTime can hold, and an offset must
        // still come back.
        Assert.True(float.IsFinite(TimeUtils.LocalZoneHour(1e9, _berlin) + TimeUtils.LocalZoneHour(-1e9, _berlin)));
    }

    [Fact]
    public void Hours_days_months_and_years_begin_as_the_zone_has_them()
    {
        // Half past midnight in Berlin is 22:30 UTC of the day before, so a day cut in UTC would
        // begin on the wrong date.
        var now = new AstroDate(2024, 7, 14, 0, 30, 15, _berlin);
        foreach (var (expected, begin) in new[]
        {
            ("2024.07.14 00:30:00", TimeUtils.StartOfMinute(now.Jd, _berlin)), ("2024.07.14 00:00:00", TimeUtils.StartOfHour(now.Jd, _berlin)),
            ("2024.07.14 00:00:00", TimeUtils.StartOfDay(now.Jd, _berlin)), ("2024.07.01 00:00:00", TimeUtils.StartOfMonth(now.Jd, _berlin)),
            ("2024.01.01 00:00:00", TimeUtils.StartOfYear(now.Jd, _berlin)),
        })
        {
            Assert.StartsWith(expected, new AstroDate(begin, _berlin).ToString());
        }

        // In São Paulo this day began at one o'clock, 03:00 UTC.
        var saoPaulo = AstronomyTimeZoneInfo.FindSystemTimeZoneById("America/Sao_Paulo");
        Assert.StartsWith("2018.11.04 03:00:00", new AstroDate(TimeUtils.StartOfDay(2018, 11, 4, saoPaulo), _utc).ToString());
    }

    [Fact]
    public void Now_comes_from_the_wall_clock()
    {
        // In Berlin it is 23:59:59 at this moment, still the same day, which began at 22:00 UTC on
        // the 13th.
        WallClock.Utc = new DateTime(2024, 7, 14, 21, 59, 59, 500);
        Assert.Equal((23, 21), (TimeUtils.GetNowHour(_berlin), TimeUtils.GetNowHour(_utc)));
        // A double holds a Julian date only to some 40 microseconds. The added 1e-9 days, about 86
        // microseconds, keep the milliseconds from showing as 499.
        Assert.StartsWith("2024.07.14 21:59:59:500", new AstroDate(TimeUtils.GetNowJD() + 1e-9, _utc).ToString());
        Assert.StartsWith("2024.07.13 22:00:00", new AstroDate(TimeUtils.StartOfToday(_berlin), _utc).ToString());
        WallClock.Release();
    }

    [Theory]
    [InlineData(0.999, 0)]
    [InlineData(-0.5, -1)]
    [InlineData(1720000000, 1720000000)]
    public void Unix_time_is_rounded_down(double seconds, long expected) =>
        Assert.Equal(expected, TimeUtils.ConvertToUnixTimestamp(TimeUtils.ConvertFromUnixTimestamp(seconds)));

    [Fact]
    public void A_date_is_shown_as_local_time_if_the_platform_has_it()
    {
        // The 999 milliseconds are dropped, not rounded up to the next second.
        Assert.Equal(new DateTime(2024, 7, 14, 0, 30, 15), TimeUtils.LocalDate(new AstroDate(2024, 7, 14, 0, 30, 15, 999, _berlin)));
        // Julian date 1000000 lies before year 1, where DateTime begins, so the answer is null.
        Assert.Null(TimeUtils.LocalDate(1000000, _berlin));
    }

    /// <summary>
    /// The span is 365 days long, so a zone with summer time changes its clocks within it;
    /// Guayaquil has none.
    /// </summary>
    [Theory]
    [InlineData("Europe/Berlin", true)]
    [InlineData("America/Guayaquil", false)]
    public void Some_places_change_their_clocks_within_a_year(string zone, bool expected) =>
        Assert.Equal(expected, AstronomyTimeZoneInfo.FindSystemTimeZoneById(zone).ChangesClocks(2461400.5, 2461765.5));

    [Fact]
    public void Unknown_zones_fail_but_the_computers_own_is_replaced_and_reported_once()
    {
        Assert.Throws<DateTimeZoneNotFoundException>(() => AstronomyTimeZoneInfo.FindSystemTimeZoneById("Europe/Atlantis"));
        Assert.Equal(_berlin, AstronomyTimeZoneInfo.FindSystemTimeZoneById("Europe/Berlin"));

        var errors = new List<string>();
        var reports = new List<Exception>();
        (MathHost.LogError, MathHost.ReportHandled) = (errors.Add, reports.Add);
        // The first function names the zone, and the second supplies a substitute when that name
        // is unknown. The failure is logged once and reported once, with the lookup's exception
        // inside.
        var local = AstronomyTimeZoneInfo.FindLocal(() => "Europe/Atlantis", () => DateTimeZoneProviders.Tzdb["Asia/Kathmandu"]);
        Assert.Equal("Asia/Kathmandu", local.Id);
        Assert.StartsWith("AstronomyTimeZoneInfo.Local: Unknown timezone name, exception: ", Assert.Single(errors));
        Assert.IsType<DateTimeZoneNotFoundException>(Assert.Single(reports).InnerException);

        // With no idea in the database at all, the platform's own description has to do.
        local = AstronomyTimeZoneInfo.FindLocal(() => "Europe/Atlantis", () => throw new DateTimeZoneNotFoundException("none"));
        // Offsets are compared because the zone made from the platform's description need not have
        // an id from the database.
        Assert.Equal(TimeZoneInfo.Local.GetUtcOffset(DateTime.UtcNow), local.GetUtcOffset(DateTime.UtcNow));
        Assert.StartsWith($"AstronomyTimeZoneInfo.Local: Unknown timezone in TZDB: {TimeZoneInfo.Local.Id}", errors[^1]);
        (MathHost.LogError, MathHost.ReportHandled) = (_ => { }, _ => { }
        );
    }
}
