using System.IO.Pipes;
using System.Net.Sockets;
using System.Security.Cryptography;
using System.Text;

namespace Ostrel;

/// <summary>The one place that each profile has for a running program. A later start hands over why it was started, and ends.</summary>
/// <remarks>The place is free as soon as its holder has ended, also when that was killed.</remarks>
internal sealed class ProgramPlace : IDisposable
{
    // The system lets no argument be longer.
    private const int MostBytes = 200_000;

    // The longest path that a pipe may have here, in bytes.
    private const int LongestPipe = 100;
    private const UnixFileMode RightsOfOthers = UnixFileMode.GroupRead | UnixFileMode.GroupWrite | UnixFileMode.GroupExecute
        | UnixFileMode.OtherRead | UnixFileMode.OtherWrite | UnixFileMode.OtherExecute;

    private const byte Stays = 1;
    private const byte Leaves = 2;

    // A program that ends may still be saving.
    private static readonly TimeSpan _patience = TimeSpan.FromSeconds(10);
    private static readonly TimeSpan _longestTalk = TimeSpan.FromSeconds(5);
    private static readonly TimeSpan _restBetweenLooks = TimeSpan.FromSeconds(0.5);

    private readonly string _folder;
    private readonly CancellationTokenSource _end = new();
    private readonly Task _listening;

    // Null where the folder lets nobody lock: then each start is alone.
    private FileStream? _lock;
    private readonly bool _givesWay;
    private readonly Action<ProgramStart> _started;

    private ProgramPlace(FileStream? taken, string folder, Action<ProgramStart> started, bool givesWay)
    {
        (_lock, _folder, _started, _givesWay) = (taken, folder, started, givesWay);
        // Making the first pipe takes a while, and nobody waits for it.
        _listening = Task.Run(Listen);
    }

    /// <summary>Null while another program holds it.</summary>
    /// <param name="folder">The profile's.</param>
    /// <param name="started">Told of later starts, on any thread.</param>
    /// <param name="givesWay">For a program that only waits: the next start takes its place.</param>
    public static ProgramPlace? Take(string folder, Action<ProgramStart> started, bool givesWay)
    {
        FileStream? taken = null;
        try
        {
            taken = Lock(folder);
            if (taken == null)
                return null;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"Nobody will know that the program runs: {e.Message}");
        }

