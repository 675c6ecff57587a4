/*
 * Tests the catalogue of related programs: which link belongs to which, what is installed or can
 * be offered, where icons come from, how store pages open and which messages are shown. Catalogue
 * supplies the list as JSON and Packages says what is installed; both are registered in the
 * constructor, before a test reads AppIds.Instance. Changing the list raises DataFetchCompleted,
 * which makes AppIds load it again.
 */
using System.Text.Json.Nodes;
using Ostrel.Initializer;
using Ostrel.Server;
using Ostrel.Service;
using Ostrel.Service.Configs;
using Ostrel.Service.Core;
using Xunit;

namespace Ostrel.Tests;

public sealed class AppIdsTests : IDisposable
{
    private const string Eclipse = "https://example.org/eclipse";

    /// <summary>
    /// Base64 text of the image that the test server hands out as an icon.
    /// </summary>
    private const string Pixel = "iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==";

    private readonly Stage _stage = new(draw: false);
    private readonly Catalogue _catalogue = new();

    /// <summary>
    /// xUnit runs this before each test, so each one starts with a new stage and the full list,
    /// whatever an earlier test put into its own Catalogue.
    /// </summary>
    public AppIdsTests()
    {
        Dispatcher.Instance!.Ensure();
        ServiceInitializer.RegisterInstance(new ConfigInitializer { ConfigDataProvider = _catalogue });
        ServiceInitializer.RegisterInstance<IInstalledPackages>(new Packages());
    }

    public void Dispose() => _stage.Dispose();

    /// <summary>Own links keep what they lead to, and others go to the edition that is here or to the store.</summary>
    [Theory]
    [InlineData("self://news?by=myself", "me", "noctovapro://news?by=myself", false)]
    [InlineData("noctovapro://news", "me", "noctovapro://news", false)]
    [InlineData("star://mars?star://", "star", "star://mars?star://", false)]
    [InlineData("eclipse://2027", "eclipse", Eclipse, true)]
    [InlineData("https://play.google.com/store/apps/details?id=com.ostrel.star.plus", "star plus", null, true)]
    [InlineData("https://example.org/com.ostrel.star", null, null, false)]
    [InlineData("iphone://x", "for phones", null, true, true)]
    [InlineData("partner://x", null, null, false)]
    [InlineData("no scheme", null, null, false)]
    [InlineData("", null, null, false)]
    public void An_address_leads_to_a_program(string url, string? app, string? updated, bool isMarketLink, bool hasNoPage = false) =>
        Assert.Equal((app, hasNoPage ? null : updated ?? url, isMarketLink),
            (AppIds.Instance.AnalyzeURL(url, out var link, out var isMarket)?.Name, link, isMarket));

    [Fact]
    public void The_catalogue_knows_what_is_here_and_what_is_offered()
    {
        var apps = AppIds.Instance;
        // The program itself isn't counted among the installed ones, though it is in the list.
        Assert.Equal(["star"], apps.InstalledApps.Select(static app => app.Name));
        // The advertising side gets the adserviceId in place of the name.
        Assert.Equal(["ad-star"], new StatesProvider().InstalledApps);
        // Left out are the program itself, the installed one and the one for another platform.
        Assert.Equal(["star plus", "eclipse"], apps.CanBeInstalledApps.Select(static app => app.Name));
        // AppByName doesn't find a program of another platform, although AnalyzeURL can name it
        // from its link.
        Assert.Equal(("me", null, "self://x".Replace("self", "noctovapro", StringComparison.Ordinal)),
            (apps.SelfApp?.Name, apps.AppByName("for phones"), apps.ReplaceSelfScheme("self://x")));

        // Another edition of a product that is here isn't offered.
        Assert.Equal(("eclipse", null), (OurApps.GetAppInfo(0)?.Name, OurApps.GetAppInfo(1)));
    }

