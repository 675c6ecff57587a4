/*
 * Draws a 2 x 2 texture as a 40 x 40 picture, pixels 100 to 140 across and 40 to 80 up, and
 * samples three of its quarters: red, the first bytes, lies lower left, green right of it, blue
 * above red.
 */
using System.Numerics;
using Xunit;

namespace Ostrel.Tests;

public class CameraTests
{
    [Fact]
    public void Texture_rows_count_from_the_bottom()
    {
        using var canvas = new Canvas(200, 100).Flat();
        using var t = new Texture(2, 2, PixelFormat.Rgba8);
        new byte[] { 255, 0, 0, 255, 0, 255, 0, 255, 0, 0, 255, 255, 128, 128, 128, 128 }.CopyTo(t.Pixels());
        t.Filter = Filter.Nearest;
        canvas.Picture(t, new(20, 10, 0), 40, 40);
        var picture = canvas.Draw();
        Assert.Equal(new Color(1, 0, 0), picture.Sample(new(0.55f, 0.45f)));
        Assert.Equal(new Color(0, 1, 0), picture.Sample(new(0.65f, 0.45f)));
        Assert.Equal(new Color(0, 0, 1), picture.Sample(new(0.55f, 0.7f)));
    }
}
