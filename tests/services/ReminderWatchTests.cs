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
    public void What_was_missed_comes_with_its_day_and_a_click_starts_the_program(bool isClicked)
    {
        Write(("Sun", -3), ("Moon", -2), ("Old", -30), ("Mars", 40));
        var waiting = Task.Run(() => ReminderWatch.Wait(_end.Token));
        Assert.True(SpinWait.SpinUntil(() => _desktop.Shown.Count == 2, 10_000));
        Assert.Equal(["Sun|January 1 · text", "Moon|January 1 · text"], _desktop.Shown.Values);

        if (isClicked)
            _desktop.Click(1);
        else
            _end.Cancel();
        Assert.True(SpinWait.SpinUntil(() => waiting.IsCompleted, 10_000));
        Assert.Equal(isClicked, Result(waiting));

        // Nobody would hear a click any more, so the rest comes anew.
        Assert.Empty(_desktop.Shown);
        Assert.Equal(isClicked ? ["Moon", "Mars"] : ["Sun", "Moon", "Mars"], Titles());
        var received = new List<string>();
        Dispatcher.Instance!.Ensure();
        NotificationScript.Instance!.OnLocalNotificationReceived += (_, args) => received.Add((string)args.dict!["name"]!);
        Assert.Equal(isClicked ? ["Sun"] : [], received);
    }

    [Fact]
    public void It_ends_when_nothing_is_left_to_tell()
    {
        Write(("Old", -30));
        var waiting = Task.Run(() => ReminderWatch.Wait(_end.Token));
        Assert.True(SpinWait.SpinUntil(() => waiting.IsCompleted, 10_000));
        Assert.Equal((false, 0), (Result(waiting), Titles().Count()));
    }

    private static bool Result(Task<bool> waiting) => waiting.GetAwaiter().GetResult();

    private static IEnumerable<string> Titles() => JsonNode.Parse(File.ReadAllText(Stored))!.AsArray().Select(entry => (string)entry!["title"]!);

    private static void Write(params (string Title, int Hours)[] entries) =>
        File.WriteAllText(Stored, new JsonArray([.. entries.Select((entry, i) => new JsonObject
        {
            ["id"] = i + 1,
            ["fireDateTicks"] = WallClock.Utc.AddHours(entry.Hours).Ticks,
            ["alertBody"] = "text",
            ["title"] = entry.Title,
            ["userInfoJson"] = $$"""{"name":"{{entry.Title}}"}""",
        })]).ToJsonString());
}
