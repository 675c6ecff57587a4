using Xunit;

namespace Ostrel.Tests;

public sealed class NotificationsTests : IDisposable
{
    private readonly Stage _stage = new(draw: false);
    private readonly PrivateBus _bus = new();
    private readonly List<object> _tapped = [];

    public NotificationsTests()
    {
        Platform.IsOnDesktop = true;
        Platform.Notifications.Tapped += notice => _tapped.Add(notice.Subject);
    }

    public void Dispose()
    {
        _stage.Dispose();
        _bus.Dispose();
    }

    [Theory]
    [InlineData("body-markup", "Moon <3 & Venus|9:03 &lt;b&gt; &amp;|bell.wav")]
    [InlineData("body", "Moon <3 & Venus|9:03 <b> &|bell.wav")]
    public void A_message_reads_as_written_and_its_click_comes_back(string ability, string text)
    {
        using var desktop = new NoticeDesktop(ability, "sound");
        Assert.True(Show("Moon", "Moon <3 & Venus", "9:03 <b> &", "bell.wav"));
        Assert.True(Show("Sun", "Sun", ""));
        Assert.Equal([text, "Sun|"], desktop.Shown.Values);
        desktop.Click(7);
        desktop.Click(1);
        desktop.Click(1);
        Assert.True(_stage.StepUntil(() => _tapped.Count > 0));
        _stage.Step();
        Assert.Equal(["Moon"], _tapped);
    }

    [Fact]
    public void A_clicked_message_goes_and_those_of_other_programs_stay()
    {
        using var desktop = new NoticeDesktop { KeepsClicked = true };
        Assert.True(Show("Moon", "Moon", ""));
        lock (desktop.Shown)
            desktop.Shown[7] = "You have mail";
        desktop.Click(7);
        desktop.Click(1);
        Assert.True(SpinWait.SpinUntil(() => desktop.Shown.Count == 1, Stage.Patience));
        Assert.Equal(["You have mail"], desktop.Shown.Values);
    }

    [Fact]
    public void It_stands_for_an_hour_and_also_when_the_service_starts_anew()
    {
        var first = new NoticeDesktop();
        Assert.True(Show("Sun", "Sun", ""));
        first.Dispose();
        using var desktop = new NoticeDesktop();
        Assert.True(SpinWait.SpinUntil(() => desktop.Shown.Count == 1 && Platform.Notifications.IsAnyStanding, Stage.Patience));
        WallClock.Utc += TimeSpan.FromMinutes(59);
        _stage.Step();
        Assert.True(Platform.Notifications.IsAnyStanding);
        WallClock.Utc += TimeSpan.FromMinutes(1);
        _stage.Step();
        Assert.False(Platform.Notifications.IsAnyStanding);
        Assert.True(SpinWait.SpinUntil(() => desktop.Shown.Count == 0, Stage.Patience));
    }

    [Fact]
    public void Without_a_service_the_window_has_to_tell()
    {
        Assert.False(Show("Sun", "Sun", ""));
        // It may come later.
        using var desktop = new NoticeDesktop();
        Assert.True(Show("Sun", "Sun", ""));
        Assert.Equal(["Sun"], TakeBack());
        Assert.Empty(desktop.Shown);
    }

    [Fact]
    public void What_stood_there_when_the_session_ended_isnt_lost()
    {
        using var desktop = new NoticeDesktop();
        Assert.True(Show("Sun", "Sun", ""));
        var isOver = false;
        Platform.Notifications.Ended += () => isOver = true;
        _bus.Stop();
        Assert.True(SpinWait.SpinUntil(() => isOver, Stage.Patience));
        Assert.Equal(["Sun"], TakeBack());
    }

    private static IEnumerable<object> TakeBack() => Platform.Notifications.TakeBack() is var (notices, closing) && closing.Wait(Stage.Patience)
        ? notices.Select(notice => notice.Subject) : [];

    private static bool Show(string subject, string title, string text, string? sound = null) =>
        Platform.Notifications.Show(new(subject, title, text, sound)).GetAwaiter().GetResult();
}
