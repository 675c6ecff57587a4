using System.Reflection;
using System.Text.RegularExpressions;
using Ostrel.NoctovaPro;
using Ostrel.Server;
using Ostrel.Service.NewsFeed;
using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;
using Xunit;

namespace Ostrel.Tests;

/// <summary>The search as one uses it, by keys and pointer.</summary>
public sealed class SearchPanelTests
{
    private static NxProSearchList List => SearchStage.List;
    private static SearchTabControl Search => SearchStage.Search;
    private static string? Opened => (SearchStage.Navigation.OpenedStack[^1] as ObjectInfoCardState)?.Object.Name;

    [Fact]
    public void Return_opens_the_first_row_and_who_comes_back_writes_over_the_old_word()
    {
        using var search = new SearchStage(800, 600, draw: true);
        search.Open();
        Assert.Equal((8, 10), (search.Provider.FeaturedSearchProvider.PopularTags.Length, search.Provider.FeaturedSearchProvider.FeaturedItems.Length));
        Assert.False(Search.CommentText!.Parent!.IsRunning);

        foreach (var letter in "mars")
            search.Stage.Type(letter.ToString());

        // Those that an input method composes belong to it, and so does its Return.
        search.Stage.Compose("k");
        search.Stage.Press(Key.Return);
        search.Stage.Compose("");
        search.Stage.Step(3);
        Assert.False(SearchStage.Navigation.IsTransitInProgress);
        search.Stage.Press(Key.Return);
        search.Stage.Step(3);
        search.Wait();
        Assert.Equal("Mars", Opened);

        SearchStage.Navigation.Back();
        search.Wait();
        Assert.Equal("mars", Search.EditText!.Text);
        search.Stage.Type("v");
        search.Stage.Type("enus");
        Assert.Equal("venus", Search.EditText.Text);

        // Or the row to which the keyboard has led.
        search.Stage.Step(20);
        var second = List.GetItem(0, 1) as EventCell;
        for (var i = 0; i < 30 && SceneObject.FindAny<BaseInterface>()!.KeyboardControl != second!.CellFrameButton; i++)
            search.Stage.Press(Key.Tab);
        search.Stage.Press(Key.Return);
        search.Wait();
        Assert.IsType<EventInfoCardState>(SearchStage.Navigation.OpenedStack[^1]);

        // Escape leads back to that row, and letters belong to the field all the same.
        search.Stage.Press(Key.Escape);
        search.Wait();
        Assert.Same(((EventCell)List.GetItem(0, 1)!).CellFrameButton, SceneObject.FindAny<BaseInterface>()!.KeyboardControl);
        search.Stage.Type("sun");
        Assert.Equal("sun", Search.EditText.Text);
    }

    /// <summary>The bar with its button is only on its way up by then.</summary>
    [Fact]
    public void A_click_on_Search_right_after_it_was_closed_opens_it_again()
    {
        using var search = new SearchStage(draw: true, isFilled: false);
        var button = SceneObject.FindAny<MainButtonsBar>()!.SearchButton.ScreenMiddle;
        search.Open();
        search.Stage.Press(Key.Escape);
        search.Stage.Step(18);
        search.Stage.Click(button.X, button.Y);
        search.Wait();
        search.Wait();
        Assert.IsType<SearchPanel>(SearchStage.Navigation.TopPanel);
    }

    /// <summary>Right after a start an article about Mars would be the first.</summary>
    [Fact]
    public void Return_waits_for_what_still_joins_the_search()
    {
        using var search = new SearchStage(800, 600, draw: true);
        search.Open();
        var cache = ServiceInitializer.Require<SearchItemCache>();
        foreach (var item in cache.Items.All.Take(60 * NxProSearchProvider.MAX_INDEX_COUNT))
            cache.AddItemForSearch!(item);
        foreach (var letter in "mars")
            search.Stage.Type(letter.ToString());
        search.Stage.Press(Key.Return);
        search.Stage.Step(20);
        Assert.Equal((false, false), (search.Provider.IsComplete, SearchStage.Navigation.IsTransitInProgress));
        Assert.True(search.Stage.StepUntil(() => SearchStage.Navigation.IsTransitInProgress, 5));
        search.Wait();
        Assert.Equal("Mars", Opened);
    }

