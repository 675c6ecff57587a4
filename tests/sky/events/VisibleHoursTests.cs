using Ostrel.NoctovaPro.Core;
using Ostrel.Sky;
using Ostrel.Sky.Calendar;
using Ostrel.Sky.SkyCalculator;
using Xunit;

namespace Ostrel.Tests;

/// <summary>When the events of the shipped calendar can be watched, in UTC.</summary>
public sealed class VisibleHoursTests : IDisposable
{
    private const double Minute = 1 / 1440.0;

    private static readonly Dictionary<string, Location> _places = new()
    {
        ["Greenwich"] = Observatory.Greenwich,
        ["Luxor"] = new(25.687, 32.640, 80, "Africa/Cairo", Location.Type.User),
        ["Sydney"] = new(-33.868, 151.207, 20, "Australia/Sydney", Location.Type.User),
        ["Tokyo"] = new(35.690, 139.692, 40, "Asia/Tokyo", Location.Type.User),
        ["New York"] = new(40.714, -74.006, 10, "America/New_York", Location.Type.User),
        ["London"] = new(51.507, -0.128, 20, "Europe/London", Location.Type.User),
        ["Berlin"] = new(52.52, 13.405, 40, "Europe/Berlin", Location.Type.User),
        ["Moscow"] = new(55.756, 37.617, 150, "Europe/Moscow", Location.Type.User),
        ["Tromso"] = new(69.65, 18.96, 10, "Europe/Oslo", Location.Type.User),
        ["Atlantic"] = new(-31.3, -48.5, 0, "Atlantic/South_Georgia", Location.Type.User),
        ["Santiago"] = new(-33.45, -70.67, 520, "America/Santiago", Location.Type.User),
        ["Madrid"] = new(40.417, -3.703, 660, "Europe/Madrid", Location.Type.User),
        ["Lerwick"] = new(60.155, -1.145, 10, "Europe/London", Location.Type.User),
        ["Bergen"] = new(60.39, 5.32, 10, "Europe/Oslo", Location.Type.User),
        ["Monsaraz"] = new(38.44, -7.38, 300, "Europe/Lisbon", Location.Type.User),
    };

    private readonly Observatory _sky = new();

    public void Dispose() => _sky.Dispose();

    /// <summary>Apart from the hours: how much of the Sun is covered, and how near and high the Moon and Jupiter stand at dusk.</summary>
    [Fact]
    public void What_is_seen_is_as_published()
    {
        Assert.Equal(0.94, Hours("TotalSolarEclipse", 0, "2027-08-02", "Monsaraz", out _)!.Covered!.Value, 0.005);
        // It grows until the Sun has set, at 16:00:54.
        var lerwick = Hours("AnnularSolarEclipse", 0, "2028-01-26", "Lerwick", out _)!;
        Assert.Equal(0.163, lerwick.Covered!.Value, 0.005);
        Assert.Equal(Observatory.Jd("2028-01-26 16:00:54"), lerwick.CoveredAt!.Value, Minute);
        var luxor = Hours("TotalSolarEclipse", 0, "2027-08-02", "Luxor", out _)!;
        Assert.Equal((null, null), (luxor.Covered, luxor.Ring));
        Assert.Equal((6 * 60) + 20, luxor.Whole!.Value.Length * 86400, 6.0);
        var atlantic = Hours("AnnularSolarEclipse", 0, "2027-02-06", "Atlantic", out _)!;
        Assert.Equal((null, null), (atlantic.Covered, atlantic.Whole));
        Assert.Equal((7 * 60) + 51, atlantic.Ring!.Value.Length * 86400, 6.0);

        var (dusk, moon, jupiter) = (Hours("MoonCloseToPlanet", 5, "2027-05-12", "New York", out var here)!.Hours!.Value.Low + (20 * Minute),
            here.GetSkyObject(CalendarEventObject.Moon)!, here.GetSkyObject(CalendarEventObject.Jupiter)!);
        Assert.Equal(60, jupiter.GetAltitude(dusk, here.Navigator!), 4.0);
        Assert.Equal(2, SkyUtils.Angle(moon.GetPosition(dusk, here.Navigator) - here.Navigator!.Position(dusk),
            jupiter.GetPosition(dusk, here.Navigator) - here.Navigator.Position(dusk)), 0.5);
    }

