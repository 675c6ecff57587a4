using Xunit;

namespace Ostrel.Tests;

public class FramePaceTests
{
    /// <param name="display">Pictures a second; 0 shows them at once.</param>
    [Theory]
    [InlineData("a fast display", 144, false, 5, 3600)]
    [InlineData("a display that sets the beat", 60.05, true, 5, 3603)]
    [InlineData("a slower one", 59.9, true, 13, 3594)]
    [InlineData("a driver that promises to wait and doesn't", 0, true, 5, 3600)]
    [InlineData("the same with frames that take most of the time", 0, true, 13, 3600)]
    [InlineData("a machine that is too slow", 0, false, 20, 3000)]
    public void A_minute_has_its_frames(string what, double display, bool followsDisplay, double milliseconds, int expected)
    {
        var now = 0.0;
        var pace = new FramePace(() => now, time => now = Math.Max(now, time));
        var (frames, longest, told) = (0, 0.0, 0.0);
        for (; now < 60; frames++)
        {
            // Now and then something holds a frame up.
            now += (frames % 1000 == 999 ? 30 : milliseconds) / 1000;
            if (followsDisplay && display > 0)
                now = Math.Ceiling((now * display) - 1e-6) / display;
            var seconds = pace.Wait(60, followsDisplay);
            told += seconds;
            longest = Math.Max(longest, seconds);
        }

        Assert.True(Math.Abs(frames - expected) <= 5, $"{what}: {frames} frames");
        Assert.Equal(now, told, 0.001);
        Assert.InRange(longest, 0.0166, 0.034);
    }
}
