using Xunit;

namespace Ostrel.Tests;

public sealed class PlatformTests : IDisposable
{
    private readonly Stage _stage = new(draw: false);

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void What_is_missing_answers_quietly()
    {
        Assert.False(Platform.Sensors.IsPresent);
        Assert.Equal(default, Platform.Sensors.Gravity);
        Assert.Empty(Platform.Cameras.Devices);
        Assert.False(Platform.Permission(Permission.Camera));
        Assert.True(Platform.Permission(Permission.Position));
        Assert.False(Platform.OpenSettings());
        Assert.False(Platform.Open("https://example.org"));
    }

    [Theory]
    [InlineData("https://example.org/a b?q=\"x\"", "https://example.org/a%20b?q=%22x%22")]
    [InlineData("mailto:someone@example.org", "mailto:someone@example.org")]
    [InlineData("file:///etc/passwd", null)]
    [InlineData("/usr/bin/env", null)]
    [InlineData("--help", null)]
    [InlineData("ssh://example.org", null)]
    public void Only_pages_and_letters_are_opened(string address, string? opened)
    {
        string? asked = null;
        Platform.Opener = its =>
        {
            asked = its;
            return true;
        };
        Assert.Equal(opened != null, Platform.Open(address));
        Assert.Equal(opened, asked);
    }

    [Theory]
    [InlineData(null, null)]
    [InlineData("50.087 14.421 235\n", 235.0)]
    [InlineData("50.087 14.421", 0.0)]
    [InlineData("91 14.421", null)]
    [InlineData("north", null)]
    public void The_position_comes_from_a_file_in_a_later_frame(string? file, double? altitude)
    {
        if (file != null)
            File.WriteAllText(Path.Combine(Folders.Persistent, "position.txt"), file);
        var answers = new List<PositionFix?>();
        Platform.Position.Answered += answers.Add;
        Platform.Position.Request();
        Assert.Empty(answers);

        _stage.Step(3);
        Assert.Equal([altitude == null ? null : new PositionFix(50.087, 14.421, altitude.Value)], answers);
        Assert.Equal(answers[0], Platform.Position.Last);
    }

    [Fact]
    public void Notices_come_at_their_time_and_survive_a_restart()
    {
        var shown = new List<string>();
        Platform.Notifications.Schedule(At(1, minutes: 10, "Moonrise"));
        Platform.Notifications.Schedule(At(2, minutes: 20, "cancelled"));
        Platform.Notifications.Schedule(At(3, minutes: 30, "Comet"));
        Platform.Notifications.Schedule(At(1, minutes: 15, "Moonrise, later"));
        Platform.Notifications.Cancel(2);

        Platform.Notifications.Clear();
        Platform.Notifications.NeedsWindow += notice => shown.Add($"{notice.Title} {notice.Data["object"]}");
        WallClock.Utc += TimeSpan.FromMinutes(14);
        _stage.Step();
        Assert.Empty(shown);
        WallClock.Utc += TimeSpan.FromMinutes(1);
        _stage.Step(2);
        Assert.Equal(["Moonrise, later o1"], shown);

        // What falls due while the program doesn't run is lost.
        Platform.Notifications.Clear();
        WallClock.Utc += TimeSpan.FromHours(1);
        _stage.Step();
        Assert.Empty(Platform.Notifications.Scheduled);
    }

    [Fact]
    public void Notices_of_others_and_what_is_no_notice_take_none_away()
    {
        var store = Path.Combine(Folders.Persistent, "notices.json");
        File.WriteAllText(store, "[null, {\"Id\": 1}, \"x\"]");
        Assert.Empty(Platform.Notifications.Scheduled);
        Platform.Notifications.Schedule(At(1, minutes: 10, "ours"));

        // Another program on the same profile.
        File.WriteAllText(store, File.ReadAllText(store).Replace("\"Id\":1", "\"Id\":2").Replace("ours", "theirs"));
        Platform.Notifications.Schedule(At(3, minutes: 10, "ours too"));
        Platform.Notifications.Clear();
        Assert.Equal([2, 3], Platform.Notifications.Scheduled.Select(notice => notice.Id));

        File.WriteAllText(store, "[{");
        Platform.Notifications.Clear();
        Platform.Notifications.Schedule(At(4, minutes: 10, "new"));
        Assert.Equal("[{", File.ReadAllText(store + ".damaged"));
    }

    [Fact]
    public void Preferences_are_saved_a_second_after_the_last_change()
    {
        var file = Path.Combine(Folders.Persistent, "preferences.json");
        Preferences.Set("a", 1);
        _stage.Step(50);
        Preferences.Set("a", 2);
        _stage.Step(50);
        Assert.False(File.Exists(file));
        _stage.Step(20);
        Assert.True(SpinWait.SpinUntil(() => File.Exists(file), 10_000));
    }

    private static Notice At(int id, int minutes, string title) =>
        new(id, WallClock.Utc.AddMinutes(minutes), title, "", new Dictionary<string, string> { ["object"] = $"o{id}" });
}
