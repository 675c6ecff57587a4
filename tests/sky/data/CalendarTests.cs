/*
 * Runs the calendar store and its feed downloader against a real SQLite file, with the test itself
 * playing the server. The constructor creates the tables, then opens the store and a downloader
 * whose sender only records what it is given. A test asks through Ask, looks at the newest entry
 * in _requests and completes it through Answer, with JSON put together by Page and Edge. What the
 * callers hear gathers in _told, so a test can check both what was stored and who was told, and
 * when.
 */
using System.Security.Cryptography;
using System.Text;
using System.Text.Json.Nodes;
using Ostrel.Service.Core.GraphQL;
using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;
using Ostrel.SQLite;
using Xunit;

namespace Ostrel.Tests;

public sealed class CalendarTests : IDisposable
{
    private readonly Stage _stage = new(draw: false);
    private readonly SQLiteCalendarEventsDB _db;
    /// <summary>
    /// In the order they were sent. Nothing is taken out, so the count is that of all requests and
    /// the last entry is the one still to be answered.
    /// </summary>
    private readonly List<(QueryRequest Request, JsonObject Variables)> _requests = [];
    private readonly CalendarDataDownloader _downloader;
    private readonly List<(bool Saved, bool NotModified)> _told = [];

    public CalendarTests()
    {
        // Field initialisers run before this body, so the stage is there by the time the folder is
        // read.
        var path = Path.Combine(Folders.Persistent, "events.sqlite");
        using (var tables = new SQLiteConnection(path))
        {
            // The CHECK gives the tests a row that the database itself refuses: a magnitude of 100
            // fails, while 99 or NULL passes.
            tables.Execute("""
                CREATE TABLE events (eventId TEXT PRIMARY KEY, type INTEGER, startDate REAL, endDate REAL,
                    typeTag TEXT, nameTag TEXT, descriptionTag TEXT, wikiUrlTag TEXT, hintTag TEXT,
                    fullnameTag TEXT, magnitude REAL CHECK (magnitude IS NULL OR magnitude < 100))
                """);
            tables.Execute("CREATE TABLE event_objects (eventId TEXT, type INTEGER, objectId INTEGER)");
            tables.Execute("CREATE TABLE feed_cursors (name TEXT PRIMARY KEY, cursor TEXT)");
            // The cursor row must exist with NULL in it: the first request is then expected to
            // carry no "after".
            tables.Execute("INSERT INTO feed_cursors VALUES ('events', NULL)");
        }
        _db = new SQLiteCalendarEventsDB(path);
        _downloader = new CalendarDataDownloader(_db, (request, variables) => _requests.Add((request, variables)), static () => true);
    }

    public void Dispose()
    {
        // In reverse order of creation, so the database file is closed before the stage it was
        // opened under goes.
        _db.Dispose();
        _stage.Dispose();
    }

