/*
 * Plays pointer, wheel, finger and Escape input into an 800 by 600 stage that draws nothing, and
 * checks which control is told what and in which order. Add puts Recorder controls around the
 * middle, where input at (400, 300) meets them, and hands them the shared _told for their "name
 * event" entries. A test places its controls, sends input, lets frames pass with _stage.Step and
 * then looks at _told or at the totals a Recorder keeps. Focus and hit tests go through the static
 * MouseManager.
 */
using System.Numerics;
using Xunit;

namespace Ostrel.Tests;

/// <summary>Pointer, wheel and fingers go in as a user's would.</summary>
public sealed class GestureTests : IDisposable
{
    /// <summary>
    /// Field initializers run from top to bottom, so the stage exists before _root creates the
    /// interface. xUnit makes a new instance for each test and each data row, so _told starts
    /// empty.
    /// </summary>
    private readonly Stage _stage = new(800, 600, draw: false);
    private readonly List<string> _told = [];
    private readonly SceneObject _root = BaseInterface.Create<BaseInterface>().SceneObject;

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void A_tap_is_begin_click_slide_end()
    {
        Add("button");
        _stage.Touch(0, new(400, 300));
        _stage.Step(3);
        _stage.Lift(0);
        _stage.Step(2);
        Assert.Equal(["button focus", "button begin", "button click", "button slide", "button end"], _told);
    }

    [Fact]
    public void A_click_that_throws_comes_once_and_the_next_press_counts()
    {
        var button = Add("button", c => c.Clicked = () => throw new InvalidOperationException("lost"));
        _stage.Click(400, 300);
        _stage.Step(5);
        // The click is noted although Clicked throws. The failure costs the slide, which an
        // undisturbed tap gets between click and end, but the end still comes, and five more
        // frames bring no second click.
        Assert.Equal(["button focus", "button begin", "button click", "button end"], _told);
        Assert.Single(_stage.TakeFailures());

        _told.Clear();
        button.Clicked = null;
        _stage.Click(400, 300);
        _stage.Step(2);
        Assert.Contains("button click", _told);
    }

    [Fact]
    public void A_click_shorter_than_a_frame_still_clicks()
    {
        Add("button");
        _stage.Step();
        // No Step follows, so the click must have been told by the time Click returns.
        _stage.Click(400, 300);
        Assert.Contains("button click", _told);
    }

    [Fact]
    public void A_drag_shorter_than_a_frame_is_no_click()
    {
        Add("button");
        _stage.Step();
        // 30 pixels lie beyond the 20 at which a press stops being a click.
        _stage.Drag(new(400, 300), new(430, 300), 0);
        Assert.Contains("button begin", _told);
        Assert.DoesNotContain("button click", _told);
    }

    [Theory]
    [InlineData(19, true)]
    [InlineData(20, false)]
    public void A_press_may_wander_a_little(float pixels, bool clicks)
    {
        Add("button");
        // The finger goes out and comes back, so it is lifted where it began: 20 pixels lose the
        // click through the farthest point reached, not the last one. The Step gives each position
        // a frame of its own.
        foreach (var x in new[] { 0, pixels, 0 })
        {
            _stage.Touch(0, new(400 + x, 300));
            _stage.Step();
        }

        _stage.Lift(0);
        _stage.Step();
        Assert.Equal(clicks, _told.Contains("button click"));
    }

    [Fact]
    public void A_list_follows_at_once_and_takes_the_drag_from_the_button_in_its_row()
    {
        var list = Add("list", c => (c.Scrolls, c.DesignSize) = (true, new(300, 300)));
        Add("button", parent: list);
        _stage.Touch(0, new(400, 300));
        _stage.Step();
        _stage.Touch(0, new(400, 303));
        _stage.Step();
        // After 3 pixels the list has moved already, while the press still belongs to the button:
        // the two entries are its focus and begin.
        Assert.Equal((new Vector2(0, 3), 2), (list.Moved, _told.Count));

        // 25 pixels from the start are past the limit of 20, so the button's press ends without a
        // click before the list begins its own.
        _stage.Touch(0, new(400, 325));
        _stage.Step();
        Assert.Equal(["button focus", "button begin", "button end", "list begin", "button blur", "list focus"], _told);
        _told.Clear();
        _stage.Lift(0);
        _stage.Step();
        Assert.Equal(["list slide", "list end"], _told);
    }

