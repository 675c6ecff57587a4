/*
 * Covers what the program records about itself: crash lines and analytics events in report files,
 * the FileLogger, the counts of launches and days, and the timing of work. Each test gets its own
 * Stage and LogLines, and the constructor ensures the Dispatcher. Reports reads back the lines at
 * AnalyticsSdk.LogPath; tests that expect one event line call GetReady first, which steps the
 * stage until the dependencies are resolved.
 */
using Xunit;

namespace Ostrel.Tests;

public sealed class ReportTests : IDisposable
{
    private readonly Stage _stage = new(draw: false);
    private readonly LogLines _log = new();

    /// <summary>
    /// Field initializers run before the constructor body, so the stage already exists when the
    /// Dispatcher is asked for.
    /// </summary>
    public ReportTests() => Dispatcher.Instance!.Ensure();

    public void Dispose()
    {
        _log.Dispose();
        _stage.Dispose();
    }

    [Fact]
    public void What_comes_before_the_reports_are_ready_arrives_as_key_line_failure()
    {
        CrashReporterHelper.Log("a line");
        CrashReporterHelper.SetCustomKey("Launch", "first");
        CrashReporterHelper.LogException(new InvalidOperationException("no good"));
        _stage.Step(3);

        // The order is not that of the calls: the custom key comes ahead of the line that was
        // logged before it. EndsWith leaves open what stands in front of each entry.
        Assert.Collection(Reports(),
            line => Assert.EndsWith(" key \"Launch\": \"first\"", line),
            line => Assert.EndsWith(" line a line", line),
            line => Assert.EndsWith(" failure System.InvalidOperationException: no good", line));
    }

    [Fact]
    public void A_long_run_keeps_its_end()
    {
        AnalyticsSdk.CrashLog("first");
        for (var i = 0; i < 50; i++)
            AnalyticsSdk.CrashLog(new string('x', 100_000));
        AnalyticsSdk.CrashLog("last");
        var files = Directory.GetFiles(Paths.PersistentDataPath, "reports*").Select(file => new FileInfo(file)).ToList();
        // The loop alone writes 50 times 100,000 characters, about 5,000,000, yet two files of at
        // most 1,000,000 bytes remain. So old text is dropped while the newest line still ends the
        // current file.
        Assert.Equal(2, files.Count);
        Assert.All(files, file => Assert.InRange(file.Length, 1, 1_000_000));
        Assert.EndsWith(" line last", Reports()[^1]);
    }

    [Fact]
    public void Without_reports_nothing_is_lost_or_sent()
    {
        AnalyticsSdk.DependencyStatus = 3;
        CrashReporterHelper.Log("a line");
        _stage.Step(3);

        Assert.Empty(Reports());
        Assert.False(AnalyticsSdkInitializer.Instance!.IsDependenciesResolved);
        Assert.Single(_log.Errors);
    }

    [Fact]
    public void An_event_gets_a_safe_name_its_action_and_the_view_it_happened_in()
    {
        GetReady();
        Analytics.LogScreen("Main");
        Analytics.LogEvent("Time machine-open.now", new Dictionary<string, string?> { [AnalyticsKeys.Id] = "a \"b\"", ["Empty"] = null });

        // In the name the space vanishes, while "-" and "." become "_". Quotes inside a value are
        // escaped and null is written as "Null", also for the action, which this call doesn't
        // give. The view comes from LogScreen, which adds no line of its own. TrimEnd removes the
        // blank that keeps the last quote apart from the end of the raw string.
        Assert.EndsWith(""" event Timemachine_open_now "Id": "a \"b\"" "Empty": "Null" "Action": "Null" "screen_name": "Main" """.TrimEnd(),
            Assert.Single(Reports()));
    }

    [Fact]
    public void An_event_has_at_most_25_parameters_of_100_characters()
    {
        GetReady();
        Analytics.LogEvent("Many", "open", Enumerable.Range(0, 30).ToDictionary(i => $"p{i}", i => (string?)new string('x', i == 0 ? 101 : 100)));

        var line = Assert.Single(Reports());
        // Each value is preceded by the text split at, so there is one piece more than there are
        // parameters; hence the minus one.
        Assert.Equal(25, line.Split(": \"").Length - 1);
        Assert.Contains($"\"p0\": \"{new string('x', 100)}\"", line);
        // The 30 parameters and the action make 31, six above the 25 that fit, and six errors are
        // logged, the last of them about Action.
        Assert.Equal(6, _log.Errors.Count);
        Assert.Contains("Action", _log.Errors[^1]);
    }