    /// <summary>Whoever is quick opens the search before the program has tried out one of its own.</summary>
    [Fact]
    public void An_open_search_is_not_rehearsed()
    {
        using var search = new SearchStage(800, 600, draw: true);
        search.Open();
        foreach (var _ in SearchStage.Navigation.RehearsePanel(new SearchPanelState(NavigationSource.None)))
            search.Stage.Step();
        Assert.Same(SearchStage.Navigation.TopPanel, search.Provider.ObjectFrameClicked!.Target);
    }

    /// <summary>The Moon is down and rises first.</summary>
    [Fact]
    public void A_row_tells_the_moment_that_was_asked_for_and_Tonight_what_there_is_to_see()
    {
        using var search = new SearchStage(800, 600, draw: true);
        search.Open();
        foreach (var (typed, told) in (ReadOnlySpan<(string, string)>)
            [("moon", "Rise:"), ("when does the moon set", "Set:"), ("is the moon highest", "Highest:")])
        {
            Search.EditText!.Text = typed;
            search.Stage.Step(20);
            Assert.StartsWith(told, ((ObjectCell)List.GetItem(0, 0)!).TextsControl!.DatePhraseText.Text);
        }

        // On the day that is named, which isn't today.
        Search.EditText!.Text = "sunset december 25";
        search.Stage.Step(20);
        Assert.Contains("12/25, 15:55", ((ObjectCell)List.GetItem(0, 0)!).TextsControl!.DatePhraseText.Text);

        Search.EditText!.Text = "";
        search.Stage.Type("what's up tonight");
        search.Stage.Step(20);
        search.Stage.Press(Key.Return);
        search.Stage.Step(3);
        search.Wait();
        Assert.IsType<VisibleTonightViewState>(SearchStage.Navigation.OpenedStack[^1]);
    }

    /// <summary>On New Year's Day at noon: the marks are for the night as well, and a shower has its days.</summary>
    [Fact]
    public void A_row_answers_for_the_night_that_is_asked_for()
    {
        using var search = new SearchStage(800, 600, draw: true);
        search.Open();
        foreach (var (typed, name, told, isLit) in (ReadOnlySpan<(string, string, string, bool)>)
            [("mars tonight", "Mars", "21:06 – 7:32", true), ("comets tonight", "2P/Encke", "17:23 – 21:20", true),
                ("c/2024 t5 tonight", "C/2024 T5 (ATLAS)", "17:49 – 2:56", true),
                ("perseids", "Perseids", "Jul 17 – Aug 24", false), ("moon tonight", "Moon", "3:17 – 8:05", true),
                ("moon now", "Moon", "Rise: Tomorrow, 3:17", false)])
        {
            Search.EditText!.Text = typed;
            search.Stage.Step(20);
            var row = Enumerable.Range(0, 2).Select(i => List.GetItem(0, i)).OfType<ObjectCell>().First();
            Assert.Equal((name, told, isLit), (row.TextsControl!.NameText.Text, Regex.Replace(row.TextsControl.DatePhraseText.Text, "<[^>]*>", ""),
                row.TelescopeIcon!.ColorTag == "ObjectCellIconOnColor"));
        }
    }

