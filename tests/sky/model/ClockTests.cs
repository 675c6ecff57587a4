using Ostrel.Sky;
using Xunit;
using TimeProvider = Ostrel.Sky.TimeProvider;

namespace Ostrel.Tests;

/// <summary>The moment that the sky shows.</summary>
public sealed class ClockTests : IDisposable
{
    private const double Second = 1 / 86400.0;

    private readonly Stage _stage = new(draw: false);
    private readonly List<double> _times = [];
    private readonly List<double> _days = [];
    private AstronomyTimeZoneInfo _zone = AstronomyTimeZoneInfo.Utc;

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void In_the_present_the_sky_moves_with_the_real_moment_and_a_chosen_date_stands_still()
    {
        var sky = Main(new NxProTimeManager());
        Pass(sky, 60);
        Assert.Equal(TimeUtils.GetNowJD(), sky.Jd, Second / 10);
        Assert.Equal(60, _times.Count);

        sky.Jd = 2460000.5;
        _times.Clear();
        Pass(sky, 60);
        Assert.Equal(2460000.5, sky.Jd);
        Assert.Empty(_times);
        Assert.False(sky.Now);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Whoever_leaves_the_present_stays_where_the_sky_is(bool byTheClock)
    {
        var clock = new NxProTimeManager();
        var sky = Main(clock);
        WallClock.Utc += TimeSpan.FromHours(3);
        Pass(sky, 1);
        var then = sky.Jd;
        if (byTheClock)
            clock.NowMode = false;
        else
            sky.Now = false;
        Pass(sky, 10);
        Assert.Equal(then, sky.Jd, Second / 10);
    }

    [Fact]
    public void Ten_seconds_at_a_day_a_second_move_a_plain_clock_and_not_the_skys()
    {
        foreach (var (clock, days) in ((TimeManager, double)[])[(new NxProTimeManager(), 0), (new TimeManager(), 10)])
        {
            (clock.Jd, clock.JdSpeed) = (2460000.5, 1);
            for (var i = 0; i < 100; i++)
                clock.Update(0.1f);
            Assert.Equal(2460000.5 + days, clock.Jd, 1e-4);
            Assert.Equal(1, clock.JdSpeed);
        }
    }

    [Theory]
    [InlineData(5000000.5, 3182029.5)]
    [InlineData(0, 1356538.5)]
    public void A_date_beyond_the_limits_ends_at_the_limit(double asked, double given)
    {
        var sky = Main(new NxProTimeManager());
        sky.Jd = asked;
        Pass(sky, 2);
        Assert.Equal(given, sky.Jd);
        sky.Jd = double.NaN;
        Assert.Equal(given, sky.Jd);
    }

    [Fact]
    public void The_present_is_left_when_it_falls_out_of_the_range()
    {
        var sky = Main(new NxProTimeManager());
        sky.MaxJd = sky.NowJd - 10;
        Assert.False(sky.Now);
        Assert.Equal(sky.MaxJd, sky.Jd);
        Assert.Equal(sky.MaxJd, _times[^1]);
        sky.Now = true;
        Assert.False(sky.Now);
    }

    [Theory]
    // The nights in which clocks change, and a plain one; at ten minutes a step.
    [InlineData("Europe/London", "2024-03-30T12:00Z", "2024-03-31T00:00Z", "2024-03-31T23:00Z")]
    [InlineData("Europe/London", "2024-10-26T12:00Z", "2024-10-26T23:00Z", "2024-10-28T00:00Z")]
    [InlineData("Australia/Lord_Howe", "2024-10-05T12:00Z", "2024-10-05T13:30Z", "2024-10-06T13:00Z")]
    [InlineData("Asia/Tokyo", "2024-06-01T12:00Z", "2024-06-01T15:00Z", "2024-06-02T15:00Z")]
    public void The_day_changes_once_at_the_midnight_of_the_place(string zone, string from, string first, string second)
    {
        _zone = AstronomyTimeZoneInfo.FindSystemTimeZoneById(zone);
        WallClock.Utc = Utc(from);
        var sky = Main(new NxProTimeManager());
        for (var end = Utc(second).AddHours(2); WallClock.Utc < end; WallClock.Utc += TimeSpan.FromMinutes(10))
            sky.Synchronize();
        Assert.Equal([Jd(first), Jd(second)], _days, (a, b) => Math.Abs(a - b) < Second / 10);
    }

    /// <summary>Else one half of a frame would stand for another moment than the other.</summary>
    [Fact]
    public void What_is_set_reaches_the_sky_with_the_next_frame()
    {
        var clock = new NxProTimeManager();
        var (sky, before) = (Main(clock), clock.Jd);
        foreach (var isNow in new[] { false, true, false })
        {
            if (isNow)
                sky.Now = true;
            else
                sky.Jd = before + 100;
            var asked = sky.Jd;
            Assert.Equal((before, isNow), (clock.Jd, sky.Now));
            Pass(sky, 1);
            Assert.Equal(asked, clock.Jd, Second);
            before = clock.Jd;
        }
    }

    [Fact]
    public void The_day_changes_at_once_with_the_zone_of_the_place()
    {
        var sky = Main(new NxProTimeManager());
        Pass(sky, 1);
        Assert.Empty(_days);
        _zone = AstronomyTimeZoneInfo.FindSystemTimeZoneById("Asia/Tokyo");
        Pass(sky, 3);
        Assert.Equal(Jd("2025-12-31T15:00Z"), Assert.Single(_days), Second / 10);
    }

    [Fact]
    public void A_moment_is_the_same_within_its_second_and_place()
    {
        var greenwich = new Location();
        var noon = 2460000 + (0.1 * Second);
        Assert.Equal(new SkyParams(noon, greenwich, _zone), new SkyParams(noon + (0.5 * Second), new Location(), AstronomyTimeZoneInfo.Local));
        Assert.NotEqual(new SkyParams(noon, greenwich, _zone), new SkyParams(noon + Second, greenwich, _zone));
        Assert.NotEqual(new SkyParams(noon, greenwich, _zone), new SkyParams(noon, null, _zone));
        Assert.True(new SkyParams(noon, greenwich, _zone).EqualsJdMinute(noon + (58 * Second)));
        Assert.False(new SkyParams(noon, greenwich, _zone).EqualsJdMinute(noon + (59.01 * Second)));
        Assert.True(new SkyParams(noon, greenwich, _zone).EqualsJdDay(2459999.5));
        Assert.False(new SkyParams(noon, greenwich, _zone).EqualsJdDay(2460000.5));
    }

    private static DateTime Utc(string text) =>
        DateTime.Parse(text, System.Globalization.CultureInfo.InvariantCulture, System.Globalization.DateTimeStyles.AdjustToUniversal);
    private static double Jd(string text) => AstroDate.Convert(Utc(text))!.Value.Jd;

    private TimeProvider Main(TimeManager clock)
    {
        var provider = new SceneObject("Clock").Add<TimeProvider>();
        provider.Init(clock, () => _zone, manualSynchronization: true);
        provider.TimeChanged += _times.Add;
        provider.DayChanged += _days.Add;
        return provider;
    }

    private void Pass(TimeProvider provider, int frames)
    {
        for (var i = 0; i < frames; i++)
        {
            _stage.Step();
            provider.Synchronize();
        }
    }
}
