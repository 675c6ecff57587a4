using System.Net;

namespace Ostrel.Network;

/// <summary>The one road to any server.</summary>
/// <remarks>Nothing is looked up, connected, unpacked or read on the main thread. An engine reset ends what runs, and nobody hears of it.</remarks>
public static class Http
{
    /// <summary>What an answer kept in memory may have, unpacked. Several that never end come at once, and what they take holds up the picture.</summary>
    internal const int LongestAnswer = 16 << 20;

    // What a cancelled work may take to end.
    private static readonly TimeSpan _lastWords = TimeSpan.FromSeconds(1);

    private static readonly Lock _gate = new();
    private static HttpClient? _client;
    private static readonly HashSet<Task> _works = [];
    private static CancellationTokenSource _run = new();

    static Http()
    {
        Reset();
        Engine.OnReset(Reset);
    }

    /// <summary>How long a server may take to let us in.</summary>
    internal static TimeSpan ConnectTime { get; set; }

    /// <summary>How long a server may say nothing, before its answer or in the middle of it.</summary>
    internal static TimeSpan SilenceTime { get; set; }

    internal static HttpClient Client
    {
        get
        {
            lock (_gate)
                return _client ??= new(new SocketsHttpHandler
                {
                    ConnectTimeout = ConnectTime,
                    UseCookies = false,
                    AllowAutoRedirect = false,
                    AutomaticDecompression = DecompressionMethods.None,
                    Proxy = new OutsideProxy(HttpClient.DefaultProxy),
                    PooledConnectionLifetime = TimeSpan.FromMinutes(10),
                })
                { Timeout = Timeout.InfiniteTimeSpan };
        }
    }

    /// <summary>
    /// The answer comes on the main thread in a later frame, exactly once.
    /// It may have 16 MB, and only the server that was asked gives it. Any thread.
    /// </summary>
    public static void Send(HttpCall call, Action<HttpReply> complete) =>
        Run(cancel => Ask(call, cancel), HttpExchange.Failure("The request was given up"), complete);

    /// <summary>What lies at an address, there or where the server leads on to; null when nothing comes. The answer may come on any thread.</summary>
    public static async Task<byte[]?> Fetch(string address)
    {
        var body = new HttpMemory();
        var reply = await new HttpExchange(new("GET", address), body) { MayLeaveServer = true }.Run(_run.Token).ConfigureAwait(false);
        return reply.Error == null ? body.Bytes : null;
    }

    /// <summary>The same as <see cref="Send"/> for who is on another thread already.</summary>
    internal static async Task<HttpReply> Ask(HttpCall call, CancellationToken cancel)
    {
        var body = new HttpMemory();
        return await new HttpExchange(call, body).Run(cancel).ConfigureAwait(false) with { Bytes = body.Bytes };
    }

    /// <summary>Does a work on the pool and hands over its result on the main thread; after a failure that it didn't catch, the one for that.</summary>
    internal static void Run<T>(Func<CancellationToken, Task<T>> work, T failed, Action<T> complete)
    {
        var run = _run.Token;
        var running = Task.Run(async () =>
        {
            var result = failed;
            try
            {
                result = await work(run).ConfigureAwait(false);
            }
            catch (Exception e)
            {
                if (run.IsCancellationRequested)
                    return;
                Log.Error("A request was given up", e);
            }
            Dispatcher.Add(() =>
            {
                if (!run.IsCancellationRequested)
                    complete(result);
            });
        }, CancellationToken.None);
        lock (_works)
            _works.Add(running);
        running.ContinueWith(static ended =>
        {
            lock (_works)
                _works.Remove(ended);
        }, TaskScheduler.Default);
    }

    /// <summary>Whether a header may have this name and this value: with others the whole request would fail.</summary>
    internal static bool CanCarry(string name, string? value) =>
        name.Length > 0 && name.All(sign => char.IsAsciiLetterOrDigit(sign) || "!#$%&'*+-.^_`|~".Contains(sign))
        && value != null && value.All(sign => sign is (>= ' ' and <= '~') or '\t');

    private static void Reset()
    {
        _run.Cancel();
        // A file that is being written belongs to the old profile.
        Task[] last;
        lock (_works)
            last = [.. _works];
        Task.WaitAll(last, _lastWords);
        lock (_gate)
        {
            _run = new();
            _client?.Dispose();
            _client = null;
            (ConnectTime, SilenceTime) = (TimeSpan.FromSeconds(10), TimeSpan.FromSeconds(30));
        }
    }

    /// <summary>The user's proxy for all but this machine.</summary>
    private sealed class OutsideProxy(IWebProxy proxy) : IWebProxy
    {
        public ICredentials? Credentials { get => proxy.Credentials; set => proxy.Credentials = value; }
        public Uri? GetProxy(Uri destination) => proxy.GetProxy(destination);
        public bool IsBypassed(Uri host) => host.IsLoopback || proxy.IsBypassed(host);
    }
}
