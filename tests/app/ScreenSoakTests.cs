/*
 * Drives the interface through many openings and closings on a simulated stage that Screens sets
 * up. One test repeats a fixed round and compares what is alive before and after it; the other
 * mixes clicks with steps back and then asks that navigation still answers. Each test builds its
 * own Screens, so no stage carries over between them.
 */
using Xunit;

namespace Ostrel.Tests;

/// <summary>What only many rounds, or a very hasty user, bring to light.</summary>
public class ScreenSoakTests
{
    [Fact]
    public void Round_after_round_leaves_nothing_behind()
    {
        using var screens = new Screens();
        var navigation = screens.Navigation;
        // The first round comes before the count, so that whatever is created once and then kept
        // isn't taken for a leak.
        Round();
        var before = Count();
        for (var i = 0; i < 10; i++)
            Round();
        Assert.Equal(before, Count());

        void Round()
        {
            screens.Open(new Screens.PageState());
            navigation.MinimizeTopPanel();
            screens.Settle();
            navigation.MaximizeTopPanel();
            screens.Settle();
            navigation.Back();
            screens.Settle();
        }

        (int, int) Count()
        {
            var all = new List<Component>();
            screens.Root.SceneObject.All(all);
            return (all.Count, RenderTarget.InUse);
        }
    }

    /// <summary>Twenty clicks a second all over the window, for a while.</summary>
    [Fact]
    public void Hasty_clicks_open_one_screen_at_a_time_and_leave_every_button_alive()
    {
        using var screens = new Screens();
        // With the fixed seed each run clicks the same points, so a failure can be repeated.
        var (navigation, stage, chance) = (screens.Navigation, screens.Stage, new Random(1));
        foreach (var (left, state) in new (float, Func<IPanelState>)[] { (8, () => new Screens.PageState()), (144, () => new Screens.OtherPageState()) })
            TemplateParts.Create<ButtonDisabled>("Templates/Interface/QuietButton", screens.Root.MainScreenControls.SceneObject, button =>
            {
                (button.Anchor, button.BorderMin) = ([AnchorRule.MIN_SIDE, AnchorRule.CENTER], new(left, 0));
                button.OnButtonClick = _ => navigation.Open(state());
            });
        var opened = 0;
        navigation.OpenFinished += (_, _, _, _, _) => opened++;
        for (var i = 0; i < 400; i++)
        {
            // Every tenth hits a button, or the way out of what that opened.
            if (i % 10 == 0 && navigation.TopPanel != null)
                navigation.Back();
            else if (i % 10 == 5)
                stage.Click(60 + (136 * (i % 2)), 400);
            else
                stage.Click(chance.Next(1280), chance.Next(800));
            stage.Step();
            // During a transit the leaving and the arriving panel may both be active; a third
            // would mean that two openings overlap.
            Assert.True(screens.Root.RootContent.SceneObject.Children.Count(panel => panel.Active) <= 2);
        }

        screens.Settle();
        // Without this the test could pass although the clicks had opened nothing.
        Assert.True(opened > 1);
        navigation.BackToMainScreen();
        screens.Settle();
        stage.Click(60, 400);
        screens.Settle();
        // One entry is left after BackToMainScreen and the click adds one, so 2 shows that the
        // button still opens a screen, and just once.
        Assert.Equal(2, navigation.OpenedStack.Count);
        Assert.Empty(stage.Failures);
    }
}
