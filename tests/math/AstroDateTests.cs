/*
 * Checks `AstroDate`, an instant held as a Julian date together with a time zone, from which the
 * calendar and clock fields are read. Tests make a date from fields or from a Julian date, move it
 * by days, months or years, and compare the text of the result through `Reads`, often in UTC as
 * well as in the zone. Dates up to 4 October 1582 follow the Julian calendar and later ones the
 * Gregorian, and there is a year 0. Zones come from the system by their id, so the expected
 * readings rest on its time zone data. The last tests cover the time scales and the way to
 * `DateTime`.
 */
using Xunit;

namespace Ostrel.Tests;

public class AstroDateTests
{
    private static readonly AstronomyTimeZoneInfo _utc = AstronomyTimeZoneInfo.Utc;
    private static readonly AstronomyTimeZoneInfo _berlin = AstronomyTimeZoneInfo.FindSystemTimeZoneById("Europe/Berlin");

    /// <summary>
    /// Julian days begin at noon, so midnight ends in .5. The 4th and the 15th of October 1582 are
    /// neighbours, one day apart.
    /// </summary>
    [Theory]
    [InlineData(2000, 1, 1, 12, 2451545)]
    [InlineData(1582, 10, 15, 0, 2299160.5)]
    [InlineData(1582, 10, 4, 0, 2299159.5)]
    [InlineData(-4712, 1, 1, 12, 0)]
    [InlineData(-122, 1, 1, 0, 1676497.5)]
    [InlineData(837, 4, 10, 0, 2026871.5)]
    public void Calendar_and_Julian_date_lead_to_each_other(int year, int month, int day, int hour, double jd)
    {
        var date = new AstroDate(year, month, day, hour, 0, 0, _utc);
        Assert.Equal(jd, date.Jd);
        var read = new AstroDate(jd, _utc);
        Reads($"{year}.{month:D2}.{day:D2} {hour:D2}:00:00:000", read);
    }

    [Fact]
    public void The_fourth_of_October_1582_is_followed_by_the_fifteenth()
    {
        Reads("1582.10.04 23:59:59", new AstroDate(2299160.49999, _utc));
        Reads("1582.10.15", new AstroDate(1582, 10, 4, _utc).AddDays(1));
    }

    /// <summary>
    /// Readings are rounded to the millisecond: 0.9996 s is shown as the next full second, here in
    /// the next year, while 0.9991 s stays at 999.
    /// </summary>
    [Theory]
    [InlineData(0.9996, "2024.01.01 00:00:00:000")]
    [InlineData(0.9991, "2023.12.31 23:59:59:999")]
    public void Just_before_a_full_second_that_second_is_read(double after, string reading)
    {
        var jd = new AstroDate(2023, 12, 31, 23, 59, 59, _utc).Jd + (after / 86400);
        var date = new AstroDate(jd, _utc);
        Reads(reading, date);
        // Only the reading is rounded; the Julian date stays exactly as it was given.
        Assert.Equal(jd, date.Jd);
    }

    [Fact]
    public void Dates_less_than_a_millisecond_apart_are_equal()
    {
        var date = new AstroDate(2024, 2, 3, _utc);
        var (near, far) = (date.AddSeconds(0.0009), date.AddSeconds(0.0011));
        // The operators share one tolerance, so a date can't be equal to and less than another at
        // once. Equality doesn't carry over, though: two steps of 0.9 ms each join equal dates,
        // but the ends are 1.8 ms apart.
        Assert.True(date == near && !(date < near) && date <= near && date >= near);
        Assert.True(date != far && date < far && far > date && !(far <= date));
    }

