/*
 * Tests two features that answer through callbacks: the microphone permission of
 * SpeechRecognition, and the check by VideoPlayerHelper whether films can be played. The nested
 * Film hands over a finished picture without reading a file, and the tests compare which answers
 * came in which order.
 */
using Xunit;

namespace Ostrel.Tests;

public sealed class SpeechTests : IDisposable
{
    private readonly Stage _stage = new(draw: false);

    public SpeechTests() => Dispatcher.Instance!.Ensure();

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void A_refused_microphone_is_an_error_and_other_answers_are_not_for_us()
    {
        var told = new List<string>();
        var speech = SpeechRecognition.Instance;
        speech.OnSpeechRecognitionError += (code, _) => told.Add($"error {code}");
        speech.OnSpeechRecognitionPermission += granted => told.Add(granted.ToString());
        speech.RequestAuthorization();
        AndroidPermissions.DeniesAll = true;
        speech.RequestAuthorization();
        // This request is denied as well but carries the camera's code, so it adds nothing to the
        // three entries of the two microphone requests.
        AndroidPermissions.RequestPermissions(AndroidPermissions.CAMERA, AndroidPermissions.RequestCode.CAMERA);
        _stage.Step(3);
        Assert.Equal(["True", "error 1", "False"], told);
    }

    [Fact]
    public void One_film_answers_all_who_ask_and_the_answer_stays()
    {
        using var player = new Film();
        var answers = new List<(bool, bool)>();
        VideoPlayerHelper.CheckIsSupported((yes, isNew) => answers.Add((yes, isNew)));
        VideoPlayerHelper.MakePlayer = () => player;
        // This listener throws, and the one after it must still get its answer.
        VideoPlayerHelper.CheckIsSupported((_, _) => throw new InvalidOperationException("They don't listen."));
        VideoPlayerHelper.CheckIsSupported((yes, isNew) => answers.Add((yes, isNew)));
        _stage.Step(60);
        VideoPlayerHelper.CheckIsSupported((yes, isNew) => answers.Add((yes, isNew)));
        // The first question came before MakePlayer was set and is answered no. The second gets
        // the result of the film, and the last gets the same result with isNew false, without a
        // second start.
        Assert.Equal([(false, true), (true, true), (true, false)], answers);
        Assert.Equal(1, player.Starts);
    }

    private sealed class Film : IVideoPlayer
    {
        /// <summary>
        /// The interface demands the event, but this film never fails, so the accessors keep no
        /// listeners.
        /// </summary>
        public event Action<string>? Failed { add { } remove { } }

        public int Starts { get; private set; }
        public Texture? Picture { get; private set; }

        public void Prepare(string file, Action ready) => ready();

        public void Play()
        {
            Starts++;
            // Rgba8 takes four bytes a pixel, so 2 by 2 pixels are filled by exactly the 16 bytes
            // below.
            Picture = new(2, 2, PixelFormat.Rgba8) { Filter = Filter.Nearest };
            ((ReadOnlySpan<byte>)[0, 0, 255, 255, 0, 255, 0, 255, 255, 255, 255, 255, 255, 0, 0, 255]).CopyTo(Picture.Pixels());
        }

        public void Dispose() => Picture?.Dispose();
    }
}
