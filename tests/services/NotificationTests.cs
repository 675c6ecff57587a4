using System.Text.Json.Nodes;
using Ostrel.Service.Notification;
using Xunit;

namespace Ostrel.Tests;

public sealed class NotificationTests : IDisposable
{
    private readonly Stage _stage = new(draw: false);
    private readonly List<string> _received = [];

    private static string Stored => Path.Combine(Folders.Persistent, "local_notifications.json");

    private static NotificationScript Script
    {
        get
        {
            Dispatcher.Instance!.Ensure();
            return NotificationScript.Instance!;
        }
    }

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void Of_a_new_set_only_the_differences_are_written()
    {
        Script.ScheduleLocalNotifications(Set("a", "b", "c", "d", "e", "f"));
        var ids = Script.ScheduledLocalNotifications.ToDictionary(its => its.Title!, its => its.Id);
        Assert.Equal([1, 2, 3, 4, 5, 6], ids.Values);
        var written = WaitForFile(6);

        // All that there are, and all that there shall be.
        var next = Set("d", "e", "f", "g", "h", "i");
        Script.CancelAndScheduleLocalNotifications([.. Script.ScheduledLocalNotifications], next, false);
        Assert.Equal([ids["d"], ids["e"], ids["f"], 7, 8, 9], next.Select(its => its.Id));
        Assert.Equal("d e f g h i", string.Join(' ', Script.ScheduledLocalNotifications.Select(its => its.Title)));
        written = WaitForFile(6, written);

        Script.CancelAndScheduleLocalNotifications([.. Script.ScheduledLocalNotifications], Set("d", "e", "f", "g", "h", "i"), false);
        _stage.Step();
        Assert.Equal(written, File.GetLastWriteTimeUtc(Stored));

        // Of two that say the same one stays.
        Script.CancelAndScheduleLocalNotifications(null, Set("d"), true);
        Script.CancelAndScheduleLocalNotifications([.. Script.ScheduledLocalNotifications], Set("d"), false);
        Assert.Single(Script.ScheduledLocalNotifications);
    }

    [Fact]
    public void What_is_due_comes_once_and_what_is_late_at_the_next_start()
    {
        File.WriteAllText(Stored, new JsonArray(Entry(1, minutes: -2000, isPass: true), Entry(2, minutes: -600), Entry(3, minutes: 5), Entry(4, minutes: 60),
            Entry(5, minutes: -600, isPass: true)).ToJsonString());
        Listen();
        Assert.Equal([3, 4], Script.ScheduledLocalNotifications.Select(its => its.Id));
        Assert.True(_stage.StepUntil(() => _received.Count == 1));
        WallClock.Utc += TimeSpan.FromMinutes(5);
        Assert.True(_stage.StepUntil(() => _received.Count == 2));
        _stage.Step(10);
        Assert.Equal(["n2", "n3"], _received);
        WaitForFile(1);
    }

    [Fact]
    public void A_clock_that_runs_ahead_for_a_while_costs_no_reminder()
    {
        File.WriteAllText(Stored, new JsonArray(Entry(1, minutes: 10), Entry(2, minutes: 2000), Entry(3, minutes: 20, isPass: true)).ToJsonString());
        var right = WallClock.Utc;
        WallClock.Utc += TimeSpan.FromDays(500);
        Listen();
        _stage.Step(10);
        Assert.Equal([1, 2], Script.ScheduledLocalNotifications.Select(its => its.Id));
        WaitForFile(2);
        WallClock.Utc = right + TimeSpan.FromMinutes(10);
        Assert.True(_stage.StepUntil(() => _received.Count == 1));
        Assert.Equal(["n1"], _received);
        // The pass comes again too.
        WaitForFile(2);
    }

