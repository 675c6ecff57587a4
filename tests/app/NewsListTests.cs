/*
 * Runs the news list against a local test server whose feed the tests alter while the list is
 * open. The constructor fills _changes with 30 articles, points the edition file at the server,
 * registers the providers and waits for the first load, so a test starts with a complete list. A
 * test then opens a panel through _screens, adds changes to _changes and calls Renew, which brings
 * them through the data provider into the list. Only then do the assertions on scroll place,
 * counts and texts mean anything.
 */
using System.Text.Json.Nodes;
using Ostrel.NoctovaPro;
using Ostrel.Server;
using Ostrel.Service.Core;
using Ostrel.Service.NewsFeed;
using Xunit;

namespace Ostrel.Tests;

/// <summary>The list of articles while a server changes them.</summary>
public sealed class NewsListTests : IDisposable
{
    /// <summary>
    /// The header tells HTTP clients to keep no copy of an answer, so a second request for the feed
    /// sees what was added in between.
    /// </summary>
    private readonly TestServer _server = new() { CacheControl = "no-store" };
    private readonly ChangesFeed _changes = new();
    private readonly Screens _screens = new(500, 900);
    private readonly NewsFeedDataProvider _data;
    private readonly NewsProvider _news;

    public NewsListTests()
    {
        // The page is built from _changes at each request, not once here, so articles added later
        // in a test come with the next update.
        _server.Data("GetNewsChangesFeed", variables => new() { ["newsChangesFeed"] = _changes.Page(variables) });
        // Over 200 letters, so that the title cannot fit into two lines by itself and the quiz
        // test really checks the limit.
        var title = "Do you know Orion? " + string.Join(' ', Enumerable.Repeat("Look south in winter.", 9));
        _server.Data("promoQuiz", _ => new()
        {
            ["promoQuiz"] = new JsonObject { ["id"] = "id/lang", ["content"] = new JsonObject { ["title"] = title, ["startButton"] = "Start" } },
        });
        // Both addresses lead to the test server. The file is in place before the providers below
        // are created.
        File.WriteAllText(Path.Combine(Paths.PersistentDataPath, "edition.json"),
            $$"""{"mainEndpoint": "{{_server.Address}}", "quizURL": "{{_server.Address}}"}""");
        for (var i = 0; i < 30; i++)
            _changes.Add(Article(i, $"Article {i}"));
        ServiceInitializer.RegisterInstance<IServiceStates>(new StatesProvider());
        // The assignment inside the argument puts one and the same instance into the field and the
        // registry, so that _data.Update() in Renew works on the provider that was registered.
        ServiceInitializer.RegisterInstance<INewsFeedDataProvider>(_data = new());
        ServiceInitializer.RegisterInstance<INewsFeedProvider>(_news = new());
        Finish();
    }

    public void Dispose()
    {
        _screens.Dispose();
        _server.Dispose();
    }

    /// <summary>The pointer's light and the keyboard's ring are as wide as the button.</summary>
    [Fact]
    public void Buttons_beside_a_title_are_as_wide_as_their_words()
    {
        _screens.Open(new NewsFeedState(NavigationSource.Menu, 0));
        var feed = (NewsFeedPanel)_screens.Navigation.TopPanel!;
        _changes.Add(Article(40, "New"));
        // The feed was read to its end before, so this one added article is what makes the button
        // for reading all of them appear.
        Renew(feed.NewsList);
        Check(feed.ReadAllButton);
        _screens.Open(new NewsInfoCardState(_news.NewsFeedItems![0], NavigationSource.Item, 0, viewAll: true, isExternalLaunch: false));
        Check(((NewsInfoCard)_screens.Navigation.TopPanel!).ViewAll);

        static void Check(Button button)
        {
            // The label has to be running, or its measured width would say nothing about what is
            // on the screen.
            var words = button.Normal!.Find("title")!.Get<SpriteText>()!;
            Assert.True(words.IsRunning);
            // The button may be up to 2 units wider than its words, but not narrower.
            Assert.InRange(button.DesignSize.X - words.GetTextWidth(words.Text), 0, 2);
        }
    }

    /// <summary>One article has changed, one above is gone, two are new.</summary>
    [Fact]
    public void What_changes_does_not_move_what_one_reads()
    {
        _screens.Open(new NewsFeedState(NavigationSource.Menu, 0));
        var panel = (NewsFeedPanel)_screens.Navigation.TopPanel!;
        var list = panel.NewsList;
        Assert.True(_screens.Stage.StepUntil(() => list.ItemCount(0) == _news.NewsFeedItems!.Count));
        list.ScrollToItem(0, 20, animated: false);
        _screens.Stage.Step(3);
        // The place is kept as the title of the top row and the share of it that is scrolled, not
        // as an index, because articles added above would shift the index.
        var (seen, place) = (Title(list), list.TopRow.Share);
        Assert.False(panel.ReadAllButton.SceneObject.Active);

        // The second size is the one the window began with, so the list goes to the wide shape and
        // back, and row 20 must stay on top both times.
        foreach (var (width, height) in new[] { (1280, 800), (500, 900) })
        {
            _screens.Stage.Resize(width, height);
            _screens.Stage.Step(3);
            // The width stands on both sides only so that a failure tells which window it was.
            Assert.Equal((width, 20), (width, list.TopRow.Index));
        }

        // It has the id of an article from the constructor, so it replaces that one, and its
        // longer title also makes the row higher.
        _changes.Add(Article(2, "A much longer title than before, which needs two lines in a window as narrow as this one is"));
        _changes.Add(new() { ["id"] = "news_2026_1" }, removed: true);
        _changes.Add(Article(40, "New"));
        _changes.Add(Article(41, "New too"));
        Renew(list);
        Assert.Equal((seen, place), (Title(list), list.TopRow.Share));
        // One article changed, one removed and two added give a count of 3: the changed one counts
        // like the new ones, the removed one does not.
        Assert.Equal((3, true), (_news.NewItemCount, panel.ReadAllButton.SceneObject.Active));

        var button = panel.ReadAllButton.ScreenMiddle;
        // A real click on the middle of the button, which must set the count to 0 and hide the
        // button one step later.
        _screens.Stage.Click(button.X, button.Y);
        _screens.Stage.Step();
        Assert.Equal((0, false), (_news.NewItemCount, panel.ReadAllButton.SceneObject.Active));
    }

