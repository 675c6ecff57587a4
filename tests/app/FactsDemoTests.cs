using Xunit;

namespace Ostrel.Tests;

public class FactsDemoTests
{
    /// <summary>On the morning of the total eclipse of 2027.</summary>
    [Theory]
    [InlineData(1280, 1700)]
    [InlineData(500, 2800)]
    public void Facts_stand_beside_the_list_and_follow_the_language(int width, int height)
    {
        Assert.SkipUnless(Folders.Locate("fonts/main.ttf") != null, "There are no fonts yet.");
        using var stage = new Stage(width, height);
        WallClock.Utc = new(2027, 8, 2, 7, 0, 0, DateTimeKind.Utc);
        Localization.SetCustomLanguageAndRegion("en", null);
        Scenes.Load("Facts");
        stage.Step(5);
        Assert.Contains("New Moon", Texts());
        Save(stage, $"moon-{width}");

        Click("Total solar eclipse");
        stage.Step(3);
        Assert.Contains(Texts(), static text => text.Contains(">9:03</a> – ", StringComparison.Ordinal));
        Save(stage, $"eclipse-{width}");

        Click("English");
        Click("Night");
        stage.Step(3);
        Assert.Contains("Mond", Texts());
        Save(stage, $"night-{width}");
    }

    private static List<string> Texts()
    {
        var texts = new List<SpriteText>();
        SceneObject.FindAll(texts);
        return texts.ConvertAll(static text => text.Text);
    }

    private static void Click(string title)
    {
        var texts = new List<SpriteText>();
        SceneObject.FindAll(texts);
        for (var it = texts.Find(text => text.Text == title)!.SceneObject; ; it = it.Parent!)
        {
            if (it.Get<Button>() is not { } button)
                continue;
            button.OnButtonClick!(button);
            return;
        }
    }

    private static void Save(Stage stage, string name)
    {
        if (Environment.GetEnvironmentVariable("PICTURES") is { } folder)
            File.WriteAllBytes(Path.Combine(folder, $"facts-{name}.png"), stage.Picture().Encode(PictureFormat.Png));
    }
}