    [Theory]
    [InlineData("TotalSolarEclipse", 0, "2027-08-02", "Greenwich", "2027-08-02 08:03:35", "2027-08-02 09:59:30", "2027-08-02 09:00:08")]
    [InlineData("TotalSolarEclipse", 0, "2027-08-02", "Luxor", "2027-08-02 08:40:09", "2027-08-02 11:26:24", "2027-08-02 10:05:08")]
    [InlineData("TotalSolarEclipse", 0, "2027-08-02", "Sydney", null, null, null)]
    [InlineData("TotalSolarEclipse", 0, "1999-08-11", "London", "1999-08-11 09:03:34", "1999-08-11 11:39:55", "1999-08-11 10:19:51")]
    [InlineData("TotalLunarEclipse", 31, "2028-12-31", "Greenwich", "2028-12-31 15:50:28", "2028-12-31 19:40:11", null)]
    [InlineData("TotalLunarEclipse", 31, "2028-12-31", "Tokyo", "2028-12-31 14:03:53", "2028-12-31 19:40:11", null)]
    [InlineData("TotalLunarEclipse", 31, "2028-12-31", "New York", null, null, null)]
    [InlineData("TotalSolarEclipse", 0, "2027-08-02", "Monsaraz", "2027-08-02 07:41:28", "2027-08-02 09:57:41", "2027-08-02 08:46")]
    [InlineData("AnnularSolarEclipse", 0, "2028-01-26", "New York", "2028-01-26 14:18", "2028-01-26 15:48", null)]
    [InlineData("Occultation", 4, "2025-01-14", "New York", "2025-01-14 02:21", "2025-01-14 03:37", "2025-01-14 02:21")]
    [InlineData("Occultation", 6, "2025-01-04", "London", "2025-01-04 17:21", "2025-01-04 18:30", "2025-01-04 17:21")]
    [InlineData("Occultation", 5, "2027-05-12", "Greenwich", null, null, null)]
    // Venus vanishes when the Sun is two degrees below the horizon.
    [InlineData("Occultation", 2, "2026-11-07", "Santiago", "2026-11-07 09:30:15", "2026-11-07 10:03:10", "2026-11-07 09:30:15")]
    [InlineData("MoonCloseToPlanet", 5, "2027-05-12", "New York", "2027-05-13 00:15:45", "2027-05-13 05:59", "2027-05-13 01:15:45")]
    [InlineData("Opposition", 4, "2027-02-19", "Greenwich", "2027-02-19 17:49:53", "2027-02-20 06:38:02", null)]
    [InlineData("Opposition", 6, "2027-10-18", "Greenwich", "2027-10-17 17:44:41", "2027-10-18 05:48:54", null)]
    [InlineData("MeteorShower", 7, "2027-07-17", "Greenwich", "2027-07-16 23:00", "2027-08-24 22:59", null)]
    [InlineData("MeteorShower", 7, "2027-07-17", "Sydney", null, null, null)]
    // It rises more than five hours later, also in the polar night.
    [InlineData("LastQuarterMoon", 31, "2026-12-30", "Tromso", "2026-12-31 00:19:37", "2026-12-31 08:58:40", null)]
    [InlineData("LastQuarterMoon", 31, "2026-12-30", "London", "2026-12-31 00:45:26", "2026-12-31 08:06:12", null)]
    // Nine degrees high when the Sun sets, but bright.
    [InlineData("Elongation", 2, "2026-08-15", "Berlin", "2026-08-14 18:33:55", "2026-08-14 19:41:06", null)]
    // Ten degrees high when he comes out of the twilight, on his best evening of the year.
    [InlineData("Elongation", 1, "2027-02-03", "London", "2027-02-03 17:24:30", "2027-02-03 18:37:34", null)]
    // The Moon sets five minutes after she has touched the half shadow, and the Sun a minute after the Moon has touched him.
    [InlineData("PenumbralLunarEclipse", 31, "2027-08-17", "Madrid", null, null, null)]
    [InlineData("AnnularSolarEclipse", 0, "2028-01-26", "Bergen", null, null, null)]
    // Six degrees high at most, and nobody misses it.
    [InlineData("FullMoon", 31, "2027-06-19", "Moscow", "2027-06-18 18:34", "2027-06-19 00:14:30", null)]
    public void Events_are_seen_between_published_minutes(string kind, int number, string day, string place, string? from, string? to, string? greatest)
    {
        var found = Hours(kind, number, day, place, out _);
        if (from == null)
        {
            Assert.Null(found);
            return;
        }
        Assert.NotNull(found);
        var (start, end) = (found.Hours!.Value.Low, found.Hours.Value.High);
        Assert.True(Math.Abs(start - Observatory.Jd(from)) < Minute && Math.Abs(end - Observatory.Jd(to!)) < Minute,
            $"{Observatory.Text(start)} to {Observatory.Text(end)}");
        if (greatest != null)
            Assert.Equal(Observatory.Jd(greatest), found.Best!.Value, Minute);
    }

