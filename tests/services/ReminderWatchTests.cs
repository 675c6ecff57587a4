/*
 * Tests how ReminderWatch.Wait shows stored reminders on a desktop and what it leaves in the
 * store. Write fills the JSON file with times relative to WallClock.Utc, Wait runs on another
 * thread, and the test spins until the desktop or the file has the expected state. A click makes
 * Wait return that reminder's user info, a cancelled token makes it return null. Titles reads the
 * file back, where an entry without takenTicks still has to be told. The last test drives
 * NotificationTeller and NotificationStore over the same file instead.
 */
using System.Text.Json.Nodes;
using Ostrel.Service.Notification;
using Xunit;

namespace Ostrel.Tests;

/// <summary>The program is closed, and a small process of it waits.</summary>
public sealed class ReminderWatchTests : IDisposable
{
    private readonly Stage _stage = new(draw: false);
    private readonly PrivateBus _bus = new();
    private readonly NoticeDesktop _desktop = new("body");
    private readonly CancellationTokenSource _end = new();

    public ReminderWatchTests() => Platform.IsOnDesktop = true;

    private static string Stored => Path.Combine(Folders.Persistent, "local_notifications.json");

    public void Dispose()
    {
        _desktop.Dispose();
        _stage.Dispose();
        _bus.Dispose();
        _end.Dispose();
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void What_is_late_comes_with_its_day_and_a_click_starts_the_program(bool isClicked)
    {
        // Old is thirty hours late and isn't shown, yet it stays untaken in the file. Mars lies
        // ahead, so two notices are expected.
        Write(("Sun", -3), ("Moon", -2), ("Old", -30), ("Mars", 40));
        var waiting = Task.Run(() => ReminderWatch.Wait(_end.Token));
        Assert.True(SpinWait.SpinUntil(() => _desktop.Shown.Count == 2, Stage.Patience));
        // The day is that of the entry's own zone: Moon's is eleven hours behind UTC, so it is
        // still December 31 there.
        Assert.Equal(["Sun|January 1 · text", "Moon|December 31 · text"], _desktop.Shown.Values);

        if (isClicked)
            _desktop.Click(1);
        else
            _end.Cancel();
        Assert.True(SpinWait.SpinUntil(() => waiting.IsCompleted, Stage.Patience));
        var clicked = Result(waiting);
        // Nobody would hear a click any more, so the rest comes anew.
        Assert.Empty(_desktop.Shown);
        // Being shown isn't enough to count as taken. Only the clicked Sun is, and what was
        // withdrawn unclicked must be found untaken by the next run.
        Assert.Equal(isClicked ? ["Moon", "Old", "Mars"] : ["Sun", "Moon", "Old", "Mars"], Titles());
        Assert.Equal(isClicked ? "Sun" : null, clicked == null ? null : (string)JsonNode.Parse(clicked)!["name"]!);
    }

    [Fact]
    public void What_nobody_clicks_stands_there_for_one_hour_in_all()
    {
        Write(("Sun", 0), ("Mars", 40));
        // The steps add up, so the four runs see the clock 0, 30, 59 and 60 minutes after Sun is
        // due. The hour spans the runs: Sun stands there in three of them and is given up in the
        // fourth.
        foreach (var minutes in new[] { 0, 30, 29, 1 })
        {
            WallClock.Utc += TimeSpan.FromMinutes(minutes);
            // A cancelled source stays cancelled, so a further run of Wait needs its own.
            using var end = new CancellationTokenSource();
            var waiting = Task.Run(() => ReminderWatch.Wait(end.Token));
            Assert.True(SpinWait.SpinUntil(() => minutes == 1 ? Titles().SequenceEqual(["Mars"]) : _desktop.Shown.Count == 1, Stage.Patience));
            end.Cancel();
            Assert.Null(Result(waiting));
            Assert.Equal(minutes == 1 ? ["Mars"] : ["Sun", "Mars"], Titles());
            // A notice left over from this round would satisfy the next round's count at once.
            Assert.True(SpinWait.SpinUntil(() => _desktop.Shown.Count == 0, Stage.Patience));
        }
    }

    [Fact]
    public void What_a_busy_desktop_hasnt_shown_isnt_lost()
    {
        _desktop.IsBusy = true;
        Write(("Sun", -3), ("Moon", -2));
        var waiting = Task.Run(() => ReminderWatch.Wait(_end.Token));
        // The busy desktop lets one of the two notices through. Both must still be untaken after
        // the end.
        Assert.True(SpinWait.SpinUntil(() => _desktop.Shown.Count == 1, Stage.Patience));
        _end.Cancel();
        Assert.True(SpinWait.SpinUntil(() => waiting.IsCompleted, Stage.Patience));
        Assert.Equal(["Sun", "Moon"], Titles());
    }

    [Fact]
    public void It_ends_when_nothing_is_left_to_tell()
    {
        // Given up a day and a half ago.
        Write(("Pass", -40));
        var entries = JsonNode.Parse(File.ReadAllText(Stored))!;
        // Wait drops this entry and returns by itself, for _end isn't cancelled here.
        entries[0]!["takenTicks"] = WallClock.Utc.AddHours(-36).Ticks;
        File.WriteAllText(Stored, entries.ToJsonString());
        var waiting = Task.Run(() => ReminderWatch.Wait(_end.Token));
        Assert.True(SpinWait.SpinUntil(() => waiting.IsCompleted, Stage.Patience));
        Assert.Equal((null, "[]"), (Result(waiting), File.ReadAllText(Stored)));
    }

    /// <summary>At a login the network may not have told the time yet.</summary>
    [Fact]
    public void A_clock_that_runs_ahead_at_first_costs_no_pass()
    {
        Write(("Pass", 4), ("Sun", 7));
        var right = WallClock.Utc;
        // By this clock Pass is four hours late and Sun one, though in truth both lie ahead.
        WallClock.Utc += TimeSpan.FromHours(8);
        var waiting = Task.Run(() => ReminderWatch.Wait(_end.Token));
        Assert.True(SpinWait.SpinUntil(() => _desktop.Shown.Count == 1, Stage.Patience));
        _end.Cancel();
        Assert.Null(Result(waiting));
        Assert.Equal(["Pass", "Sun"], Titles(withTaken: true));
        Assert.True(SpinWait.SpinUntil(() => _desktop.Shown.Count == 0, Stage.Patience));

        // Now Pass is due to the minute and Sun is three hours off. A reminder on time has no day
        // before its text, unlike the late ones above.
        WallClock.Utc = right.AddHours(4);
        using var end = new CancellationTokenSource();
        waiting = Task.Run(() => ReminderWatch.Wait(end.Token));
        Assert.True(SpinWait.SpinUntil(() => _desktop.Shown.Count == 1, Stage.Patience));
        Assert.Equal("Pass|text", _desktop.Shown.Values.Single());
        end.Cancel();
        Assert.Null(Result(waiting));
    }

    /// <summary>The early message still stands on the desktop when the program ends and the clock is set right, whatever comes first.</summary>
    [Theory]
    [InlineData(5, 0)]
    [InlineData(5)]
    public void What_was_told_too_early_is_news_at_its_time(params int[] hoursAhead)
    {
        Write(("Sun", 4));
        var right = WallClock.Utc;
        // With 5 and 0 the clock is set right while the teller still runs, with 5 alone only after
        // it has ended.
        var telling = Task.Run(async () =>
        {
            using var teller = new NotificationTeller();
            foreach (var hours in hoursAhead)
            {
                WallClock.Utc = right.AddHours(hours);
                Assert.Empty(await teller.TellDue());
            }

            await teller.End();
            return (string?)null;
        });
        Assert.True(SpinWait.SpinUntil(() => telling.IsCompleted, Stage.Patience));
        Assert.Null(Result(telling));
        // A new store reads what the teller left, and is disposed before the file is looked at. At
        // the right time Sun is four hours ahead, so its marks must be gone.
        using (var next = new NotificationStore())
            next.TakeDue(right);
        var stored = JsonNode.Parse(File.ReadAllText(Stored))![0]!;
        Assert.Equal((null, null), (stored["takenTicks"], stored["endTicks"]));
    }

    /// <summary>
    /// Rethrows a failure of the task as it was, not wrapped in an AggregateException.
    /// </summary>
    private static string? Result(Task<string?> waiting) => waiting.GetAwaiter().GetResult();

    /// <param name="withTaken">Also those that were told or given up.</param>
    private static IEnumerable<string> Titles(bool withTaken = false) => JsonNode.Parse(File.ReadAllText(Stored))!.AsArray()
        .Where(entry => withTaken || entry!["takenTicks"] == null).Select(entry => (string)entry!["title"]!);

    /// <summary>
    /// Ids count from 1 in the order given, so Click(1) means the first entry. No takenTicks is
    /// written, which makes the entries untaken, and userInfoJson is JSON inside a string.
    /// </summary>
    private static void Write(params (string Title, int Hours)[] entries) =>
        File.WriteAllText(Stored, new JsonArray([.. entries.Select((entry, i) => new JsonObject
        {
            ["id"] = i + 1,
            ["fireDateTicks"] = WallClock.Utc.AddHours(entry.Hours).Ticks,
            ["alertBody"] = "text",
            ["title"] = entry.Title,
            ["userInfoJson"] = new JsonObject
            {
                ["name"] = entry.Title,
                ["IsAutomatic"] = $"{entry.Title == "Pass"}",
                ["TimeZone"] = entry.Title == "Moon" ? "Pacific/Pago_Pago" : "",
            }.ToJsonString(),
        })]).ToJsonString());
}