    [Fact]
    public void The_file_log_takes_every_line_once_and_keeps_the_last_run()
    {
        var logger = FileLogger.Instance!;
        logger.StartLog();
        Log.Info("of the first run");
        logger.StartLog();
        Log.Info("hello");
        Log.Error("trouble");
        logger.StopLog();
        Log.Info("not any more");

        Assert.Contains("of the first run", File.ReadAllText(logger.PrevLogPath));
        var lines = File.ReadAllLines(logger.LogPath);
        Assert.EndsWith(": Log: hello stack: ", lines[0]);
        Assert.Contains(": Error: trouble stack: ", lines[1]);
    }

    [Fact]
    public void The_file_log_works_before_there_is_a_dispatcher()
    {
        // The constructor has already ensured a Dispatcher, so it must be destroyed to get a state
        // without one.
        Dispatcher.Instance!.SceneObject.Destroy();
        var logger = FileLogger.Instance!;
        logger.StartLog();
        Log.Info("hello");
        logger.StopLog();

        Assert.Single(File.ReadAllLines(logger.LogPath));
    }

    [Fact]
    public void Launches_and_days_are_counted()
    {
        Launch().SceneObject.Destroy();
        Versions.Init();
        // The first launch was ended by destroying its object and Versions.Init ran again, as at a
        // new start. With the clock three days on, the second launch counts 2 launches and 3 days,
        // since the install as well as since the last update.
        WallClock.Utc += TimeSpan.FromDays(3);

        var second = Launch();

        Assert.Equal((2, 3, 2, 3), (second.LaunchesAfterInstall, second.DaysAfterInstall, second.LaunchesAfterLastUpdate, second.DaysAfterLastUpdate));
    }

    /// <summary>
    /// The two cases lie one second to either side of an hour: 3599 seconds away raise no event,
    /// 3601 raise one.
    /// </summary>
    [Theory]
    [InlineData(3599, 0)]
    [InlineData(3601, 1)]
    public void Data_is_old_an_hour_after_the_last_return(int seconds, int calls)
    {
        var seen = 0;
        Launch().NeedToRefreshData += () => seen++;
        _stage.Pause(true);
        _stage.Step();
        WallClock.Utc += TimeSpan.FromSeconds(seconds);
        _stage.Pause(false);
        _stage.Step();

        Assert.Equal(calls, seen);
    }

    private static AppAnalytics Launch() => new SceneObject("Analytics").Add<AppAnalytics>();

    /// <summary>
    /// A file that doesn't exist counts as no lines, so a test can assert that nothing was
    /// reported.
    /// </summary>
    private static string[] Reports() => File.Exists(AnalyticsSdk.LogPath) ? File.ReadAllLines(AnalyticsSdk.LogPath) : [];

    private void GetReady()
    {
        Assert.NotNull(Analytics.Instance);
        _stage.Step(2);
        // Two steps must be enough; if not, the test stops here and not at a report line that is
        // missing later.
        Assert.True(AnalyticsSdkInitializer.Instance!.IsDependenciesResolved);
    }

    [Fact]
    public void The_log_shows_what_is_reported()
    {
        Analytics.Instance!.AddAnalytics(new DebugAnalyticsComponent());
        Analytics.LogScreen("Calendar");
        Analytics.LogEvent("Card", "open", new Dictionary<string, string?> { ["Id"] = "4", ["From"] = null });
        // A null parameter is shown as empty text here, while the report file has "Null" for it.
        // The filter keeps other log lines out of the comparison.
        Assert.Equal(["Info: Analytics.screen: Calendar", "Info: Analytics.event: category: Card action: open params: \n[Id : 4] [From : ] "],
            _log.All.Where(line => line.Contains("Analytics.")));
    }

    [Fact]
    public void Work_is_timed_over_some_frames()
    {
        var (watch, told) = (new StopwatchInfo(3), 0);
        for (var frame = 0; frame < 5; frame++)
        {
            watch.Start();
            watch.Stop(_ => told++);
            _stage.Step();
        }

        Assert.Equal((2, TimeSpan.Zero), (told, watch.Elapsed));
    }
}