    /// <summary>The list was opened a moment before they came. The last one has no date.</summary>
    [Theory]
    [InlineData(500, 900)]
    [InlineData(1280, 800)]
    public void Who_is_at_the_beginning_sees_what_is_new(int width, int height)
    {
        _screens.Stage.Resize(width, height);
        _screens.Open(new NewsFeedState(NavigationSource.Menu, 0));
        var list = ((NewsFeedPanel)_screens.Navigation.TopPanel!).NewsList;
        Assert.True(_screens.Stage.StepUntil(() => list.ItemCount(0) == _news.NewsFeedItems!.Count));
        // February lies after the January dates that the other articles get, so this one belongs
        // at index 0.
        _changes.Add(Article(41, "Newest", "2027-02-01T12:00:00Z"));
        _changes.Add(Article(42, "Undated", null));
        Renew(list);
        // Whoever stands at position 0 stays there and sees the new row, unlike a reader further
        // down, whose row is held.
        Assert.Equal(0, list.ScrollPosition);
        Assert.Contains("Newest", Texts(list, 0));
        // The largest double stands for "to the end"; the list limits it to its own length.
        list.ScrollToPos(double.MaxValue, animated: false, discrete: false);
        _screens.Stage.Step(3);
        var last = Texts(list, list.ItemCount(0) - 1);
        Assert.Contains("Undated", last);
        // A date that is missing and becomes a default DateTime would be written with the year
        // 0001.
        Assert.DoesNotContain(last, static text => text.Contains("0001", StringComparison.Ordinal));
    }

    /// <summary>Its id is called like other parts of the address.</summary>
    [Fact]
    public void A_quiz_shows_in_a_wide_window_only()
    {
        _screens.Open(new NewsFeedState(NavigationSource.Menu, 0));
        var quiz = ((NewsFeedPanel)_screens.Navigation.TopPanel!).QuizControl;
        Assert.True(_screens.Stage.StepUntil(() => quiz.HasData));
        // The data has arrived, so it is the narrow window and not a missing answer that hides the
        // quiz.
        Assert.False(quiz.SceneObject.ActiveInHierarchy);
        _screens.Stage.Resize(1280, 800);
        _screens.Stage.Step(5);
        Assert.True(quiz.SceneObject.ActiveInHierarchy);

        // However long its title is, two lines must do.
        Assert.Equal(quiz.Title.GetTextSizeSimple("A\nA").Y, quiz.Title.DesignSize.Y, 1f);
        var opened = "";
        Platform.Opener = address => (opened = address).Length > 0;
        _screens.Stage.Click(quiz.QuizButton.ScreenMiddle.X, quiz.QuizButton.ScreenMiddle.Y);
        // The slash in the id "id/lang" must be escaped as %2F. Otherwise it would split the id
        // into two parts of the path, the second of which reads like the language part before it.
        Assert.Equal($"{_server.Address}/{ServiceInitializer.Instance<IBaseServiceStates>()!.Language}/quiz/id%2Flang", opened);
    }

    /// <summary>
    /// Needs a loaded list, since the top row must exist and be a NewsItem.
    /// </summary>
    private static string Title(NewsList list) => ((NewsItem)list.GetItem(0, list.TopRow.Index)!).Title.Text;

    /// <summary>
    /// The labels are collected at once, but their words are read only when the result is
    /// enumerated.
    /// </summary>
    private static IEnumerable<string> Texts(NewsList list, int index)
    {
        var texts = new List<SpriteText>();
        list.GetItem(0, index)!.SceneObject.All(texts);
        return texts.Select(static text => text.Text);
    }

    /// <summary>
    /// The day runs from 1 to 28 and then begins again, so it exists in January whatever the
    /// number: 5 gives the 6th, 40 gives the 13th, and 28 shares the 1st with 0.
    /// </summary>
    private static JsonObject Article(int i, string title) => Article(i, title, $"2027-01-{1 + (i % 28):00}T12:00:00Z");

    private static JsonObject Article(int i, string title, string? date) => new()
    {
        ["id"] = $"news_2026_{i}",
        ["date"] = date,
        ["content"] = new JsonObject { ["title"] = title, ["preview"] = "Preview", ["readingTime"] = 2 },
    };

    /// <summary>
    /// Moves the clock on by an hour, asks for an update, waits until the provider is done and then
    /// until the list has as many rows as the provider has articles. The last three steps let the
    /// rows take their places before anything is measured.
    /// </summary>
    private void Renew(NewsList list)
    {
        WallClock.Utc += TimeSpan.FromHours(1);
        _data.Update();
        Finish();
        Assert.True(_screens.Stage.StepUntil(() => list.ItemCount(0) == _news.NewsFeedItems!.Count));
        _screens.Stage.Step(3);
    }

    /// <summary>
    /// Steps the stage until no update is running; if that does not happen in time, the test fails
    /// here and not at a later assertion.
    /// </summary>
    private void Finish() => Assert.True(_screens.Stage.StepUntil(() => !_news.IsUpdating));
}
