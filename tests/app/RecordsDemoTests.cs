using Xunit;

namespace Ostrel.Tests;

public class RecordsDemoTests
{
    [Fact]
    public void The_catalogues_show_what_they_hold()
    {
        Assert.SkipUnless(Folders.Locate("catalogs/locations.sqlite") != null, "There are no catalogues yet.");
        using var stage = new Stage();
        var load = Scenes.Load("Data");
        Assert.True(stage.StepUntil(() => load.IsDone));
        stage.Step(3);
        var texts = new List<SpriteText>();
        SceneObject.FindAll(texts);
        var all = string.Join('\n', texts.Select(text => text.Text));
        Assert.All(["118,315 stars", "89 records of 88 constellations", "1,217 comets", "12,582 DeepSpaceObject", "500 LocationTranslationsSortIds", "ロンドン"],
            part => Assert.Contains(part, all));
    }
}
