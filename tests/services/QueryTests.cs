using System.Text.Json.Nodes;
using Ostrel.Network;
using Ostrel.Server;
using Ostrel.Service.Core;
using Ostrel.Service.Core.GraphQL;
using Xunit;

namespace Ostrel.Tests;

public sealed class QueryTests : IDisposable
{
    private const string Stars = "query Stars { stars { id } }";

    private readonly Stage _stage = new(draw: false);
    private readonly TestServer _server = new();
    private readonly LogLines _log = new();
    private readonly List<string> _answers = [];
    private readonly Events _events = new();

    public QueryTests()
    {
        Dispatcher.Instance!.Ensure();
        Analytics.Instance!.AddAnalytics(_events);
        _server.Answers["Stars"] = _ => """{"data":{"Stars":[{"id":1}]}}""";
    }

    public void Dispose()
    {
        _log.Dispose();
        _stage.Dispose();
        _server.Dispose();
    }

    [Fact]
    public void A_text_unknown_to_the_server_is_sent_whole_once()
    {
        Assert.Equal("Stars Complete [{\"id\":1}]", Ask(Stars));
        const string Digest = "c8a04d30486dea58947fceb72fbf88c285d4f795ee1fbe8a14999c3f0a5840cd";
        const string Target = $"/?operationName=Stars&extensions=%7b%22persistedQuery%22%3a%7b%22version%22%3a1%2c%22sha256Hash%22%3a%22{Digest}%22%7d%7d";
        Assert.Equal([("GET", Target), ("POST", "/")], _server.Requests.Select(request => (request.Method, request.Target)));
        Assert.Equal(
            $$$$"""{"operationName":"Stars","query":"{{{{Stars}}}}","variables":null"""
                + $$$$""","extensions":{"persistedQuery":{"version":1,"sha256Hash":"{{{{Digest}}}}"}}}""", _server.Requests[1].Body);
        Assert.Equal(("application/json", AppIdentifier.ApplicationIdentifier, ViewerState.Id),
            (_server.Requests[0].Headers["Content-Type"], _server.Requests[0].Headers["X-Ostrel-App-Id"], _server.Requests[0].Headers["X-UDTag"]));
    }

    [Fact]
    public void Letters_and_signs_of_all_languages_reach_the_server()
    {
        var variables = new JsonObject { ["key"] = "Pléiades + M45", ["first"] = 25, ["after"] = null, ["langCode"] = "fr" };
        _server.Answers["Search"] = asked => $$$"""{"data":{"Search":{{{asked!.ToJsonString()}}}}}""";
        Assert.Contains("Complete", Ask("query Search", "Search", variables));
        Assert.EndsWith("&variables=%7b%22key%22%3a%22Pl%c3%a9iades+%2b+M45%22%2c%22first%22%3a25%2c%22after%22%3anull%2c%22langCode%22%3a%22fr%22%7d",
            _server.Requests[0].Target);

        // A hundred objects.
        var many = new JsonArray([.. Enumerable.Range(0, 100).Select(i => new JsonObject { ["typename"] = "ArtificialSatellite", ["id"] = 100000 + i })]);
        Assert.Contains("Complete", Ask("query Search", "Search", new() { ["connections"] = many }));
        Assert.InRange(_server.Requests[^1].Target.Length, 7000, 8000);
    }

    [Fact]
    public void An_answer_that_is_still_true_comes_from_the_disk()
    {
        var first = Ask(Stars);
        var file = Directory.GetFiles(QueryCache.ResponseFolderPath).Single(path => !path.EndsWith(".etag"));
        _server.ForgetRequests();
        Assert.Equal(first, Ask(Stars));
        Assert.Equal([File.ReadAllText(file + ".etag")], _server.Requests.Select(request => request.Headers["If-None-Match"]));

        // The body is gone, its tag isn't: once more without it.
        File.WriteAllText(file, "");
        _server.ForgetRequests();
        Assert.Equal(first, Ask(Stars));
        Assert.Equal([true, false], _server.Requests.Select(request => request.Headers.ContainsKey("If-None-Match")));
    }

