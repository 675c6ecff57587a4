using System.Globalization;
using System.Net;
using Ostrel.Network;

namespace Ostrel;

/// <summary>A large file that is fetched in as many goes as it takes: each one continues what is there, unless the server has another file by now.</summary>
/// <remarks>Belongs to the main thread; only the transfer runs elsewhere.</remarks>
public sealed class RemoteFile(string remoteFile, string localFile)
{
    private static readonly TimeSpan _patience = TimeSpan.FromSeconds(6);

    private CancellationTokenSource? _transfer;
    private long _remoteFileSize;
    private long _totalLength;
    private long _told = -1;

    public delegate void CompleteDelegate(LoadStatus status, string datapath);

    public delegate void ProgressDelegate(long loadedBytesCount, string datapath);

    private event CompleteDelegate? Completed;
    private event ProgressDelegate? Progressed;

    /// <summary>The server knows the file.</summary>
    public bool StatusCodeOK { get; private set; }

    /// <summary>What is here of it.</summary>
    public long CurrentFileSize => Interlocked.Read(ref _totalLength);

    internal List<string> LoaderIDs { get; } = [];

    // What the server calls the version that was begun.
    private string VersionPath => DownloadFile.EtagPath(localFile);

    public void RegisterDelegates(ProgressDelegate? progress, CompleteDelegate? complete)
    {
        Progressed += progress;
        Completed += complete;
    }

    /// <summary>Nothing happens while a transfer runs.</summary>
    public void Download()
    {
        if (_transfer != null)
            return;
        var transfer = _transfer = new();
        Http.Run(async reset =>
        {
            using var either = CancellationTokenSource.CreateLinkedTokenSource(reset, transfer.Token);
            try
            {
                await Transfer(either.Token).ConfigureAwait(false);
            }
            catch (Exception e) when (e is OperationCanceledException or IOException or UnauthorizedAccessException)
            {
                if (e is not OperationCanceledException)
                    Log.Error("RemoteFile.ReadAsyncCallback.Error: " + e.Message);
            }
            return true;
        }, false, _ =>
        {
            _transfer = null;
            var wasStopped = transfer.IsCancellationRequested;
            transfer.Dispose();
            TellProgress();
            Completed?.Invoke(StatusCodeOK && CurrentFileSize == _remoteFileSize ? LoadStatus.Complete : LoadStatus.Interrupted, localFile);

            // Somebody has asked for it since the last one let go.
            if (wasStopped && LoaderIDs.Count > 0)
                Download();
        });
    }

    /// <summary>What is here stays, and its end is told in a later frame.</summary>
    public void StopLoading() => _transfer?.Cancel();

    /// <summary>Once a frame.</summary>
    internal void TellProgress()
    {
        if (CurrentFileSize == _told)
            return;
        _told = CurrentFileSize;
        Progressed?.Invoke(_told, localFile);
    }

    private async Task Transfer(CancellationToken cancel)
    {
        var head = await Ask(new("HEAD", remoteFile, Whole()), new Part(this, null), "Header", cancel).ConfigureAwait(false);
        StatusCodeOK = head.Code == 200 && long.TryParse(head.Header("Content-Length"), CultureInfo.InvariantCulture, out _remoteFileSize);
        if (!StatusCodeOK)
            return;
        if (_remoteFileSize > DownloadFile.MostBytes(localFile))
        {
            Log.Warning($"RemoteFile.Transfer: {remoteFile} has {_remoteFileSize / 1_000_000} MB, which is too much for a file of its kind");
            StatusCodeOK = false;
            return;
        }

        // A weak tag doesn't promise the same bytes.
        var version = head.Header("Etag") is ['"', ..] and var etag ? etag : head.Header("Last-Modified");
        var here = File.Exists(localFile) ? new FileInfo(localFile).Length : 0;
        if (here > _remoteFileSize || version == null || !File.Exists(VersionPath) || File.ReadAllText(VersionPath) != version)
            here = 0;
        Interlocked.Exchange(ref _totalLength, here);
        if (here > 0 && here == _remoteFileSize)
            return;
        if (here == 0)
        {
            Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(localFile))!);
            File.Delete(localFile);
            File.Delete(VersionPath);
            if (version != null)
                AtomicFile.Write(VersionPath, version);
        }

        var headers = Whole();
        if (here > 0)
            (headers["Range"], headers["If-Range"]) = ($"bytes={here}-", version!);
        using var part = new Part(this, localFile);
        await Ask(new("GET", remoteFile, headers), part, "File", cancel).ConfigureAwait(false);
    }

    /// <summary>Packed bytes can't be continued.</summary>
    private static Dictionary<string, string> Whole() => new() { ["Accept-Encoding"] = "identity" };

    private async Task<HttpReply> Ask(HttpCall call, Part part, string type, CancellationToken cancel)
    {
        var reply = await new HttpExchange(call, part) { MayLeaveServer = true, SilenceTime = _patience }.Run(cancel).ConfigureAwait(false);
        var uri = ServerAddress.Parse(remoteFile);
        Dispatcher.Add(() => Analytics.LogEvent("RemoteFile", new OrderedDictionary<string, string?>
        {
            ["Type"] = type,
            ["URL"] = remoteFile,
            ["Status"] = (reply.Code == 0 ? HttpStatusCode.BadRequest : (HttpStatusCode)reply.Code).ToString(),
            ["Tag"] = uri?.Segments[^1],
            ["Info"] = uri?.Host,
        }));
        return reply;
    }

    /// <summary>Writes what comes behind what is there, or over it when the server begins anew.</summary>
    private sealed class Part(RemoteFile owner, string? path) : IHttpReceiver, IDisposable
    {
        private FileStream? _file;

        public bool Begin(HttpReply head)
        {
            if (path == null || head.Code is not (200 or 206))
                return false;
            _file = new FileStream(path, head.Code == 206 ? FileMode.Append : FileMode.Create, FileAccess.Write, FileShare.ReadWrite, bufferSize: 0);
            Interlocked.Exchange(ref owner._totalLength, head.Code == 206 ? _file.Length : 0);
            return true;
        }

        /// <summary>No more than the server has announced.</summary>
        public bool Take(ReadOnlySpan<byte> bytes)
        {
            if (owner.CurrentFileSize + bytes.Length > owner._remoteFileSize)
                return false;
            _file!.Write(bytes);
            Interlocked.Add(ref owner._totalLength, bytes.Length);
            return true;
        }

        public void Dispose() => _file?.Dispose();
    }
}