    /// <summary>That of the sky, which went on while the panel was down, or the day that is asked for.</summary>
    [Fact]
    public void A_row_and_what_it_leads_to_have_one_moment()
    {
        using var search = new SearchStage(800, 600, draw: true);
        search.Open(new(NavigationSource.Button) { SearchText = "saturn" });
        SearchStage.Navigation.MinimizeTopPanel();
        search.Wait();
        ServiceInitializer.Require<ISkyCore>().TimeProvider.Jd += 30;
        SearchStage.Navigation.MaximizeTopPanel();
        search.Wait();
        foreach (var (typed, told, day) in ((string, string, int)[])
            [("saturn", "1/31", 31), ("saturn january 9", "1/9", 9), ("mars tomorrow night", "21:02", 2)])
        {
            if (Search.EditText!.Text != typed)
                Search.EditText.Text = typed;
            search.Stage.Step(20);
            var row = (ObjectCell)List.GetItem(0, 0)!;
            Assert.Contains(told, row.TextsControl!.DatePhraseText.Text);
            row.CellFrameButton!.OnButtonClick!(row.CellFrameButton);
            search.Wait();
            Assert.Equal(day, new AstroDate(((ObjectInfoCardState)SearchStage.Navigation.OpenedStack[^1]).CurrentJd, AstronomyTimeZoneInfo.Utc).Day);
            SearchStage.Navigation.Back();
            search.Wait();
        }
    }

    /// <summary>On this evening Mercury is seen for half an hour.</summary>
    [Fact]
    public void What_is_seen_between_two_hours_is_seen_tonight()
    {
        using var search = new SearchStage(before: static () => WallClock.Utc = new(2027, 6, 1, 12, 0, 0, DateTimeKind.Utc));
        Assert.Equal("Mercury", search.Find("planets tonight")[0]);
    }

    /// <summary>Also where a word for its kind was asked for, or another name.</summary>
    [Theory]
    [InlineData("shooting stars", 4)]
    [InlineData("evening star", 4)]
    [InlineData("meteor shower", 3)]
    public void A_row_is_as_high_as_its_lines_need(string typed, int lines)
    {
        using var search = new SearchStage(800, 600, draw: true);
        search.Open();
        Search.EditText!.Text = typed;
        search.Stage.Step(20);
        var row = (ObjectCell)List.GetItem(0, 0)!;
        Assert.Equal((lines, 32 + (16 * lines)), (row.TextsControl!.CommentText.Text.Length > 0 ? 4 : 3, (int)row.DesignSize.Y));
    }

    /// <summary>It is told for the user's own place.</summary>
    [Fact]
    public void An_eclipse_elsewhere_names_the_place_for_which_it_is_told()
    {
        using var search = new SearchStage(800, 600, draw: true);
        search.Open();
        foreach (var (typed, place) in ((string, string)[])
            [("eclipse in new york", DateBarParams.NameOf(search.Provider.LocationProvider.CurrentLocation)), ("next eclipse", "")])
        {
            Search.EditText!.Text = typed;
            search.Stage.Step(20);
            var row = (EventCell)List.GetItem(0, 0)!;
            Assert.Equal((place, place.Length > 0 ? RowTexts.TallRow : RowTexts.ShortRow), (row.TextsControl!.CommentText.Text, row.DesignSize.Y));
        }
    }

    /// <summary>The button that empties the field comes and goes with the keys.</summary>
    [Fact]
    public void Tab_leads_from_the_empty_field_to_the_words()
    {
        using var search = new SearchStage(800, 600, draw: true);
        search.Open();
        Search.TurnOnKeyboard();
        search.Stage.Step(20);
        search.Stage.Press(Key.Tab);
        search.Stage.Step(20);
        Assert.True(SceneObject.FindAny<BaseInterface>()!.KeyboardControl is { } word && word.ScreenMiddle.Y < Search.EditText!.ScreenMiddle.Y
            && word.ScreenMiddle.Y > ListStage.Middle(List).Y);
    }

    [Fact]
    public void Of_a_book_that_is_pasted_by_mistake_the_beginning_is_searched()
    {
        using var search = new SearchStage(800, 600, draw: true);
        search.Open();
        Search.TurnOnKeyboard();
        Input.Clipboard = string.Concat(Enumerable.Repeat("mars ", 10_000));
        search.Stage.Hold(Key.LeftControl);
        search.Stage.Press(Key.V);
        search.Stage.Release(Key.LeftControl);
        Assert.Equal(SearchTemplates.MostLetters, Search.EditText!.Text.Length);
    }

