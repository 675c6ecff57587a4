/*
 * Tests NavigationManager: its stack of states, its panels, the transitions between them and the
 * strip of a minimized panel. Screens supplies the stage, the manager and the root. The manager's
 * calls only start a transition; Step and Settle carry it on, so tests that look into its middle
 * call the manager directly. A strip's place is BorderMax.Y, its distance from the upper edge,
 * which shrinks as it is pulled up. DragPanelControl.Decide is tested without a stage: a fast
 * throw counts only towards the side where the strip already is, so 5 below its place, -900 closes
 * it and 900 lets it return.
 */
using System.Numerics;
using Ostrel.NoctovaPro;
using Xunit;

namespace Ostrel.Tests;

public class NavigationTests
{
    [Fact]
    public void Back_over_several_levels_keeps_one_panel_and_uses_it_again()
    {
        using var screens = new Screens();
        // The elements of a tuple are evaluated from left to right, so this opens a page, another
        // page and a page again, in that order. Only the first state is needed later, as the goal
        // of the way back.
        var (first, _, _) = (screens.Open(new Screens.PageState()), screens.Open(new Screens.OtherPageState()), screens.Open(new Screens.PageState()));
        var top = screens.Navigation.TopPanel;
        screens.Navigation.Back(first);
        screens.Settle();
        // Going back to the first state drops both states above it in one go, not just the
        // topmost.
        Assert.Equal([screens.Navigation.MainScreenState, first], screens.Navigation.OpenedStack);
        Assert.Same(first, ((Screens.Page)screens.Navigation.TopPanel!).State);
        screens.Open(new Screens.PageState());
        // The panel that showed the third state must serve this new one too; a fresh copy would
        // fail here.
        Assert.Same(top, screens.Navigation.TopPanel);
    }

    [Fact]
    public void A_hidden_panel_goes_after_a_while_unless_a_way_leads_back_to_it()
    {
        using var screens = new Screens();
        screens.Open(new Screens.PageState());
        var first = screens.Navigation.TopPanel!;
        screens.Open(new Screens.OtherPageState());
        var second = screens.Navigation.TopPanel!;
        WaitAMinute();
        // The first panel is hidden under the second, but its state is still in the stack, so a
        // minute must not remove it.
        Assert.True(first.RootControl.IsAlive());

        screens.Navigation.BackToMainScreen();
        screens.Settle();
        WaitAMinute();
        // With the stack down to the main screen no way leads to either panel, and both have to be
        // gone.
        Assert.False(first.RootControl.IsAlive() || second.RootControl.IsAlive());

        void WaitAMinute()
        {
            // The clock is put forward by hand; the steps give the app frames in which to notice
            // it.
            Clock.Real += 60;
            screens.Stage.Step(3);
        }
    }

    [Fact]
    public void Opened_over_a_minimized_panel_a_screen_takes_its_place()
    {
        using var screens = new Screens();
        var navigation = screens.Navigation;
        screens.Open(new Screens.PageState());
        navigation.MinimizeTopPanel();
        screens.Settle();
        var events = new List<string>();
        // The listeners are added only after the first panel has been opened and minimized, so the
        // list holds nothing of that.
        navigation.BackStarted += (_, _, _, _, _) => events.Add("back started");
        navigation.BackFinished += (_, _, _, _, _) => events.Add("back finished");
        navigation.OpenStarted += (_, _, _, _, _) => events.Add("open started");
        navigation.OpenFinished += (_, _, _, _, _) => events.Add("open finished");
        var next = new Screens.OtherPageState();
        navigation.Open(next, completion: () => events.Add("done"));
        Assert.True(screens.Stage.StepUntil(() => events.Contains("done"), 5));
        // The minimized panel is closed completely before the new one begins to open, and the
        // completion comes after the last event. A caller may rely on that order.
        Assert.Equal(["back started", "back finished", "open started", "open finished", "done"], events);
        Assert.Equal([navigation.MainScreenState, next], navigation.OpenedStack);
    }

