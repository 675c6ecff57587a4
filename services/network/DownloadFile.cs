using System.Globalization;
using System.Text.RegularExpressions;

namespace Ostrel.Network;

/// <summary>
/// Brings a file from a server into a local one, on demand only when the server has a newer one.
/// The answer comes on the main thread in a later frame.
/// </summary>
/// <remarks>The local file is whole at any moment: the old one or the new one. Its entity tag lies beside it and never speaks of another file.</remarks>
public static class DownloadFile
{
    private static BackgroundWorkQueue _downloadQueue = new();

    static DownloadFile() => Engine.OnReset(() => _downloadQueue = new());

    /// <summary>With <see cref="NoAnswer"/> nobody has answered, or the answer broke off: another time may bring it.</summary>
    public enum DownloadStatus { Complete = 0, NotModified = 1, LoadingError = 2, WriteError = 3, NoAnswer = 4 }

    /// <summary>What to look at before and after a download.</summary>
    public record struct Params
    {
        /// <summary>Leaves a file alone that is there already.</summary>
        public bool ExistCheck { get; set; }

        /// <summary>Asks for another version than the one whose tag was stored.</summary>
        public bool EtagCheck { get; set; }

        /// <summary>Asks for a younger file than the local one.</summary>
        public bool DateCheck { get; set; }

        /// <summary>What the server has to call the content, with "*" for any signs; empty for anything.</summary>
        public string? ContentType { get; set; }

        /// <summary>Further headers. Those of the checks are added to it.</summary>
        public Dictionary<string, string>? Header { get; set; }
    }

    /// <summary>Any thread.</summary>
    public static void Load(string url, string path, Params parameters, Action<DownloadStatus>? complete)
    {
        if (parameters.ExistCheck && File.Exists(path))
        {
            Dispatcher.Add(() => complete?.Invoke(DownloadStatus.NotModified));
            return;
        }
        var headers = parameters.Header ?? [];
        headers["Accept-Encoding"] = "gzip, identity";
        Set(headers, "If-Modified-Since", parameters.DateCheck ? File.GetLastWriteTimeUtc(path).ToString("R", CultureInfo.InvariantCulture) : null);
        Set(headers, "If-None-Match", parameters.EtagCheck ? LoadEtagFromFile(path) : null);
        // Without a server an address is only the path on it. That is no failure to tell of.
        if (!Uri.TryCreate(url, UriKind.Absolute, out var uri) || uri.IsFile)
        {
            Dispatcher.Add(() => complete?.Invoke(DownloadStatus.LoadingError));
            return;
        }

        var call = new HttpCall("GET", url, Allowed(headers, url));
        Http.Run(cancel => Load(call, path, parameters.ContentType, cancel), (DownloadStatus.LoadingError, null), result =>
        {
            complete?.Invoke(result.Status);
            if (result.Reply is { Error: { } error } reply)
                Analytics.LogEvent("RequestError", new OrderedDictionary<string, string?>
                {
                    ["URL"] = uri.Authority,
                    ["Source"] = url,
                    ["Status"] = ServerAddress.IsAllowed(uri) ? reply.Code.ToString(CultureInfo.InvariantCulture) : error,
                });
        });
    }

    public static void Load(string url, string path, Action<DownloadStatus>? complete) => Load(url, path, default(Params), complete);

    public static void LoadWithCheck(string url, string path, Action<DownloadStatus>? complete) => Load(url, path, new Params { ExistCheck = true }, complete);

    public static void LoadWithEtag(string url, string path, Action<DownloadStatus>? complete) => Load(url, path, new Params { EtagCheck = true }, complete);

    public static void LoadWithDate(string url, string path, Action<DownloadStatus>? complete, Dictionary<string, string>? extraHeaders = null) =>
        Load(url, path, new Params { DateCheck = true, Header = extraHeaders }, complete);

    // These look at the files on a worker, one after the other, and may be cancelled before. Main thread.
    public static BackgroundWork EnqueueLoad(string url, string path, Action<DownloadStatus>? complete) => Enqueue(() => Load(url, path, complete));
    public static BackgroundWork EnqueueLoadWithEtag(string url, string path, Action<DownloadStatus>? complete) =>
        Enqueue(() => LoadWithEtag(url, path, complete));
    public static BackgroundWork EnqueueLoadWithCheck(string url, string path, Action<DownloadStatus>? complete) =>
        Enqueue(() => LoadWithCheck(url, path, complete));
    public static BackgroundWork EnqueueLoadWithDate(string url, string path, Action<DownloadStatus>? complete) =>
        Enqueue(() => LoadWithDate(url, path, complete));

    /// <summary>The stored tag of a file; null when there is no such file, or the tag isn't one.</summary>
    public static string? LoadEtagFromFile(string path) =>
        File.Exists(path) && File.Exists(EtagPath(path)) && Utils.ReadAllTextSafe(EtagPath(path)) is { } etag
        && (etag.StartsWith('"') || etag.StartsWith("W/\"", StringComparison.Ordinal)) ? etag : null;

    internal static BackgroundWork Enqueue(Action load) => _downloadQueue.EnqueueWork(load)!;
    internal static string EtagPath(string path) => path + ".etag";

