/*
 * Switches night mode on and off and compares style tag and shader keywords at once, in a wide and
 * in a tall window.
 */
using Xunit;

namespace Ostrel.Tests;

public sealed class StyleTagTests
{
    [Theory]
    [InlineData(1280, 800, "_landscape")]
    [InlineData(500, 900, "")]
    public void Night_changes_colours_and_shaders_in_the_same_frame(int width, int height, string shape)
    {
        using var sky = new RunningSky(2460697.291666667, width, height);
        sky.Stage.Step(10);
        foreach (var isNight in new[] { false, true, false })
        {
            // No step follows, so both must change within the setter: at 1280 by 800, true gives
            // "night_landscape".
            sky.Settings.NightMode.Value = isNight;
            Assert.Equal((isNight ? "night" : "normal") + shape, Styles.Instance.CurrentModeTag);
            Assert.Equal((isNight, !isNight), (Shader.Globals.Keywords.Contains("NIGHTMODE_ON"), Shader.Globals.Keywords.Contains("NIGHTMODE_OFF")));
        }
    }
}
