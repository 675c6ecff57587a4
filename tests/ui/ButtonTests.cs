/*
 * Drives buttons, a check box and a bridge with simulated input on a stage of 800 x 600 that isn't
 * drawn. Add builds a control in the middle of the screen and lets its callbacks write into _told;
 * a test then touches, clicks or presses keys, and reads the order of events from _told or the
 * visible children through Looks. After Touch and Lift a Step has to run before the looks are
 * read. The last test needs no input: it searches a small tree by name.
 */
using Xunit;

namespace Ostrel.Tests;

public sealed class ButtonTests : IDisposable
{
    /// <summary>
    /// Field initialisers run from top to bottom, so the stage stands before the interface is
    /// created on it. xUnit makes a new instance per test case, which gives each its own stage and
    /// an empty _told.
    /// </summary>
    private readonly Stage _stage = new(800, 600, draw: false);
    private readonly SceneObject _root = BaseInterface.Create<BaseInterface>().SceneObject;
    private readonly List<string> _told = [];

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void A_button_shows_that_it_is_held()
    {
        var button = Add<Button>("normal", "pressed");
        Assert.Equal("normal", Looks(button));
        _stage.Touch(0, new(400, 300));
        _stage.Step();
        Assert.Equal("pressed", Looks(button));
        _stage.Lift(0);
        _stage.Step();
        Assert.Equal("normal", Looks(button));
        Assert.Equal(["down", "click", "up"], _told);
    }

    /// <summary>The disc of the round button leaves a margin for fingers. It may stand behind all looks, as in the main bar.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Light_and_ring_are_as_large_as_what_is_seen(bool isOfOneLook)
    {
        var button = Add<Button>("normal");
        button.SceneObject.Find("normal")!.Get<Control>()!.Anchor = [AnchorRule.BOTH_SIDE, AnchorRule.BOTH_SIDE];
        var home = isOfOneLook ? button.SceneObject.Find("normal")! : button.SceneObject;
        home.AddShape("surface", "round-12", "PanelColor", disc => (disc.BorderMin, disc.BorderMax) = (new(8), new(8)));
        _stage.Point(400, 300);
        _stage.Press(Key.Tab);
        _stage.Step(2);
        // The disc keeps 8 free on each side of a button of 100 x 40, which leaves 84 x 24. The
        // light has just that size, the ring is 8 larger in both directions: 92 x 32.
        foreach (var (name, margin) in new[] { ("PointerLight", 0), ("FocusRing", 8) })
            Assert.Equal(new(84 + margin, 24 + margin), _root.Find("Lights")!.Find(name)!.Get<Control>()!.PixelSize);
    }

    /// <summary>A dialog that opens then ends the gesture itself.</summary>
    [Fact]
    public void A_button_may_end_the_gesture_at_its_own_end()
    {
        var button = Add<Button>("normal");
        var ends = 0;
        button.OnButtonUp = _ =>
        {
            ends++;
            // Called from inside the callback that ends the gesture; the count of 1 below shows
            // that the reset doesn't raise the same callback again.
            MouseManager.ResetState();
        };
        _stage.Click(400, 300);
        Assert.Equal(1, ends);
    }

    [Fact]
    public void A_disabled_button_takes_no_touch()
    {
        var button = Add<ButtonDisabled>("normal", "pressed", "disabled");
        button.Enabled = false;
        // Disabling twice must not spoil the way back: enabling once still returns to "normal".
        button.Enabled = false;
        Assert.Equal("disabled", Looks(button));
        _stage.Click(400, 300);
        Assert.Empty(_told);
        button.Enabled = true;
        Assert.Equal("normal", Looks(button));
        _stage.Click(400, 300);
        Assert.Equal(["down", "click", "up"], _told);

        // Its owner may let it be pressed all the same.
        (button.Enabled, button.MouseControl) = (false, true);
        // The assignment above runs from left to right, so MouseControl is switched on after the
        // disabling and has the last word.
        _stage.Touch(0, new(400, 300));
        _stage.Step();
        Assert.Equal("disabled", Looks(button));
        _stage.Lift(0);
        _stage.Step();
        Assert.Equal(("disabled", 6), (Looks(button), _told.Count));

        // Without a look for it there is no such state.
        var plain = Add<ButtonDisabled>();
        plain.Enabled = false;
        Assert.True(plain.Enabled);
    }

    [Fact]
    public void A_check_box_turns_before_it_tells()
    {
        var box = Add<CheckBox>("normal", "off", "on");
        Assert.Equal("normal off", Looks(box));
        var seen = false;
        // Replaces the callback that Add has set. It reads On at the moment of the click, so it
        // sees true only if the box has turned before.
        box.OnButtonClick = _ => seen = box.On;
        _stage.Click(400, 300);
        Assert.Equal((true, "normal on"), (seen, Looks(box)));
    }

    [Fact]
    public void A_bridge_hands_touches_to_its_destination()
    {
        var button = Add<Button>("normal", "pressed");
        // A centred control moves by half its border, here 300 to the right. The button then spans
        // 650 to 750, so the click at 400 meets the bridge alone.
        button.BorderMin = new(600, 0);
        new SceneObject("bridge", _root)
            .Add<BridgeControl>(bridge => (bridge.DesignSize, bridge.MouseControl, bridge.Destination) = (new(50, 50), true, button));
        _stage.Step();
        _stage.Click(400, 300);
        Assert.Equal(["down", "click", "up"], _told);
    }

    [Fact]
    public void The_nearest_child_of_a_name_is_found()
    {
        var root = new SceneObject("root").Add<Control>();
        var deep = new SceneObject("title", new SceneObject("left", root.SceneObject)).Add<Control>();
        Assert.Same(deep, root.GetChildRecursively<Control>("title"));
        var near = new SceneObject("title", root.SceneObject).Add<Control>();
        // The one directly below the root wins over the one in "left", although it was added
        // later.
        Assert.Same(near, root.GetChildRecursively<Control>("title"));
        Assert.Same(deep, root.GetChild<Control>("left/title"));
        Assert.Null(root.GetChildRecursively<Button>("title"));
    }

    /// <summary>
    /// Names of the direct children that are active, in the order in which they were added; empty
    /// if there are none.
    /// </summary>
    private static string Looks(Control button) => string.Join(' ', button.SceneObject.Children.Where(look => look.Active).Select(look => look.Name));

    /// <summary>
    /// The looks are added first, so they are there when the button joins them. The step at the end
    /// lays it out before a test sends input.
    /// </summary>
    private T Add<T>(params string[] looks) where T : Button, new()
    {
        var root = new SceneObject("button", _root);
        foreach (var look in looks)
            new SceneObject(look, root).Add<Control>();
        var button = root.Add<T>(made => (made.DesignSize, made.MouseControl) = (new(100, 40), true));
        (button.OnButtonDown, button.OnButtonClick, button.OnButtonUp) = (_ => _told.Add("down"), _ => _told.Add("click"), _ => _told.Add("up"));
        _stage.Step();
        return button;
    }
}
