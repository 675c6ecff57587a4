/*
 * Checks rise, set, highest moment, twilight and Moon phase calculations against known clock
 * times, on a sky built without drawing. The constructor publishes one navigator through static
 * hooks of SkyCoreBase, and the tests hand the same navigator to the calculators. A test moves the
 * observer by setting its CurrentLocation, which has to happen before the calculation that depends
 * on it. Moments travel as Julian dates in which 1 is a day; Jd makes them from UTC text, and
 * Clock turns them back into a rounded minute. A moment that doesn't occur is expected as 0.
 */
using System.Globalization;
using Ostrel.NoctovaPro.Core;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>Rise, transit, set and twilight against published tables, to the minute.</summary>
public sealed class RisesTests : IDisposable
{
    /// <summary>
    /// Dates are counted in days, and a day has 1440 minutes, so tolerances in minutes are
    /// multiples of this.
    /// </summary>
    private const double Minute = 1 / 1440.0;
    private const int Moon = 31;
    private static readonly Location _greenwich = new(51.48, 0, 0);

    /// <summary>
    /// Field initializers run from top to bottom, so the stage stands before Objects is
    /// constructed.
    /// </summary>
    private readonly Stage _stage = new(draw: false);
    private readonly Objects _objects = new();
    private readonly Observer _observer;
    private readonly Navigator _navigator;

    public RisesTests()
    {
        SkyCoreBase.GetSimulateLightSpeed = () => true;
        // The lambda reads the field when it is called, so it can be set before the navigator
        // exists. Until the constructor's last line has run it would give null.
        SkyCoreBase.GetNavigator = () => _navigator;
        // Earth is read on the next line and has to exist by then.
        _objects.Initialize();
        _observer = new Observer(_objects.Earth!, _greenwich);
        _navigator = new Navigator(_observer);
    }

    private SunSolarObject Sun => (SunSolarObject)_objects.Sun!;

    public void Dispose() => _stage.Dispose();

    /// <summary>
    /// The second and third rows set before they rise: 01:49 and 19:33 lie in one UTC day. So the
    /// set can't be looked for from the rise onwards.
    /// </summary>
    [Theory]
    [InlineData(0, "2024-06-20", "03:43", "12:02", "20:21")]
    [InlineData(Moon, "2024-06-20", "19:33", null, "01:49")]
    [InlineData(5, "2024-12-07", "15:46", null, "08:02")]
    public void Bodies_rise_and_set_as_published(int planet, string day, string rise, string? highest, string set)
    {
        var start = Jd(day);
        var body = _objects.SkyObject(SkyObjectType.Planet, planet)!;
        var rises = SkyObjectCalculator.GetTodayRiseTime(body, start, _navigator, AstronomyTimeZoneInfo.Utc);
        Assert.Equal(rise, Clock(rises));
        Assert.Equal(set, Clock(Downward(body, start)));
        if (highest != null)
            Assert.Equal(highest, Clock(SkyObjectCalculator.GetCulminationTime(body, _navigator, start, start + 1, 1)));
    }

    /// <summary>Once a month the Moon doesn't rise on a day: in Berlin it comes seven minutes after midnight. And in New York that day has 25 hours.</summary>
    [Theory]
    [InlineData("Europe/Berlin", 52.52, 13.40, "2027-02-25 12:00", null)]
    [InlineData("Europe/Berlin", 52.52, 13.40, "2027-02-26 12:00", "2027-02-25 23:07")]
    [InlineData("America/New_York", 40.71, -74.01, "2026-11-01 20:00", "2026-11-02 04:13")]
    public void The_Moon_rises_on_its_own_day(string zone, double latitude, double longitude, string date, string? rise)
    {
        _observer.CurrentLocation = new(latitude, longitude, 0);
        // The day meant is the local one around the given moment. Berlin's 26 February begins at
        // 23:00 UTC on the 25th, so a rise at 23:07 UTC belongs to the 26th and leaves the 25th
        // without one. New York's 1 November runs from 04:00 UTC to 05:00 UTC of the next day, and
        // the rise at 04:13 falls into its 25th hour; a window of 24 hours would miss it.
        var here = AstronomyTimeZoneInfo.FindSystemTimeZoneById(zone);
        var found = SkyObjectCalculator.GetTodayRiseTime(_objects.SkyObject(SkyObjectType.Planet, Moon)!, Jd(date), _navigator, here);
        Assert.Equal(rise == null ? 0 : Jd(rise), found, 1.5 * Minute);
    }