    [Fact]
    public void A_new_list_takes_the_place_of_the_old_one_unless_it_is_none()
    {
        var told = 0;
        AppIds.Instance.AppListUpdated += () => told++;
        // An object in place of an array is no list: the old one stays and nobody is told.
        _catalogue.Change("""{"name": "no list"}""");
        Assert.Equal((0, "me"), (told, AppIds.Instance.SelfApp?.Name));
        using var log = new LogLines();
        // The first entry has no bundle identifier and the second isn't even an object. Each costs
        // one error line, and the third is still loaded.
        _catalogue.Change("""[{"name": "x", "platform": "android"}, 7, {"name": "one", "platform": "android", "bundleId": "b", "icon": {"id": "i"}}]""");
        // No entry has this program's own bundle identifier any more, so SelfApp becomes null.
        Assert.Equal((1, null, "one"), (told, AppIds.Instance.SelfApp, AppIds.Instance.AppByBundleIdentifier("b")?.Name));
        Assert.Equal(["AppIds.LoadAppsInfo: can't parse app: Bundle identifier is empty", "AppIds.LoadAppsInfo: can't parse app: Bundle identifier is empty"],
            log.Errors);
    }

    /// <summary>
    /// The smallest size that reaches the wanted pixels is taken, whatever the order of the list:
    /// 157.5 skips x120 and gets x512. If none is large enough the largest serves, without sizes
    /// the bare source address does, and one unreadable size spoils the whole list.
    /// </summary>
    [Theory]
    [InlineData(120, "x120")]
    [InlineData(200, "x512")]
    [InlineData(2000, "x1024")]
    [InlineData(157.5, "x512")]
    [InlineData(100, null, "x120 xx")]
    [InlineData(100, "", "")]
    public void An_icon_is_large_enough(float pixels, string? size, string sizes = "x1024 x120 x512")
    {
        using var log = new LogLines();
        var icon = new AppIcon("i", null, null, "https://example.org/i-", sizes.Split(' ', StringSplitOptions.RemoveEmptyEntries));
        Assert.Equal(size == null ? null : "https://example.org/i-" + size, AppIconsLoader.GenerateURL(icon, pixels));
        // The missing address is explained by one log line; the other cases log nothing.
        Assert.Equal(size == null ? 1 : 0, log.All.Count);
    }

    /// <summary>A server's id stays within the cache, and the second time nobody is asked.</summary>
    [Fact]
    public void An_icon_is_fetched_once()
    {
        using var server = new TestServer();
        server.Files["/i-x64"] = new(Convert.FromBase64String(Pixel), "image/png");
        // The id tries to climb out of its folder, so it shows whether a name from the server can
        // move the cached file elsewhere.
        _catalogue.Change($$"""
            [{"name": "one", "platform": "android", "bundleId": "b", "id": "../../up",
              "icon": {"id": "i", "sourceUrl": "{{server.Address}}/i-", "sizes": ["x64"]} }]
            """);
        var (app, widths) = (AppIds.Instance.AppByName("one")!, new List<int>());
        // Each round has a new loader, so the second icon can't come from anything held in the
        // first instance.
        for (var i = 1; i <= 2; i++)
        {
            new AppIconsLoader().Load(app, 48, (_, icon) =>
            {
                widths.Add(icon.Width);
                // The callback receives the icon and has to dispose of it.
                icon.Dispose();
            });
            _stage.Until(() => widths.Count == i);
        }

        // x64 is the only size offered and large enough for 48; the second round must not add a
        // request.
        Assert.Equal(["/i-x64"], server.Requests.Select(static request => request.Target));
        // The file is in the Icons folder despite the id, and its name ends in the wanted size,
        // not the fetched one.
        Assert.Single(Directory.GetFiles(Path.Combine(Paths.TemporaryCachePath, "Icons"), "*x48"));
    }

    /// <summary>
    /// The source is escaped twice: "a&amp;b" becomes "a%26b" as a value, then "a%2526b" as part of
    /// the referrer. A publisher's name is unescaped before it is escaped, so "%20" isn't doubled.
    /// A file address is treated as a name to search for.
    /// </summary>
    [Theory]
    [InlineData("eclipse", Eclipse)]
    [InlineData("com.ostrel.star", "market://details?id=com.ostrel.star&referrer=utm_source%3Da%2526b%26utm_campaign%3Dc")]
    [InlineData("https://example.org/x", "https://example.org/x")]
    [InlineData("A & B%20C", "market://search?q=pub:A%20%26%20B%20C")]
    [InlineData("file:///etc/passwd", "market://search?q=pub:file%3A%2F%2F%2Fetc%2Fpasswd")]
    public void A_store_page_opens_only_in_the_browser(string path, string link)
    {
        var opened = new List<string>();
        // The opener stands in for the system's browser and records what would be opened; only the
        // https links may reach it, and OpenMarket returns true only for them.
        Platform.Opener = address =>
        {
            opened.Add(address);
            return true;
        };
        var isPage = link.StartsWith("https://", StringComparison.Ordinal);
        Assert.Equal(isPage, Market.OpenMarket(path, source: "a&b", campaign: "c"));
        Assert.Equal(isPage ? [link] : [], opened);
        if (path != "eclipse")
            Assert.Equal((link, MarketOpeningMethod.OpenByUrl), Market.GetMarketUrl(path, false, "a&b", "c", false));
    }

