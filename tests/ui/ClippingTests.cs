/*
 * Checks that a clipping panel shows, and lets be touched, just what lies within its bounds. The
 * drawn tests read single pixels, four bytes each, from a picture of the stage; the touch test
 * asks MouseManager without drawing. What is to be cut must lie on the panel's layer, here "List"
 * or the layer that a list's own panel names. Steps come before pictures, as layout and cameras
 * have to follow the changes first.
 */
using Xunit;

namespace Ostrel.Tests;

public class ClippingTests
{
    /// <summary>
    /// Shared by the panels and contents of these tests; in the first one the interface's camera
    /// gets it only for the second picture.
    /// </summary>
    private static readonly Layer _clipped = Layer.Named("List");

    /// <summary>A panel that hangs over the screen's edge, on a screen of odd size, with thin stripes in it.</summary>
    [Theory]
    [InlineData(200, 150, 0, 0)]
    [InlineData(201, 151, 60, -40)]
    [InlineData(201, 150, -70.5f, 30.25f)]
    public void What_is_inside_stands_where_it_stood_without_the_panel(int width, int height, float x, float y)
    {
        using var stage = new Stage(width, height);
        var root = BaseInterface.Create<BaseInterface>();
        // Borders are doubled because a centred control moves by half of them: x = 60 needs a
        // border of 120. At scale 1 a unit is a pixel.
        var panel = new SceneObject("panel", root.SceneObject)
            .Add<ClippingPanel>(p => (p.DesignSize, p.BorderMin, p.ForcedScale) = (new(100, 80), new(2 * x, 2 * y), 1));
        for (var i = 0; i < 12; i++)
        {
            new SceneObject("stripe", panel.SceneObject) { Layer = _clipped }.Add<Sprite>(s =>
            {
                // Shifts run from -60 to 72 in steps of 12, and the stripes are 300 wide in a
                // panel of 100 x 80. So some are cut at the sides and others lie wholly outside.
                s.ShowPlain();
                (s.DesignSize, s.BorderMin, s.RoundPixel, s.ForcedScale) = (new(300, 3), new(0, (24 * i) - 120), true, 1);
            });
        }

        stage.Step(2);
        using var cut = stage.Picture();
        // Now the interface's own camera draws the stripes and the panel's camera rests, which
        // gives the same scene uncut for comparison.
        root.InterfaceCamera!.Layers.Add(_clipped);
        panel.ClippingCamera!.Enabled = false;
        stage.Step();
        using var whole = stage.Picture();

        var area = ClippingPanel.ScreenClipping(panel.PixelPosition, panel.PixelSize);
        var (lit, wrong) = (0, 0);
        for (var row = 0; row < height; row++)
        {
            for (var column = 0; column < width; column++)
            {
                // A pixel belongs to the panel if its centre does, hence the half added to column
                // and row.
                var isInside = column + 0.5f > area.X && column + 0.5f < area.X + area.Width && row + 0.5f > area.Y && row + 0.5f < area.Y + area.Height;
                var isLit = IsLit(cut, column, row);
                lit += isLit ? 1 : 0;
                // Wrong is a pixel that is lit outside, or that differs inside from the uncut
                // picture.
                wrong += isLit != (isInside && IsLit(whole, column, row)) ? 1 : 0;
            }
        }

        // Two black pictures would agree as well, so enough must be lit. With the panel fully on
        // screen, seven stripes of 3 x 100 pixels make about 2100.
        Assert.InRange(lit, 300, 4000);
        Assert.Equal(0, wrong);
    }

    [Fact]
    public void What_is_cut_away_cant_be_touched()
    {
        using var stage = new Stage(800, 600, draw: false);
        var root = BaseInterface.Create<BaseInterface>().SceneObject;
        var panel = new SceneObject("panel", root).Add<ClippingPanel>(p => p.DesignSize = new(100, 100));
        new SceneObject("long", panel.SceneObject) { Layer = _clipped }.Add<Recorder>(c => (c.DesignSize, c.MouseControl) = (new(50, 500), true));
        stage.Step(2);
        // The panel spans 250 to 350 and the long control 50 to 550. So 351 and 500 lie on the
        // control, but outside of the panel.
        Assert.Equal([true, false, false], new[] { 300, 351, 500 }.Select(Hits));

        // Another panel of the layer opens its place too.
        var second = new SceneObject("second", root).Add<ClippingPanel>(p => (p.DesignSize, p.BorderMin) = (new(100, 100), new(0, 400)));
        // Half of the border of 400 puts the second panel at 450 to 550. That frees 500, while 351
        // lies between the two and stays closed.
        stage.Step();
        Assert.Equal([true, false, true], new[] { 300, 351, 500 }.Select(Hits));
        // No step follows: a panel that is switched off must close its place at once.
        second.SceneObject.Active = false;
        Assert.False(Hits(500));

        // Wholly outside of the screen there is nothing to show, and nothing breaks.
        panel.BorderMin = new(9000, 0);
        stage.Step(2);
        Assert.Empty(stage.Failures);
        Assert.True(float.IsFinite(panel.SceneObject.Position.X));

        static bool Hits(int y)
        {
            MouseManager.HitTest(new(400, y));
            return MouseManager.CurrentControl != null;
        }
    }