    [Fact]
    public void Events_are_found_by_kind_object_and_span()
    {
        // The id serves as the name tag too, and the magnitude is fixed, so that reading one event
        // back shows whether these columns survive.
        CalendarEvent Of(string id, CalendarEventType type, double start, double end, params List<CalendarEventObject> objects) =>
            new(id, type, start, end, objects) { NameTag = id, Magnitude = 1.5 };
        var moon = new CalendarEventObject(SkyObjectType.Planet, 31);
        // The shower's object has the number 31 like the moon but another type, so a search by
        // object has to compare both.
        Assert.True(_db.ApplyEventsChangesFeed(new Dictionary<string, CalendarEvent?>
        {
            ["full"] = Of("full", CalendarEventType.FullMoon, 10, 10, moon),
            ["shower"] = Of("shower", CalendarEventType.MeteorShower, 5, 20, new CalendarEventObject(SkyObjectType.MeteorShower, 31)),
            ["late"] = Of("late", CalendarEventType.FullMoon, 40, 40, moon, new CalendarEventObject(SkyObjectType.Planet, 4)),
        }, "1"));

        // Start and end both 0 set no limit on the span. The ids are sorted here, so the tests
        // don't depend on the order of the rows.
        string Ids(CalendarEventObject? about, CalendarEventType? type, double start, double end) =>
            string.Join(' ', _db.GetEvents(about, type, start, end).Select(found => found.Id).Order());
        Assert.Equal("full late shower", Ids(null, null, 0, 0));
        Assert.Equal("full late", Ids(moon, null, 0, 0));
        // The start of the span is included and its end is not: "full" at 10 is found, "late" at
        // 40 isn't. "shower" runs from 5 to 20 and counts because it overlaps.
        Assert.Equal("full shower", Ids(null, null, 10, 40));
        Assert.Equal("full", Ids(moon, CalendarEventType.FullMoon, 1, 20));
        var late = _db.GetEvent("late")!;
        Assert.Equal(("late", 1.5, 2, 4), (late.NameTag, late.Magnitude, late.Objects!.Count, late.Objects[1].Number));
        Assert.Null(_db.GetEvent("none"));

        // What has no date doesn't keep the others away.
        Assert.True(_db.ApplyEventsChangesFeed(new Dictionary<string, CalendarEvent?>
        {
            ["endless"] = Of("endless", CalendarEventType.FullMoon, double.PositiveInfinity, double.PositiveInfinity, moon),
            ["open"] = Of("open", CalendarEventType.FullMoon, 50, 1e300, moon),
        }, "2"));
        Assert.Equal(("full late shower", 3, null), (Ids(null, null, 0, 0), _db.GetEvents().Count, _db.GetEvent("endless")));
    }

    [Fact]
    public void All_pages_are_stored_each_with_its_cursor_and_every_caller_is_told()
    {
        // Three callers ask before the first answer arrives, yet they share one run: the loop
        // below finds a single request at page 0.
        for (var i = 0; i < 3; i++)
            _downloader.DownloadAndSaveEventsChangesFeed((saved, notModified) => _told.Add((saved, notModified)));
        // Offsets 0, 500 and 1000 go with the cursors null, "c1" and "c2". The last page holds the
        // remaining 200 events.
        for (var (page, offset) = (0, 0); offset < 1200; offset += 500, page++)
        {
            Assert.Equal((page + 1, 500, page == 0 ? null : "c" + page),
                (_requests.Count, (int)_requests[^1].Variables["first"]!, (string?)_requests[^1].Variables["after"]));
            // Callers hear nothing until the last page is stored.
            Assert.Empty(_told);
            Answer(Page(1200, offset, "c" + (page + 1), Enumerable.Range(offset, Math.Min(500, 1200 - offset)).Select(i => Edge("e" + i))));
            // The cursor is stored along with its page, so a run that breaks off can go on from
            // there.
            Assert.Equal("c" + (page + 1), _db.GetEventsFeedCursor());
        }
        Assert.Equal([(true, false), (true, false), (true, false)], _told);
        Assert.Equal(1200, _db.GetEvents().Count);

        // Straight after a complete run the caller is answered without a request, so the count
        // stays at 3. An hour of stage time later the server is asked again, and an empty page
        // counts as saved but not modified.
        Ask();
        Assert.Equal((true, true, 3), (_told[^1].Saved, _told[^1].NotModified, _requests.Count));
        _stage.Step(seconds: 3600);
        Ask();
        Answer(Page(0, 0, null, []));
        Assert.Equal((true, true, 4), (_told[^1].Saved, _told[^1].NotModified, _requests.Count));
    }

    [Fact]
    public void A_page_that_cannot_be_stored_is_asked_for_again()
    {
        Ask();
        Answer(Page(4, 0, "1", [Edge("kept")]));
        // The third event breaks the CHECK on the magnitude, and the two before it must go with
        // it: a page is stored whole or not at all, and the cursor stays at "1".
        Answer(Page(4, 1, "2", [Edge("lost"), Edge("lost too"), Edge("refused", magnitude: 100)]));
        Assert.Equal([(false, false)], _told);
        Assert.Equal(("1", 1), (_db.GetEventsFeedCursor(), _db.GetEvents().Count));

        // The page before is news to the callers still.
        Ask();
        Assert.Equal("1", (string?)_requests[^1].Variables["after"]);
        Answer(Page(0, 0, null, []));
        // The last page was empty, but "kept" was stored by the run that failed, and its callers
        // were never told of it. Hence this run is not reported as unmodified.
        Assert.Equal((true, false), _told[^1]);
    }

