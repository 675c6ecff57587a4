/*
 * Tests when UpdateManager raises its events for hours, days, pauses and the network. The
 * constructor sets the clock, subscribes a word to each event and runs one frame, and the tests
 * compare the words collected in _seen. Pass moves both clocks as real time does, while a change
 * to WallClock.Utc alone plays a clock that is set.
 */
using Ostrel.Service;
using Xunit;

namespace Ostrel.Tests;

public sealed class UpdateManagerTests : IDisposable
{
    private readonly Stage _stage = new(draw: false);
    private readonly UpdateManager _manager;
    private readonly List<string> _seen = [];

    public UpdateManagerTests()
    {
        // Midnight may lie anywhere on the machine that tests this, but not in the hours that follow noon.
        WallClock.Utc = DateTime.SpecifyKind(new DateTime(2026, 1, 1, 12, 0, 0), DateTimeKind.Local).ToUniversalTime();
        _manager = new SceneObject("Updates").Add<UpdateManager>();
        _manager.HourPassed += () => _seen.Add("hour");
        _manager.DayPassed += () => _seen.Add("day");
        _manager.BackgroundEntered += () => _seen.Add("away");
        _manager.ForegroundEnteredDefault += () => _seen.Add("back");
        _manager.ForegroundEnteredAfterDefaultDeltaTime += () => _seen.Add("back late");
        _manager.NetworkAvailable += () => _seen.Add("network");
        _stage.Step();
    }

    public void Dispose() => _stage.Dispose();

    /// <summary>
    /// Two hours away bring one "hour", not two. Twelve hours from noon reach midnight, so the day
    /// comes too. Hour and day precede "back" because Pass runs its frame during the pause.
    /// </summary>
    [Theory]
    [InlineData(3, "away, back")]
    [InlineData(6, "away, back, back late")]
    [InlineData(45, "away, back, back late, after half an hour")]
    [InlineData(120, "away, hour, back, back late, after half an hour")]
    [InlineData(720, "away, hour, day, back, back late, after half an hour")]
    public void What_is_due_depends_on_the_time_away(int minutes, string events)
    {
        _manager.SubscribeToForegroundEnteredAfterCustomDeltaTime(() => _seen.Add("after half an hour"), TimeSpan.FromMinutes(30));

        _stage.Pause(true);
        _stage.Step();
        Pass(TimeSpan.FromMinutes(minutes));
        _stage.Pause(false);
        _stage.Step(5);

        Assert.Equal(events, string.Join(", ", _seen));
    }

    [Fact]
    public void Hours_count_from_the_last_one()
    {
        // The event at 90 minutes starts a new hour. At 149 minutes only 59 have passed since,
        // though a count from the start would have reached its second hour at 120.
        Pass(TimeSpan.FromMinutes(90));
        Pass(TimeSpan.FromMinutes(59));
        Assert.Equal(["hour"], _seen);

        Pass(TimeSpan.FromMinutes(1.1));
        Assert.Equal(["hour", "hour"], _seen);
    }

    [Fact]
    public void At_midnight_who_listens_twice_is_called_once_and_a_failure_stops_nobody()
    {
        _seen.Clear();
        void Both() => _seen.Add("both");
        _manager.HourPassed += () => throw new InvalidOperationException("no good");
        // Both stands behind a listener that throws, and on two events due in the same frame. It
        // must still run, and only once.
        _manager.HourPassed += Both;
        _manager.DayPassed += Both;

        Pass(TimeSpan.FromHours(12));

        Assert.Equal(["hour", "both", "day"], _seen);
    }

    [Fact]
    public void A_clock_that_is_set_right_brings_its_day_once()
    {
        WallClock.Utc += TimeSpan.FromDays(12);
        _stage.Step(5);
        // Only days are counted here. Going back twelve days must not bring another one, unlike
        // the 62 days in the next test.
        Assert.Single(_seen, "day");
        WallClock.Utc -= TimeSpan.FromDays(12);
        _stage.Step(5);
        Assert.Single(_seen, "day");
    }

    /// <summary>What is told of a month is another one's then, and hours go on.</summary>
    [Fact]
    public void A_clock_that_is_set_back_by_months_brings_its_day_too()
    {
        WallClock.Utc -= TimeSpan.FromDays(62);
        _stage.Step(5);
        Assert.Equal(["day"], _seen);
        Pass(TimeSpan.FromMinutes(61));
        Assert.Equal(["day", "hour"], _seen);
    }

    [Fact]
    public void The_network_is_news_once_in_ten_minutes()
    {
        _manager.OnInternetAvailable();
        Pass(TimeSpan.FromMinutes(9));
        _manager.OnInternetAvailable();
        _stage.Step();
        Assert.Equal(["network"], _seen);

        // This is 10.1 minutes after the first call. The ignored call at nine minutes didn't start
        // the wait anew.
        Pass(TimeSpan.FromMinutes(1.1));
        _manager.OnInternetAvailable();
        _stage.Step();
        Assert.Equal(["network", "network"], _seen);

        // The clock was set back.
        WallClock.Utc -= TimeSpan.FromDays(1);
        // The change of the clock may raise events of its own, so they are cleared before the
        // network is tried. The last news now lies in the future and must not hold back the next.
        _stage.Step();
        _seen.Clear();
        _manager.OnInternetAvailable();
        _stage.Step();
        Assert.Equal(["network"], _seen);
    }

    private void Pass(TimeSpan time)
    {
        // Both clocks have to move by the same span, and the frame lets the manager notice it.
        Clock.Real += time.TotalSeconds;
        WallClock.Utc += time;
        _stage.Step();
    }
}
