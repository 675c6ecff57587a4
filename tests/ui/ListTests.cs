/*
 * Checks how a list of rows under pinned headers scrolls, comes to rest, is laid out again and
 * finds what is touched. Most tests build a list through Add, move it by calls, touches or the
 * wheel, let the stage step, and compare the outcome with worked numbers. Those numbers rest on
 * rows of 50 points and headers of 30. xUnit makes a new instance for each test case, so no stage
 * or list passes from one to the next.
 */
using Xunit;

namespace Ostrel.Tests;

public sealed class ListTests : IDisposable
{
    private readonly Stage _stage = new(800, 800, draw: false);
    /// <summary>
    /// Field initialisers run in this order, so the stage stands before the interface is made.
    /// </summary>
    private readonly SceneObject _root = BaseInterface.Create<BaseInterface>().SceneObject;

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void Only_rows_in_view_exist_however_long_the_list_is()
    {
        var list = Add(600, [20_000, 30_000]);
        // Section 0 ends at 20,000 × 50 + 30 = 1,000,030, so the middle positions lie on both
        // sides of the second header. Twenty scrolls of 7 cover 140 points and so meet rows cut at
        // different heights.
        foreach (var position in new[] { 0, 25, 999_990, 1_000_015, 1_000_045, list.TotalSpace })
        {
            list.ScrollToPos(position, false, false);
            for (var i = 0; i < 20; i++)
            {
                list.ScrollBySpace(7, false);
                _stage.Step();
                Assert.InRange(list.VisibleItems.Count, 11, 13);
                Assert.InRange(list.SceneObject.Children.Count, 13, 16);
            }
        }

        Assert.Equal(29_999, list.VisibleItems.Keys.Max().Index);
        var last = list.GetItem(1, 29_999)!;
        // Positions count from the middle of the stage, so -300 is the lower edge of the list:
        // scrolling on past the end has not moved the last row off it.
        Assert.Equal(-300, last.PixelPosition.Y - (last.PixelSize.Y / 2), 0.001);
    }

    /// <summary>
    /// Section 0 takes 30 + 2 × 50 = 130 points. At 110 the second header starts 130 - 110 = 20
    /// below the top, which leaves the first one at 20 - 30 = -10; at 140 the second has taken the
    /// pinned place itself.
    /// </summary>
    [Theory]
    [InlineData(100, 0, 30)]
    [InlineData(110, -10, 20)]
    [InlineData(140, -40, 0)]
    public void The_next_header_pushes_the_pinned_one_out(double position, double first, double second)
    {
        var list = Add(100, [2, 2]);
        list.ScrollToPos(position, false, false);
        _stage.Step(2);
        Assert.Equal((first, second), (list.HeaderAt(0), list.HeaderAt(1)));
        // A header pushed up by more than its own 30 points is no longer among the rows.
        Assert.Equal(first > -30, list.Rows.Contains("header 0", StringComparison.Ordinal));
    }

    /// <summary>What is under it would show through.</summary>
    [Fact]
    public void Rows_end_at_a_header_without_ground()
    {
        var list = Add(600, [50]);
        list.CutsRowsAtHeader = true;
        list.ScrollToPos(25, false, false);
        _stage.Step(2);
        // The camera of the rows loses the 30 points of the header, 600 - 30, while the header
        // itself is on the layer of the root.
        Assert.Equal(570, list.ClippingPanel!.ClippingCamera!.PixelHeight);
        Assert.Equal((_root.Layer, list.SceneObject.Layer), (LayerOf("header 0"), LayerOf("row 0.0")));

        Layer LayerOf(string row) => list.SceneObject.Find(row)!.Layer;
    }

    [Fact]
    public void Past_an_end_the_list_follows_less_and_returns()
    {
        var list = Add(200, [100]);
        _stage.Touch(0, new(400, 400));
        _stage.Step();
        // Move counts from the touch at 400, not from the last place. The first 20 points past the
        // start are followed in full, but of the next 10 just 4 are, which gives -24.
        Move(-20);
        Assert.Equal(-20, list.ScrollPosition);
        Move(-30);
        Assert.Equal(-24, list.ScrollPosition, 1e-5);
        _stage.Step(30);
        Assert.Equal(-24, list.ScrollPosition, 1e-5);
        _stage.Lift(0);
        _stage.Step(60);
        Assert.Equal((0, 0), (list.ScrollPosition, list.ScrollSpeed));

        void Move(float y)
        {
            _stage.Touch(0, new(400, 400 + y));
            _stage.Step();
        }
    }

