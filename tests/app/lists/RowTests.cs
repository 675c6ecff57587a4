using Ostrel.NoctovaPro;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

public sealed class RowTests
{
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Time_sky_and_card_have_their_own_place(bool isHandTrembling)
    {
        using var lists = new ListStage();
        lists.Sort("1");
        var row = lists.Row("Arcturus");
        var link = row.TextsControl!.DatePhraseText.SceneObject.Children.Select(child => child.Get<HrefButton>()).OfType<HrefButton>().Single();
        foreach (var (place, expected) in ((Control, string)[])[(link, "time"),
            (row.TargetButton!, "sky"), (row.SkyObjectIcon!, "card"), (row.TextsControl.NameText, "card")])
        {
            if (isHandTrembling)
                lists.Tremble(place);
            else
                lists.Click(place);
            Assert.StartsWith(expected + " ", lists.Asked, StringComparison.Ordinal);
        }
        Assert.False(row.FavoriteCell!.IsOpened);
    }

    [Fact]
    public void A_row_drawn_aside_takes_a_star()
    {
        using var lists = new ListStage();
        lists.Sort("1");
        var row = lists.Row("Arcturus");
        var (swipe, at) = (row.FavoriteCell!, ListStage.Middle(row.TextsControl!));
        var favorites = ServiceInitializer.Instance<IFavoritesProvider>()!;

        lists.Stage.Drag(at, at with { X = at.X - 30 }, 0.2);
        lists.Stage.Step(60);
        Assert.False(swipe.IsOpened);
        lists.Stage.Drag(at, at with { X = at.X - 70 }, 0.2);
        lists.Stage.Step(60);
        Assert.True(swipe.IsOpened);
        Assert.Equal(-72, swipe.Content!.BorderMin.X, 0.1);

        lists.Click(swipe.Button!);
        Assert.Single(favorites.SkyObjects);
        Assert.True(lists.Stage.StepUntil(() => !swipe.IsOpened, 3));
        Assert.True(swipe.Favorite);
        Assert.Equal(("", 0), (lists.Asked, lists.Pages.List.FirstVisibleItem.Section));

        // Whoever touches another row has done with this one.
        lists.Stage.Drag(at, at with { X = at.X - 70 }, 0.2);
        lists.Stage.Step(60);
        lists.Click(lists.Row("Jupiter").SkyObjectIcon!);
        Assert.True(lists.Stage.StepUntil(() => !swipe.IsOpened, 3));
    }

    [Fact]
    public void Without_a_store_a_row_stays_shut()
    {
        using var lists = new ListStage();
        lists.Sort("1");
        var row = lists.Row("Arcturus");
        row.FavoriteCell!.FavoriteClick = null;
        var at = ListStage.Middle(row.TextsControl!);
        lists.Stage.Drag(at, at with { X = at.X - 70 }, 0.2);
        lists.Stage.Step(5);
        Assert.False(row.FavoriteCell.IsOpened);
    }

    [Fact]
    public void The_wheel_over_a_row_moves_the_list()
    {
        using var lists = new ListStage();
        var at = ListStage.Middle(lists.Row("Jupiter").TargetButton!);
        lists.Stage.Click(at.X, at.Y);
        lists.Stage.Wheel(-2);
        lists.Stage.Step(90);
        Assert.NotEqual((0, 0), lists.Pages.List.FirstVisibleItem);
    }

    /// <summary>Typed without its blank, shown as the catalogue writes it, and once.</summary>
    [Theory]
    [InlineData("NGC224", "<color=#FFC46B>NGC 224</color>, ")]
    [InlineData("Andromeda", "")]
    public void The_name_that_was_found_is_marked(string typed, string marked)
    {
        using var lists = new ListStage();
        var (objects, names) = (ServiceInitializer.Instance<IObjects>()!, ServiceInitializer.Instance<ISkyObjectsInfoProvider>()!);
        var galaxy = objects.SkyObjects<DeepSpaceObject>(SkyObjectType.DeepSpace).First(one => one.Catalogs?.M == 31);
        var row = lists.Row("Jupiter");
        row.Init(galaxy, ServiceInitializer.Instance<ISkyCore>()!.Navigator, lists.Now, lists.Now, objects, names,
            new SearchItem.SearchText(typed, 1, 16), null);
        lists.Stage.Step(2);
        var comment = row.TextsControl!.CommentText.Text;
        Assert.StartsWith(marked, comment, StringComparison.Ordinal);
        Assert.Equal(1, comment.Split("NGC 224").Length - 1);
        Assert.DoesNotContain("Andromeda", comment, StringComparison.Ordinal);
        Assert.DoesNotContain(row.TextsControl.CommentText.SceneObject.Children, child => child.Get<HrefButton>() != null);
    }

    /// <summary>Openings, tabs and sizes leave nothing behind.</summary>
    [Fact]
    public void A_list_gives_back_what_it_took()
    {
        using var lists = new ListStage();
        var objects = ListsDemo.Objects(ServiceInitializer.Instance<IObjects>()!);
        var after = new List<(int Objects, int Textures)>();
        for (var i = 0; i < 60; i++)
        {
            lists.Pages.List.SetState(null, lists.Now, objects, null);
            lists.Stage.Resize(1000 + (i % 2 * 280), 800);
            lists.Sort((i % 4).ToString(System.Globalization.CultureInfo.InvariantCulture));
            lists.Stage.Step(12);
            if (i % 4 == 3)
            {
                var all = new List<Component>();
                lists.Pages.SceneObject.All(all);
                after.Add((all.Count, Texture.Living));
            }
        }
        Assert.Single(after.Skip(1).Distinct());
    }
}
