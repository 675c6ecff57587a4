/*
 * Tests a switch and a pair of buttons through simulated clicks, drags and direct calls. xUnit
 * builds a new instance for each test case, so no events or scene objects carry over, and the
 * field initialisers run in order: first the stage, then the root on it. AddSwitcher hooks the
 * callbacks of a switch to _told, so a test compares the order and the values of events as
 * strings. Positions and sizes are read after the stage has been stepped, since a step is what
 * moves the animation on.
 */
using Xunit;

namespace Ostrel.Tests;

public sealed class SwitchTests : IDisposable
{
    private readonly Stage _stage = new(800, 600, draw: false);
    private readonly SceneObject _root = BaseInterface.Create<BaseInterface>().SceneObject;
    private readonly List<string> _told = [];

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void A_tap_turns_it_over_and_the_knob_slides()
    {
        var switcher = AddSwitcher();
        // The middle of the 800 by 600 stage, where the switch lies. "down" carries the state
        // before the tap, "changed" and "click" the one after it.
        _stage.Click(400, 300);
        Assert.Equal(["down False", "changed True", "click True"], _told);
        // The range stops short of 9, the resting place for on, so a knob that jumps there at once
        // fails the test.
        Assert.InRange(switcher.OnButton!.PixelPosition.X, -9, 8);
        _stage.Step(20);
        Assert.Equal(9, switcher.OnButton.PixelPosition.X);

        // One step suffices here to reach -9, where the tap above is given 20. The call tells
        // nothing, and neither does UserSetOn to the state it already has, so the count stays at
        // 3.
        switcher.SetOn(false, false);
        _stage.Step();
        Assert.Equal(-9, switcher.OffButton!.PixelPosition.X);
        switcher.UserSetOn(false, true);
        Assert.Equal(3, _told.Count);
    }

    /// <summary>
    /// A flick at 5 pixels per second is too slow to count, one at 50 sets the state by its
    /// direction. To the right on a switch that is already on, nothing changes and nothing is told.
    /// </summary>
    [Theory]
    [InlineData(5, false, false)]
    [InlineData(50, false, true)]
    [InlineData(50, true, true)]
    [InlineData(-50, true, false)]
    public void A_flick_sets_it(float pixelsPerSecond, bool before, bool after)
    {
        var switcher = AddSwitcher();
        switcher.SetOn(before, false);
        // The handler gets the way of one frame and its duration: 50 / 60 pixels in 1 / 60 s make
        // 50 pixels per second.
        switcher.OnSlide(default, new(pixelsPerSecond / 60, 0), 1 / 60f);
        Assert.Equal(after, switcher.On);
        Assert.Equal(before == after ? [] : [$"changed {after}"], _told);
    }

    [Fact]
    public void A_drag_to_the_right_turns_on_once()
    {
        var switcher = AddSwitcher();
        // 50 pixels in a tenth of a second. The release still tells a click, but must not turn the
        // switch back.
        _stage.Drag(new(390, 300), new(440, 300), 0.1);
        _stage.Step(20);
        Assert.True(switcher.On);
        Assert.Equal(["down False", "changed True", "click True"], _told);
    }

    [Fact]
    public void A_pair_of_buttons_gets_the_widths_of_its_texts()
    {
        var pair = TemplateParts.Create<TwoButtonsContainer>("Templates/Interface/TwoButtons", _root)!;
        var clicks = 0;
        pair.InitButton(0, true, "Ok", _ => clicks++);
        pair.InitButton(1, true, "Remind me later", null);
        // Index 2 must add nothing: below, the pair is exactly two buttons wide.
        pair.InitButton(2, true, "nobody", null);
        Layout(pair, 800);
        var (first, second) = (pair.FirstButton!, pair.SecondButton!);
        // The longer caption plus 40 sets the width of both buttons, so "Ok" gets as wide a button
        // as its neighbour.
        var wide = pair.SecondText!.GetTextSizeSimple("Remind me later").X + 40;
        Assert.Equal((wide, wide, 2 * wide), (first.DesignSize.X, second.DesignSize.X, pair.DesignSize.X));
        Assert.True(first.PixelPosition.X > second.PixelPosition.X);
        // PixelPosition counts from the middle of the stage, hence the 400.
        _stage.Click(400 + first.PixelPosition.X, 300);
        Assert.Equal(1, clicks);

        // Less room: both captions shrink alike. With room again they grow again.
        Layout(pair, 240);
        Assert.Equal((120, 120, 240), (first.DesignSize.X, second.DesignSize.X, pair.DesignSize.X));
        Assert.True(pair.FirstText!.RealCharacterSize < 16);
        Assert.Equal(pair.FirstText.RealCharacterSize, pair.SecondText.RealCharacterSize);
        Layout(pair, 800);
        Assert.Equal((16, 16, wide), (pair.FirstText.RealCharacterSize, pair.SecondText.RealCharacterSize, first.DesignSize.X));

        pair.InitButton(1, false, "", null);
        Layout(pair, 800);
        // Alone, the first button shrinks to its own caption and moves to the middle.
        Assert.True(first.DesignSize.X < wide && first.PixelPosition.X == 0 && !second.SceneObject.Active && pair.IsAnyActive);
    }

    /// <summary>
    /// Repeats layout and frame three times, so sizes that depend on an earlier round have settled
    /// before they are compared.
    /// </summary>
    private void Layout(TwoButtonsContainer pair, float width)
    {
        for (var i = 0; i < 3; i++)
        {
            pair.LayoutControl(width);
            _stage.Step();
        }
    }

    private Switcher AddSwitcher()
    {
        var switcher = TemplateParts.Create<Switcher>("Templates/Interface/Switcher", _root, made =>
        {
            made.OnSwitcherDown = (_, on) => _told.Add($"down {on}");
            made.OnStateChanged = (_, on) => _told.Add($"changed {on}");
            made.OnSwitcherClick = (_, on) => _told.Add($"click {on}");
        })!;
        _stage.Step();
        return switcher;
    }
}