    /// <summary>White on red, faded above over 20 of 100 pixels: there the red shows through.</summary>
    [Fact]
    public void Soft_edges_let_through_what_is_behind()
    {
        using var stage = new Stage(200, 200);
        var root = BaseInterface.Create<BaseInterface>().SceneObject;
        root.AddFilling<Sprite>("red", s => s.Color = new(1, 0, 0)).ShowPlain();
        var panel = new SceneObject("panel", root).Add<FadeClippingPanel>(p => (p.DesignSize, p.TopFade, p.ForcedScale) = (new(100, 100), 20, 1));
        var white = panel.SceneObject.AddFilling<Sprite>("white");
        white.SceneObject.Layer = _clipped;
        white.ShowPlain();
        stage.Step(3);
        using var picture = stage.Picture();
        // Rows count upwards and the panel spans 50 to 150, so the fade lies between 130 and 150.
        // Row 140 is about half way, 147 nearly gone, 155 outside. Red stays full throughout, as
        // white contains it too; only green tells them apart.
        foreach (var (y, green) in new[] { (55, 255), (125, 255), (140, 128), (147, 38), (155, 0) })
        {
            var pixel = picture.Pixels()[(((y * 200) + 100) * 4)..];
            Assert.Equal(255, pixel[0]);
            Assert.InRange(pixel[1], green - 8, green + 8);
        }
    }

    /// <summary>White rows on red that shines through a dark panel: beside them, and where they are gone, it is as red as everywhere.</summary>
    [Fact]
    public void Rows_fade_into_what_lies_behind_them()
    {
        using var stage = new Stage(200, 200);
        var root = BaseInterface.Create<BaseInterface>().SceneObject;
        root.AddFilling<Sprite>("red", s => s.Color = new(1, 0, 0)).ShowPlain();
        root.AddFilling<Sprite>("dark", s => s.Color = new(0, 0, 0, 0.5f)).ShowPlain();
        var list = new SceneObject("list", root).Add<RowList>(it => (it.DesignSize, it.HeaderSpace, it.Sections, it.ForcedScale) = (new(100, 100), 0, [9], 1));
        stage.Step(2);
        list.ScrollToPos(100, false, false);
        stage.Step(2);
        // VisibleItems holds only the rows in view, so the scrolling and its steps come first. The
        // border of 50 leaves the right half of a row free of white.
        foreach (var row in list.VisibleItems.Values)
            row!.SceneObject.AddFilling<Sprite>("white", s => s.BorderMax = new(50, 0)).ShowPlain();

        // The choices in a row are a list as well, which the same panel cuts.
        list.VisibleItems.Values.First()!.SceneObject.AddFilling<NestedList>("choices");
        // Comes after the sprites and the inner list were added, so that they go to the panel's
        // layer too.
        list.SceneObject.SetLayer(Layer.Named(list.ClippingPanel!.LayerName));
        stage.Step(3);
        using var picture = stage.Picture();
        // Column 120 lies beside the white, rows 40 to 159 reach past both ends of the list. Full
        // red under half-transparent black gives about 127; a panel that darkened its background
        // again would fall below that.
        Assert.All(Enumerable.Range(40, 120), y => Assert.InRange(At(120, y).Red, 126, 129));
        Assert.Equal([0, 0, 255], new[] { 148, 144, 120 }.Select(y => At(80, y).Green));
        Assert.InRange(At(80, 134).Green, 100, 160);

        (int Red, int Green) At(int x, int y) => (picture.Pixels()[((y * 200) + x) * 4], picture.Pixels()[(((y * 200) + x) * 4) + 1]);
    }

    /// <summary>
    /// Looks at the red byte alone, which is enough for white on black.
    /// </summary>
    private static bool IsLit(Texture picture, int x, int y) => picture.Pixels()[((y * picture.Width) + x) * 4] > 128;
}