    /// <summary>With the Moon in the zenith at mid-eclipse, all contacts are half the published durations away.</summary>
    [Fact]
    public void The_Moon_is_bitten_and_dark_for_the_published_minutes()
    {
        var count = 0;
        foreach (var row in ReferenceData.ReadLines("eclipses/lunar-1990-2020.tsv").Where(static line => char.IsDigit(line[0]))
            .Select(static line => line.Split('\t')))
        {
            if (row[1] == "penumbral")
                continue;
            var (greatest, isTotal) = (Observatory.Jd(row[0]), row[1] == "total");
            var here = Observatory.At(new(0, Math.IEEERemainder((0.5 - greatest) * 360, 360), 0, null, Location.Type.User));
            var e = new CalendarEvent(isTotal ? CalendarEventType.TotalLunarEclipse : CalendarEventType.PartialLunarEclipse,
                greatest - 0.13, greatest + 0.13, [CalendarEventObject.Moon]);
            var seen = new EventSight(here).Of(e);
            Assert.Equal(MoonEclipseHere.AsNamed, seen.Moon);
            Near(row[6], seen.Bitten);
            if (isTotal)
                Near(row[7], seen.Whole);
            count++;

            // Greatest moment and durations are rounded to minutes. How long a Moon grazes the shadow hangs on how wide the air is thought to make it.
            void Near(string half, DoubleRange? hours) => Assert.True(hours is { } found && Math.Abs(found.Low + (found.Length / 2) - greatest) < 1.2 * Minute
                && Math.Abs((found.Length / 2) - (int.Parse(half) * Minute)) < (int.Parse(half) < 20 ? 4 : 1.2) * Minute,
                $"{row[0]}: {half} and {hours?.Length / 2 / Minute}");
        }
        Assert.True(count >= 40);
    }

    /// <summary>By the times of NASA for 31 December 2028 and 28 August 2026, and where the Moon is up by then.</summary>
    [Theory]
    [InlineData("TotalLunarEclipse", "2028-12-31", 35.69, 139.69, MoonEclipseHere.AsNamed, "15:07 18:36 16:16 17:28")]
    [InlineData("TotalLunarEclipse", "2028-12-31", 28.1, -15.4, MoonEclipseHere.Partial, "18:15 18:36")]
    [InlineData("TotalLunarEclipse", "2028-12-31", 14.69, -17.45, MoonEclipseHere.HalfShadow, "")]
    [InlineData("PartialLunarEclipse", "2026-08-28", 70.66, 23.68, MoonEclipseHere.HalfShadow, "")]
    [InlineData("PartialLunarEclipse", "2026-08-28", 40.71, -74.01, MoonEclipseHere.AsNamed, "02:34 05:52")]
    [InlineData("PartialLunarEclipse", "2026-08-28", 52.52, 13.4, MoonEclipseHere.Partial, "02:34 04:16")]
    public void An_eclipse_of_the_Moon_is_what_is_seen_of_it(string kind, string day, double latitude, double longitude, MoonEclipseHere expected, string hours)
    {
        _places["there"] = new(latitude, longitude, 0, null, Location.Type.User);
        var seen = Hours(kind, 31, day, "there", out _)!;
        Assert.Equal(expected, seen.Moon);
        Observatory.AssertTimes(hours, string.Join(' ', new[] { seen.Bitten, seen.Whole }.OfType<DoubleRange>()
            .SelectMany(static it => new[] { it.Low, it.High }).Select(static jd => Observatory.Text(jd)[11..16])));
    }