    [Fact]
    public void No_message_recommends_what_is_here()
    {
        using var server = new TestServer();
        Serve("active-message-me", """{"current_ids": ["own", "here", "new"]}""");
        // "own" leads to the program itself and "here" to an installed one, so both are passed
        // over although they come first; "new" leads to one that can be installed.
        foreach (var (id, link) in new[] { ("own", "self://news"), ("here", "star://"), ("new", "eclipse://") })
            Serve(id, $$$"""
                {"_id": "{{{id}}}", "appear_after": ["sky"], "title": "{{{id}}}", "text": null,
                 "ok_button": {"title": "Yes", "action": "{{{link}}}"}, "cancel_button": {"title": "No"}}
                """);
        var opened = "";
        // The assignment yields the address, so it is recorded and reported as opened in one step.
        Platform.Opener = address => (opened = address).Length > 0;
        var center = new ServerNotificationCenter("me", server.Address);
        // The messages have to arrive from the server first, so TryShowAlert is repeated until it
        // returns true.
        _stage.Until(() => center.TryShowAlert("sky", (_, title, _, _, _, answer) =>
        {
            Assert.Equal("new", title);
            answer("ButtonOk");
        }));
        Assert.Equal(Eclipse, opened);

        void Serve(string name, string text) => server.Files["/" + name] = new(System.Text.Encoding.UTF8.GetBytes(text), "application/json");
    }

    private sealed class Packages : IInstalledPackages
    {
        /// <summary>
        /// The capitals differ from the catalogue's "com.ostrel.star", so the match must ignore
        /// case.
        /// </summary>
        public IEnumerable<string> Identifiers => ["com.Ostrel.Star", "org.other"];
    }

    private sealed class Catalogue : IConfigDataProvider
    {
        /// <summary>
        /// The entries differ in what the tests need: "me" has this program's own bundle
        /// identifier, "star" is installed, "star plus" shares its baseScheme, "eclipse" has a
        /// store page of its own, and "for phones" belongs to another platform.
        /// </summary>
        private string _apps = $$"""
            [
              {"name": "me", "platform": "android", "bundleId": "{{Versions.BundleId}}", "scheme": "noctovapro",
               "baseScheme": "NoctovaPro", "icon": {"id": "me"} },
              {"name": "star", "platform": "android", "bundleId": "com.ostrel.star", "marketId": "com.ostrel.star", "scheme": "star",
               "adserviceId": "ad-star", "baseScheme": "stars", "icon": {"id": "s", "sourceUrl": "a"} },
              {"name": "star plus", "platform": "android", "bundleId": "com.ostrel.star.plus", "marketId": "com.ostrel.star.plus", "scheme": "starplus",
               "baseScheme": "stars", "icon": {"id": "p", "sourceUrl": "a"}, "featureRate": 2147483647},
              {"name": "eclipse", "platform": "android", "bundleId": "com.ostrel.eclipse", "marketId": "com.ostrel.eclipse", "scheme": "eclipse",
               "marketUrl": "https://example.org/eclipse", "icon": {"id": "e", "sourceUrl": "a"}, "featureRate": 2147483647},
              {"name": "for phones", "platform": "ios", "bundleId": "phone", "scheme": "iphone", "icon": {"id": "f"} }
            ]
            """;

        public event DataFetchCompletedEventHandler? DataFetchCompleted;

        /// <summary>
        /// The text is parsed anew at each call, so callers never share a JSON tree.
        /// </summary>
        public JsonNode? Data(string tag) => tag == "apps" ? JsonNode.Parse(_apps) : null;

        public void Change(string apps)
        {
            // The text must be replaced before the event, because whoever handles it reads Data
            // again.
            _apps = apps;
            DataFetchCompleted?.Invoke("apps");
        }
    }
}
