/*
 * Checks DownloadFile against a TestServer: what it asks for, what it reports and what it leaves
 * on disk. The constructor puts one file with the text "new" on the server and lets _events record
 * the reports. A test then changes the served file or sets a fault, calls the helper Load and
 * compares the status, the folder and the requests received. Load starts the download and steps
 * the stage until the callback has run, so a test reads like sequential code. Stage, server and
 * log are made anew for each test and disposed after it.
 */
using System.Text;
using Ostrel.Network;
using Ostrel.Server;
using Xunit;
using static Ostrel.Network.DownloadFile;

namespace Ostrel.Tests;

public sealed class DownloadTests : IDisposable
{
    private readonly Stage _stage = new(draw: false);
    private readonly TestServer _server = new();
    private readonly LogLines _log = new();
    private readonly Events _events = new();
    /// <summary>
    /// Fields are initialized in the order they stand, so _stage exists before PersistentDataPath
    /// is read here. The folder "new" must not exist beforehand, since one test puts a file in its
    /// place.
    /// </summary>
    private readonly string _path = Path.Combine(Paths.PersistentDataPath, "new", "file.json");

    public DownloadTests()
    {
        Dispatcher.Instance!.Ensure();
        Analytics.Instance!.AddAnalytics(_events);
        Serve("new");
    }

    public void Dispose()
    {
        _log.Dispose();
        _stage.Dispose();
        _server.Dispose();
    }

    [Fact]
    public void Only_a_changed_file_comes_again()
    {
        Assert.Equal((DownloadStatus.Complete, "new", _server.Files["/a b/file.json"].Etag),
            (Load(new() { EtagCheck = true }), File.ReadAllText(_path), LoadEtagFromFile(_path)));
        Assert.Equal(DownloadStatus.NotModified, Load(new() { EtagCheck = true }));
        Serve("newer");
        Assert.Equal((DownloadStatus.Complete, "newer"), (Load(new() { EtagCheck = true }), File.ReadAllText(_path)));
        // Three requests: without a file there is no tag to send, the second sends the stored tag
        // and is answered as not modified, and the third sends the same tag though the server now
        // holds "newer".
        Assert.Equal([null, "\"new\"", "\"new\""], _server.Requests.Select(request => request.Headers.GetValueOrDefault("If-None-Match")));
        Assert.All(_server.Requests, request => Assert.Equal(("/a%20b/file.json", "gzip, identity"), (request.Target, request.Headers["Accept-Encoding"])));

        _server.ForgetRequests();
        Assert.Equal(DownloadStatus.NotModified, Load(new() { ExistCheck = true }));
        Assert.Empty(_server.Requests);
        Assert.Equal(["file.json", "file.json.etag"], Directory.GetFiles(Path.GetDirectoryName(_path)!).Select(Path.GetFileName).Order());
    }

    [Fact]
    public void A_tag_counts_only_with_its_file_and_only_in_quotes()
    {
        Directory.CreateDirectory(Path.GetDirectoryName(_path)!);
        // First a tag lies there without its file, then, after a full load, beside the file but
        // without quotes. In both cases the request goes out without If-None-Match and the file
        // comes whole.
        File.WriteAllText(_path + ".etag", "\"new\"");
        Assert.Equal(DownloadStatus.Complete, Load(new() { EtagCheck = true }));
        File.WriteAllText(_path + ".etag", "new");
        Assert.Equal(DownloadStatus.Complete, Load(new() { EtagCheck = true }));
        Assert.DoesNotContain(_server.Requests, request => request.Headers.ContainsKey("If-None-Match"));
    }

    [Fact]
    public void Conditions_of_an_earlier_call_are_not_sent_for_another_file()
    {
        var header = new Dictionary<string, string> { ["X-Own"] = "1", ["X-Bad"] = "secret\n" };
        Load(new() { Header = header, EtagCheck = true });
        Load(new() { Header = header, EtagCheck = true, DateCheck = true });
        Assert.Equal(["Accept-Encoding", "If-Modified-Since", "If-None-Match", "X-Bad", "X-Own"], header.Keys.Order());
        File.Delete(_path);
        Assert.Equal(DownloadStatus.Complete, Load(new() { Header = header }));
        // Load adds its own headers to the caller's dictionary, which therefore still holds both
        // conditions from the calls before. The third request has neither, since that call asked
        // for no check, while the caller's X-Own goes out as before.
        Assert.Equal((false, false, "1"), (_server.Requests[2].Headers.ContainsKey("If-None-Match"),
            _server.Requests[2].Headers.ContainsKey("If-Modified-Since"), _server.Requests[2].Headers["X-Own"]));
        Assert.DoesNotContain(_log.All, line => line.Contains("secret"));
    }