    /// <summary>Sirius comes to 21.8 degrees at most.</summary>
    [Fact]
    public void An_altitude_is_passed_in_one_direction()
    {
        // Half a day back makes the window run from noon to noon. Sirius culminates near midnight
        // at this time of year, so both its way up and its way down through a level lie inside.
        var (sirius, start) = (_objects.SkyObject(SkyObjectType.Star, 32349)!, Jd("2024-01-01") - 0.5);
        // 25 degrees is above the highest point, so there is no crossing and the answer is 0.
        Assert.Equal(0, sirius.GetCrossTime(_navigator, 25, 1, start, start + 1));
        foreach (var (sign, level) in ((int, double)[])[(1, 15), (-1, 15), (1, 21.7)])
        {
            var found = sirius.GetCrossTime(_navigator, level, sign, start, start + 1);
            Assert.Equal(level, sirius.GetCorrectedAltitude(found, _navigator), 0.01);
            // The level alone would also fit the opposite crossing. The altitudes a minute before
            // and a minute after show whether the body was climbing (1) or sinking (-1); 21.7
            // tests this just under the peak.
            Assert.Equal(sign, Math.Sign(sirius.GetAltitude(found + Minute, _navigator) - sirius.GetAltitude(found - Minute, _navigator)));
        }
    }

    [Fact]
    public void Above_the_polar_circle_the_Sun_stays_up_and_has_a_highest_moment()
    {
        _observer.CurrentLocation = new(69.65, 18.96, 0);
        var start = Jd("2024-06-20");
        // With no horizon crossing there is neither a rise nor an appearance, though the Sun is
        // up: 0 and default don't mean that it is below the horizon.
        Assert.Equal((0, default), (SkyObjectCalculator.GetTodayRiseTime(Sun, start, _navigator, AstronomyTimeZoneInfo.Utc),
            SkyObjectCalculator.GetNextAppearance(Sun, _navigator, start, start + 1)));
        // 18.96 degrees east is 76 minutes of the Earth's turning, so the 12:02 of Greenwich on
        // this day becomes 10:46.
        Assert.Equal("10:46", Clock(SkyObjectCalculator.GetCulminationTime(Sun, _navigator, start, start + 1, 1)));
        var day = SunObjectCalculator.RiseSet(Sun, _objects.Earth!, new(start, _observer.CurrentLocation, AstronomyTimeZoneInfo.Utc), _navigator);
        Assert.Equal((0, 0, "10:46"), (day.Rise, day.Set, Clock(day.MaxAltitude)));
    }

    /// <summary>Greenwich's sidereal time at noon of 1 January 2024 is 18 h 42 m 35 s; on the meridian the hour angle is 0.</summary>
    [Fact]
    public void The_Sun_has_its_place_in_every_equator()
    {
        // The result is in degrees, 15 for an hour: 18.7097 h gives 280.65.
        Assert.Equal(15 * (18 + (42 / 60.0) + (35 / 3600.0)), SunRiseSet.SiderealTime(Jd("2024-01-01 12:00")), 0.01);
        var jd = SkyObjectCalculator.MeridianTime(Sun, Jd("2024-06-20"), _navigator);
        // RectToSphe answers in radians, while GetRa counts in hours and GetDec in degrees. Hence
        // the factor 12 / pi for the one and the conversion to degrees for the other.
        var (longitude, latitude) = SunRiseSet.RectToSphe(SunRiseSet.J2000EquatorialPos(Sun, jd, _navigator));
        Assert.Equal(Sun.GetRa(jd, _navigator, topocentric: true), longitude * 12 / Math.PI, 0.001);
        Assert.Equal(Sun.GetDec(jd, _navigator, topocentric: true), double.RadiansToDegrees(latitude), 0.01);
        // At the meridian time the angle has to be near 0 itself, not near a full turn. The
        // tolerance of 0.001 radians is about 14 seconds of the Earth's turning.
        Assert.Equal(0, SunRiseSet.RectToSphe(SunRiseSet.SiderealPosGeometric(Sun, jd, _navigator, _greenwich)).Longitude, 0.001);
    }

