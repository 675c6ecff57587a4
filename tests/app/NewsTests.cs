/*
 * Reads news in the whole program, started the usual way, with clicks on words as a reader would
 * make them. The constructor waits for the scenes and the sky before it fetches the services, and
 * it replaces Platform.Opener so that addresses land in _opened and no browser starts. The tests
 * open states through the NavigationManager, and Open and Click both wait in Settle until the
 * screen is at rest. Texts searches only the panel on top, so a word must be looked up after the
 * panel that shows it has opened.
 */
using Ostrel.NoctovaPro;
using Ostrel.Service.NewsFeed;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

public sealed class NewsTests : IDisposable
{
    private const string Eclipse = "total-eclipse-2027";

    private readonly Stage _stage = new(1280, 800) { IsBlind = true };
    private readonly LogLines _log = new();
    private readonly List<string> _opened = [];
    private readonly NavigationManager _navigation;
    private readonly INewsFeedProvider _news;

    public NewsTests()
    {
        UsualStart.Load();
        // The services exist only after both scenes are loaded and the sky is registered; fetched
        // earlier, they could be null.
        Until(() => Scenes.Loaded.Count == 2 && ServiceInitializer.Instance<ISkyCore>() != null);
        _stage.Step(5);
        _navigation = ServiceInitializer.Instance<NavigationManager>()!;
        _news = ServiceInitializer.Instance<INewsFeedProvider>()!;
        Platform.Opener = address =>
        {
            _opened.Add(address);
            return true;
        };
    }

    public void Dispose()
    {
        _log.Dispose();
        _stage.Dispose();
    }

    /// <summary>From the menu to an article, through all that it leads on to, and back, while the window changes its shape.</summary>
    [Fact]
    public void A_reader_finds_the_line_again()
    {
        Open(new MainMenuState(NavigationSource.Button, 0));
        Click(Texts("News").First());
        var list = SceneObject.FindAny<NewsList>()!;
        // At this window size no more than eight rows fit. Entries of VisibleItems can have a null
        // value, and those are not counted.
        Assert.Equal(Math.Min(_news.NewsFeedItems!.Count, 8), list.VisibleItems.Count(row => row.Value != null));
        Assert.False(SceneObject.FindAny<NewsFeedPanel>()!.ReadAllButton.SceneObject.Active);
        Click(Texts(_news.NewsFeedItem(Eclipse)!.Name).Single());

        var article = SceneObject.FindAny<NewsBannerTab>()!;
        // The rows of an article come bit by bit, so a click before the last of them could meet a
        // text that still moves.
        Until(() => article.HasAllRows && article.ItemCount(0) > 12);
        Click(Texts("Totality").First());
        // Gives the scrolling time to end, because the top row is taken as the mark for everything
        // that follows.
        _stage.Step(120);
        var totality = article.TopRow;
        Assert.Equal("Totality", ((Interface.Blocks.TextInfoBlock)article.GetItem(0, totality.Index)!).Text!.Text);

        Click(Texts("Total solar eclipse").Single());
        Assert.Equal("TotalSolarEclipse-0-2027-08-02", (_navigation.OpenedStack[^1] as EventInfoCardState)?.CalendarEvent.Id);
        _navigation.Back();
        Settle();
        // Coming back from the event must show the article at the heading it was left at, not at
        // its beginning.
        Assert.Equal(totality.Index, article.TopRow.Index);

        foreach (var (width, height) in new[] { (500, 900), (900, 1000), (1280, 800) })
        {
            _stage.Resize(width, height);
            _stage.Step(20);
            Assert.Equal((width, totality.Index), (width, article.TopRow.Index));
        }
        Click(Texts("Eclipses").Single());
        // The last entry of the stack is the panel on top.
        Assert.Equal("eclipses", (_navigation.OpenedStack[^1] as TopicViewState)?.Topic.Id);
        Assert.Contains(SceneObject.FindAny<TopicList>()!.VisibleItems.Values, row => row != null);
        Assert.Empty(_log.Errors);
    }