    [Fact]
    public void A_date_asks_for_younger_files_since_1601_when_there_is_none()
    {
        Assert.Equal(DownloadStatus.Complete, Load(new() { DateCheck = true }));
        File.SetLastWriteTimeUtc(_path, new DateTime(2026, 11, 2, 0, 0, 0, DateTimeKind.Utc));
        Assert.Equal(DownloadStatus.NotModified, Load(new() { DateCheck = true }));
        Assert.Equal(["Mon, 01 Jan 1601 00:00:00 GMT", "Mon, 02 Nov 2026 00:00:00 GMT"],
            _server.Requests.Select(request => request.Headers["If-Modified-Since"]));
    }

    /// <summary>
    /// The last number counts the events reported: Fault.Html is refused without one, while the
    /// other four faults report one.
    /// </summary>
    [Theory]
    [InlineData(Fault.Silent, DownloadStatus.NoAnswer, 1)]
    [InlineData(Fault.SilentHalfway, DownloadStatus.NoAnswer, 1)]
    [InlineData(Fault.CutShort, DownloadStatus.NoAnswer, 1)]
    [InlineData(Fault.Html, DownloadStatus.LoadingError, 0)]
    [InlineData(Fault.Code, DownloadStatus.LoadingError, 1)]
    public void A_server_that_misbehaves_leaves_the_old_file(Fault fault, DownloadStatus status, int events)
    {
        Load(new());
        Serve("newer");
        // Patience is short just where the server falls silent; elsewhere a slow machine must not
        // be taken for a silent server.
        Http.SilenceTime = fault is Fault.Silent or Fault.SilentHalfway ? TimeSpan.FromSeconds(0.3) : Stage.Patience;
        (_server.Fault, _server.Code) = (fault, 404);
        Assert.Equal(status, Load(new() { EtagCheck = true, ContentType = "application/*" }));
        Assert.Equal(("new", "\"new\""), (File.ReadAllText(_path), LoadEtagFromFile(_path)));
        // The two files are the old one and its tag, so a broken transfer leaves no partial file
        // behind.
        Assert.Equal(2, Directory.GetFiles(Path.GetDirectoryName(_path)!).Length);
        Assert.Equal(events, _events.All.Count);
        if (fault == Fault.Code)
            Assert.Equal([$"RequestError URL={_server.Address[7..]} Source={_server.Address}/a b/file.json Status=404"], _events.All);
    }

    [Fact]
    public void Who_asks_for_long_work_may_have_more_patience()
    {
        // With no general patience at all, the request can succeed only by the Patience it carries
        // itself.
        Http.SilenceTime = TimeSpan.Zero;
        HttpReply? reply = null;
        Http.Send(new("GET", _server.Address + "/a%20b/file.json", Patience: Stage.Patience), answer => reply = answer);
        _stage.Until(() => reply != null);
        Assert.Equal((null, "new"), (reply!.Error, Encoding.UTF8.GetString(reply.Bytes)));
    }

    [Theory]
    [InlineData("image/*", "image/png", DownloadStatus.Complete)]
    [InlineData("image/*", "text/html", DownloadStatus.LoadingError)]
    [InlineData("", "text/html", DownloadStatus.Complete)]
    public void A_file_of_another_kind_is_refused(string wanted, string sent, DownloadStatus status)
    {
        _server.Files["/a b/file.json"] = new([1], sent);
        Assert.Equal(status, Load(new() { ContentType = wanted }));
        Assert.Equal(status == DownloadStatus.Complete, File.Exists(_path));
    }

    [Fact]
    public void Another_server_may_give_the_file_but_learns_nothing_of_us()
    {
        using var other = new TestServer();
        other.Files["/a b/file.json"] = new("elsewhere"u8.ToArray());
        Load(new());
        (_server.Fault, _server.RedirectTo) = (Fault.Redirect, other.Address);
        Assert.Equal((DownloadStatus.Complete, "elsewhere"),
            (Load(new() { EtagCheck = true, Header = new() { ["Authorization"] = "secret" } }), File.ReadAllText(_path)));
        // The first load stored a tag. On the way to the other server that tag goes along, while
        // Authorization stays with the server it was meant for.
        Assert.Equal((true, "\"new\"", false), (_server.Requests[^1].Headers.ContainsKey("Authorization"),
            other.Requests[0].Headers["If-None-Match"], other.Requests[0].Headers.ContainsKey("Authorization")));

        // In a circle, and to where nobody should lead us.
        foreach (var (target, times) in new[] { (_server.Address, 6), ("http://example.invalid", 1), ("file://", 1), ("//[::1", 1) })
        {
            // A server that leads back to itself gets six requests, the first and five redirects
            // followed, before Load gives up. The other three targets, among them a file scheme
            // and an address with an unclosed bracket, end after the one request that brought
            // them.
            _server.ForgetRequests();
            _server.RedirectTo = target;
            Assert.Equal((DownloadStatus.NoAnswer, times), (Load(new()), _server.Requests.Count));
        }
    }

