using System.Numerics;
using Xunit;

namespace Ostrel.Tests;

public sealed class ScrollingTextTests : IDisposable
{
    private const string Words = "Saturn at its brightest";
    private readonly Stage _stage = new(600, 100);

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void A_long_line_runs_in_a_circle_and_never_leaves_its_room()
    {
        var title = Make(160);
        Assert.Equal((Words + "    " + Words, HorizontalAlignment.Left, 0), (title.Text, title.HorizontalAlignment, title.Shift));
        var way = title.GetTextSizeSimple(Words + "    ").X;
        Assert.Equal(way, title.MaxShift, 3f);

        // Two seconds of rest, then 40 pixels in each.
        _stage.Step(115);
        Assert.Equal(0, title.Shift);
        AssertInkFillsRoom();
        _stage.Step(65);
        Assert.Equal(40, title.Shift, 4f);
        AssertInkFillsRoom();
        Assert.True(_stage.StepUntil(() => title.Shift == 0, way / 40));
        _stage.Step(110);
        Assert.Equal(0, title.Shift);
    }

    [Fact]
    public void What_fits_after_all_stands_as_its_template_says()
    {
        var title = Make(160);
        title.DesignSize = new(400, 30);
        _stage.Step();
        Assert.Equal((Words, HorizontalAlignment.Right), (title.Text, title.HorizontalAlignment));
        title.BaseCharacterSize = 48;
        _stage.Step(2);
        Assert.True(title.IsScrolling);
        Assert.Equal(title.GetTextSizeSimple(Words + "    ").X, title.MaxShift, 6f);
        title.BaseCharacterSize = 16;
        _stage.Step(2);
        Assert.Equal(Words, title.Text);
    }

    /// <summary>The title's room reaches from 220 to 380.</summary>
    private void AssertInkFillsRoom()
    {
        using var picture = _stage.Picture();
        var pixels = picture.Pixels();
        var (first, last) = (600, 0);
        for (var i = 0; i < pixels.Length; i += 4)
            if (pixels[i] > 8)
                (first, last) = (Math.Min(first, i / 4 % 600), Math.Max(last, i / 4 % 600));
        Assert.InRange(first, 220, 235);
        Assert.InRange(last, 365, 379);
    }

    private ScrollingText Make(float width)
    {
        Dispatcher.Instance!.Ensure();
        var root = BaseInterface.Create<BaseInterface>();
        var title = new SceneObject("title", root.SceneObject).Add<ScrollingText>(it =>
        {
            (it.Font, it.BaseCharacterSize, it.DesignSize, it.Text) = (InterfaceFonts.Regular, 16, new Vector2(width, 30), Words);
            (it.HorizontalAlignment, it.Spaces, it.ScrollSpeed, it.WaitTime) = (HorizontalAlignment.Right, 4, 40, 2);
        });
        _stage.Step();
        return title;
    }
}