    // The clocks of Berlin went back at 01:00 UTC on 29 October 2023, and forward at 01:00 UTC on 31 March 2024.
    [Theory]
    [InlineData(2023, 10, 29, 1, 30, 28, 23, 30)]
    [InlineData(2023, 10, 29, 2, 30, 29, 1, 30)]
    [InlineData(2023, 10, 29, 3, 30, 29, 2, 30)]
    [InlineData(2024, 3, 31, 1, 30, 31, 0, 30)]
    [InlineData(2024, 3, 31, 2, 30, 31, 1, 30)]
    [InlineData(2024, 3, 31, 3, 30, 31, 1, 30)]
    public void Every_time_of_a_night_with_a_change_has_its_instant(int year, int month, int day, int hour, int minute, int utcDay, int utcHour, int utcMinute)
    {
        // Half past two comes twice in the October night, at 00:30 and at 01:30 UTC; the fields
        // stand for the later one.
        var date = new AstroDate(year, month, day, hour, minute, 0, _berlin);
        Reads($"{year}.{month:D2}.{utcDay:D2} {utcHour:D2}:{utcMinute:D2}:00:000", new AstroDate(date.Jd, _utc));
        // 02:30 on the morning without it reads back as 03:30.
        Assert.Equal(month == 3 && hour == 2 ? 3 : hour, new AstroDate(date.Jd, _berlin).Hour);
    }

    /// <summary>Half past two on the morning on which clocks go from two to three, on either side of Greenwich.</summary>
    [Theory]
    [InlineData("America/New_York", 14)]
    [InlineData("Europe/Berlin", 28)]
    public void A_time_that_the_clocks_skip_is_an_hour_later(string id, int day)
    {
        var zone = AstronomyTimeZoneInfo.FindSystemTimeZoneById(id);
        // The skipped time is taken with the offset from before the change: in New York 02:30 plus
        // 5 hours is 07:30 UTC, which the clock then shows as 03:30.
        Reads($"2027.03.{day} 03:30", new AstroDate(new AstroDate(2027, 3, day, 2, 30, 0, zone).Jd, zone));
    }

    /// <summary>The first hour after a change is as long as any other, also where the day begins with it.</summary>
    [Theory]
    [InlineData("Europe/London", "2027.03.28 02:00", "2027.03.28 01:00")]
    [InlineData("Europe/Berlin", "2027.03.28 03:00", "2027.03.28 01:00")]
    [InlineData("Atlantic/Azores", "2027.03.28 01:00", "2027.03.28 01:00")]
    [InlineData("America/Nuuk", "2027.03.28 00:00", "2027.03.28 01:00")]
    [InlineData("America/New_York", "2026.11.01 02:00", "2026.11.01 07:00")]
    [InlineData("America/New_York", "2027.03.14 03:00", "2027.03.14 07:00")]
    [InlineData("Australia/Sydney", "2026.10.04 03:00", "2026.10.03 16:00")]
    [InlineData("America/Santiago", "2027.09.05 00:00", "2027.09.05 04:00")]
    public void A_new_offset_holds_from_its_first_hour(string id, string reading, string utc)
    {
        var zone = AstronomyTimeZoneInfo.FindSystemTimeZoneById(id);
        // Splits a reading into year, month, day, hour and minute.
        var its = reading.Split('.', ' ', ':').Select(int.Parse).ToArray();
        var jd = AstroDate.CalculateJd(its[0], its[1], its[2], its[3], its[4], 0, 0, zone);
        // Checks both ways with one instant. In Nuuk the clock goes from 23:00 straight to
        // midnight, so the offset changes together with the date.
        Reads(reading, new AstroDate(jd, zone));
        Reads(utc, new AstroDate(jd, _utc));
    }

    /// <summary>The night in which summer time ends, minute by minute.</summary>
    [Theory]
    [InlineData("Europe/London", "2026.10.24 23:00")]
    [InlineData("America/New_York", "2026.11.01 04:00")]
    public void An_hour_that_is_shown_twice_begins_twice(string id, string utc)
    {
        var (zone, its) = (AstronomyTimeZoneInfo.FindSystemTimeZoneById(id), utc.Split('.', ' ', ':').Select(int.Parse).ToArray());
        // Begins two hours before the change, so the 240 minutes cover the hour that is shown
        // twice both times.
        var first = new AstroDate(its[0], its[1], its[2], its[3], its[4], 0, _utc);
        for (var minute = 0; minute < 240; minute++)
        {
            // 0.3 minutes are 18 seconds, so the starts of hour, minute and second can be told
            // apart: for minute 130 they are 120, 130 and 130.3.
            var date = new AstroDate(first.AddMinutes(minute + 0.3).Jd, zone);
            var starts = new[] { date.StartOfHour, date.StartOfMinute, date.StartOfSecond };
            // Counted in real minutes since `first`. In the second of the two hours the start has
            // to be 120, where the hour begins again, and not 60.
            Assert.Equal([minute / 60 * 60, minute, minute + 0.3], starts.Select(start => Math.Round((start.Jd - first.Jd) * 1440, 3)));
            Assert.All(starts, start => Assert.Equal(date.Hour, new AstroDate(start.Jd, zone).Hour));
        }
    }