    /// <summary>On the coast of Alaska the night of November lasts 22 hours, and May has none: two days before, the Moon was far from Jupiter.</summary>
    [Fact]
    public void Every_pass_of_a_long_night_counts_and_no_other_night()
    {
        _places["there"] = new(71.29, -156.79, 0, "America/Anchorage", Location.Type.User);
        var seen = Hours("Conjunction", 4, "2026-11-16", "there", out var here)!.Hours!.Value;
        var middle = seen.Low + (seen.Length / 2);
        Assert.True(here.CalcAltitude(CalendarEventObject.Sun, middle) < -6);
        Assert.InRange(here.CalcAltitude(CalendarEventObject.Mars, middle)!.Value, 20, 40);
        Assert.InRange(here.CalcAltitude(CalendarEventObject.Jupiter, middle)!.Value, 20, 40);
        Assert.Null(Hours("MoonCloseToPlanet", 5, "2027-05-12", "there", out _));
    }

    /// <summary>Half a degree an hour leads the Moon 9.6 degrees away from Jupiter until Krakow sees both, on 4 December 2029. And in Muscat Mercury was lost
    /// in the dusk beside Venus.</summary>
    [Fact]
    public void What_stands_beside_each_other_does_and_is_out()
    {
        _places["Krakow"] = new(50.06, 19.94, 220, "Europe/Warsaw", Location.Type.User);
        _places["Muscat"] = new(23.59, 58.41, 10, "Asia/Muscat", Location.Type.User);
        var (near, end) = (0, Observatory.Jd("2030-01-01 00:00"));
        foreach (var place in _places.Values)
        {
            var here = Observatory.At(place);
            var (hours, sun) = (new EventSight(here), here.GetSkyObject(CalendarEventObject.Sun)!);
            foreach (var e in new CalendarDataProvider(null) { TimeZone = here.TimeZoneInfo }.GetEvents().Where(e => e.IsMeeting() && e.StartDate < end))
            {
                if (hours.Of(e).Hours is not { } seen)
                    continue;
                var bodies = e.Objects!.ConvertAll(one => here.GetSkyObject(one)!);
                foreach (var jd in new[] { seen.Low + (2 / 86400.0), seen.High - (2 / 86400.0) })
                {
                    Assert.InRange(SkyUtils.Angle(bodies[0].GetPosition(jd, here.Navigator) - here.Navigator!.Position(jd),
                        bodies[1].GetPosition(jd, here.Navigator) - here.Navigator.Position(jd)), 0, 6.05);
                    Assert.All(bodies, one => Assert.InRange(one.Contrast(sun, jd, here.Navigator), -0.3, 100));
                }

                near++;
            }
        }

        Assert.True(near >= 300);
        Assert.Null(Hours("MoonCloseToPlanet", 5, "2029-12-04", "Krakow", out _));
        Assert.Null(Hours("Conjunction", 1, "2029-05-05", "Muscat", out _));
    }

    private static EventHere? Hours(string kind, int number, string day, string place, out Calculator here)
    {
        here = Observatory.At(_places[place]);
        var calendar = new CalendarDataProvider(null) { TimeZone = here.TimeZoneInfo };
        var type = Enum.Parse<CalendarEventType>(kind);
        var found = new EventSight(here).Of(Assert.Single(calendar.GetEvents(Observatory.Jd(day) - 1, 2.5, startDuringPeriod: true),
            it => it.Type == type && it.Objects!.Exists(one => one.Number == number)));
        return found.IsSeen ? found : null;
    }

