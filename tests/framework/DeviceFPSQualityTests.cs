/*
 * Tests how DeviceFPSQuality sets Device.Quality from the frame times it is given. The Stage takes
 * the length of a frame as an argument, so slow machines are simulated without waiting. A target
 * of 10 frames per second stands for loading.
 */
using Xunit;

namespace Ostrel.Tests;

public class DeviceFPSQualityTests
{
    [Theory]
    [InlineData(60, 60, 10)]
    [InlineData(60, 30, 6)]
    [InlineData(60, 12, 0)]
    [InlineData(10, 10, 6)]
    public void Quality_follows_the_frame_rate_but_not_while_loading(int target, int measured, int quality)
    {
        using var stage = new Stage(draw: false);
        Engine.FrameRate = target;
        new SceneObject("Meter").Add<DeviceFPSQuality>();

        // At 30 frames per second a step lasts 1/30 second, so 300 steps pretend ten seconds.
        stage.Step(300, 1.0 / measured);

        Assert.Equal(quality, Device.Quality);
    }

    [Fact]
    public void Slow_frames_while_loading_say_nothing_about_later()
    {
        using var stage = new Stage(draw: false);
        Engine.FrameRate = 10;
        new SceneObject("Meter").Add<DeviceFPSQuality>();
        stage.Step(100, 0.1);

        Engine.FrameRate = 60;
        // The result equals the row with 60 and 30 above: the 100 slow frames before it have left
        // no mark.
        stage.Step(300, 1.0 / 30);

        Assert.Equal(6, Device.Quality);
    }

    [Fact]
    public void Behind_a_minimised_window_the_quality_waits()
    {
        using var stage = new Stage(draw: false);
        new SceneObject("Meter").Add<DeviceFPSQuality>();
        stage.Step(200);
        stage.Pause(true);

        stage.Step(300, 0.1);

        Assert.Equal(10, Device.Quality);
    }

    [Fact]
    public void Very_slow_frames_take_the_quality_away_at_once()
    {
        using var stage = new Stage(draw: false);
        new SceneObject("Meter").Add<DeviceFPSQuality>();

        // Seven frames, 1.68 seconds in all, must suffice where the other tests give 300.
        stage.Step(7, 0.24);

        Assert.Equal(0, Device.Quality);
    }
}
