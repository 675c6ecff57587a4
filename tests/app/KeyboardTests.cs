/*
 * Tests how Escape, Tab, Return and the arrow keys work on screens that hold only what each test
 * puts there. Keys are pressed on the stage, and the result is read from the navigation stack,
 * from the control that has the keyboard, or from what the buttons' handlers have noted. New or
 * changed controls get a few steps before the next key, so that the keyboard finds them in their
 * present state.
 */
using System.Numerics;
using Xunit;

namespace Ostrel.Tests;

public class KeyboardTests
{
    /// <summary>Escape leads back step by step, and out at the end.</summary>
    [Fact]
    public void Escape_undoes_the_last_thing_first()
    {
        using var screens = new Screens();
        var navigation = screens.Navigation;
        var first = screens.Open(new Screens.PageState());
        screens.Open(new Screens.OtherPageState());
        navigation.MinimizeTopPanel();
        screens.Settle();
        // The first Escape only raises the minimized page, so the stack keeps its three entries.
        // The second closes that page, and the third the one below it.
        Escape();
        Assert.Equal((3, false), (navigation.OpenedStack.Count, navigation.TopPanel!.IsMinimized));
        Escape();
        Assert.Same(first, navigation.OpenedStack[^1]);
        Escape();
        Assert.Null(navigation.TopPanel);
        // With no panel left, Escape closes the fast settings that this click has opened.
        screens.Stage.Click(1084, 16);
        screens.Stage.Step(30);
        Assert.True(screens.Root.MainScreenControls.FastSettings.IsOpen);
        Escape();
        screens.Stage.Step(30);
        Assert.False(screens.Root.MainScreenControls.FastSettings.IsOpen);

        void Escape()
        {
            screens.Stage.Press(Key.Escape);
            screens.Settle();
        }
    }

    [Fact]
    public void Tab_goes_through_all_that_can_be_pressed_and_return_presses_it()
    {
        using var screens = new Screens();
        var pressed = new List<string>();
        // The buttons are made in another order than the expected one, so the order of creation
        // can't pass the test. The first and the second differ by 10 points in height and still
        // count as one line, read from left to right.
        foreach (var (name, x, y) in new[] { ("third", 100, 300), ("first", 100, 100), ("second", 300, 110), ("hidden", 100, 500) })
            TemplateParts.Create<ButtonDisabled>("Templates/Interface/QuietButton", screens.Root.SceneObject, button =>
            {
                (button.Anchor, button.BorderMin, button.BorderMax) = ([AnchorRule.MIN_SIDE, AnchorRule.MAX_SIDE], new(x, 0), new(0, y));
                button.OnButtonClick = _ => pressed.Add(name);
            });
        // The cover reaches from 480 to 580 points below the top and takes the mouse in front of
        // the button at 500, which Tab must therefore leave out.
        screens.Root.SceneObject.AddFilling<Control>("cover", cover =>
        {
            (cover.Anchor, cover.DesignSize, cover.BorderMin, cover.BorderMax) =
                ([AnchorRule.MIN_SIDE, AnchorRule.MAX_SIDE], new(400, 100), Vector2.Zero, new(0, 480));
            (cover.MouseControl, cover.SceneObject.LocalPosition) = (true, new(0, 0, -100));
        });
        screens.Stage.Step(2);
        for (var i = 0; i < 3; i++)
        {
            screens.Stage.Press(Key.Tab);
            screens.Stage.Press(Key.Return);
        }

        Assert.Equal(["first", "second", "third"], pressed);
    }

    /// <summary>As the way back to the present does.</summary>
    [Fact]
    public void From_a_button_that_its_press_has_disabled_one_goes_on()
    {
        using var screens = new Screens();
        // The middle entry is the leftmost button. From 100 the next one to the right is at 300,
        // which is index 2, although the one at 500 was made first.
        int[] places = [500, 100, 300];
        var buttons = places.Select(x => TemplateParts.Create<ButtonDisabled>("Templates/Interface/QuietButton", screens.Root.SceneObject, button =>
        {
            (button.Anchor, button.BorderMin, button.BorderMax) = ([AnchorRule.MIN_SIDE, AnchorRule.MAX_SIDE], new(x, 0), new(0, 100));
            button.OnButtonClick = _ => button.Enabled = false;
        })!).ToArray();
        foreach (var key in new[] { Key.Tab, Key.Right })
        {
            screens.Stage.Step(2);
            screens.Root.LeadKeyboardTo(buttons[1]);
            screens.Stage.Press(Key.Return);
            Assert.False(buttons[1].Enabled);
            screens.Stage.Press(key);
            Assert.Same(buttons[2], screens.Root.KeyboardControl);
            // Enabled again so that the second key starts from the same state as the first.
            buttons[1].Enabled = true;
        }
    }

    /// <summary>As the full star and the empty one.</summary>
    [Fact]
    public void Two_buttons_that_take_turns_are_one_for_the_keyboard()
    {
        using var screens = new Screens();
        Button[] pair = [.. Enumerable.Range(0, 2).Select(_ => TemplateParts.Create<ButtonDisabled>("Templates/Interface/QuietButton", screens.Root.SceneObject,
            button => (button.Anchor, button.BorderMin) = ([AnchorRule.MIN_SIDE, AnchorRule.CENTER], new(100, 0)))!)];
        (pair[0].OnButtonClick, pair[1].OnButtonClick) = (_ => Show(1), _ => Show(0));
        // One of the two is hidden from the beginning, as they stand in the same place.
        Show(0);
        screens.Stage.Step(2);
        screens.Root.LeadKeyboardTo(pair[0]);
        // The keyboard starts on button 0. Return runs its handler, which hides it and shows its
        // partner, so the keyboard must move to 1, back to 0, and to 1 again.
        foreach (var shown in new[] { 1, 0, 1 })
        {
            screens.Stage.Press(Key.Return);
            screens.Stage.Step(3);
            Assert.Same(pair[shown], screens.Root.KeyboardControl);
        }

        void Show(int shown)
        {
            pair[shown].SetActive(true);
            pair[1 - shown].SetActive(false);
        }
    }

    /// <summary>A panel that has shrunk to a strip stands beside the window, as large as before.</summary>
    [Fact]
    public void Nobody_presses_what_has_left_the_window()
    {
        using var screens = new Screens();
        screens.Open(new Screens.PageState());
        var pressed = 0;
        var panel = screens.Navigation.TopPanel!.RootControl;
        var button = TemplateParts.Create<ButtonDisabled>("Templates/Interface/QuietButton", panel.SceneObject, button =>
        {
            (button.Anchor, button.BorderMin, button.BorderMax) = ([AnchorRule.MIN_SIDE, AnchorRule.MAX_SIDE], new(100, 0), new(0, 100));
            // The press shrinks the panel that holds the button, so the keyboard's own control
            // leaves the window.
            button.OnButtonClick = _ =>
            {
                pressed++;
                screens.Navigation.MinimizeTopPanel();
            };
        })!;
        screens.Stage.Step(2);
        screens.Stage.Press(Key.Tab);
        screens.Stage.Press(Key.Return);
        screens.Settle();
        Assert.Equal((1, true), (pressed, screens.Navigation.TopPanel.IsMinimized));
        // The second Return must no longer reach the button, so the count stays at 1.
        screens.Stage.Press(Key.Return);
        Assert.Equal(1, pressed);
        var stops = new List<Control>();
        MouseManager.CollectFocusable(stops);
        // An empty list would let the next check pass without proving anything.
        Assert.NotEmpty(stops);
        Assert.DoesNotContain(button, stops);
    }
}