    [Fact]
    public void A_glide_slows_down_and_ends_evenly()
    {
        var list = Add(200, [100]);
        list.ScrollToPos(200, true, false);
        _stage.Step(15);
        // After 15 steps 1/e of the way is left, so about 126.4 of 200 points are done.
        Assert.Equal(200 * (1 - Math.Exp(-1)), list.ScrollPosition, 0.01);
        _stage.StepUntil(() => list.ScrollPosition > 191);
        var before = list.ScrollPosition;
        _stage.Step(6);
        // Less than 9 points are left here, of which the same curve would cover under 3 in 6
        // steps. The even pace of 4 is what lets the list reach exactly 200, which the curve would
        // only approach.
        Assert.Equal(4, list.ScrollPosition - before, 0.01);
        _stage.Step(12);
        Assert.Equal(200, list.ScrollPosition);
    }

    [Fact]
    public void A_fling_ends_at_a_row_and_a_touch_stops_it_without_a_click()
    {
        var list = Add(600, [1000]);
        _stage.Drag(new(400, 300), new(400, 500), 0.1);
        _stage.Step(10);
        // The finger went 200 points, so what goes beyond that is the throw.
        Assert.True(list.ScrollPosition > 300);
        var speed = list.ScrollSpeed;
        _stage.Click(400, 400);
        Assert.Empty(list.Told);
        Assert.True(speed > 1000);
        Assert.True(_stage.StepUntil(() => !list.IsGliding));
        _stage.Step(60);
        // Row k starts at 30 + 50k and the pinned header covers the first 30 points, so a multiple
        // of 50 puts a row right under the header.
        Assert.Equal(0, list.ScrollPosition % 50);

        _stage.Click(400, 400);
        Assert.Single(list.Told);

        // The wheel throws nothing: it leads to the row that is meant.
        _stage.Wheel(-1);
        _stage.Step(5);
        Assert.True(list.IsGliding);
        _stage.Click(400, 400);
        Assert.Equal(2, list.Told.Count);
        Assert.Empty(_stage.Failures);
    }

    [Fact]
    public void A_tap_finds_the_pinned_header_first_then_the_row()
    {
        var list = Add(600, [5]);
        // The list reaches from 100 to 700 on the stage. A touch at 500 is 200 below its top, less
        // 30 for the header 170, hence row 3; one at 110 is 590 down, past the 280 points of
        // content.
        foreach (var y in new[] { 699, 669, 500, 110 })
            _stage.Click(400, y);
        Assert.Equal(["header 0", "row 0.0", "row 0.3", "beside"], list.Told);

        list.Told.Clear();
        // Five rows fit into the view and could not scroll. With 50 rows and a scroll of 25, the
        // touch at 680 meets the header and also row 0.0, which has slid beneath it.
        list.Sections = [50];
        list.ResetContent();
        list.ScrollToPos(25, false, false);
        _stage.Step(2);
        foreach (var y in new[] { 680, 669 })
            _stage.Click(400, y);
        Assert.Equal(["header 0", "row 0.0"], list.Told);
    }

    /// <summary>Ten notches in a second go ten times as far as one, and ten tenths as far as a whole.</summary>
    [Theory]
    [InlineData(1, 1, 183)]
    [InlineData(10, 1, 1830)]
    [InlineData(10, 0.1f, 183)]
    [InlineData(9, 0.1f, 0)]
    public void Notches_add_up(int turns, float notch, double points)
    {
        var list = Add(600, [1000]);
        // 183 and 1830 are no multiples of 50, so the pull towards whole rows has to be off.
        list.DiscreteMagnet = false;
        _stage.Point(400, 400);
        _stage.Step();
        for (var i = 0; i < turns; i++)
        {
            _stage.Wheel(-notch);
            _stage.Step(5);
        }

        Assert.Equal(points, list.TargetPosition, 0.01);
        _stage.Step(180);
        Assert.Equal(points, list.ScrollPosition, 0.01);
        // Twenty notches back would be 3660 points, more than the list has gone, so the start has
        // to hold it.
        _stage.Wheel(20);
        _stage.Step(180);
        Assert.Equal(0, list.ScrollPosition);
    }