    [Fact]
    public void Answers_of_a_month_ago_are_dropped()
    {
        Directory.CreateDirectory(QueryCache.ResponseFolderPath);
        foreach (var days in new[] { 29, 31 })
        {
            var file = Path.Combine(QueryCache.ResponseFolderPath, $"{days}");
            File.WriteAllText(file, "");
            File.SetLastWriteTimeUtc(file, WallClock.Utc.AddDays(-days));
        }
        Ask(Stars);
        Assert.Equal((true, false),
            (File.Exists(Path.Combine(QueryCache.ResponseFolderPath, "29")), File.Exists(Path.Combine(QueryCache.ResponseFolderPath, "31"))));
    }

    [Theory]
    [InlineData(Fault.Silent, "Stars ConnectionError ", 1)]
    [InlineData(Fault.SilentHalfway, "Stars ConnectionError ", 1)]
    [InlineData(Fault.CutShort, "Stars ConnectionError ", 1)]
    [InlineData(Fault.Html, "Stars ConnectionError ", 0)]
    [InlineData(Fault.Redirect, "Stars ConnectionError ", 1)]
    [InlineData(Fault.Code, "Stars ConnectionError ", 1)]
    [InlineData(Fault.Huge, "Stars ConnectionError ", 1)]
    [InlineData(Fault.HugePacked, "Stars ConnectionError ", 1)]
    public void A_server_that_misbehaves_is_no_answer(Fault fault, string answer, int events)
    {
        using var other = new TestServer();
        var isSilent = fault is Fault.Silent or Fault.SilentHalfway;
        Http.SilenceTime = isSilent ? TimeSpan.FromSeconds(0.3) : Stage.Patience;
        (_server.Fault, _server.RedirectTo) = (fault, other.Address);
        Assert.Equal(answer, Ask(Stars));
        // On a busy machine the question may be given up before the server has read it.
        Assert.InRange(_server.Requests.Count, isSilent ? 0 : 1, 1);
        Assert.Empty(other.Requests);
        Assert.False(Directory.Exists(QueryCache.ResponseFolderPath));
        Assert.Equal(events, _events.All.Count(name => name.StartsWith("RequestError")));
        if (fault == Fault.Code)
            Assert.Equal(
                [$"RequestError URL={_server.Address[7..]} Source={_server.Address}{_server.Requests[0].Target} "
                    + $"Status=500 Info=Out of order Type=GET Id=Stars"], _events.All);
    }

    [Fact]
    public void A_certificate_that_nobody_vouches_for_ends_the_request()
    {
        using var secure = new TestServer(isSecure: true);
        Assert.Equal("Stars ConnectionError ", Ask(Stars, server: secure.Address));
        Assert.Empty(secure.Requests);
    }

    [Theory]
    [InlineData("""{"data":{"a":{"x":1}}}""", """a Complete {"x":1}, b DataError """)]
    [InlineData("""{"data":{"a":1,"a":2,"b":null}}""", "a Complete 2, b DataError ")]
    [InlineData("""{"data":[1]}""", "a DataError , b DataError ")]
    [InlineData("""{"data":null}""", "Query DataError ")]
    [InlineData("""{"data":{"a":1,"b":2},"errors":[{},null,{"path":["b",0]}]}""", """b DataError {"path":["b",0]}""")]
    [InlineData("""{"data":{"a":1},"errors":[{"path":["c"]},{"path":"a"}]}""", "Query DataError ")]
    [InlineData("""{"errors":{"path":["a"]}}""", "Query DataError ")]
    [InlineData("""{"data":{"a":1}""", "Query ParseDataError ")]
    [InlineData("[]", "Query ParseDataError ")]
    [InlineData("", "Query ParseDataError ")]
    public void Each_answer_reaches_who_asked_for_it(string reply, string answers)
    {
        _server.Answers["Query"] = _ => reply;
        Assert.Equal(answers, Ask("query Query", "Query", tags: ["a", "b"]));
    }

