using Ostrel.Server;
using Ostrel.Service.Core;
using Ostrel.Service.Links;
using Xunit;

namespace Ostrel.Tests;

public sealed class OpenURLTests : IDisposable
{
    private readonly Stage _stage = new(draw: false);
    private readonly TestServer _server = new();
    private readonly List<string> _opened = [];

    public OpenURLTests()
    {
        Dispatcher.Instance!.Ensure();
        File.WriteAllText(Path.Combine(Paths.PersistentDataPath, "edition.json"), $$"""{"mainEndpoint": "{{_server.Address}}"}""");
        ServiceInitializer.RegisterInstance<IServiceStates>(new StatesProvider());
        Platform.Opener = address =>
        {
            _opened.Add(address);
            return true;
        };
    }

    public void Dispose()
    {
        _stage.Dispose();
        _server.Dispose();
    }

    [Theory]
    [InlineData("noctovapro://show/calendar", "show", "calendar")]
    [InlineData("noctovapro://show", "show", "")]
    [InlineData("https://example.org/app/select/typeID=2&objectID=4", "select", "typeID=2&objectID=4")]
    [InlineData("https://example.org/news/2027-eclipse", "news", "2027-eclipse")]
    [InlineData("select/eventID=Opposition-4", "select", "eventID=Opposition-4")]
    [InlineData("https://example.org/", null, null)]
    [InlineData("12", null, null)]
    public void Links_have_a_command_and_what_it_is_about(string link, string? command, string? parameters) =>
        Assert.Equal((command, parameters), OpenURLManager.ParseURL(link));

    [Theory]
    [InlineData("a://b/c?from=mail&x=1", "a://b/c?x=1", "mail")]
    [InlineData("a://b/c?x=1&from=mail", "a://b/c?x=1", "mail")]
    [InlineData("a://b/c", "a://b/c", null)]
    public void Where_a_link_comes_from_is_no_part_of_it(string link, string rest, string? from) =>
        Assert.Equal((rest, from), OpenURLManager.ExtractFromParameter(link));

    [Fact]
    public void What_nobody_takes_waits_for_the_next_who_listens()
    {
        OpenURLManager.Instance!.OpenedByURL += url => Take("first", url, "a");
        foreach (var name in (string[])["a", "b", "b", "c"])
        {
            OpenURLManager.OnOpenedNativeByURL("noctovapro://" + name, null);
            _stage.Step(2);
        }

        Assert.Equal(["first a", "first b", "first b", "first c"], _opened);
        _opened.Clear();
        OpenURLManager.Instance!.OpenedByURL += url => Take("second", url, "b");
        OpenURLManager.Instance!.OpenedByURL += url => Take("third", url, "c");
        _stage.Step();
        Assert.Equal(["second b", "second c", "third c"], _opened);

        bool Take(string who, string url, string taken)
        {
            _opened.Add($"{who} {url.Split('/')[^1]}");
            return url.EndsWith(taken);
        }
    }

    [Fact]
    public void Only_the_server_knows_what_the_link_of_a_page_means()
    {
        _server.Answers["registerAppOpenWithDeepLink"] = _ => """{"data":{"registerAppOpenWithDeepLink":{"command":"noctovapro://show/search"}}}""";
        OpenURLManager.Instance!.OpenedByURL += url =>
        {
            _opened.Add(url);
            return true;
        };
        OpenURLManager.OnOpenedNativeByURL("https://example.org/tonight", null);
        _stage.Until(() => _opened.Count > 0);
        Assert.Equal(["noctovapro://show/search"], _opened);
        Assert.Contains("""{"input":{"link":"https://example.org/tonight"}}""", Assert.Single(_server.Requests).Body);
    }

    [Theory]
    [InlineData("self://show/calendar", "inside noctovapro://show/calendar")]
    [InlineData("NoctovaPro://show/self", "inside noctovapro://show/self")]
    [InlineData("https://example.org/self://x", "https://example.org/self://x")]
    [InlineData("kelvane2://news", null)]
    [InlineData("file:///etc/passwd", null)]
    [InlineData("calculator://", null)]
    public void Links_in_texts_stay_inside_or_go_to_the_browser(string link, string? opened)
    {
        new InternalLaunchManager
        {
            RedirectInternalURL = url =>
            {
                _opened.Add("inside " + url);
                return true;
            },
        }.OpenUrl(link, "banner", "7", "NewsFeed", "newsfeed");
        Assert.Equal(opened == null ? [] : [opened], _opened);
    }
}