    /// <summary>The viewer of photos does so when a link leads away from its editor. Two transitions at once would leave one's pictures for good.</summary>
    [Fact]
    public void A_screen_waits_for_what_the_one_before_it_still_puts_in_order()
    {
        using var screens = new Screens(draw: true);
        var navigation = screens.Navigation;
        // This starts one more animation at the very moment the way back ends, just when the
        // waiting screen would like to open.
        navigation.BackFinished += (sender, _, _, _, _) => sender.ShowHideNavigationControl(true, 0.2f);
        var inUse = new List<int>();
        for (var i = 0; i < 3; i++)
        {
            screens.Open(new Screens.PageState());
            var isOpen = false;
            navigation.Open(new Screens.OtherPageState(), backToMainScreenThenOpen: true, () => isOpen = true);
            Assert.True(screens.Stage.StepUntil(() => isOpen, 5));
            // The main screen and the new page make 2; the page opened before has left the stack.
            Assert.Equal((2, false), (navigation.OpenedStack.Count, navigation.IsTransitInProgress));
            navigation.BackToMainScreen();
            screens.Settle();
            // The first wait ends the way back, whose listener starts the bar's animation; the
            // second gives that time to finish.
            screens.Settle();
            inUse.Add(RenderTarget.InUse);
        }

        // The first round sets the measure, whatever it keeps in use. One picture left behind in
        // each round would make the third count higher by 2.
        Assert.Equal(inUse[0], inUse[^1]);
    }

    /// <summary>What goes wrong in one screen costs one line and no other screen.</summary>
    [Theory]
    [InlineData("no template")]
    [InlineData("throws in SetState")]
    [InlineData("never answers")]
    [InlineData("a listener throws")]
    [InlineData("a step of the transition throws")]
    [InlineData("the pictures can't be taken")]
    public void After_a_failure_everything_opens_and_closes(string failure)
    {
        using var screens = new Screens();
        using var log = new LogLines();
        var navigation = screens.Navigation;
        IPanelState state = failure switch
        {
            "no template" => new Screens.LostPageState(),
            "throws in SetState" => new Screens.PageState { Failure = () => throw new InvalidOperationException("broken") },
            "never answers" => new Screens.PageState { NeverAnswers = true },
            _ => new Screens.PageState(),
        };
        // The usual factory is kept so that it can be called inside the replacement and put back
        // after the failure.
        var make = navigation.CreateOpenScenario;
        if (failure == "a listener throws")
            navigation.OpenStarted += Throw;
        else if (failure == "a step of the transition throws")
            navigation.CreateOpenScenario = (_, _, _, _) => new BrokenScenario();
        else if (failure == "the pictures can't be taken")
            navigation.CreateOpenScenario = (oldPanel, oldState, panel, newState) =>
            {
                // The scenario is the real one except for its capture, so the failure comes from
                // taking the pictures and from nothing else.
                var scenario = make!(oldPanel, oldState, panel, newState);
                scenario.CustomToCapture = _ => throw new InvalidOperationException("no picture");
                return scenario;
            };
        screens.Open(state);
        // Removing a listener that was never added does nothing, so this needs no condition. Throw
        // is static, and two delegates to it are equal.
        navigation.OpenStarted -= Throw;
        navigation.CreateOpenScenario = make;

        Assert.Single(log.Errors);
        // Without a template there is no panel to show and the stack stays at the main screen.
        // After the other failures the state still counts as opened, which makes 2.
        Assert.Equal(failure == "no template" ? 1 : 2, navigation.OpenedStack.Count);
        // From here on nothing is broken any more: opening, minimizing and closing have to work as
        // if the failure had not happened.
        var next = screens.Open(new Screens.OtherPageState());
        Assert.Same(next, navigation.OpenedStack[^1]);
        navigation.MinimizeTopPanel();
        screens.Settle();
        Assert.True(navigation.TopPanel!.IsMinimized);
        navigation.BackToMainScreen();
        screens.Settle();
        Assert.Single(navigation.OpenedStack);
        // A strip left among the placeholder pictures would stay on the main screen with no panel
        // behind it.
        Assert.Null(MinimizeScenario.GetMinimizedPanelSpriteIndex(screens.Root.AnimationController.PlaceholderSprites));
        // Still the one line from the failure itself: the steps after it must not have logged
        // another.
        Assert.Single(log.Errors);

        static void Throw(NavigationManager sender, INavigationPanel? a, IPanelState b, INavigationPanel? c, IPanelState d) =>
            throw new InvalidOperationException("deaf");
    }