    [Fact]
    public void Days_months_and_years_keep_what_the_clock_shows()
    {
        // A day here is not 24 hours: those would lead to 04:30, as the night is an hour short.
        Reads("2024.03.31 03:30", new AstroDate(2024, 3, 30, 3, 30, 0, _berlin).AddDays(1));
        // A day that the month lacks becomes the month's last.
        Reads("2024.02.29", new AstroDate(2024, 1, 31, _utc).AddMonths(1));
        Reads("2023.02.28", new AstroDate(2023, 1, 31, _utc).AddMonths(1));
        Reads("2019.02.15", new AstroDate(2020, 3, 15, _utc).AddMonths(-13));
        Reads("2019.12.31", new AstroDate(2020, 12, 31, _utc).AddMonths(-12));
        Reads("2021.02.28", new AstroDate(2020, 2, 29, _utc).AddYears(1));
    }

    /// <summary>Forward by days (or months, or years) from the first date, and back again from the last.</summary>
    [Theory]
    [InlineData("Europe/Berlin", 'd', "2024.03.30 02:30", "2024.03.31 03:30", "2024.04.01 02:30")]
    [InlineData("Africa/Cairo", 'd', "2024.04.25 00:30", "2024.04.26 01:30", "2024.04.27 00:30")]
    [InlineData("Asia/Beirut", 'd', "2026.03.28 00:50", "2026.03.29 01:50", "2026.03.30 00:50")]
    [InlineData("America/Santiago", 'd', "2026.09.05 00:15", "2026.09.06 01:15", "2026.09.07 00:15")]
    [InlineData("America/Nuuk", 'd', "2027.03.26 23:30", "2027.03.28 00:30", "2027.03.28 23:30")]
    [InlineData("Australia/Lord_Howe", 'd', "2026.10.03 02:10", "2026.10.04 02:40", "2026.10.05 02:10")]
    [InlineData("Australia/Lord_Howe", 'd', "2026.04.04 02:10", "2026.04.05 02:10", "2026.04.06 02:10")]
    [InlineData("Pacific/Apia", 'd', "2011.12.28 10:00", "2011.12.29 10:00", "2011.12.31 10:00", "2012.01.01 10:00")]
    [InlineData("Europe/Berlin", 'm', "2024.02.29 02:30", "2024.03.29 02:30", "2024.04.29 02:30")]
    [InlineData("Europe/Berlin", 'm', "2024.02.28 12:00", "2024.03.28 12:00", "2024.04.28 12:00")]
    [InlineData("Europe/Berlin", 'y', "2023.03.31 02:30", "2024.03.31 03:30", "2025.03.31 02:30")]
    [InlineData("Europe/Berlin", 'y', "2023.01.01 00:00", "2024.01.01 00:00", "2025.01.01 00:00")]
    [InlineData("Etc/UTC", 'd', "1582.10.03 12:00", "1582.10.04 12:00", "1582.10.15 12:00", "1582.10.16 12:00")]
    [InlineData("Etc/UTC", 'd', "1500.02.28 12:00", "1500.02.29 12:00", "1500.03.01 12:00")]
    [InlineData("Etc/UTC", 'y', "1496.02.29 12:00", "1497.02.28 12:00")]
    public void Steps_lead_to_the_next_date_at_the_same_hour(string id, char unit, params string[] readings)
    {
        // The first reading is the start and the others are what each step must show. Apia has no
        // 30 December 2011, so its 29th is followed by the 31st.
        var its = readings[0].Split('.', ' ', ':').Select(int.Parse).ToArray();
        var date = new AstroDate(its[0], its[1], its[2], its[3], its[4], 0, AstronomyTimeZoneInfo.FindSystemTimeZoneById(id));
        // Each step goes on from the result of the one before. After 03:30 on the morning without
        // half past two, the next day must show 02:30 again, so a date has to carry the time that
        // was asked for.
        foreach (var reading in readings.Skip(1))
            Reads(reading, date = Step(1));
        // A year after 29 February is the 28th, and from there the way back to the 29th is not
        // expected.
        if (unit != 'y' || its[1] != 2)
            foreach (var reading in readings.Reverse().Skip(1))
                Reads(reading, date = Step(-1));

        // Reads `date` at the time of the call, so it moves on with the loops above.
        AstroDate Step(int count) => unit switch { 'd' => date.AddDays(count), 'm' => date.AddMonths(count), _ => date.AddYears(count) };
    }