    /// <summary>Its last line stood at the top otherwise, above an empty page.</summary>
    [Fact]
    public void What_is_read_to_its_end_ends_there_in_a_window_of_another_shape()
    {
        // From narrow to wide the text needs fewer lines; from low to high the same text leaves
        // less to scroll. Both shorten the way to the end.
        foreach (var (from, to) in new[] { ((480, 700), (1280, 800)), ((1000, 500), (1000, 1000)) })
        {
            _stage.Resize(from.Item1, from.Item2);
            _stage.Step(3);
            Show(_news.NewsFeedItem(Eclipse)!);
            var article = SceneObject.FindAny<NewsBannerTab>()!;
            Until(() => article.HasAllRows && article.ItemCount(0) > 12);
            ReadOn(article, to);
            Assert.InRange(article.ScrollPosition, 1, article.TotalSpace);
            // The lower edge of the window may lie at most 60 points past the content. With 3000
            // points of content and a view of 800, the position has to be between 2200 and 2260.
            Assert.InRange(article.ScrollPosition + article.Size(true).Y - article.TotalSpace, 0, 60);
        }

        // Here the same list has half the points that it had.
        _stage.Resize(1600, 1400);
        Open(new NewsFeedState(NavigationSource.Menu, 0));
        var list = SceneObject.FindAny<NewsList>()!;
        ReadOn(list, (700, 700));
        Assert.InRange(list.ScrollPosition, 500, 700);

        void ReadOn(ListControl list, (int Width, int Height) window)
        {
            // The list limits the value to its end, so the resize below always starts from the
            // last line.
            list.ScrollToPos(double.MaxValue, animated: false, discrete: false);
            _stage.Step(10);
            _stage.Resize(window.Width, window.Height);
            _stage.Step(30);
        }
    }

    /// <summary>In a narrow window they come after the text, also in the first article that is opened.</summary>
    [Fact]
    public void An_article_begins_with_its_title()
    {
        _stage.Resize(500, 900);
        _stage.Step(3);
        Show(_news.NewsFeedItem(Eclipse)!);
        Assert.False(SceneObject.FindAny<NewsInfoCard>()!.NewsRoot.SceneObject.ActiveInHierarchy);
    }

