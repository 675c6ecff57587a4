/*
 * Drives a SkyMediaProvider without a network: the delegate given to it only lists each request,
 * and a test plays the server later by calling that request's Completion. Ask requests pictures of
 * one star with three callbacks, which write a line to _told for pictures, for none in the store
 * and for none from the server, so that wording and order can be compared. Memory is the store
 * behind the provider. A test runs as Ask, then Answer, then a look at _told, _requests or the
 * store.
 */
using System.Text.Json.Nodes;
using Ostrel.Service.Core.GraphQL;
using Ostrel.Service.Media;
using Ostrel.Sky;
using Ostrel.Sky.Media;
using Ostrel.Sky.SkyCalculator;
using Xunit;

namespace Ostrel.Tests;

/// <summary>Pictures of objects and events, with a server that answers by hand.</summary>
public sealed class SkyMediaTests : IDisposable
{
    private readonly Stage _stage = new(draw: false);
    private readonly Memory _db = new();
    private readonly List<(QueryRequest Request, JsonObject Variables)> _requests = [];
    private readonly List<string> _told = [];
    private readonly SkyMediaProvider _media;
    private readonly Star _sirius = new() { Id = 32349 };

    public SkyMediaTests()
    {
        Dispatcher.Instance!.Ensure();
        _media = new(null, _db, (request, variables) =>
            _requests.Add((request, variables)))
        { SkyObjectMediaTypes = [SkyObjectMediaType.InfoCard, SkyObjectMediaType.Hint, SkyObjectMediaType.Sky] };
        // Gallery is stored but isn't among the three kinds asked for, so it shows what an answer
        // does to pictures outside the request.
        _db.Stored = new() { [SkyObjectMediaType.InfoCard] = [Picture("old")], [SkyObjectMediaType.Gallery] = [Picture("gallery")] };
    }

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void Who_asks_while_a_request_is_on_its_way_shares_it()
    {
        Ask("a");
        Ask("b");
        Assert.Equal(["a InfoCard old", "a here no Hint", "a here no Sky", "b InfoCard old", "b here no Hint", "b here no Sky"], _told);
        var (request, variables) = Assert.Single(_requests);
        Assert.Equal(("Star", "32349", "en"), ((string?)variables["typename"], (string?)variables["id"], (string?)variables["langCode"]));
        Assert.Contains("infoCardMediaItems {\n      ...mediaItemFields\n    }\n    hintMediaItems", request.Scheme);

        _told.Clear();
        Answer(Item("infoCard", "new"));
        // The answer is told kind by kind, and within a kind in the order of asking. It holds no
        // hint or sky pictures, so both askers hear that too.
        Assert.Equal(["a InfoCard new", "b InfoCard new", "a there no Hint", "b there no Hint", "a there no Sky", "b there no Sky"], _told);
        // The next one asks again, and nothing is new.
        _told.Clear();
        Ask("c");
        _told.Clear();
        // The ids are those already stored, so UpdateMedia returns false and c isn't handed
        // InfoCard again: the first line it hears is about Hint.
        Answer(Item("infoCard", "new"));
        Assert.Equal((2, "c there no Hint"), (_requests.Count, _told[0]));
    }

    [Fact]
    public void Pictures_stay_when_an_answer_cannot_be_read_or_says_nothing_of_them()
    {
        Ask("a");
        // An object where a list belongs can't be read, so the stored InfoCard stays, though the
        // asker still hears that the server had none.
        Answer("""{ "infoCardMediaItems": { "id": 1 }, "hintMediaItems": null }""");
        Assert.Equal("old gallery", string.Join(' ', _db.Stored!.Values.SelectMany(static it => it).Select(static it => it.Id)));
        Assert.Contains("a there no InfoCard", _told);
        Ask("b");
        Answer("{}");
        // A missing key isn't the same as an unreadable one: "old" is dropped, while Gallery,
        // which wasn't asked for, stays.
        Assert.Equal("gallery", string.Join(' ', _db.Stored!.Values.SelectMany(static it => it).Select(static it => it.Id)));
    }

    [Fact]
    public void Without_a_server_or_an_owner_everyone_hears_it()
    {
        _media.RequestMedia((SkyObject?)null, null, type => _told.Add("none of " + type), null);
        Assert.Equal(3, _told.Count);
        _media.CalendarEventMediaTypes = [CalendarEventMediaType.Map];
        _media.RequestMedia(new CalendarEvent(CalendarEventType.Rise, 1, 1, null), null, null, _ => _told.Add("never"));
        Assert.Empty(_requests);

        Ask("a");
        _told.Clear();
        _requests[0].Request.Completion!("skyObject", QueryRequest.Status.ConnectionError, null);
        Assert.Equal(["a there no InfoCard", "a there no Hint", "a there no Sky"], _told);
    }

    private static MediaItem<ImageContent> Picture(string id) => new(id, new("en", id, null, null, "https://pictures.example/" + id, null, null, null));
    private static string Item(string kind, string id) =>
        $$"""
        { "{{kind}}MediaItems": [
          { "id": "{{id}}", "content": { "langCode": "en", "name": "{{id}}", "sourceUrl": "https://pictures.example/{{id}}" } }] }
        """;

    private void Ask(string who) =>
        _media.RequestMedia(_sirius, (_, type, media) => _told.Add($"{who} {type} {string.Join(' ', media.Select(static it => it.Id))}"),
        type => _told.Add($"{who} here no {type}"), type => _told.Add($"{who} there no {type}"));

    private void Answer(string json) => _requests[^1].Request.Completion!("skyObject", QueryRequest.Status.Complete, Json.Parse(json));

    private sealed class Memory : IMediaDB
    {
        public Dictionary<SkyObjectMediaType, List<MediaItem<ImageContent>>>? Stored { get; set; }
        public Dictionary<SkyObjectMediaType, List<MediaItem<ImageContent>>>? GetMedia((SkyObjectType Type, int Id) skyObject, string language) => Stored;
        public Dictionary<CalendarEventMediaType, List<MediaItem<ImageContent>>>? GetMedia(string eventId, string language) => null;
        public bool UpdateMedia(string eventId, string language, IReadOnlyDictionary<CalendarEventMediaType, List<MediaItem<ImageContent>>?>? media) => false;

        public bool UpdateMedia((SkyObjectType Type, int Id) skyObject, string language,
            IReadOnlyDictionary<SkyObjectMediaType, List<MediaItem<ImageContent>>?>? media)
        {
            var before = Ids();
            // What is handed in replaces the whole store. A kind that the provider leaves out is
            // gone, so Gallery survives only if the provider passes it on.
            Stored = media!.ToDictionary(static it => it.Key, static it => it.Value!);
            return before != Ids();
        }

        public void Dispose() { }

        /// <summary>
        /// Sorted, and with the kind before each id (as in "InfoCardnew"), so a mere change of
        /// order doesn't count as news.
        /// </summary>
        private string Ids() => string.Join(' ', Stored!.SelectMany(static it => it.Value.Select(item => $"{it.Key}{item.Id}")).Order());
    }
}