    /// <summary>
    /// A month after 10 September would be 10 October 1582, one of the days left out, so the last
    /// day before the gap is taken.
    /// </summary>
    [Fact]
    public void No_month_leads_into_the_days_that_the_calendar_lacks() =>
        Reads("1582.10.04 12:00", new AstroDate(1582, 9, 10, 12, 0, 0, _utc).AddMonths(1));

    /// <summary>Every change of the clocks in every zone, day by day over it, there and back, at hours that are and aren't skipped.</summary>
    [Fact]
    public void In_every_zone_each_day_is_followed_by_the_next()
    {
        // Faults are collected, so a failure lists them all and not just the first.
        var (faults, changes) = (new List<string>(), 0);
        var (first, last) = (new AstroDate(1950, 1, 1, _utc).Jd, new AstroDate(2040, 1, 1, _utc).Jd);
        foreach (var zone in TimeZoneInfo.GetSystemTimeZones().Select(its => AstronomyTimeZoneInfo.FindSystemTimeZoneById(its.Id)))
            for (var jd = first; jd < last; jd += 5)
            {
                // Compares the offsets at both ends of five days; a difference means that the
                // clocks were changed in between.
                var change = zone.GetUtcOffset(jd + 5) - zone.GetUtcOffset(jd);
                // A place that changes the side of the date line lacks a day, or has one twice.
                if (change == default || Math.Abs(change.TotalHours) > 20)
                    continue;
                changes++;
                // Minutes since midnight: 130 is 02:10 and 1430 is 23:50.
                foreach (var minute in new[] { 0, 20, 75, 130, 200, 720, 1390, 1430 })
                {
                    // Begins on the day before the five days, so the eight steps forward lead over
                    // the change and beyond it.
                    var begin = new AstroDate(jd - 1, zone).Date;
                    begin = new(begin.Year, begin.Month, begin.Day, minute / 60, minute % 60, 0, zone);
                    // `asked` has the same fields in UTC, where each day has 24 hours, so adding
                    // whole days to it gives the reading to expect.
                    var (date, asked) = (begin, new AstroDate(begin.Year, begin.Month, begin.Day, minute / 60, minute % 60, 0, _utc));
                    for (var day = 1; day <= 16; day++)
                    {
                        var way = day <= 8 ? 1 : -1;
                        (date, asked) = (date.AddDays(way), new AstroDate(asked.Jd + way, _utc));
                        var shown = new AstroDate(date.Jd, zone);
                        // Takes the fields shown in the zone as if they were UTC, so the
                        // difference is by how many minutes the clock shows more than was asked
                        // for.
                        var late = (new AstroDate(shown.Year, shown.Month, shown.Day, shown.Hour, shown.Minute, 0, _utc).Jd - asked.Jd) * 1440;
                        if (late is < -0.01 or > 0.01 && !IsSkipped(date.Jd, late, zone))
                            faults.Add($"{zone} {asked}: {shown}");
                    }
                }
            }

        Assert.Empty(faults);
        // Without this the test would also pass if no change at all had been found.
        Assert.True(changes > 10_000);

        // The clocks went forward by as much within that time.
        static bool IsSkipped(double jd, double minutes, AstronomyTimeZoneInfo zone)
        {
            // For a skipped 02:30 shown as 03:30, `minutes` is 60: the offset an hour and a
            // millisecond earlier must be 60 minutes less than now. The limit of 1.1 leaves room
            // for the seconds that `late` ignores.
            var before = zone.GetUtcOffset(jd - (minutes / 1440) - AstroDate.Millisecond);
            return Math.Abs((zone.GetUtcOffset(jd) - before).TotalMinutes - minutes) < 1.1;
        }
    }

