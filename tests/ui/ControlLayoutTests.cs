/*
 * Checks how controls get their pixel size, position, scale and opacity from the tree above them.
 * Root makes a control that fills the screen, Below hangs another into it and sets its properties
 * while it is added, and Layout(null) on the root then works down the tree without a frame being
 * stepped. Positions are those of a control's middle, counted from the middle of the screen.
 * Results are read only after Layout, with the exception of the two tests that call the size and
 * rounding methods directly.
 */
using System.Numerics;
using Xunit;
using static Ostrel.AnchorRule;

namespace Ostrel.Tests;

public class ControlLayoutTests
{
    [Fact]
    public void Anchors_and_borders_place_a_control_in_its_parent()
    {
        using var stage = new Stage(400, 300, draw: false);
        var root = Root();
        // The screen is 400 x 300, so the root has grown to twice this width and kept its height,
        // which only the RATIO case depends on.
        root.InitialSize = new(200, 300);
        // Both axes get the same rule and borders, and at scale 2 a length of 10 becomes 20
        // pixels. For MIN_SIDE the left edge is at -200 + 20 and the middle 50 further, at -130.
        // BOTH_SIDE takes its size from the parent instead: 400 - 20 - 60 = 320.
        Control Child(AnchorRule rule, float min, float max) =>
            Below(root, c =>
            {
                c.Anchor = [rule, rule];
                c.DesignSize = new(50, 20);
                c.BorderMin = new(min, min);
                c.BorderMax = new(max, max);
                c.ForcedScale = 2;
            });
        (Control Control, Vector2 Position, Vector2 Size)[] cases =
        [
            (Child(MIN_SIDE, 10, 0), new(-130, -110), new(100, 40)),
            (Child(MAX_SIDE, 0, 10), new(130, 110), new(100, 40)),
            (Child(CENTER, 10, 4), new(6, 6), new(100, 40)),
            (Child(BOTH_SIDE, 10, 30), new(-20, -20), new(320, 220)),

            // The parent is twice as wide as it began, and as high as ever.
            (Child(RATIO, 10, 0), new(-60, -110), new(200, 40)),
        ];
        root.Layout(null);
        Assert.Equal((new Vector2(400, 300), Vector2.Zero), (root.PixelSize, root.PixelPosition));
        Assert.All(cases, c => Assert.Equal((c.Position, c.Size), (c.Control.PixelPosition, c.Control.PixelSize)));
    }

    /// <summary>
    /// The smaller of both ratios decides: 100 x 50 in 300 x 25 allows 3 across but 0.5 down, which
    /// gives 50 x 25. A width of zero takes no part, so the height alone sets the factor and the
    /// width stays zero.
    /// </summary>
    [Theory]
    [InlineData(100, 50, 300, 300, 300, 150)]
    [InlineData(100, 50, 300, 25, 50, 25)]
    [InlineData(0, 50, 300, 100, 0, 100)]
    public void Proportions_are_kept_inside_the_room_there_is(float initialX, float initialY, float roomX, float roomY, float x, float y)
    {
        using var stage = new Stage(draw: false);
        var control = Below(Root(), c => (c.InitialSize, c.DesignSize, c.KeepProportions) = (new(initialX, initialY), new(roomX, roomY), true));
        Assert.Equal(new Vector2(x, y), control.ExpectedSize(Vector2.Zero, Vector2.One, inPoints: true));
    }

    [Fact]
    public void Lengths_are_rounded_to_whole_pixels_halves_upwards()
    {
        using var stage = new Stage(draw: false);
        var control = Root();
        control.ForcedScale = 2;
        // At scale 2, 1.25 is 2.5 pixels, rounded to 3 and so 1.5; -1.25 is -2.5 pixels, rounded
        // up to -2 and so -1.
        Assert.Equal([1.5f, 1.5f, -1], new[] { 1.25f, 1.5f, -1.25f }.Select(control.WholePixel));
        control.ForcedScale = 1;
        // The result is the next even number above, so 10 goes up as well, to 12.
        Assert.Equal([10, 12, 12], new[] { 9f, 10, 11 }.Select(control.EvenSize));
    }

    [Fact]
    public void What_is_switched_on_in_a_transparent_control_stays_unseen_until_that_appears()
    {
        using var stage = new Stage(draw: false);
        var root = Root();
        root.Alpha = 0;
        var inner = Below(root, _ => { });
        root.Layout(null);
        root.Layout(null);
        // Two passes have already left this branch at zero opacity. A pass that skips what is
        // unseen must still give the newcomer its zero.
        var late = Below(inner, _ => { });
        root.Layout(null);
        Assert.Equal(0, late.FinalAlpha);

        root.Alpha = 1;
        root.Layout(null);
        Assert.Equal(1, late.FinalAlpha);
    }