    /// <summary>What comes in is a picture. Once that stands, a click is meant for what it shows; before, it may be the second half of a double one.</summary>
    [Theory]
    [InlineData("sky", 0.02, 0)]
    [InlineData("sky", 0.3, 0)]
    [InlineData("sky", 0.8, 1)]
    [InlineData("screen", 0.02, 0)]
    [InlineData("screen", 0.25, 0)]
    [InlineData("screen", 0.55, 1)]
    [InlineData("strip", 0.3, 0)]
    [InlineData("strip", 0.65, 1)]
    public void A_click_on_a_screen_that_has_arrived_counts(string from, double seconds, int expected)
    {
        using var screens = new Screens();
        var (navigation, clicks) = (screens.Navigation, 0);
        navigation.SetPanelTemplate<Screens.OtherPage>(new Template("OtherPage", root =>
        {
            root.Add<Screens.OtherPage>();
            // The button fills the page and counts its clicks, so a click in the middle of the
            // window reaches it once the page takes input.
            root.AddFilling<Button>("button", button => (button.MouseControl, button.OnButtonClick) = (true, _ => clicks++));
        }));
        if (from == "screen")
            screens.Open(new Screens.PageState());
        if (from == "strip")
        {
            screens.Open(new Screens.OtherPageState());
            navigation.MinimizeTopPanel();
            screens.Settle();
            // There is no wait after this call, nor after the Open below, because the seconds of
            // the case count from the start of the transition.
            navigation.MaximizeTopPanel();
        }
        else
        {
            navigation.Open(new Screens.OtherPageState());
        }

        // Seconds become frames at 60 a second and the cast cuts off the rest: 0.02 gives 1 frame,
        // 0.8 gives 48.
        screens.Stage.Step((int)(seconds * 60));
        screens.Stage.Click(640, 400);
        Assert.True(navigation.IsTransitInProgress);
        // Even a click that will count isn't delivered during the transition. It is kept, and the
        // count after the wait shows whether it was passed on or dropped.
        Assert.Equal(0, clicks);
        screens.Settle();
        Assert.Equal(expected, clicks);

        screens.Stage.Click(640, 400);
        // A click after the transition works at once, whether or not the early one counted.
        Assert.Equal(expected + 1, clicks);
    }

    [Fact]
    public void A_new_window_size_ends_each_transition_where_it_should()
    {
        using var screens = new Screens();
        var navigation = screens.Navigation;
        // The order matters, as each action needs what the one before it left: two pages opened,
        // one closed, the other minimized, maximized and closed.
        foreach (var start in new Action[]
        {
            () => navigation.Open(new Screens.PageState()), () => navigation.Open(new Screens.OtherPageState()),
            () => navigation.Back(), () => navigation.MinimizeTopPanel(),
            () => navigation.MaximizeTopPanel(), () => navigation.BackToMainScreen(),
        })
        {
            screens.Stage.Resize(1280, 800);
            screens.Stage.Step(10);
            start();
            screens.Stage.Step(20);
            // Makes sure that the new size really meets a running transition; otherwise the checks
            // below would prove nothing.
            Assert.True(navigation.IsTransitInProgress);
            screens.Stage.Resize(400, 300);
            screens.Stage.Step(3);
            // The new size doesn't restart or stretch the transition: within 3 frames it is over.
            Assert.False(navigation.IsTransitInProgress);
            screens.Stage.Resize(1280, 800);
            screens.Stage.Step(10);
            if (navigation.TopPanel is not { } panel)
                continue;
            var strip = MinimizeScenario.GetMinimizedPanelSpriteIndex(screens.Root.AnimationController.PlaceholderSprites);
            // There is a strip exactly when the panel is minimized. A missing one would leave no
            // way back, a spare one would lie over an open panel.
            Assert.Equal(panel.IsMinimized, strip != null);
            if (strip is { } index)
                Assert.Equal(700, screens.Root.AnimationController.PlaceholderSprites[index].BorderMax.Y);
            else
                Assert.Equal((Vector2.Zero, new Vector2(1280, 800)), (panel.RootControl.PixelPosition, panel.RootControl.PixelSize));
        }

        // The last action leads to the main screen, whose own controls must be back in their
        // places after all the interrupted transitions.
        Assert.Equal((8, 48), (screens.Root.MainScreenControls.TimeMachine.BorderMax.Y, screens.Root.MainScreenControls.MainButtonsBar.BorderMin.Y));
    }

