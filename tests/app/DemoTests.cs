using Xunit;

namespace Ostrel.Tests;

public class DemoTests
{
    [Fact]
    public void Points_fill_the_window_and_glide()
    {
        using var stage = new Stage(640, 400) { SkipsPictures = true };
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

    /// <summary>Under the title the left half shows balls near by and a picture drawn directly, the right half what must look the same.</summary>
    [Fact]
    public void Distance_and_detours_leave_no_trace()
    {
        using var stage = new Stage(1280, 800) { SkipsPictures = true };
        Scenes.Load("Objects");
        for (var turn = 0; turn < 6; turn++)
        {
            stage.Step(25);
            using var picture = stage.Picture();
            var (unlike, seen) = (0, 0);
            for (var i = 0; i < 640 * 748; i++)
            {
                var (x, y) = (i % 640, i / 640);
                var left = picture.Pixels().Slice(((y * 1280) + x) * 4, 3);
                var right = picture.Pixels().Slice(((y * 1280) + x + 640) * 4, 3);
                var difference = Math.Max(Math.Abs(left[0] - right[0]), Math.Max(Math.Abs(left[1] - right[1]), Math.Abs(left[2] - right[2])));
                unlike += difference > 3 ? 1 : 0;
                seen += left[0] + left[1] + left[2] > 100 ? 1 : 0;
            }

            // Single pixels on an edge may fall to either side.
            Assert.InRange(unlike, 0, 12);
            Assert.InRange(seen, 50_000, 300_000);
        }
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