    private static void Set(Dictionary<string, string> headers, string name, string? value)
    {
        // The map may be that of an earlier call, for another file.
        if (value == null)
            headers.Remove(name);
        else
            headers[name] = value;
    }

    /// <summary>A copy: the caller's map may change while this one is under way.</summary>
    private static Dictionary<string, string> Allowed(Dictionary<string, string> headers, string url)
    {
        var allowed = new Dictionary<string, string>(StringComparer.OrdinalIgnoreCase);
        foreach (var (name, value) in headers)
        {
            if (Http.CanCarry(name, value))
                allowed[name] = value;
            else if (name.Length > 0)
            {
                var message = $"DownloadHeader: key: {name}, value.Length: {value?.Length ?? -1}, url: {url}";
                CrashReporterHelper.Log(message);
                CrashReporterHelper.LogException(new FormatException(message));
            }
        }
        return allowed;
    }

    /// <summary>How long a file of this kind may be, unpacked: a server that never stops would fill the disk.</summary>
    internal static long MostBytes(string path) => Path.GetExtension(path).ToLowerInvariant() switch
    {
        ".png" or ".jpg" or ".jpeg" or ".webp" or ".gif" or ".svg" or ".dds" or ".pvr" => 50_000_000,
        ".zip" or ".gz" or ".sqlite" or ".data" or ".bundle" => 2_000_000_000,
        _ => 200_000_000,
    };

    private static async Task<(DownloadStatus Status, HttpReply? Reply)> Load(HttpCall call, string path, string? contentType, CancellationToken cancel)
    {
        using var file = new HttpFile(path, contentType);
        var reply = await new HttpExchange(call, file) { MayLeaveServer = true }.Run(cancel).ConfigureAwait(false);
        if (file.IsTooLong)
            Log.Warning($"DownloadFile.LoadRoutine: {call.Address} sends more than {MostBytes(path) / 1_000_000} MB. Nothing of it is kept.");
        if (file.IsRefused)
            return (DownloadStatus.LoadingError, null);
        if (file.Failure == null && reply.Error == null && reply.Code != 304)
            file.Finish(reply.Header("Etag"));
        if (file.Failure != null)
        {
            Log.Error($"DownloadFile.LoadRoutine: {file.Failure}");
            return (DownloadStatus.WriteError, null);
        }
        if (reply.Error != null)
            return (reply.Code == 0 && !file.IsTooLong ? DownloadStatus.NoAnswer : DownloadStatus.LoadingError, reply);
        // Only a server in error says so of a file that we haven't.
        if (reply.Code == 304)
            return (File.Exists(path) ? DownloadStatus.NotModified : DownloadStatus.LoadingError, null);
        return (DownloadStatus.Complete, null);
    }

    /// <summary>Writes a body beside the file that it will replace.</summary>
    private sealed class HttpFile(string path, string? contentType) : IHttpReceiver, IDisposable
    {
        // The form in which files are looked for that a killed program has left.
        private readonly string _beside = Path.Combine(Path.GetDirectoryName(Path.GetFullPath(path))!,
            $".{Path.GetFileName(path)}.{Environment.ProcessId}-{Guid.NewGuid():N}.part");
        private FileStream? _file;

        /// <summary>The content is of another kind than was asked for.</summary>
        public bool IsRefused { get; private set; }

        /// <summary>More came than a file of its kind may have.</summary>
        public bool IsTooLong { get; private set; }

        /// <summary>Why nothing could be written.</summary>
        public string? Failure { get; private set; }

        public bool Begin(HttpReply head)
        {
            if (head.Error != null || head.Code == 304)
                return false;
            var type = head.Header("Content-Type") ?? "";
            if (!string.IsNullOrEmpty(contentType)
                && "^" + Regex.Escape(contentType).Replace("\\*", ".*") + "$" is var pattern && !Regex.IsMatch(type, pattern))
            {
                Log.Info($"DownloadFile.CheckParams: {pattern} {type}");
                IsRefused = true;
                return false;
            }
            return Try(() =>
            {
                Directory.CreateDirectory(Path.GetDirectoryName(_beside)!);
                _file = new FileStream(_beside, FileMode.CreateNew, FileAccess.Write, FileShare.Delete, bufferSize: 0);
            });
        }

        public bool Take(ReadOnlySpan<byte> bytes)
        {
            IsTooLong = _file!.Position + bytes.Length > MostBytes(path);
            if (IsTooLong)
                return false;
            try
            {
                _file.Write(bytes);
                return true;
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                Failure = e.Message;
                return false;
            }
        }

        public void Finish(string? etag) => Try(() =>
        {
            _file!.Flush(flushToDisk: true);
            File.Delete(EtagPath(path));

            // Held until it has its name: what nobody holds is taken for the leftover of a killed program.
            File.Move(_beside, path, overwrite: true);
            _file.Dispose();
            if (!string.IsNullOrEmpty(etag))
                Utils.WriteAllTextSafe(EtagPath(path), etag);
        });

        public void Dispose()
        {
            if (_file == null)
                return;
            _file.Dispose();
            File.Delete(_beside);
        }

        private bool Try(Action write)
        {
            try
            {
                write();
                return true;
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                Failure = e.Message;
                return false;
            }
        }
    }
}
