using Xunit;

namespace Ostrel.Tests;

public class DemoTests
{
    [Fact]
    public void Points_fill_the_window_and_glide()
    {
        using var stage = new Stage(640, 400);
        Scenes.Load("Points");
        stage.Step(30);
        using var first = stage.Picture();
        stage.Step(30);
        using var second = stage.Picture();

        // A few points for every hundred pixels, all over the picture, and elsewhere half a second later.
        Assert.InRange(Bright(first, (_, _) => true), 2_000, 40_000);
        Assert.InRange(Bright(first, (x, _) => x < 320) / (double)Bright(first, (x, _) => x >= 320), 0.8, 1.25);
        Assert.True(Bright(first, (x, y) => !IsBright(second, x, y)) > Bright(first, (_, _) => true) / 2);
    }

    private static int Bright(Texture picture, Func<int, int, bool> where)
    {
        var count = 0;
        for (var i = 0; i < picture.Width * picture.Height; i++)
        {
            var (x, y) = (i % picture.Width, i / picture.Width);
            if (IsBright(picture, x, y) && where(x, y))
                count++;
        }

        return count;
    }

    private static bool IsBright(Texture picture, int x, int y) => picture.Pixels()[(((y * picture.Width) + x) * 4) + 1] > 60;
}
