/*
 * Loads the data scene and checks that its texts name the row counts of the tables, and skips
 * itself where the catalogues aren't there.
 */
using System.Globalization;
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
        Assert.All([Rows("stars") + " stars", "89 records of 88 constellations", Rows("comets") + " comets", Rows("deep-sky") + " DeepSpaceObject",
            "500 LocationTranslationsSortIds", "ロンドン"], part => Assert.Contains(part, all));

        // Lines that start with '#' don't count, and one more is taken off for the heading: 1,235
        // other lines give "1,234". A table must have no empty line, as the first character of
        // each is read.
        static string Rows(string table) => (File.ReadLines(Folders.Locate($"tables/{table}.tsv")!).Count(static line => line[0] != '#') - 1)
            .ToString("N0", CultureInfo.InvariantCulture);
    }
}
