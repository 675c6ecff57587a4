/*
 * Opens screens in a test window and checks that a list ends above the round button where it
 * shows, and reaches the bottom where it does not. The button counts as shown by its final alpha,
 * 1 or 0.
 */
using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.Settings;
using Ostrel.NoctovaPro.UI.Controls.LocationPanel;
using Xunit;

namespace Ostrel.Tests;

/// <summary>The round button covers nothing of a panel.</summary>
public sealed class ButtonStripTests
{
    [Theory]
    [InlineData(1280, 800)]
    [InlineData(500, 900)]
    public void Lists_end_above_the_round_button_where_there_is_one(int width, int height)
    {
        using var screens = new Screens(width, height);
        foreach (var place in new[] { FLBPlace.Right, FLBPlace.Left })
        {
            ServiceInitializer.Require<IUISettings>().FLBPlace.Value = place;
            screens.Open(new SettingsMenuState(NavigationSource.Button, 0));
            var button = screens.Root.MainScreenControls.FloatingButton;
            Assert.Equal((1, 36), (button.FinalAlpha, button.ScreenMiddle.Y));
            // The button's middle is at 36, so a strip of 72 has it in the centre, and the list
            // begins where the strip ends.
            Assert.Equal(72, LowerEdge<MenuList>());

            // Without it they use the whole column.
            screens.Open(new LocationTimezonePanelState(_ => { }, null, NavigationSource.Button));
            Assert.Equal(0, screens.Root.MainScreenControls.FloatingButton.FinalAlpha);
            Assert.Equal(0, LowerEdge<LocationTimezoneList>());
            // The other side then starts from the main screen too, with nothing left open.
            screens.Navigation.BackToMainScreen();
            screens.Settle();
        }
    }

    /// <summary>They fold while the screen stands already.</summary>
    [Fact]
    public void A_screen_that_was_opened_from_the_quick_settings_has_its_button()
    {
        using var screens = new Screens();
        screens.Stage.Click(1084, 16);
        screens.Stage.Step(30);
        // Had the click missed, the rest could pass without ever meeting the case.
        Assert.True(screens.Root.MainScreenControls.FastSettings.IsOpen);
        screens.Open(new SettingsMenuState(NavigationSource.Button, 0));
        screens.Stage.Step(30);
        Assert.Equal(1, screens.Root.MainScreenControls.FloatingButton.FinalAlpha);
    }

    /// <summary>
    /// Heights count from the bottom: a list with its middle at 436 and a height of 728 ends at 436
    /// - 364 = 72. Such a list must be open already.
    /// </summary>
    private static float LowerEdge<T>() where T : ListControl
    {
        var list = SceneObject.FindAny<T>()!;
        return list.ScreenMiddle.Y - (list.PixelSize.Y / 2);
    }
}
