using System.ComponentModel;
using System.Diagnostics;
using System.Net.Sockets;
using System.Text;
using System.Threading.Channels;

namespace Ostrel;

/// <summary>Speaks through speech-dispatcher, which Linux desktops share: a conversation in lines over a local socket, on a worker.</summary>
public sealed class TextToSpeechDesktopImpl : ITextToSpeechImpl, IDisposable
{
    private const string Scheme = "unix_socket:";
    private const string Service = "speech-dispatcher";

    // Its voices are loaded first.
    private static readonly TimeSpan _patience = TimeSpan.FromSeconds(10);

    private readonly Channel<string[]> _texts = Channel.CreateUnbounded<string[]>(new() { SingleReader = true });
    private Task? _speaker;

    public float SpeechRate { get; set; } = 1;
    public float Pitch { get; set; } = 1;
    public float Volume { get; set; } = 1;

    private static string SocketPath =>
        Environment.GetEnvironmentVariable("SPEECHD_ADDRESS") is { } address && address.StartsWith(Scheme, StringComparison.Ordinal)
            ? address[Scheme.Length..]
            : Path.Combine(Environment.GetEnvironmentVariable("XDG_RUNTIME_DIR") ?? "/run", Service, "speechd.sock");

    // The service runs only once somebody has wanted to hear something.
    private static bool IsInstalled => Platform.IsOnDesktop
        && (Environment.GetEnvironmentVariable("PATH") ?? "").Split(Path.PathSeparator).Any(static folder => File.Exists(Path.Combine(folder, Service)));

    public bool IsAvailable() => File.Exists(SocketPath) || IsInstalled;

    public void Speak(string stringToSpeak, string localeId)
    {
        if (string.IsNullOrWhiteSpace(stringToSpeak) || !IsAvailable())
            return;
        _speaker ??= Task.Run(Converse);
        _texts.Writer.TryWrite(
        [
            $"SET SELF LANGUAGE {new string([.. localeId.TakeWhile(char.IsAsciiLetter)])}",
            $"SET SELF RATE {Level(100 * (SpeechRate - 1))}",
            $"SET SELF PITCH {Level(100 * (Pitch - 1))}",
            $"SET SELF VOLUME {Level((200 * Volume) - 100)}",
            "SPEAK",
            Body(stringToSpeak),
        ]);
    }

    public void Dispose() => _texts.Writer.TryComplete();

    private static int Level(float value) => (int)Math.Clamp(MathF.Round(value), -100, 100);

    /// <summary>A single dot ends the text, so a line that begins with one gets a second.</summary>
    private static string Body(string text) =>
        string.Concat(text.ReplaceLineEndings("\n").Split('\n').Select(static line => (line.StartsWith('.') ? "." : "") + line + "\r\n")) + ".";

    private async Task Converse()
    {
        try
        {
            if (!File.Exists(SocketPath))
                await Wake().ConfigureAwait(false);
            using var socket = new Socket(AddressFamily.Unix, SocketType.Stream, ProtocolType.Unspecified);
            await socket.ConnectAsync(new UnixDomainSocketEndPoint(SocketPath)).ConfigureAwait(false);
            using var stream = new NetworkStream(socket);
            using var answers = new StreamReader(stream, Encoding.UTF8);
            await Say(stream, answers, $"SET SELF CLIENT_NAME {Environment.UserName}:Tavoro:main").ConfigureAwait(false);
            await foreach (var lines in _texts.Reader.ReadAllAsync().ConfigureAwait(false))
                foreach (var line in lines)
                    await Say(stream, answers, line).ConfigureAwait(false);
            await Say(stream, answers, "QUIT").ConfigureAwait(false);
        }
        catch (Exception e) when (e is IOException or SocketException or Win32Exception or OperationCanceledException)
        {
            Log.Warning($"TextToSpeech: {e.Message}");

            // Nobody wants to hear it later, when there is a voice again.
            while (_texts.Reader.TryRead(out _))
            { }
            _speaker = null;
        }
    }

    /// <summary>Starts the service for the whole desktop. The call returns when it is ready, and fails where the user wants none.</summary>
    private static async Task Wake()
    {
        using var start = Process.Start(new ProcessStartInfo(Service, ["--spawn", "--communication-method", "unix_socket", "--socket-path", SocketPath])
        {
            RedirectStandardOutput = true,
            RedirectStandardError = true,
        })!;
        using var patience = new CancellationTokenSource(_patience);
        await start.WaitForExitAsync(patience.Token).ConfigureAwait(false);
    }

    /// <summary>The last line of an answer has a blank after its number.</summary>
    private static async Task Say(NetworkStream stream, StreamReader answers, string line)
    {
        await stream.WriteAsync(Encoding.UTF8.GetBytes(line + "\r\n")).ConfigureAwait(false);
        while (await answers.ReadLineAsync().ConfigureAwait(false) is { } answer)
            if (answer.Length < 4 || answer[3] == ' ')
                return;
        throw new IOException("The speech service has gone");
    }
}