    /// <summary>The first ones come with the click itself, as on a busy machine, and then one in each frame, also in that in which the panel stands.</summary>
    [Fact]
    public void No_letter_is_lost_after_the_click_on_search()
    {
        using var search = new SearchStage(800, 600, draw: true);
        var button = SceneObject.FindAny<MainButtonsBar>()!.SearchButton.ScreenMiddle;
        Input.Source = new AtOnce(search.Stage, frame =>
        {
            frame.Move(button);
            frame.Type("x");
            frame.Press(0);
            frame.Release(0);
            frame.Type("m");
            frame.Type("a");
        });
        search.Stage.Step();
        var (typed, framesAfter) = ("ma", 0);
        for (var i = 0; framesAfter < 5; i++)
        {
            search.Stage.Type($"{i % 10}");
            typed += i % 10;
            framesAfter += SearchStage.Navigation.IsTransitInProgress || i < 5 ? 0 : 1;
        }

        Assert.Equal(typed, Search.EditText!.Text);
    }

    /// <summary>While the panel still comes in. Whoever writes on doesn't want the first row any more.</summary>
    [Theory]
    [InlineData("mars", "", "Mars")]
    [InlineData("mar", "s", null)]
    public void Return_is_not_lost_after_the_click_on_search(string typed, string after, string? opened)
    {
        using var search = new SearchStage(800, 600, draw: true);
        var button = SceneObject.FindAny<MainButtonsBar>()!.SearchButton.ScreenMiddle;
        search.Stage.Click(button.X, button.Y);
        search.Stage.Type(typed);
        search.Stage.Press(Key.Return);
        search.Stage.Type(after);
        Assert.True(SearchStage.Navigation.IsTransitInProgress);
        search.Wait();
        Assert.Equal("mars", Search.EditText!.Text);
        search.Stage.Step(20);
        search.Wait();
        Assert.Equal(opened, Opened);
    }

    [Fact]
    public void Who_comes_back_finds_text_order_and_place_again()
    {
        using var search = new SearchStage(800, 600, draw: true);
        search.Open();
        search.Stage.Type("orion");
        search.Stage.Step(20);
        Search.SortingTab!.SelectElement("2", false);
        Search.SortingTab.OnElementSelected!(Search.SortingTab, Search.SortingTab.Elements["2"]);
        search.Stage.Step(3);
        List.ScrollToItem(0, List.FirstVisibleItem.Index + 20, animated: false);
        search.Stage.Step(3);
        var before = (Search.EditText!.Text, List.FirstVisibleItem, search.Name(search.Provider.ResultsTab[0][List.FirstVisibleItem.Index]));

        var row = List.VisibleItems.OrderBy(item => item.Key).Select(item => item.Value).OfType<ObjectCell>().First();
        row.ItemSelected!(search.Provider.Objects.Moon!);
        search.Wait();
        Assert.IsType<ObjectInfoCardState>(SearchStage.Navigation.OpenedStack[^1]);
        SearchStage.Navigation.Back();
        search.Wait();
        Assert.Equal(before, (Search.EditText!.Text, List.FirstVisibleItem, search.Name(search.Provider.ResultsTab[0][List.FirstVisibleItem.Index])));
        Assert.Equal("2", Search.SortingTab!.Selected);

        // As when an article has come meanwhile.
        var news = ServiceInitializer.Require<INewsFeedProvider>();
        var told = (NewsFeedItemsUpdatedHandler)news.GetType().GetField(nameof(news.NewsFeedItemsUpdated), BindingFlags.Instance | BindingFlags.NonPublic)!
            .GetValue(news)!;
        told([news.NewsFeedItems![0].ID]);
        search.Stage.Step(5);
        Assert.Equal(before, (Search.EditText!.Text, List.FirstVisibleItem, search.Name(search.Provider.ResultsTab[0][List.FirstVisibleItem.Index])));

        List.VisibleItems.Values.OfType<ObjectCell>().First().ViewInSkyClicked!(search.Provider.Objects.Moon!);
        search.Wait();
        Assert.True(SearchStage.Navigation.TopPanel!.IsMinimized);
        SearchStage.Navigation.MaximizeTopPanel();
        search.Wait();
        Assert.Equal(before, (Search.EditText!.Text, List.FirstVisibleItem, search.Name(search.Provider.ResultsTab[0][List.FirstVisibleItem.Index])));

        Assert.Equal(["Moon"], search.Provider.RecentItemsProvider.RecentItems.Select(item => item!.DisplayName));
    }

