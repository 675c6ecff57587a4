/*
 * Checks how the provider gathers the wishes of several lists into one question and hands each
 * list its own objects. Server takes the downloader's place and notes the numbers asked for, and
 * Answer completes the latest question. Want makes a wish under a tag and writes what comes back
 * to _got.
 */
using System.Text.Json.Nodes;
using Ostrel.NoctovaPro.Search;
using Ostrel.Service.Core.GraphQL;
using Ostrel.Sky;
using Ostrel.Sky.Data;
using Xunit;

namespace Ostrel.Tests;

public sealed class ServerObjectsTests : IDisposable
{
    private readonly Stage _stage = new();
    private readonly Server _server = new();
    private readonly ServerObjectsProvider _provider;
    private readonly List<string> _got = [];

    public ServerObjectsTests()
    {
        SkyObjectsDataDownloader.Instance = _server;
        ServiceInitializer.RegisterInstance<IObjects>(new SimpleObjects());
        _provider = new();
        // The first question waits until these four have spoken, even those that want nothing.
        _provider.Register(["a", "b", "c", "d"]);
    }

    [Fact]
    public void One_question_asks_for_all_lists_together()
    {
        Want("a", 1, 2);
        Want("b", 2, 3);
        Want("c");
        Assert.Empty(_server.Asked);
        Want("d");
        // Both a and b want 2, and it is asked for once.
        Assert.Equal(["1 2 3"], _server.Asked);

        // Of what a list wants while the server thinks, the last counts.
        Want("a", 7);
        Want("a", 8);
        // Star 1 is missing and the order is reversed. So a gets only 2, and b gets its stars in
        // the order of its wish.
        _server.Answer(3, 2);
        Assert.Equal(["a: 2", "b: 2 3", "c: ", "d: "], _got);
        Assert.Equal(["1 2 3", "8"], _server.Asked);
    }

    [Fact]
    public void A_failure_ends_the_waiting()
    {
        Want("a", 1);
        Want("b");
        Want("c");
        Want("d");
        _server.Answer(null);
        Assert.Empty(_got);
        // After the failure nothing is pending, so a single list's wish goes out at once.
        Want("b", 5);
        Assert.Equal(["1", "5"], _server.Asked);
    }

    public void Dispose() => _stage.Dispose();

    private void Want(string tag, params int[] ids) =>
        _provider.RequestObjects(tag,
            new([.. ids.Select(id => (SkyObjectType.Star, id))], found => _got.Add($"{tag}: {string.Join(' ', found.Select(one => one.Id))}")));

    private sealed class Server : SkyObjectsDataDownloader
    {
        private QueryRequest _request = null!;

        public List<string> Asked { get; } = [];

        public void Answer(params int[]? ids)
        {
            var stars = ids?.Select(id =>
                JsonNode.Parse($$"""{"__typename": "Star", "id": {{id}}, "name": "Star", "ra": 1, "dec": 1, "mag": 1}""")).ToArray();
            // Answer(null) passes no array at all and stands for a lost connection; Answer() would
            // be an empty but successful reply.
            _request.Completion!("skyObjects", stars == null ? QueryRequest.Status.ConnectionError : QueryRequest.Status.Complete,
                stars == null ? null : new JsonArray(stars));
        }

        protected override void Post(QueryRequest request, JsonObject? variables)
        {
            _request = request;
            Asked.Add(string.Join(' ', variables!["connections"]!.AsArray().Select(one => one!["id"]!.ToString())));
        }
    }
}