    [Fact]
    public void Twilights_begin_and_end_as_published()
    {
        var param = new SkyParams(Jd("2024-03-20"), _greenwich, AstronomyTimeZoneInfo.Utc);
        var astronomical = SunObjectCalculator.AstronomicalTwilightTimePeriod(Sun, param, _navigator);
        var nautical = SunObjectCalculator.NauticalTwilightTimePeriod(Sun, param, _navigator);
        var civil = SunObjectCalculator.CivilTwilightTimePeriod(Sun, param, _navigator);
        // The mornings go from the deepest twilight to the lightest, and the evenings are listed
        // in the same order, so their times run backwards: 20:08, 19:27, 18:47.
        Assert.Equal(["04:08", "04:49", "05:29", "20:08", "19:27", "18:47"], new[]
            { astronomical.MorningStartJd, nautical.MorningStartJd, civil.MorningStartJd,
                astronomical.EveningFinishJd, nautical.EveningFinishJd, civil.EveningFinishJd }.Select(Clock));

        // The same from the search that walks through the whole day.
        var all = SunlightPhaseCalculator.AllSunlightPhasesTimeCalc(Sun, param.Jd, _navigator);
        // The 4 is a number of decimals, not a tolerance: 0.0001 of a day is 8.6 seconds.
        Assert.Equal(astronomical.EveningFinishJd, all[SunlightPhase.AstronomicalTwilightEvening]!.Value.EndDate, 4);
        Assert.Equal(civil.MorningStartJd, all[SunlightPhase.CivilTwilightMorning]!.Value.StartDate, 4);
    }

    /// <summary>The Sun sinks to 14.5 degrees below the horizon only.</summary>
    [Fact]
    public void A_summer_night_without_darkness_has_an_evening_twilight_without_end()
    {
        var param = new SkyParams(Jd("2024-06-20"), _greenwich, AstronomyTimeZoneInfo.Utc);
        var twilight = SunObjectCalculator.AstronomicalTwilightTimePeriod(Sun, param, _navigator);
        // The two ends of a period are to be judged separately: the evening has a real start while
        // its finish is 0. Total darkness, in contrast, is null as a whole.
        Assert.Equal(("22:23", 0), (Clock(twilight.EveningStartJd), twilight.EveningFinishJd));
        Assert.Null(SunObjectCalculator.TotalDarknessTimePeriod(Sun, _objects.Moon!, param, _navigator));
    }

    /// <summary>At noon the Sun comes to 5 degrees below the horizon: one blue hour is all there is of that day.</summary>
    [Fact]
    public void Polar_nights_have_one_blue_hour_and_others_two()
    {
        // The Sun's noon height at the December solstice is 90 - 71.56 - 23.44, which is -5
        // degrees.
        _observer.CurrentLocation = new(71.56, 0, 0);
        var winter = SunObjectCalculator.BlueHour(Sun, new(Jd("2024-12-21"), _observer.CurrentLocation, AstronomyTimeZoneInfo.Utc), _navigator);
        // The Sun climbs through -6, turns at -5 and sinks through -6 again, so both ends of the
        // morning hour have the same altitude. It doesn't reach the -4 at which a golden hour
        // starts, and nothing is left for an evening hour, whose start is 0.
        Assert.Equal((-6, -6, 0), (winter.MorningStart.CorrectedAltitude, winter.MorningFinish.CorrectedAltitude, winter.EveningStart.Jd), new Close(0.01));
        Assert.InRange((winter.MorningFinish.Jd - winter.MorningStart.Jd) * 24, 1, 5);

        // The place is given twice, to the observer and in the SkyParams, and the two have to
        // agree.
        _observer.CurrentLocation = _greenwich;
        var spring = SunObjectCalculator.GoldenHour(Sun, new(Jd("2024-03-20"), _greenwich, AstronomyTimeZoneInfo.Utc), _navigator);
        Assert.Equal((-4, 6, -4),
            (spring.MorningStart.CorrectedAltitude, spring.EveningStart.CorrectedAltitude, spring.EveningFinish.CorrectedAltitude), new Close(0.3));
        // Near the equinox the Sun comes up almost due east, which is azimuth 90.
        Assert.InRange(spring.MorningStart.Azimuth, 80, 95);
    }

