/*
 * Runs the interface in a window of a given size, under a remote config written for the case, and
 * looks for the survey once the main menu opens. The steps build on one another: config and launch
 * count come before the menu, since the menu's opening is what brings the survey. A second opening
 * must then find none.
 */
using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.Settings;
using Ostrel.Service;
using Xunit;

namespace Ostrel.Tests;

/// <summary>The server may have a question asked beside a panel.</summary>
public class SurveyTests
{
    [Theory]
    [InlineData(1280, 800, "menu", true, true)]
    [InlineData(1280, 800, "menu", false, true)]
    [InlineData(1280, 800, "search", false, false)]
    [InlineData(500, 900, "menu", false, false)]
    public void It_is_asked_once_where_there_is_room(int width, int height, string panels, bool answers, bool isAsked)
    {
        using var screens = new Screens(width, height);
        // The file has to be there before LoadConfig below. With three dollar signs only three
        // braces in a row insert a value, so the braces of the JSON stay plain.
        File.WriteAllText(Path.Combine(Paths.PersistentDataPath, "remote_config.json"),
            $$$"""{"survey_panels": {"variants": [{"variant_value": ["{{{panels}}}"]}]}}""");
        RemoteConfig.Instance!.LoadConfig();

        // This version has been here before.
        _ = Versions.IsNewVersionLaunch;
        Versions.Init();
        PreferencesEx.SetInt("LaunchesAfterLastUpdate", 9);
        ServiceInitializer.RegisterInstance(new SceneObject("Reports").Add<AppAnalytics>());

        screens.Open(new MainMenuState(NavigationSource.Button, 0));
        var survey = SceneObject.FindAny<Survey>();
        Assert.Equal(isAsked, survey != null);
        if (answers)
        {
            Assert.InRange(survey!.ScreenMiddle.X, 300, 340);
            var yes = survey.AnswerContainer.SceneObject.Children[0].Get<Button>()!.ScreenMiddle;
            screens.Stage.Click(yes.X, yes.Y);
            screens.Stage.Step(2);
            Assert.True(survey.Conclusion.IsRunning);
        }

        screens.Navigation.BackToMainScreen();
        screens.Settle();
        // Having been shown is enough to clear the setting: the second case doesn't answer and
        // expects false as well.
        Assert.Equal(!isAsked, ServiceInitializer.Require<IUISettings>().ShowLandscapeSurvey.Value);
        screens.Open(new MainMenuState(NavigationSource.Button, 0));
        Assert.Null(SceneObject.FindAny<Survey>());
    }
}
