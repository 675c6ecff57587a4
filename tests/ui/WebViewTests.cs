/*
 * Tests the web view: which addresses and markup it accepts, where its page lies, when it stops
 * running, and how a menu asks before it shows a page. The constructor replaces the opener of the
 * platform, so a test reads from _opened what would have gone to a browser. Open creates a visible
 * view that fills the root; Texts and Marks then collect what is on show. Pages load over several
 * frames, which is why many tests step the stage until a text appears. The menu test brings its
 * own Settings, whose callback records each question in _asked.
 */
using System.Numerics;
using Ostrel.Interface.Blocks;
using Xunit;

namespace Ostrel.Tests;

public sealed class WebViewTests : IDisposable
{
    private readonly Stage _stage = new(1280, 800, draw: false);
    private readonly SceneObject _root = BaseInterface.Create<BaseInterface>().SceneObject;
    private readonly List<string> _opened = [], _asked = [];

    /// <summary>
    /// Dispatcher and Orientation are touched before any view is made. The opener reports success
    /// without opening anything.
    /// </summary>
    public WebViewTests()
    {
        Dispatcher.Instance!.Ensure();
        _ = Orientation.Instance;
        Platform.Opener = address =>
        {
            _opened.Add(address);
            return true;
        };
    }

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void The_text_of_any_page_is_shown_and_nothing_else_happens()
    {
        // Twenty thousand open tags that are never closed: the word after them must still come
        // out.
        var deep = string.Concat(Enumerable.Repeat("<div><b>", 10_000));
        var view = Open();
        Assert.True(view.LoadHtmlStringWithLocalHtmlResources($"""
            <h2>One &lt;b&gt;</h2><script>document.write("two")</script><img src="http://127.0.0.1:1/x.png" onerror="alert(1)"><p hidden>three</p>
            <ol start="4"><li>four <a href="https://example.org/a?b=c&amp;d">li<b>nk</b></a><li>five</ol>
            <a href="file:///etc/passwd">six</a> <a href="/etc/passwd">seven</a> <a href="javascript:alert(1)">eight</a>
            <a href="../secret.html">nine</a> <a href="night-vision.html">ten</a>{deep}eleven<a href="htt
            """));
        // Waits for the five texts expected below: the heading, two list entries, the line of
        // links and the word after the deep nesting.
        Assert.True(_stage.StepUntil(() => Texts(view).Count >= 5));
        var page = new Uri(view.LocalHtmlUrl + "/night-vision.html");
        // Escaped markup in the heading shows as letters, and the bold part of a link melts into
        // its words. Script, image and hidden paragraph leave no text. Links to files, to scripts
        // or out of the folder keep their words but lose their target; the relative one to a local
        // page becomes a full address.
        Assert.Equal(
        [
            TagProcessing.ToLetters("One <b>"), "four <a href=\"https://example.org/a?b=c&d\">link</a>", "five",
            $"six seven eight nine <a href=\"{page}\">ten</a>", "eleven",
        ], Texts(view));
        // Numbering goes on from the start="4" of the list.
        Assert.Equal(["4.", "5."], Marks(view));
        Assert.Empty(_opened);
        Assert.Empty(_stage.Failures);
    }

    [Fact]
    public void A_browser_opens_on_the_click_and_never_before()
    {
        var view = Open();
        // What stands before the @ is a user name, so the host to show is host.example, not
        // good.example. Escaping turns %20 into %2520; decoded exactly once it is %20 again, as
        // the opened address must have it.
        Assert.True(view.LoadURL("Redirect.html?" + Uri.EscapeDataString("https://good.example@host.example/a?b=c%20d")));
        _stage.Step(3);
        Assert.Equal("host.example", Utils.GetComponentsRecursively<WebPage>(view.SceneObject).Single().Host.Text);
        Assert.Empty(_opened);
        var button = Utils.GetComponentsRecursively<ButtonDisabled>(view.SceneObject).Single();
        _stage.Click(button.ScreenMiddle.X, button.ScreenMiddle.Y);
        Assert.Equal(["https://good.example@host.example/a?b=c%20d"], _opened);
    }

    [Fact]
    public void A_shipped_page_speaks_the_language_of_the_user()
    {
        var view = Open();
        foreach (var (language, title) in new[] { ("de", "Augen für die Nacht"), ("en", "Eyes for the night") })
        {
            // Set before the load, as the same file has to yield another title for each language.
            Localization.ActiveLanguage = language;
            view.LoadLocalURL(view.LocalHtmlUrl + "/night-vision.html");
            Assert.True(_stage.StepUntil(() => Texts(view).Contains(title)));
        }
    }

