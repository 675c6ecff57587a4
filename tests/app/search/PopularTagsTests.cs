using Ostrel.NoctovaPro;
using Xunit;

namespace Ostrel.Tests;

public sealed class PopularTagsTests
{
    [Fact]
    public void A_word_without_room_begins_a_new_row()
    {
        using var stage = new Stage(400, 300, draw: false);
        var root = BaseInterface.Create<BaseInterface>();
        var words = new SceneObject("words", root.SceneObject).Add<SearchPopularTags>(it =>
            (it.DesignSize, it.LeftSpace, it.TopSpace, it.TagTemplate) = (new(200, 32), 8, 6, Resources.Load<Template>("Templates/Rows/Tag")));
        stage.Step(2);
        var clicked = "";
        words.SearchTagClick += word => clicked = word;
        foreach (var word in new[] { "Mars", "Moon", "Andromeda Galaxy" })
            words.CreateTag(word);

        var tags = new List<Button>();
        words.SceneObject.All(tags);
        Assert.Equal([0, 0, 38], tags.Select(static tag => tag.BorderMax.Y));
        Assert.Equal((0, tags[0].DesignSize.X + 8, 0, 70), (tags[0].BorderMin.X, tags[1].BorderMin.X, tags[2].BorderMin.X, words.DesignSize.Y));
        tags[2].OnButtonClick!(tags[2]);
        Assert.Equal("Andromeda Galaxy", clicked);
    }
}