    [Fact]
    public void A_drag_goes_to_the_responder_for_its_direction_and_stays_there()
    {
        var pager = Add("pager", c => (c.TakesHorizontal, c.DesignSize) = (true, new(500, 500)));
        var list = Add("list", c => (c.TakesVertical, c.Scrolls, c.DesignSize) = (true, true, new(300, 300)), pager);
        // The first step, 2 across and 10 down, settles the drag on the list, which takes the 10
        // and drops the 2. The next is 28 across and 1 down: the pager still gets nothing, and the
        // list stays at 10 instead of 11.
        foreach (var (x, y) in new[] { (0, 0), (2, 10), (30, 11) })
        {
            _stage.Touch(0, new(400 + x, 300 + y));
            _stage.Step();
        }

        Assert.Equal((new Vector2(0, 10), Vector2.Zero), (list.Moved, pager.Moved));
    }

    [Fact]
    public void What_takes_both_directions_follows_a_drag_round_every_corner()
    {
        var list = Add("list", c => (c.TakesVertical, c.Scrolls, c.DesignSize) = (true, true, new(500, 500)));
        var map = Add("map", c => (c.TakesHorizontal, c.TakesVertical, c.DesignSize) = (true, true, new(300, 300)), list);
        foreach (var (x, y) in new[] { (0, 0), (2, 10), (30, 11), (50, 31) })
        {
            _stage.Touch(0, new(400 + x, 300 + y));
            _stage.Step();
        }

        // Moved is the sum of the steps (2, 10), (28, 1) and (20, 20).
        Assert.Equal((new Vector2(50, 31), Vector2.Zero), (map.Moved, list.Moved));
    }

    [Fact]
    public void The_wheel_scrolls_what_is_under_the_pointer_and_presses_nothing()
    {
        var list = Add("list", c => (c.Scrolls, c.DesignSize) = (true, new(300, 300)));
        Add("button", parent: list);
        _stage.Point(400, 300);
        _stage.Step();
        _stage.Wheel(1);
        // Two turns without a Step between them add up, and the frames afterwards do not count
        // them again.
        _stage.Wheel(0.25f);
        _stage.Step(3);
        Assert.Equal(1.25f, list.Wheel);
        Assert.Empty(_told);
    }

    [Fact]
    public void Two_fingers_are_one_gesture_and_no_tap()
    {
        var map = Add("map");
        _stage.Touch(0, new(390, 300));
        _stage.Touch(1, new(410, 300));
        _stage.Step();
        // 10 pixels would still allow a click with one finger, so it is the second finger that
        // rules out the tap.
        _stage.Touch(1, new(420, 300));
        _stage.Step();
        _stage.Lift(0);
        _stage.Step(2);
        _stage.Lift(1);
        _stage.Step(2);
        Assert.Equal(1, map.TwoFingerMoves);
        Assert.Single(_told, "map begin");
        Assert.Single(_told, "map end");
        Assert.DoesNotContain("map click", _told);
    }