        return new(taken, folder, started, givesWay);
    }

    /// <summary>Takes the place, or tells the program that holds it: then there is none to take.</summary>
    /// <exception cref="TimeoutException">The place is held, and nobody answers there.</exception>
    public static ProgramPlace? TakeOrTell(string folder, Action<ProgramStart> started, ProgramStart own)
    {
        for (var end = Environment.TickCount64 + (long)_patience.TotalMilliseconds; ; Thread.Sleep(10))
        {
            if (Take(folder, started, givesWay: false) is { } place)
                return place;
            if (Pipes(folder).Any(pipe => Tell(pipe, own) == Stays))
                return null;
            if (Environment.TickCount64 > end)
                throw new TimeoutException();
        }
    }

    public void Dispose()
    {
        _end.Cancel();
        _listening.Wait(_longestTalk);
        _lock?.Dispose();
        _end.Dispose();
    }

    /// <summary>Null while another program holds it.</summary>
    private static FileStream? Lock(string folder)
    {
        var path = Path.Combine(folder, ".program.lock");
        try
        {
            return new(path, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None, bufferSize: 0);
        }
        catch (IOException) when (File.Exists(path))
        {
            return null;
        }
    }

    /// <summary>
    /// Where the holder of the place can be reached: in the profile, or where that can't be, in the folder that the system gives each user for this.
    /// </summary>
    private static IEnumerable<string> Pipes(string folder)
    {
        var name = "tavoro-" + Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(folder)))[..32];
        if (OperatingSystem.IsWindows())
            return [name];
        var runtime = Environment.GetEnvironmentVariable("XDG_RUNTIME_DIR");
        var isOwn = Path.IsPathRooted(runtime) && Directory.Exists(runtime) && (File.GetUnixFileMode(runtime) & RightsOfOthers) == 0;
        string[] paths = isOwn ? [Path.Combine(folder, ".program.pipe"), Path.Combine(runtime!, name)] : [Path.Combine(folder, ".program.pipe")];
        return paths.Where(static path => Encoding.UTF8.GetByteCount(path) <= LongestPipe);
    }

    /// <summary>0 when nobody answers.</summary>
    private static byte Tell(string name, ProgramStart start)
    {
        try
        {
            using var pipe = new NamedPipeClientStream(".", name, PipeDirection.InOut, PipeOptions.CurrentUserOnly | PipeOptions.Asynchronous);
            using var late = new CancellationTokenSource(_longestTalk);
            pipe.Connect(100);
            var bytes = Encoding.UTF8.GetBytes($"{start.Token}\n{start.Link}\n");
            pipe.WriteAsync(bytes, late.Token).AsTask().GetAwaiter().GetResult();
            var answer = new byte[1];
            return pipe.ReadAsync(answer, late.Token).AsTask().GetAwaiter().GetResult() == 1 ? answer[0] : (byte)0;
        }
        catch (Exception e) when (e is IOException or TimeoutException or UnauthorizedAccessException or OperationCanceledException)
        {
            return 0;
        }
    }

    private async Task Listen()
    {
        foreach (var name in Pipes(_folder))
        {
            for (var pipe = Open(name); pipe != null;)
            {
                using var answered = pipe;
                await Answer(pipe).ConfigureAwait(false);
                if (_end.IsCancellationRequested)
                    return;

                // Before the old one goes: in between a caller would find nobody.
                pipe = Open(name);
            }
        }

        // As on some memory sticks and network folders.
        Log.Warning($"{_folder} knows no sockets, so another start of the program can't say what it wants");
        await LookForOthers().ConfigureAwait(false);
    }

    /// <summary>Null where there can't be one.</summary>
    private static NamedPipeServerStream? Open(string name)
    {
        try
        {
            return new(name, PipeDirection.InOut, 2, PipeTransmissionMode.Byte, PipeOptions.CurrentUserOnly | PipeOptions.Asynchronous);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or SocketException)
        {
            return null;
        }
    }

    private async Task Answer(NamedPipeServerStream pipe)
    {
        try
        {
            await pipe.WaitForConnectionAsync(_end.Token).ConfigureAwait(false);
            using var late = CancellationTokenSource.CreateLinkedTokenSource(_end.Token);
            late.CancelAfter(_longestTalk);
            var start = await Read(pipe, late.Token).ConfigureAwait(false);
            await pipe.WriteAsync(new[] { _givesWay || Engine.IsLeaving ? Leaves : Stays }, late.Token).ConfigureAwait(false);
            // Whoever waits for the end of a program asks again and again.
            if (!Engine.IsLeaving)
                _started(start);
        }
        catch (OperationCanceledException)
        {
            // The program ends, or a caller has nothing to say.
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or InvalidDataException or SocketException)
        {
            Log.Warning($"Another start of the program couldn't say what it wants: {e.Message}");
            // What fails at once would be tried again at once.
            await Task.Delay(100).ConfigureAwait(false);
        }
    }

    /// <summary>Whoever only waits and can't be asked to leave keeps the place free, and goes when somebody takes it.</summary>
    private async Task LookForOthers()
    {
        if (!_givesWay)
            return;
        Interlocked.Exchange(ref _lock, null)?.Dispose();
        while (!_end.IsCancellationRequested)
        {
            await Task.Delay(_restBetweenLooks, _end.Token).ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
            using var free = Lock(_folder);
            if (free != null)
                continue;
            _started(default);
            return;
        }
    }

    private static async Task<ProgramStart> Read(Stream pipe, CancellationToken late)
    {
        var bytes = new byte[MostBytes];
        for (var count = 0; count < MostBytes;)
        {
            var read = await pipe.ReadAsync(bytes.AsMemory(count), late).ConfigureAwait(false);
            count += read;
            if (Encoding.UTF8.GetString(bytes, 0, count).Split('\n') is [var token, var link, _, ..])
                return new(link.Length > 0 ? link : null, token.Length > 0 ? token : null);
            if (read == 0)
                throw new InvalidDataException("it broke off");
        }

        throw new InvalidDataException("it says too much");
    }
}