    [Fact]
    public void An_error_of_the_server_is_reported_with_code_and_message()
    {
        _server.Answers["Stars"] = _ => """{"errors":[{"message":"Not found","extensions":{"code":"NOT_FOUND"}},{}]}""";
        Ask(Stars);
        Assert.Equal(["""RequestParseError Id=Stars Status="NOT_FOUND":"Not found" """.TrimEnd(), "RequestParseError Id=Stars Status=null:null"], _events.All);
    }

    [Fact]
    public void What_a_header_cannot_carry_is_left_out_and_its_value_never_logged()
    {
        var header = new Dictionary<string, string> { ["X-Token"] = "secret\nX: 1", ["X-UDTag"] = "me" };
        Assert.Contains("Complete", Ask(Stars, header: header));
        Assert.Equal((false, "me"), (_server.Requests[0].Headers.ContainsKey("X-Token"), _server.Requests[0].Headers["X-UDTag"]));
        Assert.Equal("Query.AddHeader: bad header: key:X-Token value.Length:11 QueryName:Stars", _log.Errors[0]);
    }

    [Theory]
    [InlineData("query Stars", true, "POST")]
    [InlineData("\n\t\t\tmutation Stars", false, "POST")]
    public void Who_changes_something_or_wants_no_old_answer_sends_the_whole_text(string text, bool skipCachedRequest, string method)
    {
        Assert.Contains("Complete", Ask(text, skipCachedRequest: skipCachedRequest));
        Assert.Contains("Complete", Ask(text, skipCachedRequest: skipCachedRequest));
        Assert.Equal([method, method], _server.Requests.Select(request => request.Method));
        Assert.True(_server.Requests[1].Headers.ContainsKey("If-None-Match"));
    }

    [Fact]
    public void Without_a_server_a_question_fails_in_a_later_frame_and_nothing_is_said()
    {
        QueryPool.Post(new("Stars", Stars, (tag, status, json) => _answers.Add($"{tag} {status} {json}")), null, new States(""));
        Assert.Empty(_answers);
        _stage.Step(2);
        Assert.Equal("Stars ConnectionError ", Assert.Single(_answers));
        Assert.Empty(_events.All);
        Assert.DoesNotContain(_log.All, line => !line.StartsWith("Info"));
    }

    [Fact]
    public void After_a_reset_nobody_hears_of_what_ran_before()
    {
        _server.Fault = Fault.Silent;
        QueryPool.Post(new("Stars", Stars, (_, _, _) => _answers.Add("late")), null, new States(_server.Address));
        _stage.Until(() => _server.Requests.Count > 0);
        _stage.Dispose();
        using var next = new Stage(draw: false);
        Dispatcher.Instance!.Ensure();
        for (var i = 0; i < 20; i++, Thread.Sleep(1))
            next.Step();
        Assert.Empty(_answers);
    }

    private string Ask(string text, string name = "Stars", JsonObject? variables = null, string? server = null, string[]? tags = null,
        Dictionary<string, string>? header = null, bool skipCachedRequest = false)
    {
        _answers.Clear();
        var request = new QueryRequest(name, RequestType.Main, text, header,
            (tag, status, json) => _answers.Add($"{tag} {status} {Json.Serialize(json).Replace("null", "")}"));
        if (tags != null)
            request.Tags = tags;
        QueryPool.Post(request, variables, new States(server ?? _server.Address), skipCachedRequest);
        Assert.Empty(_answers);
        _stage.Until(() => _answers.Count > 0);
        _stage.Step(2);
        return string.Join(", ", _answers);
    }

    private sealed class States(string server) : BaseServiceStates
    {
        public override string ServerUrl(RequestType type) => server;
    }
}