    [Fact]
    public void The_innermost_then_the_front_then_the_first_one_is_touched()
    {
        // A smaller z is nearer. At x 400 front covers behind and inner, and beats its equal,
        // twin, by being added first. At 440 front, which reaches to 425, is missed. The two at z
        // -5 are passed over for their alpha and for MouseControl being off.
        var behind = Add("behind", z: 5);
        Add("inner", c => c.DesignSize = new(20, 20), behind);
        Add("front", c => c.DesignSize = new(50, 50), z: 1);
        Add("twin", c => c.DesignSize = new(50, 50), z: 1);
        Add("faded", c => c.Alpha = 0.49f, z: -5);
        Add("untouchable", c => c.MouseControl = false, z: -5);
        Assert.Equal(["front", "behind"], new[] { 400, 440 }.Select(x => Touched(x, 300)));

        behind.SceneObject.LocalPosition = new(0, 0, -3);
        _stage.Step();
        Assert.Equal("inner", Touched(400, 300));
    }

    [Fact]
    public void Nothing_is_told_to_a_control_that_goes_away_in_its_gesture()
    {
        var button = Add("button");
        _stage.Touch(0, new(400, 300));
        _stage.Step(2);
        button.SceneObject.Destroy();
        // Cleared after Destroy, so that only what the rest of the gesture tells is judged.
        _told.Clear();
        _stage.Touch(0, new(420, 300));
        _stage.Step();
        _stage.Lift(0);
        _stage.Step();
        Assert.Empty(_told);
        Assert.Null(MouseManager.FocusControl);
    }

    [Fact]
    public void Switching_input_off_ends_the_gesture_at_once()
    {
        Add("button");
        _stage.Touch(0, new(400, 300));
        _stage.Step(2);
        MouseManager.Active = false;
        // Checked before any Step: setting Active has to send the end itself.
        Assert.Equal("button end", _told[^1]);
        _stage.Lift(0);
        _stage.Step();
        Assert.DoesNotContain("button click", _told);
    }

    [Fact]
    public void The_focus_stays_when_it_moves_to_something_inside()
    {
        var panel = Add("panel", c => c.DesignSize = new(300, 300));
        var field = Add("field", parent: panel);
        MouseManager.SetFocus(panel);
        MouseManager.SetFocus(field);
        MouseManager.SetFocus(null);
        // The panel gets no blur, neither when the focus goes to its child nor when the child
        // loses it.
        Assert.Equal(["panel focus", "field focus", "field blur"], _told);
    }

    [Fact]
    public void Escape_goes_back_once_or_ends_the_program_at_the_second_time()
    {
        var (backs, quits) = (0, 0);
        void Back() => backs++;
        // Counts how often quitting is asked for and answers false, since the count starts at 0
        // and is compared before it grows.
        ApplicationExtensions.AddCanQuitCheck(() => quits++ < 0);
        HardwareInputManager.BackPressed += Back;
        _stage.Hold(Key.Escape);
        _stage.Step(3);
        Assert.Equal((0, 0), (backs, quits));
        _stage.Release(Key.Escape);
        _stage.Step(3);
        Assert.Equal((1, 0), (backs, quits));

        HardwareInputManager.BackPressed -= Back;
        // With no handler left, Back leads towards quitting. This click and the Escape after it
        // have no Step between them and count as one first time; the press 90 frames later is the
        // second and asks the check.
        HardwareInputManager.ExternalClick(HardwareButton.Back);
        _stage.Press(Key.Escape);
        _stage.Step(90);
        Assert.Equal((1, 0), (backs, quits));
        _stage.Press(Key.Escape);
        Assert.Equal((1, 1), (backs, quits));
    }

    private string? Touched(float x, float y)
    {
        MouseManager.HitTest(new(x, y));
        return MouseManager.CurrentControl?.SceneObject.Name;
    }

    private Recorder Add(string name, Action<Recorder>? before = null, Control? parent = null, float z = 0)
    {
        var made = new SceneObject(name, parent?.SceneObject ?? _root) { LocalPosition = new(0, 0, z) }.Add<Recorder>(control =>
        {
            (control.DesignSize, control.MouseControl, control.Told) = (new(100, 100), true, _told);
            // Runs after the defaults, so a test can override size or MouseControl.
            before?.Invoke(control);
        });
        _stage.Step();
        return made;
    }
}