    /// <summary>Between the request and its first picture the window gets a second half.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void A_window_that_grows_while_a_screen_opens_costs_nothing(int frames)
    {
        using var screens = new Screens(500, 900);
        using var log = new LogLines();
        var navigation = screens.Navigation;
        foreach (var start in new Action[]
        {
            () => navigation.Open(new Screens.PageState()), () => navigation.Open(new Screens.OtherPageState()),
            () => navigation.Back(), () => navigation.MinimizeTopPanel(), () => navigation.MaximizeTopPanel(), () => navigation.BackToMainScreen(),
        })
        {
            screens.Stage.Resize(500, 900);
            screens.Stage.Step(10);
            start();
            // After 1 or 2 frames the request is made but the transition has hardly begun, so the
            // change from a tall to a wide window falls into its preparation.
            screens.Stage.Step(frames);
            screens.Stage.Resize(1280, 900);
            screens.Settle();
        }

        Assert.Empty(log.Errors);
    }

    /// <summary>A minimized panel is the only way back to it.</summary>
    [Fact]
    public void The_strip_of_a_minimized_panel_stands_at_the_lower_edge_of_any_window()
    {
        using var screens = new Screens();
        screens.Open(new Screens.PageState());
        screens.Navigation.MinimizeTopPanel();
        screens.Settle();
        // Looked up once and used for all sizes below: the strip has to remain the same picture
        // while the window changes.
        var strip = screens.Root.AnimationController.PlaceholderSprites[MinimizeScenario.GetMinimizedPanelSpriteIndex(
            screens.Root.AnimationController.PlaceholderSprites)!.Value];

        // Maximized and back, then by its edge: the window tells each size at once, and one when it has settled.
        foreach (var (width, height, frames) in ((int, int, int)[])[(1920, 1080, 30), (1280, 800, 30),
            .. Enumerable.Range(0, 60).Select(i => (1280, 800 + (Math.Abs(30 - i) * 20), 1 + (i % 9)))])
        {
            // The 60 sizes at the end go from a height of 1400 down to 800 and up again to 1380,
            // with 1 to 9 frames for each.
            screens.Stage.Resize(width, height);
            for (var i = 0; i < frames; i++)
            {
                screens.Stage.Step();
                // Checked after each single frame, so a strip that lags behind the window by one
                // frame already fails.
                Assert.Equal(strip.Parent!.Size(inPoints: true).Y - 100, strip.BorderMax.Y);
            }
        }

        screens.Stage.Step(30);
        // The point lies 60 above the lower edge, within the 100 of the strip, and in the middle
        // of the right half.
        screens.Stage.Click(Screen.Width * 0.75f, 60);
        screens.Settle();
        Assert.False(screens.Navigation.TopPanel!.IsMinimized);
    }

    /// <summary>In a wide window it parts the panel from the free half. Of a strip it would mark the side, but not that of the bar above it.</summary>
    [Fact]
    public void A_strip_has_no_line_at_its_side()
    {
        using var screens = new Screens(draw: true);
        screens.Navigation.SetPanelTemplate<Screens.Page>(new Template("Page", static root =>
        {
            root.AddPanelColumn();
            root.Add<Screens.Page>(static page => page.Anchor = [AnchorRule.BOTH_SIDE, AnchorRule.BOTH_SIDE]);
        }));
        screens.Open(new Screens.PageState());
        // Shows first that the line really is at the sampled pixel while the panel is open.
        // Without this, equal colours below would say nothing.
        Assert.NotEqual(At(5), At(0));
        screens.Navigation.MinimizeTopPanel();
        screens.Settle();
        Assert.Equal(At(5), At(0));

        Color At(int pixels)
        {
            using var picture = screens.Stage.Picture();
            // The half aims at the centre of a pixel. At(0) is the first pixel right of the middle
            // of 1280, and At(5) lies five further in, clear of the line.
            return picture.Sample(new((640.5f + pixels) / 1280, 50.5f / 800));
        }
    }