    [Fact]
    public void A_certificate_that_nobody_vouches_for_ends_the_download()
    {
        using var secure = new TestServer(isSecure: true);
        Assert.Equal((DownloadStatus.NoAnswer, false), (Load(new(), secure.Address + "/a b/file.json"), File.Exists(_path)));
        Assert.Empty(secure.Requests);
    }

    [Fact]
    public void Not_modified_is_no_answer_for_a_file_that_we_have_not()
    {
        (_server.Fault, _server.Code) = (Fault.Code, 304);
        Assert.Equal(DownloadStatus.LoadingError, Load(new()));
    }

    [Fact]
    public void What_cannot_be_written_is_told_apart()
    {
        // The folder cannot be made where a file has its name. That is reported as WriteError and,
        // unlike a silent server, sends no event.
        File.WriteAllText(Path.GetDirectoryName(_path)!, "a file in the folder's place");
        Assert.Equal(DownloadStatus.WriteError, Load(new()));
        Assert.Empty(_events.All);
    }

    [Fact]
    public void Packed_files_arrive_unpacked_however_large_they_are()
    {
        (_server.Fault, _server.HugeSize) = (Fault.HugePacked, 100 << 20);
        Assert.Equal((DownloadStatus.Complete, 100 << 20), (Load(new()), new FileInfo(_path).Length));
    }

    /// <summary>A picture has an end, also where the server knows none.</summary>
    [Fact]
    public void Of_an_endless_file_nothing_is_kept_and_one_line_tells_it()
    {
        (_server.Fault, _server.HugeSize) = (Fault.HugePacked, 100 << 20);
        DownloadStatus? status = null;
        // Apart from the extension of the target, address and fault are the same as in the test
        // above, so the limit hangs on the extension.
        var path = Path.ChangeExtension(_path, ".png");
        DownloadFile.Load(_server.Address + "/a b/file.json", path, result => status = result);
        _stage.Until(() => status != null);
        Assert.Equal(DownloadStatus.LoadingError, status);
        Assert.Empty(Directory.GetFiles(Path.GetDirectoryName(path)!));
        Assert.Single(_log.All, line => line.Contains("more than 50 MB"));
    }

    [Theory]
    [InlineData("/localizations/noctovapro-google.zip")]
    [InlineData("")]
    public void Without_a_server_there_is_no_address_and_nothing_to_say(string address)
    {
        Assert.Equal(DownloadStatus.LoadingError, Load(new(), address));
        Assert.Empty(_events.All);
        Assert.DoesNotContain(_log.All, line => !line.StartsWith("Info"));
    }

    [Fact]
    public void A_download_in_the_queue_may_be_cancelled()
    {
        var statuses = new List<DownloadStatus>();
        using var isCancelled = new ManualResetEventSlim();
        // The first job blocks the queue, so both downloads are still waiting when the second is
        // cancelled. Without it the second might have begun before Cancel.
        Enqueue(isCancelled.Wait);
        EnqueueLoad(_server.Address + "/a b/file.json", _path, statuses.Add);
        EnqueueLoad(_server.Address + "/a b/file.json", _path + "2", statuses.Add).Cancel();
        isCancelled.Set();
        _stage.Until(() => statuses.Count > 0);
        _stage.Step(5);
        Assert.Equal((1, false), (_server.Requests.Count, File.Exists(_path + "2")));
    }

    /// <summary>
    /// The tag is the text in quotes, so a changed text changes the tag. The key holds a plain
    /// space, while the request line has %20.
    /// </summary>
    private void Serve(string text) => _server.Files["/a b/file.json"] = new(Encoding.UTF8.GetBytes(text), "application/json") { Etag = $"\"{text}\"" };

    private DownloadStatus Load(Params parameters, string? address = null)
    {
        DownloadStatus? status = null;
        DownloadFile.Load(address ?? _server.Address + "/a b/file.json", _path, parameters, result => status = result);
        // The callback may not run inside the call, not even when no request is needed, as with
        // ExistCheck or an empty address.
        Assert.Null(status);
        _stage.Until(() => status != null);
        return status!.Value;
    }
}