    [Fact]
    public void Rows_before_a_change_keep_their_controls()
    {
        var list = Add(600, [2, 2, 5]);
        // Three headers and nine rows take 540 of 600 points, so all of them exist before the
        // count is kept.
        var made = list.Made;
        list.ResetContent(2, 3);
        Assert.Equal("header 0, header 1, header 2, row 0.0, row 0.1, row 1.0, row 1.1, row 2.0, row 2.1, row 2.2", list.Rows);
        list.ResetContent(2, 0);
        Assert.Equal("header 0, header 1, row 0.0, row 0.1, row 1.0, row 1.1", list.Rows);
        list.Sections = [2];
        _stage.Step();
        Assert.Equal("header 0, row 0.0, row 0.1", list.Rows);
        Assert.Equal(made, list.Made);
    }

    [Fact]
    public void New_spaces_leave_the_first_row_in_place_at_first()
    {
        var list = Add(200, [100]);
        list.ScrollToPos(500, false, false);
        _stage.Step(30);
        list.SimpleResetContent();
        _stage.Step();
        Assert.Equal(500, list.ScrollPosition, 1e-6);

        // Row 0 grows by 100 above the view, so the position goes from 500 to 600 to keep row 10
        // where it is, and returns to 500 over the next steps.
        list.RowSpace = index => index == 0 ? 150 : 50;
        list.SimpleResetContent();
        list.Layout(list.Parent);
        Assert.Equal(600, list.ScrollPosition, 1e-6);
        _stage.Step(120);
        Assert.Equal(500, list.ScrollPosition);

        // A much shorter content is shown at once.
        list.Sections = [5];
        list.ResetContent();
        list.Layout(list.Parent);
        // The content is 30 + 150 + 4 × 50 = 380 points, less the 200 of the view.
        Assert.Equal(180, list.ScrollPosition);
    }

    [Fact]
    public void A_list_opens_at_the_item_it_is_told()
    {
        var list = new SceneObject("late", _root).Add<RowList>(l => (l.DesignSize, l.Sections) = (new(300, 200), [100]));
        // Asked before the first step, row 10 still gets its place at 10 × 50. Row 99 would need
        // 4950, but the end is at 5030 - 200 = 4830.
        list.ScrollToItem(0, 10, false);
        _stage.Step();
        Assert.Equal(500, list.ScrollPosition);
        list.ScrollToItem(0, 99, false);
        _stage.Step();
        Assert.Equal(4830, list.ScrollPosition);
    }

    /// <summary>What a list inside a row shows must not stand out of the outer list.</summary>
    [Fact]
    public void Each_list_has_a_layer_and_the_inner_one_is_cut_by_the_outer()
    {
        // The outer list spans 300 to 500 on the stage. Row 3 starts 180 below its top, so the
        // inner list covers 270 to 320, and just the 20 points above 300 may show.
        var outer = Add(200, [10]);
        var row = outer.GetItem(0, 3)!;
        var inner = new SceneObject("inner", row.SceneObject).Add<RowList>(l => (l.DesignSize, l.Sections) = (new(100, 50), [10]));
        _stage.Step(2);
        Assert.NotEqual(outer.ClippingPanel!.LayerName, inner.ClippingPanel!.LayerName);
        Assert.Equal(20, inner.ClippingPanel.ClippingCamera!.PixelHeight);
        Assert.True(inner.ClippingPanel.HitTest(new(400, 310)));
        Assert.False(inner.ClippingPanel.HitTest(new(400, 290)));
    }

    private RowList Add(float height, int[] sections)
    {
        var list = new SceneObject("list", _root).Add<RowList>(l => (l.DesignSize, l.Sections) = (new(300, height), sections));
        _stage.Step(2);
        return list;
    }
}
