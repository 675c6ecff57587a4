using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>Rules of the lines of reference, without a picture.</summary>
public sealed class LineRulesTests(SharedSky shared) : IClassFixture<SharedSky>, IDisposable
{
    public void Dispose() => shared.End();

    [Theory]
    [InlineData(12, 0, 1)]
    [InlineData(16, 33, 0.75)]
    [InlineData(16, 55, 0.5)]
    [InlineData(20, 20, 0.5)]
    public void The_horizon_is_half_as_strong_by_night(int hour, int minute, float expected)
    {
        var sky = shared.Begin(2460687.5);
        Assert.Equal(expected, HorizonLine.GetAlpha(sky.Objects.Sun!, 2460687.5 + (((hour * 60) + minute) / 1440.0), sky.Core.Navigator), 0.01);
    }

    [Theory]
    [InlineData(60, 0)]
    [InlineData(45, 0)]
    [InlineData(44.9f, 1)]
    [InlineData(22.5f, 1)]
    [InlineData(10, 3)]
    [InlineData(1e-4f, 15)]
    public void Each_field_of_view_has_one_arc_of_the_ecliptic(float fov, int level) =>
        Assert.Equal([level], Enumerable.Range(0, 16).Where(it => EclipticLine.Serves(it, fov)));

    [Theory]
    [InlineData(0, "0°", "+0°", "0h")]
    [InlineData(15 * 36000, "15°", "+15°", "1h")]
    [InlineData(22.5 * 36000, "22°30'", "+22°30'", "1h\u200930m")]
    [InlineData(-30.5 * 36000, "−30°30'", "−30°30'", null)]
    [InlineData(15, "0°00'01''", "+0°00'01''", "0h\u200900m\u200900.1s")]
    public void Captions_are_written_as_astronomers_do(double angle, string grades, string signed, string? hours)
    {
        Assert.Equal(grades, GridSteps.FormatGrades((int)angle, false));
        Assert.Equal(angle == 0 ? grades : signed, GridSteps.FormatGrades((int)angle, true));
        if (hours != null)
            Assert.Equal(hours, GridSteps.FormatRA((int)angle));
    }
}