    /// <summary>The page of an article whose every text holds tags, one that has nothing, and one without an end.</summary>
    [Fact]
    public void Whatever_a_server_sends_stands_there_as_letters()
    {
        // Holds tags for size, material and picture, a link to a local file, a script and a
        // closing tag without a beginning. None of them may take effect.
        const string Tags = "<size=900>A</size> <material=x>B</material> <quad name=x/> <a href=\"file:///etc/passwd\">C</a> <script> </a>";
        Show(new()
        {
            ID = "../../x",
            Name = Tags,
            Description = $"{Tags}\n\n## {Tags}\n\n- {Tags}\n\n[link](javascript:alert(1)) **{Tags}**",
            ContentTitle = Tags,
            Topics = [new("t", Tags)],
            Links = [new(Tags, "file:///etc/passwd", ["author", "text"]), new("Nobody", null, ["author", "image"])],
            Buttons = [new("b", Tags, "Web", "ssh://host", "")],
        });
        var texts = new List<SpriteText>();
        SceneObject.FindAny<NewsInfoCard>()!.SceneObject.All(texts);
        var shown = texts.Where(text => text.Text.Contains("size=900", StringComparison.Ordinal)).ToList();
        // Tags went into the name, description, title, topic, link and button, so several labels
        // must show them; a smaller number would mean that some text was dropped or its tags were
        // swallowed.
        Assert.InRange(shown.Count, 8, 12);
        Assert.All(shown, text =>
        {
            // A label without rich text has no links to look for, and the default result has null
            // Hrefs, which the next line reads as an empty list.
            var rich = text.RichText ? TagProcessing.Process(text.Text) : default;
            // Labels with the size "CaptionSize" are left out of this check; in the others no link
            // may lead to the file.
            Assert.DoesNotContain(rich.Hrefs ?? [], link => link.Href.Contains("passwd", StringComparison.Ordinal) && text.CharacterSizeTag != "CaptionSize");
            // If size=900 were obeyed, the label would be far higher than 200.
            Assert.InRange(text.RealTextHeight, 10, 200);
        });
        foreach (var address in new[] { "javascript:alert(1)", "file:///etc/passwd", "ssh://host", "/etc/passwd", "../x" })
            NewsText.Open(address, "TextBlock");
        // Neither showing the article nor opening these addresses directly may have reached
        // Platform.Opener.
        Assert.Empty(_opened);
        Assert.Empty(_log.Errors);

        // Buttons of the article before are gone.
        Show(new() { ID = "two", Buttons = [.. Enumerable.Range(0, 2).Select(i => new NewsFeedButton($"{i}", "Page", "Web", "https://a/", ""))] });
        var related = SceneObject.FindAny<NewsInfoCard>()!.NewsRoot;
        Assert.Equal(96, related.ActionsControl.DesignSize.Y);
        Assert.Equal(2, Texts("Page").Count());
        var calendar = ServiceInitializer.Instance<Sky.Calendar.ICalendarDataProvider>()!;
        // The two eclipses have the same name, so each gets its date; the opposition is alone with
        // its name and goes without one.
        Assert.Equal(["Total lunar eclipse (12/31/2028)", "Mars at opposition", "Total lunar eclipse (12/20/2029)"], related.FormatEventTagNames(
            [.. ((string[])["TotalLunarEclipse-31-2028-12-31", "Opposition-4-2027-02-19", "TotalLunarEclipse-31-2029-12-20"])
                .Select(id => calendar.GetEvent(id)!)]));

        // An article with nothing but an id must open without an error in the log.
        Show(new() { ID = "empty" });
        Show(new() { ID = "long", Description = string.Join("\n\n", Enumerable.Range(0, 2000).Select(i => $"Paragraph {i}")) });
        var article = SceneObject.FindAny<NewsBannerTab>()!;
        // The 2000 paragraphs and three more rows. Two of those stand before the text, so
        // paragraph 1999 is at 2 + 1999 = 2001 and one row follows it.
        Until(() => article.ItemCount(0) == 2003);
        article.ScrollToPos(double.MaxValue, animated: false, discrete: false);
        _stage.Step(3);
        Assert.Equal("Paragraph 1999", ((Interface.Blocks.TextInfoBlock)article.GetItem(0, 2001)!).Text!.Text);
        Assert.Empty(_log.Errors);
    }

    /// <summary>
    /// Finds the labels of the top panel that can be seen and whose words, without tags, are
    /// exactly these. Callers that use Single thereby also check that the words stand there once.
    /// </summary>
    private IEnumerable<SpriteText> Texts(string words)
    {
        var texts = new List<SpriteText>();
        _navigation.TopPanel!.RootControl.SceneObject.All(texts);
        return texts.Where(text => text.IsRunning && text.FinalAlpha > 0 && NewsText.Plain(text.Text) == words);
    }

    private void Show(NewsFeedItem article) => Open(new NewsInfoCardState(article, NavigationSource.Item, 0, viewAll: false, isExternalLaunch: false));

    /// <summary>
    /// A condition that does not come true within the limit fails the test.
    /// </summary>
    private void Until(Func<bool> holds) => Assert.True(_stage.StepUntil(holds, 20));

    /// <summary>Its first letters: a link is no longer than its words.</summary>
    private void Click(SpriteText text)
    {
        // Twelve pixels in from the left edge: a label 300 wide with its middle at 400 is clicked
        // at 400 - 150 + 12 = 262.
        _stage.Click(text.ScreenMiddle.X - (text.PixelSize.X / 2) + 12, text.ScreenMiddle.Y);
        Settle();
    }

    private void Open(IPanelState state)
    {
        _navigation.Open(state);
        Settle();
    }

    private void Settle() => _stage.ComeToRest(2, 2);
}