    /// <summary>Relative addresses begin in the folder of local pages.</summary>
    [Theory]
    [InlineData("night-vision.html", true)]
    [InlineData("../secret.html", false)]
    [InlineData("%2E%2E/secret.html", false)]
    [InlineData("no-such-page.html", false)]
    [InlineData("file:///etc/passwd", false)]
    [InlineData("javascript:alert(1)", false)]
    [InlineData("http://example.org", true)]
    [InlineData("", false)]
    public void Only_local_pages_and_the_web_can_be_loaded(string address, bool isShown)
    {
        File.WriteAllText(Path.Combine(Paths.TemporaryCachePath, "secret.html"), "secret");
        var view = Open();
        // Empty addresses and those with a colon are passed as they stand, the others behind the
        // address of the local folder. %2E%2E is an escaped "..", and must be refused like the
        // plain one.
        Assert.Equal(isShown, view.LoadURL(address.Length == 0 || address.Contains(':') ? address : $"{view.LocalHtmlUrl}/{address}"));
    }

    [Fact]
    public void Only_the_pages_written_for_a_view_are_deleted()
    {
        var view = Open();
        var folder = view.LocalHtmlPath;
        // Taken before anything is written, as the measure for both later comparisons.
        var shipped = Directory.GetFiles(folder);
        var first = view.LocalHtmlUrl + "/night-vision.html";
        view.LoadURL(first);
        for (var i = 0; i < 3; i++)
            view.LoadHtmlStringWithLocalHtmlResources("a");
        // Three pages were written but one file is left, so each new one replaces the one before.
        Assert.Equal(shipped.Length + 1, Directory.GetFiles(folder).Length);
        // The blank page leaves the written file in place; loading a real page, as below, removes
        // it.
        view.LoadURL(WebView.Blank);
        Assert.Equal(shipped.Length + 1, Directory.GetFiles(folder).Length);
        view.LoadURL(first);
        Assert.Equal(shipped, Directory.GetFiles(folder));
    }

    /// <summary>The middle lies 100 to the right of that of the window, and 50 above it.</summary>
    [Fact]
    public void The_page_lies_where_the_control_is()
    {
        var native = new PackagedWebViewImpl("1");
        var view = _root.AddFilling<WebView>("view");
        native.Init(view.SceneObject);
        // The frame counts from the top left corner. Its middle is 540 + 200 = 740 across and 200
        // + 150 = 350 down, against 640 and 400 for the window: 100 to the right and 50 up.
        native.Frame = new(540, 200, 400, 300);
        native.Visible = true;
        _stage.Step(2);
        var page = Utils.GetComponentsRecursively<WebPage>(view.SceneObject).First(it => it.Frame == native.Frame);
        Assert.Equal((new Vector2(100, 50), new Vector2(400, 300)), (page.PixelPosition, page.PixelSize));

        var (placed, size) = (Open(), new Vector2(400, 300));
        (placed.Anchor, placed.DesignSize, placed.BorderMin) = ([AnchorRule.CENTER, AnchorRule.CENTER], size, new(200, 100));
        _stage.Step(2);
        Assert.Equal(native.Frame, Utils.GetComponentsRecursively<WebPage>(placed.SceneObject).Single().Frame);
        // Hiding the view ends its page, and showing it again doesn't start it by itself.
        placed.SceneObject.Active = false;
        placed.SceneObject.Active = true;
        Assert.False(Utils.GetComponentsRecursively<WebPage>(placed.SceneObject).Single().IsRunning);
    }

    [Fact]
    public void A_whole_page_of_a_menu_can_be_one()
    {
        var tab = _root.AddFilling<NewMenuTab>("tab");
        var view = new SceneObject("view").Add<WebView>();
        tab.Init(view, null, createDefaultBar: true);
        tab.Open();
        view.LoadLocalURL(view.LocalHtmlUrl + "/night-vision.html");
        Assert.True(_stage.StepUntil(() => Texts(view).Contains("Eyes for the night")));
        var page = Utils.GetComponentsRecursively<WebPage>(view.SceneObject).Single();
        // The page gets the height of the window less that of the bar.
        Assert.Equal((true, 800 - tab.Bar!.DesignSize.Y), (page.IsRunning, page.PixelSize.Y));
        tab.SetActive(false);
        tab.SetActive(true);
        Assert.False(page.IsRunning);
    }