    [Fact]
    public void An_open_search_lets_go_of_what_is_over()
    {
        using var search = new SearchStage(800, 600, draw: true);
        search.Open();
        search.Stage.Type("full moon");
        search.Stage.Step(20);
        Assert.Equal("Full Moon 2027-01-22", First());
        WallClock.Utc = new(2027, 1, 23, 8, 0, 0, DateTimeKind.Utc);
        search.Stage.Step(5);
        Assert.Equal("Full Moon 2027-02-20", First());

        string First() => search.Name(search.Provider.ResultsTab[0][0]);
    }

    /// <summary>Three weeks later many of the year's events are over, and the stars with that number are still there.</summary>
    [Fact]
    public void After_looking_further_what_is_over_goes_behind_what_comes()
    {
        using var search = new SearchStage(draw: true);
        search.Open(new SearchPanelState(NavigationSource.Button) { SearchText = "2027" });
        var tab = search.Provider.ResultsTab;
        var before = tab.ResultsItems.Count;
        var more = List.CreateItem(1, 0)!;
        ((FindMoreRow)more).Button!.OnButtonClick!(((FindMoreRow)more).Button!);
        Assert.True(search.Stage.StepUntil(() => tab.ResultsItems.Count > before && tab.ExternalSearchSource!.IsSearching == false, 3));
        search.Stage.Step(5);
        var fetched = tab.ResultsItems.Skip(before).ToList();
        WallClock.Utc += TimeSpan.FromDays(21);
        search.Stage.Step(10);
        var rows = Enumerable.Range(0, tab[0].NumItems).Select(i => tab[0][i]).ToList();
        var now = search.Provider.SkyParamsProvider.Now;
        var isOver = rows.OfType<EventSearchItem>().Select(item => EventsHere.Over(item.CalendarEvent, now, search.Provider.Navigator) < now.Jd).ToList();
        Assert.Equal(isOver.Order(), isOver);
        Assert.Contains(true, isOver);
        Assert.Equal(fetched, rows.TakeLast(fetched.Count));
    }

    /// <summary>Somebody reads the card of one of them, and comes back on another day.</summary>
    [Fact]
    public void Stars_from_the_whole_catalogue_stay_until_the_text_changes()
    {
        using var search = new SearchStage(draw: true);
        search.Open(new SearchPanelState(NavigationSource.Button) { SearchText = "7001" });
        var tab = search.Provider.ResultsTab;
        var before = tab.ResultsItems.Count;
        search.Provider.OnFindMoreItemClicked();
        Assert.True(search.Stage.StepUntil(() => tab.ResultsItems.Count > before && tab.ExternalSearchSource!.IsSearching == false, 3));
        var rows = tab.ResultsItems.ToList();
        List.VisibleItems.Values.OfType<ObjectCell>().First().ItemSelected!(search.Provider.Objects.Moon!);
        search.Wait();
        SearchStage.Navigation.Back();
        search.Wait();
        WallClock.Utc += TimeSpan.FromDays(1);
        search.Stage.Step(10);
        Assert.Equal(rows, tab.ResultsItems);
        tab.SearchText = "7002";
        Assert.Empty(tab.ResultsItems.Intersect(rows));
    }

