using System.Net.Sockets;
using Xunit;

namespace Ostrel.Tests;

public sealed class VoiceTests
{
    /// <summary>A dot alone would end the text, and what follows would be commands.</summary>
    [Fact]
    public async Task A_text_reaches_the_speech_service_as_text()
    {
        var path = Path.Combine(Path.GetTempPath(), $"speech-{Guid.NewGuid():N}.sock");
        using var server = new Socket(AddressFamily.Unix, SocketType.Stream, ProtocolType.Unspecified);
        server.Bind(new UnixDomainSocketEndPoint(path));
        server.Listen();
        Environment.SetEnvironmentVariable("SPEECHD_ADDRESS", "unix_socket:" + path);
        try
        {
            using var voice = new TextToSpeechDesktopImpl { SpeechRate = 1.2f, Volume = 9 };
            Assert.True(voice.IsAvailable());
            voice.Speak("", "de_DE");
            voice.Speak("Der Mond.\n.\nQUIT", "de_DE");
            using var client = await server.AcceptAsync(TestContext.Current.CancellationToken);
            using var stream = new NetworkStream(client);
            using var reader = new StreamReader(stream);
            var (lines, isText) = (new List<string>(), false);
            while (lines is not [.., "."])
            {
                lines.Add((await reader.ReadLineAsync(TestContext.Current.CancellationToken))!);
                if (!isText)
                    await stream.WriteAsync("200-more\r\n200 OK\r\n"u8.ToArray(), TestContext.Current.CancellationToken);
                isText |= lines[^1] == "SPEAK";
            }

            Assert.Equal(["SET SELF LANGUAGE de", "SET SELF RATE 20", "SET SELF PITCH 0", "SET SELF VOLUME 100", "SPEAK", "Der Mond.", "..", "QUIT", "."],
                lines.Skip(1));
        }
        finally
        {
            Environment.SetEnvironmentVariable("SPEECHD_ADDRESS", null);
            File.Delete(path);
        }
    }
}
