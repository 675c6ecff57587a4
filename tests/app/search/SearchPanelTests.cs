using Ostrel.NoctovaPro;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>The search as one uses it, by keys and pointer.</summary>
public sealed class SearchPanelTests
{
    private static NxProSearchList List => SearchStage.List;
    private static SearchTabControl Search => SearchStage.Search;

    [Fact]
    public void Two_returns_open_what_was_typed_beside_the_field()
    {
        using var search = new SearchStage(800, 600, draw: true);
        search.Open();
        Assert.Equal((8, 10), (search.Provider.FeaturedSearchProvider.PopularTags.Length, search.Provider.FeaturedSearchProvider.FeaturedItems.Length));
        Assert.False(Search._commentText!.parent!.IsRunning);

        foreach (var letter in "mars")
            search.Stage.Type(letter.ToString());
        search.Stage.Step(20);
        Assert.Equal("mars", Search._editText!.Text);
        search.Stage.Press(Key.Return);
        search.Stage.Step(3);
        search.Stage.Press(Key.Return);
        search.Wait();
        Assert.Equal(SkyObjectType.Planet, Assert.IsType<ObjectInfoCardState>(SearchStage.Navigation.OpenedStack[^1]).Object.type);
    }

    [Fact]
    public void Letters_typed_while_it_opens_are_not_lost()
    {
        using var search = new SearchStage(800, 600, draw: true);
        SearchStage.Navigation.Open(new SearchPanelState(NavigationSource.Button));
        foreach (var letter in "mars")
        {
            search.Stage.Type(letter.ToString());
            search.Stage.Step(4);
        }

        Assert.True(SearchStage.Navigation.IsTransitInProgress);
        search.Wait();
        search.Stage.Step(20);
        Assert.Equal("mars", Search._editText!.Text);
        search.Stage.Type("e");
        search.Stage.Step(3);
        Assert.Equal("marse", Search._editText.Text);
    }

    [Fact]
    public void Who_comes_back_finds_text_order_and_place_again()
    {
        using var search = new SearchStage(800, 600, draw: true);
        search.Open();
        search.Stage.Type("orion");
        search.Stage.Step(20);
        Search._sortingTab!.SelectElement("2", false);
        Search._sortingTab.OnElementSelected!(Search._sortingTab, Search._sortingTab.elements["2"]);
        search.Stage.Step(3);
        List.ScrollToItem(0, List.FirstVisibleItem.Index + 20, animated: false);
        search.Stage.Step(3);
        var before = (Search._editText!.Text, List.FirstVisibleItem, search.Name(search.Provider.ResultsTab[0][List.FirstVisibleItem.Index]));

        var row = List.VisibleItems.OrderBy(item => item.Key).Select(item => item.Value).OfType<ObjectCell>().First();
        row.ItemSelected!(search.Provider.Objects.Moon!);
        search.Wait();
        Assert.IsType<ObjectInfoCardState>(SearchStage.Navigation.OpenedStack[^1]);
        SearchStage.Navigation.Back();
        search.Wait();
        Assert.Equal(before, (Search._editText!.Text, List.FirstVisibleItem, search.Name(search.Provider.ResultsTab[0][List.FirstVisibleItem.Index])));
        Assert.Equal("2", Search._sortingTab!.Selected);

        List.VisibleItems.Values.OfType<ObjectCell>().First().ViewInSkyClicked!(search.Provider.Objects.Moon!);
        search.Wait();
        Assert.True(SearchStage.Navigation.TopPanel!.IsMinimized);
        SearchStage.Navigation.MaximizeTopPanel();
        search.Wait();
        Assert.Equal(before, (Search._editText!.Text, List.FirstVisibleItem, search.Name(search.Provider.ResultsTab[0][List.FirstVisibleItem.Index])));

        Assert.Equal(["Moon"], search.Provider.RecentItemsProvider.RecentItems.Select(item => item!.displayName));
    }

    /// <summary>Without the focus, with it, with a text, and back; in a tall window the title makes room.</summary>
    [Theory]
    [InlineData(800, 600, true)]
    [InlineData(500, 700, false)]
    public void The_layouts_glide_into_each_other(int width, int height, bool keepsTitle)
    {
        using var search = new SearchStage(width, height, draw: true);
        foreach (var id in (int[])[1, 2, 4, 5, 6, 7, 8, 31, 91])
            search.Provider.RecentItemsProvider.AddRecent(
                ServiceInitializer.Instance<SearchItemCache>()!.GetOrCreateItem(search.Provider.Objects.SkyObject(SkyObjectType.Planet, id)!));
        search.Open();
        var rest = Look();
        Assert.Equal((true, true, false, (0, 0)), (rest.Title, rest.Words, rest.Tabs, rest.First));

        var at = ListStage.Middle(Search._editText!);
        search.Stage.Click(at.X, at.Y);
        search.Stage.Step(4);
        Assert.InRange(List.scrollPosition, 1, List.GetSectionSpace(0) - 1);
        search.Stage.Step(20);
        Assert.Equal((keepsTitle, true, false, (1, 0)), (Look().Title, Look().Words, Look().Tabs, Look().First));
        Assert.True(List.maxInset >= InterfaceScript.ListInset);

        search.Stage.Type("m");
        search.Stage.Step(20);
        Assert.Equal((true, false, true, (0, 0)), (Look().Title, Look().Words, Look().Tabs, Look().First));

        at = ListStage.Middle(Search._cancel!);
        search.Stage.Click(at.X, at.Y);
        search.Stage.Step(30);
        Assert.Equal(rest, Look());

        static (bool Title, bool Words, bool Tabs, (int, int) First, float Top) Look() =>
            (Search._title!.IsRunning, Search._tagList!.IsRunning, Search._sortingTab!.IsRunning, List.FirstVisibleItem, List.BorderMax.Y);
    }

    [Fact]
    public void The_last_ten_things_are_there_after_a_restart()
    {
        using var search = new SearchStage();
        var (cache, objects) = (ServiceInitializer.Instance<SearchItemCache>()!, search.Provider.Objects);
        var recent = search.Provider.RecentItemsProvider;
        List<SkyObject> opened = [.. objects.SkyObjects(SkyObjectType.Star).Take(10),
            objects.SkyObject(SkyObjectType.Planet, 4)!, objects.SkyObject(SkyObjectType.Constellation, 4)!];
        foreach (var one in opened)
            recent.AddRecent(cache.GetOrCreateItem(one));
        var e = ServiceInitializer.Instance<Sky.Calendar.ICalendarDataProvider>()!.GetEvents()[7];
        recent.AddRecent(cache.GetOrCreateItem(e));
        recent.AddRecent(cache.GetOrCreateItem(opened[^2]));
        var expected = recent.RecentItems;
        Assert.Equal((10, opened[^2]), (expected.Count, ((ObjectSearchItem)expected[0]!).SkyObject));
        using var again = new RecentItemsProvider();
        Assert.Equal(expected, again.RecentItems);

        // Cut in half: what is whole lives on, in its order.
        var path = Path.Combine(Paths.TemporaryCachePath, "RecentItems_v2.json");
        var text = File.ReadAllText(path);
        File.WriteAllText(path, text[..(text.Length / 2)]);
        using var rest = new RecentItemsProvider();
        Assert.InRange(rest.RecentItems.Count, 3, 7);
        Assert.Equal(expected.Take(rest.RecentItems.Count), rest.RecentItems);
        Assert.True(File.Exists(path + ".damaged"));
    }
}
