/*
 * Checks the Sun's light by value: what is left of it behind the Moon, and its colour and dimming
 * by height in degrees.
 */
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

public sealed class SunToneTests
{
    /// <summary>
    /// A Moon of half the radius before the middle hides a quarter of the area but takes 0.30 of
    /// the light, so the middle counts for more than the edge.
    /// </summary>
    [Theory]
    [InlineData(1, 2, 0, 0)]
    [InlineData(1, 0.5, 3, 1)]
    [InlineData(1, 0.5, 0, 0.70)]
    public void What_the_Moon_covers_is_dark(double sun, double moon, double distance, double left) =>
        Assert.Equal(left, SunTone.Left(sun, moon, distance), 0.01);

    [Theory]
    [InlineData(15, 255, 221, 166, 0.9)]
    [InlineData(10, 255, 212, 140, 1.3)]
    [InlineData(5, 255, 188, 84, 2.3)]
    [InlineData(2, 255, 149, 30, 4.3)]
    [InlineData(-1, 255, 90, 20, 8)]
    [InlineData(70, 255, 255, 255, 0)]
    public void Low_light_is_red(double height, int red, int green, int blue, double dimming)
    {
        var colour = SunTone.Colour(height);
        Assert.Equal((red, green, blue), ((int)MathF.Round(colour.R * 255), (int)MathF.Round(colour.G * 255), (int)MathF.Round(colour.B * 255)));
        Assert.Equal(dimming, SunTone.Dimming(height), 0.001);
    }
}
