/*
 * Boots the program from its first scene and watches the pictures until the loading control is
 * gone. It first checks that the name is shown on black, then looks at each step for a bare
 * background while it clicks where a button will appear. At the end it checks the scenes, the log
 * and some services.
 */
using Ostrel.NoctovaPro;
using Xunit;

namespace Ostrel.Tests;

public class StartTests
{
    [Fact]
    public void The_name_is_shown_and_then_the_sky_stands_under_the_interface()
    {
        Assert.SkipUnless(Folders.Locate("fonts/main.ttf") != null, "There are no fonts yet.");
        // Created before the stage and the scene, so that lines from the very start are caught
        // too.
        using var log = new LogLines();
        using var stage = new Stage();
        Scenes.Load("Boot");

        stage.Step(2, 0.1);
        using (var picture = stage.Picture())
        {
            var name = Brightest(picture, 0.45f, 0.55f);
            Assert.True(name > 0.9f, $"The brightest point in the middle has {name}");
            Assert.True(Brightest(picture, 0, 0.4f) < 0.01f, "The rest isn't black");
        }

        var isBare = false;
        Assert.True(stage.StepUntil(() =>
        {
            // Somebody who knows where "Search" will stand can't wait.
            if (!log.All.Any(line => line.Contains("All scenes stand")))
                stage.Click(943, 72);
            // The wait ends as soon as one bare picture is seen or the loading control is gone;
            // isBare keeps which of the two it was for the assertion below.
            return (isBare |= IsBare(stage)) || SceneObject.FindAny<LoadingControl>() == null;
        }, 3));
        stage.Step();
        Assert.False(isBare, "Between the name and the sky the bare background is seen");
        Assert.False(ServiceInitializer.Require<NavigationManager>().IsTransitInProgress, "A click went through the name");
        // Sorted by name, so the order in which the scenes were loaded doesn't matter.
        Assert.Equal(["Interface", "Sky"], Scenes.Loaded.Select(scene => scene.Name).Order());
        Assert.Empty(log.Errors);
        // Equal counts mean that no service line was logged twice: lines A, B, A would give 3
        // against 2.
        Assert.Equal(log.All.Count(line => line.StartsWith("Info: Service ")), log.All.Distinct().Count(line => line.StartsWith("Info: Service ")));
        Assert.NotNull(ServiceInitializer.Instance<Service.IUpdateManager>());
        Assert.Equal("noctovapro", AppIds.Instance.SelfScheme);
        Assert.NotNull(ServiceInitializer.Instance<Service.Core.IBaseServiceStates>());
    }

    /// <summary>What a window shows where no camera draws.</summary>
    private static bool IsBare(Stage stage)
    {
        using var picture = stage.Picture();
        // Both loops visit 0.1, 0.3, 0.5, 0.7 and 0.9, which makes 25 points. A single one that
        // differs from the background is enough to call the picture not bare.
        for (var x = 0.1f; x < 1; x += 0.2f)
            for (var y = 0.1f; y < 1; y += 0.2f)
                if (picture.Sample(new(x, y)) is var color && Math.Abs(color.R - 0.02f) + Math.Abs(color.G - 0.05f) + Math.Abs(color.B - 0.16f) > 0.01f)
                    return false;
        return true;
    }

    /// <summary>In a column across the picture's whole height, from one share of the width to another.</summary>
    private static float Brightest(Texture picture, float left, float right)
    {
        // Reads pixel by pixel, with rows from 0.45 to 0.55 of the height. Green alone serves as
        // brightness, so pure red or blue would count as black.
        var brightest = 0f;
        for (var x = left; x < right; x += 1f / picture.Width)
            for (var y = 0.45f; y < 0.55f; y += 1f / picture.Height)
                brightest = Math.Max(brightest, picture.Sample(new(x, y)).G);
        return brightest;
    }
}
