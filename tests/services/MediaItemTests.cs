/*
 * Checks how media items are read from JSON and how MediaItemDownload keeps them. The first test
 * builds items directly and looks at what survives bad values. The second changes the server's
 * answer between downloads and compares the results with the number of requests, to tell a kept
 * item from a fetched one. Asker supplies the address and the language.
 */
using System.Text.Json.Nodes;
using Ostrel.Server;
using Ostrel.Service.Core;
using Ostrel.Service.Media;
using Xunit;

namespace Ostrel.Tests;

public sealed class MediaItemTests : IDisposable
{
    /// <summary>
    /// The 7 among the languages and the thumbnail with nothing but a name are there to be dropped.
    /// The width 32.0 must still be read as 32.
    /// </summary>
    private const string Good = """
        {"id":"a/b","contentLangs":["en",7,"de"],"content":{"langCode":"en","name":"A","sourceUrl":"https://x/","thumbnails":[{"fileName":"a"},
        {"fileName":"b.jpg","etag":"\"1\"","width":32.0,"height":18,"length":9,"contentType":"image/jpeg"}]}}
        """;

    private readonly Stage _stage = new(draw: false);
    private readonly TestServer _server = new();

    public MediaItemTests() => Dispatcher.Instance!.Ensure();

    public void Dispose()
    {
        _stage.Dispose();
        _server.Dispose();
    }

    [Fact]
    public void What_can_be_read_of_an_item_is_kept()
    {
        var item = new MediaItem<ImageContent>(JsonNode.Parse(Good));
        Assert.Equal(["en", "de"], item.CurrentLangs!);
        // The thumbnail takes over the id of its item, as it has none of its own.
        Assert.Equal(("b.jpg", 32, "a/b"), item.Content!.Thumbnails!.Single() is var file ? (file.FileName, file.Width, file.Id) : default);
        Assert.Null(item.Content.Copyrights);

        // Without a playlist it is no film.
        Assert.Null(new MediaItem<VideoContent>(JsonNode.Parse(Good)).Content);
        // Content that cannot be used becomes null and the item remains, but an item without an id
        // throws.
        Assert.Null(new MediaItem<ImageContent>(JsonNode.Parse("""{"id":"a","content":{"sourceUrl":"x","thumbnails":[{}]}}""")).Content);
        Assert.Equal("Id is null", Assert.Throws<FormatException>(() => new MediaItem<ImageContent>(new JsonObject())).Message);
    }

    [Fact]
    public void Only_a_readable_answer_is_kept_and_one_for_each_language()
    {
        // This first answer has an id but no content, so it must not be kept.
        var (answer, given) = ("""{"id":"a/b"}""", 0);
        _server.Answers["imageItem"] = _ =>
        {
            // The text is built before the counter rises. Once the test sees the count, this reply
            // already holds the old answer, and changing the variable cannot alter it.
            var text = $$$"""{"data":{"image":{{{answer}}}}}""";
            given++;
            return text;
        };
        var got = new List<string?>();
        Ask("en");
        _stage.Until(() => Volatile.Read(ref given) > 0);
        // Leaves the first reply time to arrive and be rejected before the next download begins.
        _stage.Step(20);
        answer = Good;
        Ask("en");
        _stage.Until(() => got.Count == 1);
        var asked = _server.Requests.Count;
        Ask("en");
        // The second result is there without a frame or a new request, so it came from what was
        // kept.
        Assert.Equal((2, asked), (got.Count, _server.Requests.Count));
        // Another language has to be fetched anew, even for the same item.
        Ask("de");
        _stage.Until(() => got.Count == 3);
        Assert.True(_server.Requests.Count > asked);

        void Ask(string language) =>
            _ = new MediaItemDownload<ImageContent>("a/b", new Asker(_server.Address, language), (_, item) => got.Add(item.Content!.Name));
    }

    /// <summary>
    /// Only address and language can differ between two of these, so a new request can be put down
    /// to the language alone.
    /// </summary>
    private sealed record Asker(string Address, string Language) : IBaseServiceStates
    {
        public string ViewerId => "me";
        public string ChannelId => "test";
        public Version AppVersion => new(1, 0);
        public string ServerUrl(RequestType type) => Address;
    }
}
