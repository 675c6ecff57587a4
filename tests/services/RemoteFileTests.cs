/*
 * Tests RemoteFileLoader against a server on this machine: resuming, replacing and stopping the
 * transfer of one file. A file is first created from its address and path, then delegates are
 * registered, then processing is started under a name. Several names can want the same file, and
 * the transfer lasts until the last of them stops it.
 */
using Ostrel.Server;
using Xunit;

namespace Ostrel.Tests;

public sealed class RemoteFileTests : IDisposable
{
    private readonly Stage _stage = new(draw: false);
    private readonly TestServer _server = new();
    private readonly string _path = Path.Combine(Paths.PersistentDataPath, "large", "file");

    public RemoteFileTests() => Dispatcher.Instance!.Ensure();

    public void Dispose()
    {
        _stage.Dispose();
        _server.Dispose();
    }

    [Fact]
    public void A_transfer_goes_on_where_it_broke_off_and_begins_anew_for_another_file()
    {
        var (old, changed) = (Bytes(300_000, 1), Bytes(200_000, 2));
        _server.Files["/f"] = new(old);
        var (ends, loader) = (new List<LoadStatus>(), RemoteFileLoader.Instance!);
        loader.CreateRemoteFile(_server.Address + "/f", _path);
        loader.RegisterDelegates("me", _path, null, (status, _) => ends.Add(status));

        // Half of it is here.
        Load(LoadStatus.Complete);
        // The last 150,000 bytes are cut off, so the next transfer has to ask for the range from
        // byte 150,000 on.
        File.WriteAllBytes(_path, old[..150_000]);
        _server.ForgetRequests();
        Load(LoadStatus.Complete);
        Assert.Equal(("bytes=150000-", true), (_server.Requests[^1].Headers["Range"], File.ReadAllBytes(_path).SequenceEqual(old)));
        _server.ForgetRequests();
        Load(LoadStatus.Complete);
        // The file is complete, so a HEAD request is enough and no content is sent.
        Assert.Equal(["HEAD"], _server.Requests.Select(request => request.Method));

        // The new file is shorter than the one on disk. Resuming or overwriting in place would
        // leave old bytes in it.
        _server.Files["/f"] = new(changed);
        Load(LoadStatus.Complete);
        Assert.True(File.ReadAllBytes(_path).SequenceEqual(changed));
        _server.Files.Clear();
        Load(LoadStatus.Interrupted);

        void Load(LoadStatus status)
        {
            ends.Clear();
            // A second start under the same name must not bring a second end.
            loader.StartFileProcessing(_path, "me");
            loader.StartFileProcessing(_path, "me");
            _stage.Until(() => ends.Count > 0);
            Assert.Equal([status], ends);
        }
    }

    [Fact]
    public void It_stops_with_the_last_who_wants_it_and_goes_on_for_the_next()
    {
        _server.Files["/f"] = new(Bytes(1000, 1));
        // The server takes the request but doesn't answer, which holds the transfer open while the
        // names come and go.
        _server.Fault = Fault.Silent;
        var (ends, loader) = (new List<LoadStatus>(), RemoteFileLoader.Instance!);
        loader.CreateRemoteFile(_server.Address + "/f", _path);
        loader.RegisterDelegates("a", _path, null, (status, _) => ends.Add(status));
        loader.StartFileProcessing(_path, "a");
        loader.StartFileProcessing(_path, "b");
        _stage.Until(() => _server.Requests.Count > 0);
        loader.StopFileProcessing(_path, "a");
        _stage.Step(5);
        Assert.Equal((0, false, true), (ends.Count, loader.IsLoadingAnyFile("a"), loader.IsLoadingAnyFile("b")));
        loader.StopFileProcessing(_path, "b");
        _server.Fault = Fault.None;
        loader.StartFileProcessing(_path, "c");
        _stage.Until(() => ends.Count > 1);
        // The delegate of "a" hears both ends, though "a" has stopped and "c" began the second
        // transfer: stopping doesn't unregister it.
        Assert.Equal([LoadStatus.Interrupted, LoadStatus.Complete], ends);
    }

    private static byte[] Bytes(int length, int seed)
    {
        var bytes = new byte[length];
        // The fixed seed gives the same bytes in each run, and different seeds tell the old file
        // from the new one.
        new Random(seed).NextBytes(bytes);
        return bytes;
    }
}
