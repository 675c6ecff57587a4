/*
 * Tests SkyObjectsDataDownloader without a network: the nested Downloader overrides Post and keeps
 * the requests in Asked, and a test plays the server by calling Answer or Fail with a request's
 * index. Those helpers run the request's Completion, which leads on to the listeners and, for the
 * feed and the satellite elements, to SkyObjectsDB. Answers to searches and object lists are
 * checked at once, whereas stored downloads need StepUntil on the stage before their results can
 * be read.
 */
using System.Security.Cryptography;
using System.Text;
using System.Text.Json.Nodes;
using Ostrel.Service.Core.GraphQL;
using Ostrel.Sky;
using Ostrel.Sky.Data;
using Xunit;

namespace Ostrel.Tests;

/// <summary>What the content server is asked, and what becomes of its answers.</summary>
public sealed class SkyObjectsDownloadTests : IDisposable
{
    private readonly Stage _stage = new(draw: false);
    private readonly Downloader _downloader = new();

    /// <summary>
    /// Field initialisers run before this body, so the stage exists by the time Dispatcher.Instance
    /// is read. xUnit makes a new instance of the class for each test case, so each begins with an
    /// empty Asked list.
    /// </summary>
    public SkyObjectsDownloadTests() => Dispatcher.Instance!.Ensure();

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void The_server_knows_the_questions_by_their_hashes()
    {
        _downloader.DownloadAndSaveSkyObjectsChangesFeed(null);
        _downloader.DownloadAndSaveTleAndEphemeris(null);
        _downloader.SearchSkyObjects("a", null, (_, _) => { });
        _downloader.GetSkyObject(SkyObjectType.Star, 1, _ => { });
        _downloader.GetSkyObjects([(SkyObjectType.Star, 1)], _ => { });
        // The hashes stand in the order of the calls above, with the satellite fields last.
        // Sixteen hex digits are the first 8 bytes of SHA-256; even one changed space in a query
        // gives another value, so reformatting a query text fails here.
        Assert.Equal(["9e29dfb9a2766a3a", "e25751e45d8988f1", "430e956f89d982c9", "0f892cc9fb47ca54", "fd4d2bac8f8fda8f", "cfcc616aa7e6a60d"],
            _downloader.Asked.Select(one => one.Request.Scheme).Append(SkyObjectsDataDownloader.SatelliteFields_QueryPart)
                .Select(text => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(text)))[..16]));
    }

    /// <summary>250 objects are three requests; after a failure the rest stays empty.</summary>
    [Theory]
    [InlineData(100, 99, 1, 100)]
    [InlineData(250, 99, 3, 250)]
    [InlineData(250, 1, 2, 100)]
    public void A_long_list_is_asked_in_portions(int count, int failing, int requests, int found)
    {
        IReadOnlyList<SkyObject?>? answer = null;
        _downloader.GetSkyObjects([.. Enumerable.Range(1, count).Select(id => (SkyObjectType.Star, id))], all => answer = all);
        // Asked.Count is read anew in each round because an answer makes the downloader post the
        // next portion: 250 ids go out as 100, 100 and 50. A failing of 99 is an index the loop
        // doesn't reach, so those rows have no failure.
        for (var i = 0; i < _downloader.Asked.Count; i++)
        {
            Assert.Null(answer);
            if (i == failing)
                _downloader.Fail(i);
            else
                _downloader.Answer(i, [.. _downloader.Asked[i].Variables!["connections"]!.AsArray()
                    .Select(one => $$"""{"__typename":"{{one!["typename"]}}","id":{{one["id"]}}}""")]);
        }
        // The list keeps the full length even after a failure: with 250 ids and request 1 failing,
        // no third request is sent and places 100 to 249 are null.
        Assert.Equal((requests, count, found), (_downloader.Asked.Count, answer!.Count, answer.Count(one => one != null)));
        Assert.All(answer.Take(found), (one, i) => Assert.Equal(i + 1, one!.Id));
    }

    [Fact]
    public void A_search_gives_what_can_be_shown()
    {
        (string?, string) found = default;
        _downloader.SearchSkyObjects("comet", "page 2", (bookmark, records) => found = (bookmark, string.Join(' ', records?.Select(one => one.Id) ?? [])));
        Assert.Equal("""{"key":"comet","first":25,"after":"page 2","langCode":null}""", _downloader.Asked[0].Variables!.ToJsonString());
        _downloader.Answer(0,
            """
            {"bookmark":"page 3","nodes":[
              {"__typename":"Star","id":1},{"__typename":"Satellite","id":2},{"__typename":"Starship","id":3},{"__typename":"Planet","id":4}]}
            """);
        // Nodes 2 and 3 are dropped without spoiling the rest of the search, and the bookmark is
        // handed on for asking the next page.
        Assert.Equal(("page 3", "1 4"), found);
    }

    [Fact]
    public void Changes_are_stored_page_by_page_and_all_who_wait_are_told()
    {
        var told = new List<(bool, bool, int?)>();
        void Ask() =>
            _downloader.DownloadAndSaveSkyObjectsChangesFeed((saved, notModified, feed) => told.Add((saved, notModified, feed?.SkyObjectsChanges.Count)));
        Ask();
        // This call comes while the first request is still open, so it posts nothing and its
        // listener joins the one that waits.
        Ask();
        // Offset 0 plus two edges is less than the total of 3, so a second page is asked for,
        // after the last cursor seen. On that page 2 + 1 reaches the total and the download ends.
        _downloader.Answer(0,
            """
            {"totalCount":3,"offset":0,"edges":[
              {"node":{"__typename":"MeteorShower","id":9001,"name":"New"}},{"cursor":"c1","node":{"__typename":"MeteorShower","id":9002}}]}
            """);
        Assert.True(_stage.StepUntil(() => _downloader.Asked.Count == 2));
        Assert.Equal(("c1", "New"), (SkyObjectsDB.Instance.GetSkyObjectsFeedCursor(), SkyObjectsDB.Instance.GetMeteorShower(9001)?.Name));
        Assert.Equal("c1", (string?)_downloader.Asked[1].Variables!["after"]);
        _downloader.Answer(1, """{"totalCount":3,"offset":2,"edges":[{"cursor":"c2","removed":true,"node":{"__typename":"MeteorShower","id":9001}}]}""");
        Assert.True(_stage.StepUntil(() => told.Count == 2));
        Ask();
        // Three edges came, but 9001 is in both pages, which leaves 2 changes. The last Ask is
        // told "not modified" without a new request.
        Assert.Equal([(true, false, 2), (true, false, 2), (true, true, null)], told);
        Assert.Equal((2, null), (_downloader.Asked.Count, SkyObjectsDB.Instance.GetMeteorShower(9001)));
    }

    [Fact]
    public void Whatever_a_download_throws_it_ends_and_all_who_wait_are_answered()
    {
        var told = new List<bool>();
        _downloader.IsBroken = true;
        // Post throws here and so does the listener, yet neither may reach the caller or leave the
        // download marked as running; otherwise the calls below would wait for it and post
        // nothing.
        _downloader.DownloadAndSaveSkyObjectsChangesFeed((_, _, _) => throw new InvalidOperationException("a listener"));
        _downloader.DownloadAndSaveSkyObjectsChangesFeed((saved, _, _) => told.Add(saved));
        _downloader.IsBroken = false;
        _downloader.DownloadAndSaveSkyObjectsChangesFeed((_, _, _) => throw new InvalidOperationException("a listener"));
        _downloader.DownloadAndSaveSkyObjectsChangesFeed((saved, _, _) => told.Add(saved));
        // In a raw string the escape reaches the JSON parser as it is and means half of a
        // surrogate pair, which is no valid text. Bad fields fall back to null and 0 while dec is
        // kept, so one bad value doesn't cost the whole record. The index is 0 because the broken
        // calls were not recorded.
        _downloader.Answer(0, """
            {"totalCount":1,"offset":0,"edges":[{"cursor":"c1","node":{"__typename":"MeteorShower","id":9001,"name":"\ud800","ra":"NaN","dec":5}}]}
            """);
        Assert.True(_stage.StepUntil(() => told.Count == 2));
        Assert.Equal([false, true], told);
        var shower = SkyObjectsDB.Instance.GetMeteorShower(9001)!;
        Assert.Equal((null, 0, 5), (shower.Name, shower.Ra, shower.Dec));
    }

    [Fact]
    public void Fresh_elements_take_the_place_of_the_old_ones()
    {
        var satellite = SkyObjectsDB.Instance.GetSatellites(true)[0];
        var told = 0;
        _downloader.DownloadAndSaveTleAndEphemeris((saved, _, _) => told += saved ? 1 : 0);
        // This one request carries several lists, each answered under its own tag. The listener
        // must still be called once with success, which is why told is compared with 1.
        foreach (var list in _downloader.Asked[0].Request.Tags)
            _downloader.Answer(0, list == "satellites" ? $$$"""[{"id":{{{satellite.Id}}},"elements":{"tle1":"1 new","tle2":"2 new"}}]""" : "[]", list);
        Assert.True(_stage.StepUntil(() => told > 0));
        Assert.Equal((1, "1 new"), (told, SkyObjectsDB.Instance.GetSatellite(satellite.Id, true)!.Tle!.Value.Line1));
    }

    private sealed class Downloader : SkyObjectsDataDownloader
    {
        public List<(QueryRequest Request, JsonObject? Variables)> Asked { get; } = [];
        /// <summary>
        /// Without a tag the answer goes to the first one, which is enough for requests with a
        /// single list.
        /// </summary>
        public void Answer(int request, string json, string? tag = null) =>
            Asked[request].Request.Completion!(tag ?? Asked[request].Request.Tags[0], QueryRequest.Status.Complete, Json.Parse(json));
        public void Answer(int request, List<string> list) => Answer(request, "[" + string.Join(',', list) + "]");
        public void Fail(int request) => Asked[request].Request.Completion!(null, QueryRequest.Status.ConnectionError, null);
        public bool IsBroken { get; set; }

        protected override void Post(QueryRequest request, JsonObject? variables)
        {
            // Throwing before the request is recorded keeps the indexes in Asked free of failed
            // posts.
            if (IsBroken)
                throw new InvalidOperationException("no way to the server");
            Asked.Add((request, variables));
        }
    }
}