    /// <summary>The Quadrantids last over New Year: the nearer season counts.</summary>
    [Theory]
    [InlineData(7, "2027-08-12", "2027-07-17", "2027-08-24")]
    [InlineData(10, "2027-01-03", "2026-12-28", "2027-01-12")]
    [InlineData(10, "2026-06-01", "2025-12-28", "2026-01-12")]
    [InlineData(10, "2026-12-20", "2026-12-28", "2027-01-12")]
    public void A_shower_has_its_season_each_year(int number, string day, string from, string to)
    {
        var shower = (Meteor)Observatory.At(Observatory.Greenwich).GetSkyObject(new(SkyObjectType.MeteorShower, number))!;
        Assert.Equal(DoubleRange.CreateFromBounds(Observatory.Jd(from), Observatory.Jd(to)), shower.UsualDays(Observatory.Jd(day), AstronomyTimeZoneInfo.Utc));
    }

    /// <summary>It keeps its id, and so it equals what it was.</summary>
    [Fact]
    public void A_shower_that_another_zone_dates_anew_has_hours_of_its_own()
    {
        var here = Observatory.At(Observatory.Greenwich);
        var shower = new CalendarEvent("Geminids", CalendarEventType.MeteorShower, Observatory.Jd("2026-12-03 14:00"), Observatory.Jd("2026-12-20 14:00"),
            [new(SkyObjectType.MeteorShower, 4)]);
        foreach (var dated in new[] { shower, shower.At(shower.StartDate + 0.7, shower.EndDate + 0.7) })
            Assert.Equal(new EventSight(here).Of(dated).Hours, EventsHere.Of(dated, here).Hours);
    }

    /// <summary>At McMurdo the Sun hardly sets any more.</summary>
    [Fact]
    public void The_last_night_before_the_midnight_Sun_is_short()
    {
        var here = Observatory.At(new(-77.85, 166.67, 10, "Antarctica/McMurdo", Location.Type.User));
        var moment = Observatory.Jd("2026-10-21 13:23");
        var night = Assert.IsType<DoubleRange>(new EventSight(here).Of(new(CalendarEventType.Opposition, moment, moment, [CalendarEventObject.Moon])).Hours);
        Assert.InRange(night.Length * 24, 0.1, 5);
        Assert.True(here.CalcAltitude(CalendarEventObject.Sun, night.Low + (night.Length / 2)) < 0);
    }

    [Fact]
    public void An_event_that_is_on_is_shown_now_and_any_other_at_its_start()
    {
        var time = new SceneObject("Clock").Add<Ostrel.Sky.TimeProvider>();
        time.Init(new TimeManager(), () => AstronomyTimeZoneInfo.Utc);
        var now = time.NowJd;
        Assert.Equal((now, true), Moment(now - 1, now + 1));
        Assert.Equal((now + 1, false), Moment(now + 1, now + 2));
        Assert.Equal((now - 2, false), Moment(now - 2, now - 1));

        // An hour after its rise an object is seen, and a satellite in the middle of its pass.
        Assert.Equal((now + 1 + (1 / 24.0), false), Moment(now + 1, now + 2, CalendarEventType.AboveHorizon));
        Assert.Equal((now + 1.005, false), Moment(now + 1, now + 1.01, CalendarEventType.AboveHorizon));

        (double, bool) Moment(double start, double end, CalendarEventType type = default)
        {
            var (param, isNow) = TimeRulesHelper.GetSkyParams(time, null, now, new(null, type, start, end, null));
            return (param.Jd, isNow);
        }
    }

