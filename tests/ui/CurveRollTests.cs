/*
 * Checks a roll of items that scrolls along a curve: where it comes to rest, which items exist
 * meanwhile, and how input moves it. Row makes the curve a straight line of 500 pixels, so a
 * distance divided by the width of a slot is a number of items. Make puts it in the middle of a
 * stage 600 wide, where it begins at x = 50. Tests move it by direct calls or through the stage
 * and wait until ScrollSpeed is zero.
 */
using System.Numerics;
using Xunit;

namespace Ostrel.Tests;

public sealed class CurveRollTests : IDisposable
{
    private readonly Stage _stage = new(600, 200, draw: false);

    public void Dispose() => _stage.Dispose();

    [Theory]
    [InlineData(2.3f, 7, 8.5f, 4)]
    [InlineData(-0.4f, -3, -3, -1)]
    public void It_is_let_go_towards_a_whole_item(float position, float speed, float start, int end)
    {
        var roll = Make(5);
        var finger = new Vector2(300, 100);
        // A slot is 100 pixels wide, and moving the finger left raises the position. The slide
        // covers a tenth of a second, so 10 pixels per unit of speed make that many items a
        // second.
        roll.OnMove(finger, new(-100 * position, 0));
        roll.OnSlide(finger, new(-10 * speed, 0), 0.1f);
        // The speed is bent so that the roll ends on an item. The numbers fit a way of a fifth of
        // the speed: 2.3 + 7/5 = 3.7 lies nearest to 4, and 1.7 * 5 = 8.5. From -0.4, a speed of
        // -3 leads to -1 by itself and stays.
        Assert.Equal(start, roll.ScrollSpeed, 0.02f);
        Assert.True(_stage.StepUntil(() => roll.ScrollSpeed == 0));
        Assert.Equal(end, roll.ScrollPosition);
    }

    [Fact]
    public void Items_live_only_while_they_are_on_the_curve()
    {
        var roll = Make(4);
        Assert.Equal([0, 1, 2, 3], roll.Living);
        // An item's progress is that of its middle: (index + 0.5 - position) / 4.
        Assert.Equal([0.125f, 0.375f, 0.625f, 0.875f], roll.Living.Select(roll.Progress));

        roll.OnMove(new(300, 100), new(-0.25f * 125, 0));
        roll.Layout(roll.Parent);
        Assert.Equal([0, 1, 2, 3, 4], roll.Living);
        // At position 0.25 item 4 has its middle beyond the end, at 4.25 / 4, but its edge is
        // already on the curve. Item 0 hasn't wholly left either, so five live.
        Assert.Equal(1.0625f, roll.Progress(4), 0.001f);

        roll.ScrollToItem(-7, animated: false);
        _stage.Step();
        Assert.Equal([-7, -6, -5, -4], roll.Living);
        roll.ResetContent();
        Assert.Empty(roll.Living);
        Assert.Empty(roll.SceneObject.Children);
    }

    [Fact]
    public void Finger_wheel_and_keys_turn_it_and_a_tap_chooses()
    {
        var roll = Make(5);
        _stage.Point(300, 100);
        _stage.Wheel(-1);
        _stage.Wheel(-1);
        Rests(2);
        _stage.Press(Key.Tab);
        _stage.Press(Key.Left);
        Rests(1);
        // 60 pixels into the roll is the first slot, which holds item 1 at this position.
        _stage.Click(110, 100);
        Assert.Equal(1, roll.Chosen);
        _stage.Drag(new(400, 100), new(290, 100), 1);
        Assert.True(_stage.StepUntil(() => roll.ScrollSpeed == 0));
        // 110 pixels are 1.1 items, from 1 to 2.1; what the roll still glides decides between 2
        // and 3.
        Assert.InRange(roll.ScrollPosition, 2, 3);

        roll.ScrollToItem(9, animated: true);
        _stage.Step(3);
        roll.SceneObject.Active = false;
        // Switched off in the middle of its way, it must stand on a whole item at once, without a
        // further step.
        Assert.Equal(MathF.Floor(roll.ScrollPosition), roll.ScrollPosition);
        Assert.Empty(_stage.Failures);

        void Rests(int item)
        {
            Assert.True(_stage.StepUntil(() => roll.ScrollSpeed == 0));
            Assert.Equal(item, roll.ScrollPosition);
        }
    }

    private Row Make(int slots)
    {
        Dispatcher.Instance!.Ensure();
        var root = BaseInterface.Create<BaseInterface>();
        var roll = new SceneObject("roll", root.SceneObject).Add<Row>(it => (it.DesignSize, it.VisibleCount, it.MouseControl) = (new(500, 50), slots, true));
        _stage.Step();
        return roll;
    }

    /// <summary>Its curve is a straight line of 500 pixels.</summary>
    private sealed class Row : CurveRoll
    {
        public int? Chosen { get; private set; }

        /// <summary>
        /// Looks at the indices from -20 to 19 only; items beyond wouldn't be listed.
        /// </summary>
        public IEnumerable<int> Living => Enumerable.Range(-20, 40).Where(index => GetItem(index) != null);

        /// <summary>
        /// The item must be living, as GetItem gives null for others and this would throw.
        /// </summary>
        public float Progress(int index) => ((Item)GetItem(index)!).Progress;

        public override Control CreateItem(int index) => new SceneObject($"{index}").Add<Item>();
        public override void OnItemClick(int index) => Chosen = index;
        public override Vector2 CurveOffset(float progress) => new(500 * progress, 25);
        /// <summary>
        /// As wide as one slot, so neighbours touch without a gap and a tap always has one item
        /// below it.
        /// </summary>
        public override Vector2 CurveSize(float progress) => new(500f / VisibleCount, 50);
    }

    private sealed class Item : Control, ICurveRollItem
    {
        public float Progress { get; private set; }

        public void VisualProgressDidChanged(float progress) => Progress = progress;
    }
}