    [Theory]
    [InlineData(1280, 800)]
    [InlineData(1001, 701)]
    public void A_rounded_control_begins_on_a_whole_pixel(int width, int height)
    {
        using var stage = new Stage(width, height, draw: false);
        var root = Root();
        // ToList creates the children now. Select alone is lazy and would create them only in the
        // loop below, after the layout.
        var controls = new[] { new Vector2(31, 20), new(40, 41), new(10.5f, 7.5f) }.Select(size =>
            Below(root, c => (c.DesignSize, c.RoundPixel, c.ForcedScale) = (size, true, 1))).ToList();
        root.Layout(null);
        foreach (var control in controls)
        {
            // From the middle of the screen to the control's lower left corner. On a screen 1001
            // wide the middle is at 500.5, so a control of even width has to stand on a half for
            // its corner to be whole.
            var corner = control.PixelPosition + (new Vector2(width, height) / 2) - (control.PixelSize / 2);
            Assert.Equal((0, 0), (corner.X - MathF.Round(corner.X), corner.Y - MathF.Round(corner.Y)));
        }
    }

    [Fact]
    public void What_has_faded_is_left_alone_until_it_comes_back()
    {
        using var stage = new Stage(draw: false);
        var root = Root();
        var child = Below(root, c => c.DesignSize = new(10, 10));
        root.Alpha = 0;
        root.Layout(null);
        // The first pass at zero opacity still sizes the child; the next one leaves its new size
        // of 20 aside until the root can be seen again.
        Assert.Equal((0, new Vector2(10, 10)), (child.FinalAlpha, child.PixelSize));

        child.DesignSize = new(20, 20);
        root.Layout(null);
        Assert.Equal(new(10, 10), child.PixelSize);

        (root.Alpha, child.Alpha) = (0.5f, 0.5f);
        root.Layout(null);
        // Opacity is the product along the tree: 0.5 * 0.5.
        Assert.Equal((0.25f, new Vector2(20, 20)), (child.FinalAlpha, child.PixelSize));
    }

    [Fact]
    public void A_child_that_becomes_a_control_later_is_laid_out_too()
    {
        using var stage = new Stage(draw: false);
        var root = Root();
        // Already a child in the first pass, but not yet a control. Adding the component later
        // doesn't change the tree, and the second pass must notice it all the same.
        var child = new SceneObject("late", root.SceneObject);
        root.Layout(null);
        var control = child.Add<Control>(c => c.DesignSize = new(30, 30));
        root.Layout(null);
        Assert.Equal(new(30, 30), control.PixelSize);
    }

    [Fact]
    public void The_small_scale_goes_down_the_tree()
    {
        using var stage = new Stage(draw: false);
        var root = Root();
        var small = Below(root, c => c.RelativeScale = RelativeScale.small);
        var below = Below(small);
        var big = Below(small, c => c.RelativeScale = RelativeScale.big);
        root.Layout(null);
        // 0 stands for small, 1 for big. A control without a choice of its own takes its parent's,
        // and one that asks for big leaves the small branch.
        Assert.Equal([1, 0, 0, 1], new[] { root, small, below, big }.Select(c => c.ScaleType));
    }

    /// <summary>A panel that is shown at twice its size, 100 pixels right of the middle; in it a button 10 off its middle, and a caption in that.</summary>
    [Fact]
    public void Below_a_stretched_panel_everything_stands_and_answers_where_it_is_seen()
    {
        using var stage = new Stage(800, 600, draw: false);
        var panel = Below(Root(), c => (c.DesignSize, c.BorderMin, c.ForcedScale) = (new(200, 100), new(200, 0), 1));
        var button = Below(panel, c => (c.DesignSize, c.BorderMin, c.ForcedScale) = (new(40, 20), new(20, 0), 1));
        var caption = Below(button, c => (c.DesignSize, c.ForcedScale) = (new(10, 10), 1));
        panel.SceneObject.LocalScale = new(2, 2, 1);
        panel.Parent!.Layout(null);

        // 100 for the panel plus 10 for the button, doubled by the stretching.
        Assert.Equal(new(120, 0, 0), button.SceneObject.Position);
        Assert.Equal(new(120, 0, 0), caption.SceneObject.Position);
        // Shown at twice its 10 pixels, the caption reaches from 110 to 130 right of the middle:
        // 111 hits it and 109 doesn't.
        Assert.True(caption.HitTest(new(400 + 120 - 9, 300 + 9)));
        Assert.False(caption.HitTest(new(400 + 110 - 1, 300)));
        // 10 pixels on the screen are 5 in the button's own measure.
        Assert.Equal(button.PixelPosition + new Vector2(5, 0), button.FromScreen(new(400 + 130, 300)));
    }

    private static Control Root() => new SceneObject("root").Add<Control>(c => c.Anchor = [BOTH_SIDE, BOTH_SIDE]);

    private static Control Below(Control parent, Action<Control>? before = null) => new SceneObject("child", parent.SceneObject).Add(before);
}
