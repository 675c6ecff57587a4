/*
 * Drives the "Facts" scene on a Stage and judges it by the texts found in it. Each test sets the
 * clock and the language before it loads the scene, lets some frames pass, then clicks on labels
 * and reads the texts again. Click and Texts search the whole scene at every call, so a step has
 * to lie between a click and the reading of its result.
 */
using System.Text.RegularExpressions;
using Xunit;

namespace Ostrel.Tests;

public partial class FactsDemoTests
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

        // Both labels are looked up before the next frame runs. The German "Mond" below shows that
        // the click on "English" moved on to another language.
        Click("English");
        Click("Night");
        stage.Step(3);
        Assert.Contains("Mond", Texts());
        Save(stage, $"night-{width}");
    }

    /// <summary>The Moon's figures are those of the library astronomy-engine, 2.1.19.</summary>
    [Fact]
    public void Another_day_and_place_change_the_facts()
    {
        using var stage = new Stage(1280, 1700, draw: false);
        WallClock.Utc = new(2025, 1, 11, 20, 20, 0, DateTimeKind.Utc);
        Localization.SetCustomLanguageAndRegion("en", null);
        Scenes.Load("Facts");
        stage.Step(5);
        Click("+");
        stage.Step(3);
        Assert.Contains("Jan 12, 2025 20:20", Texts());
        Assert.StartsWith("+49° 51'", After("Altitude"));
        // The label names the present place and a click leads to the next one. From Greenwich it
        // goes to Luxor, where the same instant reads 22:20 instead of 20:20.
        Click("Greenwich");
        stage.Step(3);
        Assert.Contains("Jan 12, 2025 22:20", Texts());
        Assert.StartsWith("+80° 28'", After("Altitude"));
        Click("Luxor");
        stage.Step(3);
        Assert.StartsWith("−30° 2", After("Altitude"));

        // The value is the text that follows its title in the order of the search. The pattern
        // matches whatever comes and only gives the list a name.
        static string After(string title) => Texts() is var all ? all[all.IndexOf(title) + 1] : "";
    }

    /// <summary>Nothing answers here, and nobody may notice.</summary>
    [Fact]
    public void Every_row_has_its_facts_without_a_server()
    {
        using var stage = new Stage(1280, 9000, draw: false);
        WallClock.Utc = new(2026, 12, 1, 20, 0, 0, DateTimeKind.Utc);
        Localization.SetCustomLanguageAndRegion("en", null);
        Scenes.Load("Facts");
        stage.Step(5);
        var names = Texts();
        names.RemoveAll(static text => text is "Facts" or "");
        // The facts begin at "Name", so what stands before it are the rows of the list.
        names.RemoveRange(names.IndexOf("Name"), names.Count - names.IndexOf("Name"));
        Assert.True(names.Count > 150, $"{names.Count} rows");
        // Click takes the first text that matches, so a repeated name would only open the same row
        // again.
        foreach (var name in names.Distinct())
        {
            Click(name);
            stage.Step(2);
            var facts = Texts().SkipWhile(static text => text != "Name").ToList();
            Assert.True(facts.Count > 12, name);
            Assert.DoesNotContain(facts, static text => Unfinished().IsMatch(text));
        }

        Assert.Empty(stage.Failures);
    }

    /// <summary>
    /// Finds unfilled placeholders, bare keys such as LOCATION_MODE and words about a failed
    /// connection. As case is ignored, "ab_c" counts as a key too.
    /// </summary>
    [GeneratedRegex("%{|[A-Z]{2,}_[A-Z]|server|network|offline|error|fail", RegexOptions.IgnoreCase)]
    private static partial Regex Unfinished();

    private static List<string> Texts()
    {
        var texts = new List<SpriteText>();
        SceneObject.FindAll(texts);
        return texts.ConvertAll(static text => text.Text);
    }

    /// <summary>
    /// Climbs from the text to the nearest parent with a Button and calls its handler directly. No
    /// pointer is involved, so it works without drawing and wherever the row lies. An unknown
    /// title, or one without a button above it, ends in an exception.
    /// </summary>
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
        // Pictures are written only when PICTURES names a folder, which has to exist already.
        if (Environment.GetEnvironmentVariable("PICTURES") is { } folder)
            File.WriteAllBytes(Path.Combine(folder, $"facts-{name}.png"), stage.Picture().Encode(PictureFormat.Png));
    }
}