    [Fact]
    public void Weekdays_and_months_follow_the_calendar()
    {
        // The weekday has to follow the local date. In Kiritimati the first of January begins at
        // 10:00 UTC on the day before, and in Pago Pago it ends at 11:00 UTC on the day after.
        foreach (var id in new[] { "Europe/Berlin", "Pacific/Kiritimati", "Pacific/Pago_Pago" })
        {
            var zone = AstronomyTimeZoneInfo.FindSystemTimeZoneById(id);
            Assert.Equal(DayOfWeek.Saturday, new AstroDate(2000, 1, 1, zone).DayOfWeek);
            Assert.Equal(DayOfWeek.Saturday, new AstroDate(2000, 1, 1, 23, 59, 59, zone).DayOfWeek);
        }

        // 1900 is no leap year in the Gregorian calendar, but 1500 was one in the Julian.
        Assert.Equal((28, 29, 29), (AstroDate.DaysInMonth(1900, 2), AstroDate.DaysInMonth(2000, 2), AstroDate.DaysInMonth(1500, 2)));
        Assert.Equal(366, new AstroDate(2024, 12, 31, _utc).DayOfYear);
        Assert.Throws<ArgumentOutOfRangeException>("month", () => AstroDate.DaysInMonth(2000, 13));
    }

    [Theory]
    [InlineData("Europe/Berlin")]
    [InlineData("America/St_Johns")]
    [InlineData("Australia/Lord_Howe")]
    [InlineData("Asia/Kathmandu")]
    public void Instants_become_readings_and_back(string id)
    {
        var zone = AstronomyTimeZoneInfo.FindSystemTimeZoneById(id);
        // A fixed seed, so a failure comes back with the same instants.
        var random = new Random(1);
        double first = new AstroDate(-4000, 1, 1, _utc).Jd, last = new AstroDate(4000, 1, 1, _utc).Jd;
        for (var i = 0; i < 10000; i++)
        {
            var jd = first + (random.NextDouble() * (last - first));
            AssertLeadsBack(jd, zone);
        }

        // Every second from six hours before to six hours after each change of a year.
        for (var hour = new AstroDate(2024, 1, 1, _utc).Jd; hour < 2460676.5; hour += 1 / 24.0)
        {
            // The loop goes hour by hour through 2024. A zone that doesn't change its clocks, like
            // Kathmandu, is tested by the random instants alone.
            if (zone.GetUtcOffset(hour) != zone.GetUtcOffset(hour + (1 / 24.0)))
            {
                for (var second = -6 * 3600; second < 6 * 3600; second++)
                {
                    AssertLeadsBack(hour + ((second + 0.25) / 86400), zone);
                }
            }
        }
    }