    /// <summary>On these days the clocks change between midnight and sunset: by an hour, back by an hour, by half an hour.</summary>
    [Theory]
    [InlineData("Europe/London", 51.5, -0.12, "2024-03-31", "18:32")]
    [InlineData("America/New_York", 40.71, -74.01, "2024-11-03", "21:49")]
    [InlineData("Australia/Lord_Howe", -31.55, 159.08, "2024-10-06", "07:29")]
    public void Sunset_holds_when_the_clocks_change(string zone, double latitude, double longitude, string day, string sunset)
    {
        var info = AstronomyTimeZoneInfo.FindSystemTimeZoneById(zone);
        _observer.CurrentLocation = new(latitude, longitude, 0);
        // Noon by the Sun at that longitude, in UTC. For 159.08 degrees east it is 0.5 - 0.442 of
        // a day, or 01:24 UTC. It lies well inside the local day, so StartOfDay finds the midnight
        // of the intended date.
        var noon = Jd(day) + 0.5 - (longitude / 360);
        var data = SunObjectCalculator.RiseSet(Sun, _objects.Earth!, new(TimeUtils.StartOfDay(noon, info), _observer.CurrentLocation, info), _navigator);
        // The expected times are UTC, which the change of clocks doesn't move. Only the start of
        // the day depends on the zone, and it still has the offset from before the change.
        Assert.Equal(Jd($"{day} {sunset}"), data.Set, 1.2 * Minute);
    }

    /// <summary>Before the midnight Sun it sets after midnight, and at last rises without a set. Times of the library astronomy-engine, 2.1.19.</summary>
    [Theory]
    [InlineData("Atlantic/Reykjavik", 64.15, -21.94, "2027-06-21", "2027-06-21 02:55:12", "2027-06-22 00:03:52")]
    [InlineData("Atlantic/Reykjavik", 64.15, -21.94, "2027-06-16", "2027-06-16 02:56:50", "2027-06-17 00:00:52")]
    [InlineData("Europe/Oslo", 69.65, 18.96, "2027-05-17", "2027-05-16 23:21:32", "2027-05-17 22:18:49")]
    [InlineData("Europe/Oslo", 69.65, 18.96, "2027-05-18", "2027-05-17 23:01:30", null)]
    public void A_sunset_after_midnight_belongs_to_the_evening_before(string zone, double latitude, double longitude, string day, string rise, string? set)
    {
        var info = AstronomyTimeZoneInfo.FindSystemTimeZoneById(zone);
        _observer.CurrentLocation = new(latitude, longitude, 10);
        // Oslo is two hours ahead, so its 18 May begins at 22:00 UTC on the 17th. The sunset at
        // 22:18:49 UTC lies within that day by the clock but closes the evening of the 17th, so
        // the row for the 18th expects no set.
        var param = new SkyParams(TimeUtils.StartOfDay(Jd(day + " 12:00"), info), _observer.CurrentLocation, info);
        var data = SunObjectCalculator.RiseSet(Sun, _objects.Earth!, param, _navigator);
        var sunset = set == null ? 0 : Jd(set);
        Assert.Equal(Jd(rise), data.Rise, Minute);
        Assert.Equal(sunset, data.Set, Minute);
        // Civil twilight starts with the sunset, so it has to follow the same rule about the
        // evening, down to the 0 when there is no set.
        Assert.Equal(sunset, SunObjectCalculator.CivilTwilightTimePeriod(Sun, param, _navigator).EveningStartJd, Minute);
    }

    [Fact]
    public void The_Moons_phases_fall_on_their_days()
    {
        // The remainder keeps the sign of a negative number, so two full turns are added first: an
        // age of -0.01 becomes 719.99 and then 359.99.
        Assert.Equal(359.99, (MoonObjectCalculator.AgeDegrees(Jd("2024-04-08 18:21")) + 720) % 360, 0.01);
        Assert.Equal(180.05, (MoonObjectCalculator.AgeDegrees(Jd("2024-04-23 23:49")) + 720) % 360, 0.01);
        // Phases are given for whole days. At midnight of 8 April the new Moon is still 18 hours
        // away, and the day already counts as New.
        Assert.Equal([MoonPhase.WaningCrescent, MoonPhase.New, MoonPhase.WaxingCrescent],
            new[] { "2024-04-07", "2024-04-08", "2024-04-09" }.Select(day => MoonObjectCalculator.Phase(Jd(day))));
        // The full Moon falls shortly before midnight of the 23rd. Minutes later the 24th begins,
        // and it is already WaningGibbous.
        Assert.Equal([MoonPhase.WaxingGibbous, MoonPhase.Full, MoonPhase.WaningGibbous],
            new[] { "2024-04-22", "2024-04-23", "2024-04-24" }.Select(day => MoonObjectCalculator.Phase(Jd(day))));
    }