    [Fact]
    public void A_failed_request_ends_the_run_once()
    {
        Ask();
        // The same request is completed twice. The second call must be ignored, or the caller
        // would be told twice.
        for (var i = 0; i < 2; i++)
            _requests[0].Request.Completion!("eventsChangesFeed", QueryRequest.Status.ConnectionError, null);
        Assert.Equal([(false, false)], _told);
        Ask();
        // Without a total, an offset or events the page still ends the run, so no third request
        // follows.
        Answer("""{"edges":[]}""");
        Assert.Equal((2, 2), (_requests.Count, _told.Count));
    }

    [Fact]
    public void What_can_be_read_of_a_page_counts()
    {
        // Left out are the bare number, the removal without an id, the start without a zone, the
        // event whose endDate is absent rather than null, and the type given as a number in text.
        // The total is read even though it is a string, and three sky objects come down to one.
        var page = EventsChangesFeed.Parse(Json.Parse("""
            {"totalCount":"9","offset":0,"edges":[
                5, {"removed":true,"node":{"id":"b"}}, {"removed":true,"node":{}},
                {"node":{"id":"zone","eventType":"FullMoon","startDate":"2026-01-03T10:00:00","endDate":null}},
                {"node":{"id":"end","eventType":"FullMoon","startDate":"2026-01-03T10:00:00Z"}},
                {"node":{"id":"kind","eventType":"27","startDate":"2026-01-03T10:00:00Z","endDate":null}},
                {"cursor":"x","node":{"id":"offset","eventType":"Opposition","startDate":"2026-01-03T12:00:00+02:00","endDate":"2026-01-04T12:00:00Z",
                    "skyObjects":[{"__typename":"Planet","id":5},{"__typename":"planet","id":5},{"__typename":"Star"}]}}]}
            """))!;
        Assert.Equal((9, "x", "b offset"), (page.TotalCount, page.FeedCursor, string.Join(' ', page.EventsChanges.Keys)));
        // A removal is kept as a key with a null value, which sets it apart from an id the page
        // doesn't mention.
        Assert.Null(page.EventsChanges["b"]);
        var opposition = page.EventsChanges["offset"]!;
        // Noon of 4 January 2026.
        Assert.Equal((2461045, 26), (opposition.EndDate, Math.Round((opposition.EndDate - opposition.StartDate) * 24)));
        Assert.Equal([new CalendarEventObject(SkyObjectType.Planet, 5)], opposition.Objects!);
    }

    [Fact]
    public void The_server_knows_the_question_by_its_hash()
    {
        Ask();
        var text = _requests[0].Request.Scheme;
        // Pins the length and the first 16 hex digits of the hash. Even a changed space in the
        // query text gives another hash and fails here.
        Assert.Equal((516, "809b0543c7421785"), (text.Length, Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(text)))[..16]));
    }

    private void Ask() => _downloader.DownloadAndSaveEventsChangesFeed((saved, notModified) => _told.Add((saved, notModified)));
    private void Answer(string page) => _requests[^1].Request.Completion!("eventsChangesFeed", QueryRequest.Status.Complete, Json.Parse(page));

    /// <summary>
    /// A cursor adds an element without a node, which carries no event and so doesn't count among
    /// those stored. Null adds nothing.
    /// </summary>
    private static string Page(int total, int offset, string? cursor, IEnumerable<string> edges)
    {
        // The last element alone tells where to go on.
        if (cursor != null)
            edges = edges.Append("{\"cursor\":\"" + cursor + "\"}");
        return "{\"totalCount\":" + total + ",\"offset\":" + offset + ",\"edges\":[" + string.Join(',', edges) + "]}";
    }

    private static string Edge(string id, double magnitude = 1) =>
        "{\"removed\":false,\"node\":{\"id\":\"" + id
            + "\",\"eventType\":\"FullMoon\",\"startDate\":\"2026-01-03T10:00:00Z\",\"endDate\":null,\"magnitude\":" + magnitude + "}}";
}