    /// <summary>Two systems on one computer disagree about the hour that its own clock tells, until the network has told the time.</summary>
    [Theory]
    [InlineData(180)]
    [InlineData(1470)]
    public void What_came_too_early_comes_again_at_its_time(int minutesAhead)
    {
        File.WriteAllText(Stored, new JsonArray(Entry(1, minutes: 60), Entry(2, minutes: 61, isPass: true)).ToJsonString());
        var right = WallClock.Utc;
        using (var early = new NotificationStore())
        {
            Assert.NotEmpty(early.TakeDue(right.AddMinutes(minutesAhead)));
            // Somebody looks for the right month.
            early.TakeDue(right.AddDays(60));
        }

        using (var store = new NotificationStore())
        {
            Assert.True(store.Next < right);
            Assert.Empty(store.TakeDue(right));
            Assert.Equal([1, 2], store.All.Select(its => its.Id));
            Assert.Equal([1, 2], store.TakeDue(right.AddMinutes(61)).Select(its => its.Id));
            // The network corrects a clock by seconds all the time.
            Assert.Empty(store.TakeDue(right.AddMinutes(60.2)));
            Assert.Empty(store.TakeDue(right.AddMinutes(62)));
            Assert.False(store.IsEmpty);
        }

        using (var late = new NotificationStore())
            late.TakeDue(right.AddDays(1.1));
        Assert.Equal("[]", File.ReadAllText(Stored));
    }

    [Fact]
    public void Of_a_damaged_file_the_rest_lives_on()
    {
        const string Ticks = "639336891826431262";
        string[] entries =
        [
            $$"""{"id":1,"fireDateTicks":{{Ticks}},"alertBody":"whole","title":"x","userInfoJson":"{\"a\":{\"b\":1},\"c\":2}"}""",
            $$"""{"id":2.0,"fireDateTicks":{{Ticks}},"alertBody":"no id"}""",
            $$"""{"id":3,"fireDateTicks":{{Ticks}},"alertBody":""}""",
            """{"id":4,"fireDateTicks":-1,"alertBody":"no date"}""",
            $$"""{"id":5,"fireDateTicks":{{Ticks}},"jd":2461395.5,"alertBody":"old kind of date"}""",
            """{"id":6,"fireDateTicks":6393368918""",
        ];
        File.WriteAllText(Stored, $"[{string.Join(',', entries)}");
        var its = Assert.Single(Script.ScheduledLocalNotifications);
        Assert.Equal((1, "whole", "{\"b\":1}", "2", long.Parse(Ticks)), (its.Id, its.AlertBody, its.UserInfo["a"], its.UserInfo["c"], its.FireDate.Ticks));
        Assert.True(File.Exists(Stored + ".damaged"));
    }

    [Fact]
    public void Taps_wait_for_a_listener_and_are_all_handed_out()
    {
        NotificationScript.OnLocalPushAccepted("""{"name":"first"}""");
        NotificationScript.OnLocalPushAccepted("""{"name":"second"}""");
        Listen();
        Assert.Equal(["first", "second"], _received);
        NotificationScript.OnLocalPushAccepted("{}");
        Assert.Equal(["first", "second", ""], _received);
    }

    [Fact]
    public void Numbers_begin_again_and_none_is_zero()
    {
        PreferencesEx.SetInt("NotificationScript.LocalNotificationId", 999_999_998);
        var set = Set("a", "b");
        Script.ScheduleLocalNotifications(set);
        Assert.Equal([999_999_999, 1], set.Select(its => its.Id));
    }

    private static LocalNotification[] Set(params string[] names) =>
        [.. names.Select(name => new LocalNotification(WallClock.Utc.Date.AddDays(1), "text", name, new() { ["name"] = name }))];

    private static JsonObject Entry(int id, int minutes, bool isPass = false) => new()
    {
        ["id"] = id,
        ["fireDateTicks"] = WallClock.Utc.AddMinutes(minutes).Ticks,
        ["alertBody"] = "text",
        ["userInfoJson"] = $$"""{"name":"n{{id}}","IsAutomatic":"{{isPass}}"}""",
    };

    /// <summary>It is written beside the main thread. Counts those still to come.</summary>
    private DateTime WaitForFile(int count, DateTime after = default)
    {
        Assert.True(_stage.StepUntil(() => File.Exists(Stored) && File.GetLastWriteTimeUtc(Stored) > after
            && JsonNode.Parse(File.ReadAllText(Stored)) is JsonArray list && list.Count(its => its!["takenTicks"] == null) == count));
        return File.GetLastWriteTimeUtc(Stored);
    }

    private void Listen() => Script.OnLocalNotificationReceived += (_, args) => _received.Add(args.Dict!.GetValueOrDefault("name") as string ?? "");
}