    /// <summary>The menu's own page leads to another one, which may be refused, as may its own.</summary>
    [Theory]
    [InlineData(true, true, "https://example.org/")]
    [InlineData(true, false, "")]
    [InlineData(false, false, "")]
    public void A_menu_is_asked_before_each_page(bool allowsOwn, bool allowsLink, string opened)
    {
        var path = Path.Combine(Folders.Persistent, "menu.json");
        File.WriteAllText(path, """
            {"MENU": [{"name": "", "items": [{"type": "web", "name": "page", "local": "true", "request": true}, {"type": "empty", "height": "20"}]}]}
            """);
        var settings = new Settings(address =>
        {
            _asked.Add(address);
            // The menu's own page is a local file, so the scheme tells the two kinds of question
            // apart.
            return address.StartsWith("file:", StringComparison.Ordinal) ? allowsOwn : allowsLink;
        });
        // Stays inactive until Init has given the menu its settings and its file.
        var home = new SceneObject("menu", _root) { Active = false };
        var menu = home.Add<NewMenuView>(view => view.Anchor = [AnchorRule.BOTH_SIDE, AnchorRule.BOTH_SIDE]);
        menu.Init(settings, MenuBuilder.Instance, path);
        home.Active = true;
        menu.Open();
        _stage.Step(30);
        var (list, page) = ((NewMenuList)menu.CurrentTab!.Content!, Utils.GetComponentsRecursively<WebPage>(menu.SceneObject).Single());
        // The question may come more than once, but must be for one and the same address.
        var own = _asked.Distinct().Single();
        if (!allowsOwn)
            Assert.False(page.Text.IsRunning);
        else
        {
            Assert.True(_stage.StepUntil(() => page.Text.ItemCount(0) > 5));
            _asked.Clear();
            // Calls the handler directly, as if the link in the page had been followed.
            page.Text.LinkOpened!("https://example.org/");
            _stage.Step(5);
            Assert.Equal(allowsLink ? ["https://example.org/"] : ["https://example.org/", own], _asked);
        }

        // Joined, no address gives the empty string, and one opened twice would show as a doubled
        // string.
        Assert.Equal(opened, string.Concat(_opened));
        var count = _asked.Count;
        _stage.Step(20);
        // The answer holds: 20 more frames must not ask again.
        Assert.Equal(count, _asked.Count);

        // Hidden, it keeps its room.
        var height = list.Height;
        settings.IsShown = false;
        _stage.Step(2);
        Assert.Equal((height, false), (list.Height, page.IsRunning));
        // Makes sure that the equal heights above are those of a list with a page in it, not of an
        // empty one.
        Assert.True(height > 100);
        settings.IsShown = true;
        // After the item is shown again, the content is reset before the page is expected to run.
        // This holds also where its own address was refused: the page runs then, though its text
        // doesn't.
        menu.ResetContent();
        _stage.Step(2);
        Assert.True(page.IsRunning);
        menu.Close();
        _stage.Step(60);
        Assert.False(page.SceneObject.Active);
    }

    /// <summary>
    /// Leaves out the marks of list entries, empty texts and whatever has "address" in its path, so
    /// that the words of the page remain, in the order of the scene.
    /// </summary>
    private static List<string> Texts(WebView view) => [.. Utils.GetComponentsRecursively<SpriteText>(view.SceneObject)
        .Where(static text => text.SceneObject.Name != "mark" && text.Text.Length > 0 && !text.SceneObject.Path.Contains("address"))
        .Select(static text => text.Text)];

    private static string[] Marks(WebView view) =>
        [.. Utils.GetComponentsRecursively<OrderedListBlock>(view.SceneObject).Select(static entry => entry.Number!.Text)];

    /// <summary>
    /// Init comes before the view is made visible. Tests that look for a page by Single rely on one
    /// view here giving one page.
    /// </summary>
    private WebView Open()
    {
        var view = _root.AddFilling<WebView>("view");
        view.Init();
        view.SetVisibility(true);
        return view;
    }

    /// <summary>
    /// The least a menu needs: fixed heights, no title bar, and a callback that decides about
    /// pages. IsShown can be switched while the menu is open.
    /// </summary>
    private sealed class Settings(Func<string, bool> allows) : MenuControllerBase
    {
        public bool IsShown { get; set; } = true;
        public override float DefaultItemHeight => 54;
        public override float DefaultSectionHeaderHeight => 0;
        public override bool UseDefaultRootTitleBar => false;
        public override string GetMenuSectionHeaderPath => "SectionHeader";

        public override bool IsItemVisible(string? name) => IsShown || name != "Web";
        /// <summary>
        /// Refuses every action but "page", and asks the callback for that one alone.
        /// </summary>
        public override bool PerformResultAction(string? name, string? parameter) => name == "page" && allows(parameter!);
        /// <summary>
        /// The key matches the name of the item in menu.json, and its value names the shipped page
        /// that the item loads.
        /// </summary>
        protected override void InitParameters() => StringParameters = new() { ["page"] = new(() => "night-vision.html", null) };
        protected override void SaveStates() { }
    }
}
