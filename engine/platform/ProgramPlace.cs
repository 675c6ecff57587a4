using System.IO.Pipes;
using System.Text;

namespace Ostrel;

/// <summary>The one place that each profile has for a running program. A later start hands over why it was started, and ends.</summary>
/// <remarks>The place is free as soon as its holder has ended, also when that was killed.</remarks>
internal sealed class ProgramPlace : IDisposable
{
    // The system lets no argument be longer.
    private const int MostBytes = 200_000;

    // The longest path that a pipe may have here.
    private const int LongestPipe = 100;
    private const byte Stays = 1;
    private const byte Leaves = 2;

    // A program that ends may still be saving.
    private static readonly TimeSpan _patience = TimeSpan.FromSeconds(20);
    private static readonly TimeSpan _longestTalk = TimeSpan.FromSeconds(5);

    // Null where the folder lets nobody lock: then each start is alone.
    private readonly FileStream? _lock;
    private readonly CancellationTokenSource _end = new();
    private readonly Task _listening;

    private volatile bool _givesWay;
    private volatile Action<ProgramStart> _started;

    private ProgramPlace(FileStream? taken, string folder, Action<ProgramStart> started, bool givesWay)
    {
        (_lock, _started, _givesWay) = (taken, started, givesWay);
        _listening = Listen(Pipe(folder));
    }

    /// <summary>Null while another program holds it.</summary>
    /// <param name="folder">The profile's.</param>
    /// <param name="started">Told of later starts, on any thread.</param>
    /// <param name="givesWay">For a program that only waits: the next start takes its place.</param>
    public static ProgramPlace? Take(string folder, Action<ProgramStart> started, bool givesWay)
    {
        var path = Path.Combine(folder, ".program.lock");
        FileStream? taken = null;
        try
        {
            taken = new(path, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None, bufferSize: 0);
        }
        catch (IOException) when (File.Exists(path))
        {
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
            if (Tell(Pipe(folder), own) == Stays)
                return null;
            if (Environment.TickCount64 > end)
                throw new TimeoutException();
        }
    }

    /// <summary>A program that only waited becomes the whole one.</summary>
    public void Stay(Action<ProgramStart> started) => (_started, _givesWay) = (started, false);

    public void Dispose()
    {
        _end.Cancel();
        _listening.Wait(_longestTalk);
        _lock?.Dispose();
        _end.Dispose();
    }

    private static string Pipe(string folder)
    {
        var path = Path.Combine(folder, ".program.pipe");
        return !OperatingSystem.IsWindows() && path.Length <= LongestPipe
            ? path
            : "tavoro-" + Convert.ToHexString(System.Security.Cryptography.SHA256.HashData(Encoding.UTF8.GetBytes(folder)))[..32];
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

    private async Task Listen(string name)
    {
        while (!_end.IsCancellationRequested)
        {
            try
            {
                using var pipe = new NamedPipeServerStream(name, PipeDirection.InOut, 1, PipeTransmissionMode.Byte,
                    PipeOptions.CurrentUserOnly | PipeOptions.Asynchronous);
                await pipe.WaitForConnectionAsync(_end.Token).ConfigureAwait(false);
                using var late = CancellationTokenSource.CreateLinkedTokenSource(_end.Token);
                late.CancelAfter(_longestTalk);
                var start = await Read(pipe, late.Token).ConfigureAwait(false);
                await pipe.WriteAsync(new[] { _givesWay ? Leaves : Stays }, late.Token).ConfigureAwait(false);
                _started(start);
            }
            catch (OperationCanceledException)
            {
                // The program ends, or a caller has nothing to say.
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException or InvalidDataException)
            {
                Log.Warning($"Another start of the program couldn't say what it wants: {e.Message}");
                // A folder that knows no pipes would be asked again at once.
                await Task.Delay(100).ConfigureAwait(false);
            }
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