    [Fact]
    public void What_cannot_be_seen_has_no_hours_and_harms_nothing()
    {
        var hours = new EventSight(Observatory.At(Observatory.Greenwich));
        var day = Observatory.Jd("2027-03-19 12:00");
        CalendarEvent Made(CalendarEventType type, double days, params List<CalendarEventObject>? objects) => new(type, day, day + days, objects);
        foreach (var type in Enum.GetValues<CalendarEventType>().Where(static type => type < CalendarEventType.Rise))
        {
            Assert.False(hours.Of(Made(type, -1, CalendarEventObject.Jupiter)).IsSeen);
            if (type is CalendarEventType.ClosestApproach or CalendarEventType.FarthestApproach)
                continue;
            Assert.False(hours.Of(Made(type, 0, null)).IsSeen);
            Assert.False(hours.Of(Made(type, 0, new CalendarEventObject(SkyObjectType.Star, -7))).IsSeen);
        }
        Assert.False(hours.Of(Made(CalendarEventType.SpacecraftLaunch, 0, CalendarEventObject.Jupiter)).IsSeen);
        // By day, though it would be up at night.
        Assert.False(hours.Of(Made(CalendarEventType.Occultation, 0, CalendarEventObject.Moon, CalendarEventObject.Jupiter)).IsSeen);
        Assert.False(new EventSight(new Calculator(new SkyObjectCache())).Of(Made(CalendarEventType.Opposition, 0, CalendarEventObject.Mars)).IsSeen);
    }

    /// <summary>At noon the night before is as near as the next one, by the minute.</summary>
    [Fact]
    public void The_night_is_the_nearest_one()
    {
        // The Moon is full, and up from before sunset to after sunrise.
        var (here, noon) = (Observatory.At(Observatory.Greenwich), Observatory.Jd("2026-12-24 12:00"));
        DoubleRange Night(EventSight sight, double jd) => sight.Of(new(CalendarEventType.FullMoon, jd, jd, [CalendarEventObject.Moon])).Hours!.Value;
        Assert.InRange(Night(new(here), noon - (10 * Minute)).High, noon - 0.2, noon);
        Assert.InRange(Night(new(here), noon + (10 * Minute)).Low, noon, noon + 0.2);

        // Spitsbergen in December and in June.
        var north = new EventSight(Observatory.At(new(78.2, 15.6, 10, "UTC", Location.Type.User)));
        Assert.Equal(new DoubleRange(noon - .25, .5), Night(north, noon));
        var summer = Observatory.Jd("2027-06-20 12:00");
        Assert.False(north.Of(new(CalendarEventType.FullMoon, summer, summer, [CalendarEventObject.Moon])).IsSeen);
    }

    /// <summary>A second thread finds what the first one has worked out, and another place has its own.</summary>
    [Fact]
    public void An_event_is_worked_out_once_for_each_place()
    {
        var mars = new CalendarDataProvider(null).GetEvents(Observatory.Jd("2027-02-19"), 1, startDuringPeriod: true)
            .Single(static e => e.Type == CalendarEventType.Opposition);
        var known = EventsHere.Of(mars, Observatory.At(Observatory.Greenwich));
        var (again, south) = ((EventHere?)null, (EventHere?)null);
        var worker = new Thread(() =>
        {
            south = EventsHere.Of(mars, Observatory.At(_places["Sydney"]));
            again = EventsHere.Of(mars, Observatory.At(Observatory.Greenwich));
        });
        worker.Start();
        worker.Join();
        Assert.Same(known, again);
        Assert.NotEqual(known.Hours, south!.Hours);

        // It is to come until it sets.
        Assert.Equal(known.Hours!.Value.High, known.Over);
    }

    /// <summary>On Spitsbergen the night of December lasts longer than the Geminids, whose radiant never sets there; at 69 degrees Orion does.</summary>
    [Theory]
    [InlineData(78.2, 4, "2027-12-04", "2027-12-21")]
    [InlineData(69.7, 16, "2027-12-05", "2027-12-21")]
    public void A_shower_in_the_polar_night_lasts_to_its_end(double latitude, int shower, string from, string to)
    {
        var calculator = Observatory.At(new(latitude, 19, 10, "UTC", Location.Type.User));
        var e = new CalendarEvent(CalendarEventType.MeteorShower, Observatory.Jd(from), Observatory.Jd(to), [new(SkyObjectType.MeteorShower, shower)]);
        var hours = new EventSight(calculator).Of(e).Hours!.Value;
        Assert.InRange(hours.Low, e.StartDate, e.StartDate + 1);
        Assert.InRange(hours.High, e.EndDate - 1, e.EndDate);
    }
}