    [Fact]
    public void Time_scales_count_leap_seconds()
    {
        // TAI - UTC in seconds: already 10 just before 1972, 37 from the start of 2017 and 36
        // right before it.
        Assert.Equal([10.0, 37, 36],
            new[] { 2441317.4, 2457754.5, 2457754.4999 }.Select(jd => Math.Round(AstroDate.DaysToSecs(AstroDate.JDtoTAI(jd) - jd), 3)));

        // Half a second into the second that was inserted before 2017.
        var inserted = 2457754.5 + AstroDate.SecsToDays(36.5);
        // A clock without a 60th second shows the inserted one as the first second of the new
        // year, so half a second is read twice. Adding 1e-9 days, about 0.09 ms, keeps a rounding
        // error from showing as 499.
        Reads("2017.01.01 00:00:00:500", AstroDate.TAItoUTC(inserted + 1e-9));
        Reads("2016.12.31 23:59:59:500", AstroDate.TAItoUTC(inserted - AstroDate.SecsToDays(1) + 1e-9));

        // TT - UTC was 64.184 s at J2000, TDB - TT at most 1.7 ms.
        var utc = new DateTime(2000, 1, 1, 12, 0, 0, 250, DateTimeKind.Utc);
        var tdb = AstroDate.UTCtoTDB(utc);
        // The 64.184 s at noon and the quarter second of `utc` make 64.434.
        Assert.Equal(64.434, AstroDate.DaysToSecs(tdb - 2451545), 1e-3);
        Assert.Equal(tdb, AstroDate.JDtoTDB(2451545 + AstroDate.SecsToDays(0.25)), 1e-9);
        Reads("2000.01.01 12:00:00:250", AstroDate.TDBtoUTC(tdb + 1e-9));
        // The correction swings to and fro within a year, so four days a quarter of a year apart
        // come close to its largest value.
        Assert.Equal(0.001657, new[] { 0, 91, 182, 273 }.Max(day => Math.Abs(AstroDate.TDBcorrection(2451548 + day))), 1e-5);
    }

    [Fact]
    public void The_platform_has_only_some_of_the_dates()
    {
        var date = new AstroDate(2024, 3, 5, 7, 8, 9, 10, _berlin);
        // Berlin is one hour ahead in early March, so 07:08 becomes 06:08 UTC.
        Assert.Equal(new DateTime(2024, 3, 5, 6, 8, 9, 10, DateTimeKind.Utc), AstroDate.Convert(date));
        // `DateTime` covers the years 1 to 9999 by Gregorian rules, so year 0, year 10000 and 29
        // February 1500 have no counterpart and give null.
        Assert.Null(AstroDate.Convert(new AstroDate(0, 3, 5, _utc)));
        Assert.Null(AstroDate.Convert(new AstroDate(1500, 2, 29, _utc)));
        Assert.Null(AstroDate.Convert(new AstroDate(10000, 1, 1, _utc)));
        // The other way, a time of the kind `Local` is refused with null too.
        Assert.Null(AstroDate.Convert(new DateTime(2024, 3, 5, 7, 8, 9, DateTimeKind.Local)));
        Assert.Equal("2024.03.05 07:08:09:010 Europe/Berlin", date.ToString());
    }

    /// <summary>
    /// Reads the fields of an instant, makes a Julian date from them again and expects the same
    /// instant to within about a millisecond, which is as fine as the fields are.
    /// </summary>
    private static void AssertLeadsBack(double jd, AstronomyTimeZoneInfo zone)
    {
        var date = new AstroDate(jd, zone);
        var back = AstroDate.CalculateJd(date.Year, date.Month, date.Day, date.Hour, date.Minute, date.Seconds, date.Milliseconds, zone);
        // Where a clock shows an hour twice the other instant may come back, with the same reading. A Julian date holds a twentieth of a millisecond.
        var isTwice = Math.Abs(back - jd) < 1.001 / 24 && zone.GetUtcOffset(jd) != zone.GetUtcOffset(back);
        // For 02:30 in Berlin, `jd` may be 00:30 UTC and `back` 01:30. The offsets there are 2 and
        // 1 hours, so the shift is -1 hour and brings `back` onto `jd`.
        var shift = isTwice ? (zone.GetUtcOffset(back) - zone.GetUtcOffset(jd)).TotalDays : 0;
        Assert.True(Math.Abs(back + shift - jd) < AstroDate.Millisecond * 1.05, $"{jd:R} reads as {date}, which leads to {back:R}");
    }

    /// <summary>
    /// Compares only the beginning, so a test can leave off the zone, the seconds or the whole time
    /// of day.
    /// </summary>
    private static void Reads(string expected, AstroDate date) => Assert.StartsWith(expected, date.ToString());
}