    /// <summary>Up for ten minutes, between two steps of the search.</summary>
    [Fact]
    public void A_short_appearance_is_found_and_a_day_without_a_turn_costs_a_hundred_questions()
    {
        var calls = 0;
        // A parabola that is above zero for five minutes on either side of 0.4302. The exact
        // answers are therefore known: 0.42673 and 0.43367, with the top between them.
        double Hill(double jd, INavigator _) => 25 * Minute * Minute - ((jd - 0.4302) * (jd - 0.4302));
        // Goes from 1 to 2 over the day, so it has neither a zero nor a turn that would call for a
        // closer look. Only its own calls are counted.
        double Slope(double jd, INavigator _)
        {
            calls++;
            return jd + 1;
        }
        var found = SkyObjectCalculator.GetNextAppearance(_navigator, Hill, 0.01, 1);
        Assert.Equal((0.4302 - (5 * Minute), 0.4302, 0.4302 + (5 * Minute)), (found.Rise, found.Max, found.Set), new Close(2 * SkyObjectCalculator.DT));
        Assert.Equal(0, SkyObjectCalculator.NextCrossZeroTime(_navigator, Slope, 0, 1));
        // The lower bound makes sure that the day is still walked through in small steps, the
        // upper one that no further questions are spent on a curve without a turn.
        Assert.InRange(calls, 98, 130);
    }

    /// <summary>Else two screens tell different minutes of one sunset.</summary>
    [Fact]
    public void A_sunset_is_the_same_wherever_its_search_begins()
    {
        var noon = Jd("2026-12-27 12:00");
        // The starts are about 17 minutes apart, from 12:00 to 13:58, and all lie before the
        // sunset. Each start shifts the steps of the search, while the end stays the same.
        var found = Enumerable.Range(0, 8).Select(step => SkyObjectCalculator.NextCrossZeroTime(Sun, _navigator, noon + (step * 0.0117), noon + 1,
            true)).ToArray();
        // The spread has to be far below one step, which holds only if the crossing is refined
        // after it has been found between two steps.
        Assert.InRange(found.Max() - found.Min(), 0, SkyObjectCalculator.DT / 50);
    }

    /// <summary>
    /// Finds the set within the day from start. The search reports a crossing without its
    /// direction, so the altitude at the start decides: a body that is up sets first, as the Moon
    /// does at 01:49, while one that is down rises first and sets at the second crossing. The body
    /// has to cross the horizon on that day.
    /// </summary>
    private double Downward(SkyObject body, double start)
    {
        var first = SkyObjectCalculator.NextCrossZeroTime(body, _navigator, start, start + 1, true);
        return body.GetCorrectedAltitude(start, _navigator) > 0
            ? first
            : SkyObjectCalculator.NextCrossZeroTime(body, _navigator, first + SkyObjectCalculator.DT, start + 1, true);
    }

    /// <summary>
    /// The format cuts off the seconds, so half a minute is added to round: 12:01:40 becomes
    /// 12:02:10 and reads 12:02.
    /// </summary>
    private static string Clock(double jd) =>
        AstroDate.Convert(new AstroDate(jd + (Minute / 2), AstronomyTimeZoneInfo.Utc))!.Value.ToString("HH:mm", CultureInfo.InvariantCulture);

    /// <summary>
    /// Text without a zone is taken as UTC and stays so; otherwise the results would depend on the
    /// zone of the machine. A date alone means its midnight.
    /// </summary>
    private static double Jd(string date) =>
        AstroDate.Convert(DateTime.Parse(date, CultureInfo.InvariantCulture, DateTimeStyles.AssumeUniversal | DateTimeStyles.AdjustToUniversal))!.Value.Jd;

    /// <summary>
    /// Lets Assert.Equal compare three numbers at once, each with the same tolerance. A difference
    /// equal to the tolerance already fails.
    /// </summary>
    private sealed class Close(double tolerance) : IEqualityComparer<(double, double, double)>
    {
        public bool Equals((double, double, double) a, (double, double, double) b) =>
            Math.Abs(a.Item1 - b.Item1) < tolerance && Math.Abs(a.Item2 - b.Item2) < tolerance && Math.Abs(a.Item3 - b.Item3) < tolerance;
        /// <summary>
        /// Values that count as equal need the same hash, and nearness can't be hashed, so there is
        /// one hash for everything.
        /// </summary>
        public int GetHashCode((double, double, double) obj) => 0;
    }
}
