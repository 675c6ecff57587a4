using Xunit;

namespace Ostrel.Tests;

public class StageTests
{
    [Fact]
    public void All_clocks_go_with_the_frames()
    {
        using var stage = new Stage(draw: false);
        stage.Step(frames: 60);

        Assert.Equal(60, Clock.Frame);
        Assert.Equal(1, Clock.Game, 1e-6);
        Assert.Equal(1, Clock.Real, 1e-6);
        Assert.Equal(1, (WallClock.Utc - new DateTime(2026, 1, 1, 12, 0, 0)).TotalSeconds, 1e-3);

        // A long frame moves what is animated by a quarter of a second at most.
        stage.Step(seconds: 3600);
        Assert.Equal(0.25f, Clock.Delta);
        Assert.Equal(1.25, Clock.Game, 1e-6);
        Assert.Equal(3601, Clock.Real, 1e-6);
    }

    [Fact]
    public void A_new_size_holds_at_once_and_is_told_once()
    {
        using var stage = new Stage(draw: false);
        var told = 0;
        var toldSky = 0;
        Screen.Changed += () => told++;
        SkyScreen.Changed += () => toldSky++;
        for (var width = 1280; width >= 500; width -= 10)
        {
            stage.Resize(width, 900);
            stage.Step();
            Assert.Equal((width, 900, width), (Screen.Width, Screen.Height, SkyScreen.Width));
        }

        stage.Step(frames: 5);
        Assert.Equal((0, 0), (told, toldSky));
        stage.Step();
        Assert.Equal((1, 1), (told, toldSky));
        stage.Step(frames: 60);
        Assert.Equal((1, 1), (told, toldSky));
    }

    [Fact]
    public void A_pause_is_told_once()
    {
        using var stage = new Stage(draw: false);
        var listener = new SceneObject("listener").Add<PauseListener>();
        stage.Pause(true);
        stage.Step(frames: 3);
        Assert.True(Engine.IsPaused);
        stage.Pause(false);
        stage.Step(frames: 3);

        Assert.Equal([true, false], listener.Told);
    }

    [Fact]
    public void Nothing_is_left_for_the_next_test()
    {
        string profile;
        using (var stage = new Stage(300, 200, scale: 2, draw: false))
        {
            stage.Step();
            profile = Folders.Persistent;
            new SceneObject("left").SurvivesScenes = true;
            Clock.Real += 3600;
            Engine.FrameRate = 10;
            Assert.Equal(192, Screen.Dpi);
        }

        Assert.Null(SceneObject.FindAny("left"));
        Assert.Equal((0, 0, 60, 96f, 1280), (Clock.Frame, Clock.Real, Engine.FrameRate, Screen.Dpi, Screen.Width));
        Assert.False(Directory.Exists(profile));
    }

    [Fact]
    public void A_late_worker_ends_with_its_test_and_leaves_nothing()
    {
        string? kept = null, folder = null;
        Engine.OnReset(() => kept = null);
        using var isOver = new ManualResetEventSlim();
        string profile;
        using (new Stage(draw: false))
        {
            profile = Folders.Persistent;
            using var hasBegun = new ManualResetEventSlim();
            ThreadPool.QueueUserWorkItem(_ =>
            {
                hasBegun.Set();
                Thread.Sleep(100);
                kept = folder = Folders.Persistent;
                isOver.Set();
            });
            Assert.True(hasBegun.Wait(Stage.Patience, TestContext.Current.CancellationToken));
        }

        Assert.True(isOver.IsSet);
        Assert.Equal((profile, null), (folder, kept));
    }

    [Fact]
    public void A_failed_hook_fails_the_test()
    {
        var stage = new Stage(draw: false);
        new SceneObject("broken").Add<Broken>();

        var failure = Assert.Throws<InvalidOperationException>(stage.Dispose);
        Assert.Contains("/broken (Broken)", failure.Message);
    }

    [Fact]
    public void A_target_that_nobody_returned_fails_the_test()
    {
        var stage = new Stage(draw: false);
        RenderTarget.Take(100, 50).Name = "view";

        var failure = Assert.Throws<InvalidOperationException>(stage.Dispose);
        Assert.Contains("target \"view\", 100 x 50", failure.Message);
    }

    private sealed class PauseListener : Component
    {
        public List<bool> Told { get; } = [];

        protected override void OnPause(bool paused) => Told.Add(paused);
    }

    private sealed class Broken : Component
    {
        protected override void OnDestroy() => throw new NotSupportedException();
    }
}