    /// <summary>It goes back to its place, or opens when it was pulled far.</summary>
    [Theory]
    [InlineData(40, false)]
    [InlineData(200, true)]
    public void Two_fingers_that_leave_at_once_let_a_strip_go(int way, bool opens)
    {
        using var screens = new Screens();
        screens.Open(new Screens.PageState());
        screens.Navigation.MinimizeTopPanel();
        screens.Settle();
        var strip = screens.Root.AnimationController.PlaceholderSprites[MinimizeScenario.GetMinimizedPanelSpriteIndex(
            screens.Root.AnimationController.PlaceholderSprites)!.Value];
        var (place, finger) = (strip.BorderMax.Y, new Vector2(Screen.Width * 0.75f, 60));
        // The finger moves in ten equal parts with a frame for each, so the strip follows a pull
        // and not a jump.
        for (var i = 0; i <= 10; i++)
        {
            screens.Stage.Touch(1, finger + new Vector2(0, way * i / 10f));
            screens.Stage.Step();
        }
        // Pulled up by 40, a strip at 700 stands at 660: it follows the finger one to one, within
        // a point.
        Assert.Equal(place - way, strip.BorderMax.Y, 1f);
        screens.Stage.Touch(2, finger + new Vector2(50, way));
        screens.Stage.Step(3);
        // No step lies between the two lifts, so both fingers are gone in the same frame and
        // neither is left to take over the pull.
        screens.Stage.Lift(1);
        screens.Stage.Lift(2);
        screens.Stage.Step(40);
        screens.Settle();
        Assert.Equal(!opens, screens.Navigation.TopPanel!.IsMinimized);
        if (!opens)
            Assert.Equal(place, strip.BorderMax.Y);
    }

    /// <summary>Centres of the pictures half-way, and where a closing one stands. Points from the left and lower edge.</summary>
    [Theory]
    [InlineData(1280, 800, 1228, 52)]
    [InlineData(500, 900, 74, 0)]
    public void Half_way_open_a_panel_has_come_this_far(int width, int height, float first, float second)
    {
        using var screens = new Screens(width, height);
        screens.Navigation.Open(new Screens.PageState());
        // One frame to begin and 30 to run, which is half a second at 60 frames a second.
        screens.Stage.Step(1 + 30);
        var pictures = screens.Root.AnimationController.PlaceholderSprites;
        // In a wide window the pictures move sideways and two of them are compared. In a tall one
        // only the height of the first is, so the last number of that case isn't used.
        if (width > height)
            Assert.Equal((first, second), (MathF.Round(pictures[1].ScreenMiddle.X), MathF.Round(pictures[2].ScreenMiddle.X)));
        else
            Assert.Equal(first, MathF.Round(pictures[1].ScreenMiddle.Y));
    }

    /// <summary>A strip that is let go, in points below its place and pixels a second upwards.</summary>
    [Theory]
    [InlineData(50, 0, PanelRelease.Return)]
    [InlineData(70, 0, PanelRelease.Close)]
    [InlineData(-70, 0, PanelRelease.Open)]
    [InlineData(-50, -900, PanelRelease.Return)]
    [InlineData(5, -900, PanelRelease.Close)]
    [InlineData(5, 900, PanelRelease.Return)]
    [InlineData(-5, 900, PanelRelease.Open)]
    [InlineData(5, -600, PanelRelease.Return)]
    public void A_strip_goes_where_the_hand_sends_it(float below, float pace, PanelRelease expected) =>
        Assert.Equal(expected, DragPanelControl.Decide(700 + below, 700, pace));

    /// <summary>
    /// Stands in for a real transition in the test of failures. It runs without trouble up to the
    /// middle and throws only then, when the transition is already under way.
    /// </summary>
    private sealed class BrokenScenario : AnimationScenario
    {
        public override void UpdateZOrders(Control? from, Control? to) { }

        public override void Update(float progress)
        {
            if (progress > 0.5f)
                throw new InvalidOperationException("stuck");
        }
    }
}