    /// <summary>While more comes in, before and after looking further; and the order that was chosen still stands then.</summary>
    [Fact]
    public void A_word_without_a_meaning_is_answered()
    {
        using var search = new SearchStage(800, 600, draw: true);
        search.Open();

        // As after a start: these take a second to join the search.
        var cache = ServiceInitializer.Require<SearchItemCache>();
        foreach (var item in cache.Items.All.Take(60 * NxProSearchProvider.MAX_INDEX_COUNT))
            cache.AddItemForSearch!(item);
        search.Stage.Type("xqzwvk");
        search.Stage.Step(30);
        Assert.Equal((false, true), (search.Provider.IsComplete, ((FindMoreRow)List.GetItem(1, 0)!).Wheel!.IsRunning));
        Assert.True(search.Stage.StepUntil(() => search.Provider.IsComplete, 5));
        search.Stage.Step(5);
        Assert.False(((FindMoreRow)List.GetItem(1, 0)!).Wheel!.IsRunning);
        Assert.Equal(Localization.Localize("SEARCH_NOTHING_FOUND"), Title(List.CreateHeader(1)));

        var more = ListStage.Middle(((FindMoreRow)List.GetItem(1, 0)!).Button!);
        search.Stage.Click(more.X, more.Y);
        Assert.True(search.Stage.StepUntil(() => List.GetItem(1, 0) is { } row and not FindMoreRow, 3));
        Assert.Null(List.CreateHeader(1));
        Assert.Equal(Localization.Localize("SEARCH_NOTHING_FOUND"), Title(List.GetItem(1, 0)));
        Assert.True(Search.SortingTab!.GetSelected()!.On);

        static string? Title(Control? row) => row?.GetChildRecursively<SpriteText>("title")?.Text;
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

        var at = ListStage.Middle(Search.EditText!);
        search.Stage.Click(at.X, at.Y);
        search.Stage.Step(4);
        Assert.InRange(List.ScrollPosition, 1, List.GetSectionSpace(0) - 1);
        search.Stage.Step(20);
        Assert.Equal((keepsTitle, true, false, (1, 0)), (Look().Title, Look().Words, Look().Tabs, Look().First));
        Assert.True(List.MaxInset >= InterfaceScript.ListInset);

        search.Stage.Type("m");
        search.Stage.Step(20);
        Assert.Equal((true, false, true, (0, 0)), (Look().Title, Look().Words, Look().Tabs, Look().First));

        at = ListStage.Middle(Search.Cancel!);
        search.Stage.Click(at.X, at.Y);
        search.Stage.Step(30);
        Assert.Equal(rest, Look());

        static (bool Title, bool Words, bool Tabs, (int, int) First, float Top) Look() =>
            (Search.Title!.IsRunning, Search.TagList!.IsRunning, Search.SortingTab!.IsRunning, List.FirstVisibleItem, List.BorderMax.Y);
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

    /// <summary>Whoever reads "Nothing found" would give up.</summary>
    [Fact]
    public void A_server_that_does_not_answer_is_told_of()
    {
        using var server = new TestServer { Fault = Fault.Code };
        using var search = new SearchStage(draw: true,
            before: () => File.WriteAllText(Path.Combine(Paths.PersistentDataPath, "edition.json"), $$"""{"mainEndpoint": "{{server.Address}}"}"""));
        search.Open(new SearchPanelState(NavigationSource.Button) { SearchText = "xqzwvk" });
        var dialogs = SceneObject.FindAny<AlertManager>()!;
        var more = (FindMoreRow)List.CreateItem(1, 0)!;
        more.Button!.OnButtonClick!(more.Button);
        Assert.True(search.Stage.StepUntil(() => dialogs.IsAlertOpened, 5));
        Assert.Equal(Localization.Localize("SERVER_ACCESS_ALERT_TITLE", "alerts"), dialogs.Ok!.Title);
    }

    /// <summary>All that is done in one frame, before what comes as always.</summary>
    private sealed class AtOnce(IInputSource others, Action<InputFrame> fill) : IInputSource
    {
        private Action<InputFrame>? _fill = fill;

        public void Read(InputFrame frame)
        {
            _fill?.Invoke(frame);
            _fill = null;
            others.Read(frame);
        }
    }
}
