/*
 * Opens three screens of the MainScreen sample one above the other by clicks, goes back by a tab
 * and then by Escape, and checks at each stop that the navigation stack, the tabs and the room
 * agree. Click ends in Settle, so a check meets no transition that is still running.
 */
using Xunit;

namespace Ostrel.Tests;

/// <summary>The scene "MainScreen".</summary>
public sealed class MainScreenSampleTests
{
    /// <summary>A new window size ends a transition before its tab has come.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Each_tab_leads_to_the_screen_below_the_one_that_it_shows(bool isResized)
    {
        using var stage = new Stage { IsBlind = true };
        Scenes.Load("MainScreen");
        Assert.True(stage.StepUntil(() => SceneObject.FindAny<SampleRoom>() is { IsFilled: true }));
        var (screen, room) = (SceneObject.FindAny<MainScreen>()!, SceneObject.FindAny<SampleRoom>()!);
        var (navigation, tabs) = (screen.Navigation, screen.NavigationView);
        Click(room.Buttons.First());
        var first = navigation.OpenedStack[^1];
        Click(((SamplePanel)navigation.TopPanel!).OpenBButton);
        Click(((SamplePanel)navigation.TopPanel!).OpenAButton);
        // A tab's key is the place in the stack that it leads to, so tab 1 leads back to the first
        // opened screen, which keeps only tab 0.
        Assert.Equal([0, 1, 2], tabs.Items.Select(tab => tab.Key));
        Assert.False(room.SceneObject.ActiveInHierarchy);

        Click(tabs.Items[1]);
        Assert.Same(first, navigation.OpenedStack[^1]);
        Assert.Equal([0], tabs.Items.Select(tab => tab.Key));

        stage.Press(Key.Escape);
        Settle();
        Assert.Single(navigation.OpenedStack);
        Assert.Empty(tabs.Items);
        Assert.True(room.SceneObject.ActiveInHierarchy);

        void Click(Control button)
        {
            // The middle is read after these frames, when a button that has just come is in its
            // place.
            stage.Step(2);
            stage.Click(button.ScreenMiddle.X, button.ScreenMiddle.Y);
            if (isResized)
            {
                stage.Step(5);
                // Changes between two widths, so that each click brings a size that is really new.
                stage.Resize(Screen.Width == 1280 ? 1200 : 1280, 800);
            }

            Settle();
        }

        void Settle()
        {
            stage.Step(2);
            Assert.True(stage.StepUntil(() => !navigation.IsTransitInProgress));

            // The tabs follow later, and slide.
            stage.Step(40);
        }
    }
}
