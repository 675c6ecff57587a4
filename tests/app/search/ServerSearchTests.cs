using System.Text.Json.Nodes;
using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.Search;
using Ostrel.Service.Core;
using Ostrel.Service.Core.GraphQL;
using Ostrel.Sky;
using Ostrel.Sky.Data;
using Xunit;

namespace Ostrel.Tests;

/// <summary>The search on the server, page by page.</summary>
public sealed class ServerSearchTests : IDisposable
{
    private const int Page = SkyObjectsDataDownloader.OBJECTS_COUNT_SEARCH;

    private readonly Stage _stage = new(draw: false);
    private readonly Server _server = new();
    private readonly ServerSkyObjectsSearchSource _source;
    private readonly List<int> _found = [];

    public ServerSearchTests()
    {
        Dispatcher.Instance!.Ensure();
        SkyObjectsDataDownloader.Instance = _server;
        var objects = new SimpleObjects();
        for (var id = 1; id <= Page; id++)
            objects.Merge(new Ostrel.Sky.Star { Id = id });
        ServiceInitializer.RegisterInstance<IObjects>(objects);
        ServiceInitializer.RegisterInstance<ISkyObjectsInfoProvider>(new SkyObjectsInfoProvider());
        ServiceInitializer.RegisterInstance(new SearchItemCache());
        _source = new();
        _source.Found += (_, items) => _found.AddRange(items.Select(item => ((ObjectSearchItem)item).SkyObject.Id).DefaultIfEmpty(-1));
    }

    [Fact]
    public void Pages_are_turned_until_one_brings_something_new()
    {
        _source.StartSearching("star");
        _server.Answer("b1", 1, Page);
        Assert.Empty(_found);
        _stage.Step();
        _server.Answer("b2", 20, Page);
        Assert.Equal(Enumerable.Range(Page + 1, 19), _found);
        Assert.False(_source.IsSearchEnded || _source.IsSearching);

        _found.Clear();
        _source.StartSearching("star");
        _server.Answer(null, 60, 3);
        Assert.Equal([60, 61, 62], _found);
        Assert.True(_source.IsSearchEnded);
        Assert.Equal(["star ", "star b1", "star b2"], _server.Asked);
    }

    /// <summary>The one leads back to the same page, the other always has one more; neither has anything new.</summary>
    [Theory]
    [InlineData("same", 2)]
    [InlineData(null, Pages.Most)]
    public void A_server_without_an_end_is_left_alone(string? bookmark, int pages)
    {
        _source.StartSearching("star");
        for (var page = 0; _found.Count == 0 && page < 2 * Pages.Most; page++)
        {
            _server.Answer(bookmark ?? $"b{page}", 1, Page);
            _stage.Step();
        }
        Assert.Equal((pages, true), (_server.Asked.Count, _source.IsSearchEnded));
    }

    [Fact]
    public void An_answer_for_an_earlier_text_comes_too_late()
    {
        _source.StartSearching("sta");
        var late = _server.Request;
        _source.StopSearching();
        _source.StartSearching("star");
        Server.Answer(late, "old", 70, 2);
        Assert.Empty(_found);
        _server.Answer(null, 80, 1);
        Assert.Equal([80], _found);

        _found.Clear();
        _source.StopSearching();
        _source.StartSearching("more");
        _server.Request.Completion!("searchSkyObjects", QueryRequest.Status.ConnectionError, null);
        Assert.Equal([-1], _found);
        Assert.True(_source.IsSearchEnded);
    }

    /// <summary>What people typed may be the name of something that only the server knows, however near it comes to one of ours.</summary>
    [Fact]
    public void Finds_count_when_they_hold_the_words_as_they_were_typed()
    {
        SearchEngine.Instance.AddItem(Item("Andromeda"));
        var typed = SearchEngine.Instance.Read("andromida");
        Assert.True(typed.Terms is [{ IsGuess: true }]);
        _source.StartSearching("andromida");
        Assert.Equal(["andromida "], _server.Asked);
        Assert.Equal((true, false), (IsRelevant("Andromida Prime"), IsRelevant("Andromeda")));

        bool IsRelevant(string name) => SearchEngine.IsRelevant(Item(name), _source.SearchWords) != null;
        static SearchItem Item(string name)
        {
            var item = new SearchItem { DisplayName = name, Priority = 100 };
            item.AddSearchString(name, SearchWordPriority.NameOfObject, true);
            return item;
        }
    }

    public void Dispose() => _stage.Dispose();

    private sealed class Server : SkyObjectsDataDownloader
    {
        public List<string> Asked { get; } = [];
        public QueryRequest Request { get; private set; } = null!;

        public static void Answer(QueryRequest request, string? bookmark, int first, int count) =>
            request.Completion!("searchSkyObjects", QueryRequest.Status.Complete, new JsonObject
            {
                ["bookmark"] = bookmark,
                ["nodes"] = new JsonArray([.. Enumerable.Range(first, count)
                .Select(id => new JsonObject { ["__typename"] = "Star", ["id"] = id, ["name"] = $"Star {id}" })]),
            });

        public void Answer(string? bookmark, int first, int count) => Answer(Request, bookmark, first, count);

        protected override void Post(QueryRequest request, JsonObject? variables)
        {
            Request = request;
            Asked.Add($"{variables!["key"]} {variables["after"]}");
        }
    }
}
