/*
 * Tests decoding, mixing and playback by pulling samples out of the mixer by hand. Listen reads a
 * stretch of sound and returns its greatest swing, so in most tests time passes for a player just
 * as far as Listen reads. The device test differs: there an audio driver or Engine.Step moves the
 * time. Dispose resets the engine, which the player's object and the mixer's sounds would
 * otherwise outlast.
 */
using System.Text;
using SDL;
using Xunit;

namespace Ostrel.Tests;

/// <summary>The tone lasts half a second, in one channel of 22,050 Hz, and swings by 0.5.</summary>
public sealed class SoundTests : IDisposable
{
    private readonly SoundClip _tone = SoundClip.Decode(File.ReadAllBytes(Beside("tone.ogg")))!;
    private readonly SoundPlayer _player = new SceneObject("Player").Add<SoundPlayer>();

    public void Dispose() => Engine.Reset();

    [Fact]
    public void A_clip_is_heard_to_its_end_at_its_own_speed()
    {
        Assert.Equal(0.5, _tone.Seconds, 0.001);
        _player.Clip = _tone;
        _player.Play();

        Assert.Equal(0.5f, Listen(0.25), 0.03f);
        Assert.True(_player.IsPlaying);
        // 0.25 and 0.24 seconds make 0.49, just short of the tone's half second; the next 0.02
        // pass its end.
        Listen(0.24);
        Assert.True(_player.IsPlaying);
        Listen(0.02);
        Assert.False(_player.IsPlaying);
        Assert.Equal(0, Listen(0.1));
    }

    [Fact]
    public void Clicks_overlap_and_follow_the_volume()
    {
        _player.PlayOnce(_tone, 0.5f);
        _player.PlayOnce(_tone, 0.5f);
        // Two tones at half volume add up: 2 × 0.5 × 0.5 = 0.5. IsPlaying stays false because it
        // speaks of the Clip and not of sounds played once.
        Assert.Equal(0.5f, Listen(0.1), 0.03f);
        Assert.False(_player.IsPlaying);

        _player.Volume = 0.5f;
        // The result is dropped on purpose: Listen returns a maximum, so a rest of the old
        // loudness in the first samples would spoil the next measurement.
        Listen(0.01);
        Assert.Equal(0.25f, Listen(0.1), 0.02f);

        _player.Stop();
        Listen(0.01);
        Assert.Equal(0, Listen(0.1));
    }

    [Fact]
    public void While_all_is_paused_time_stands_still()
    {
        _player.Clip = _tone;
        _player.Play();
        SoundPlayer.AllPaused = true;
        // A whole second is read, twice the tone's length; if the pause used up the tone, nothing
        // would be left for the 0.4 seconds below.
        Assert.Equal(0, Listen(1));
        Assert.True(_player.IsPlaying);

        SoundPlayer.AllPaused = false;
        Assert.Equal(0.5f, Listen(0.4), 0.03f);
    }

    [Fact]
    public void A_switched_off_player_is_silent()
    {
        _player.Clip = _tone;
        _player.Play();
        _player.SceneObject.Active = false;
        Listen(0.01);
        Assert.Equal(0, Listen(0.1));
    }

    [Fact]
    public void A_long_sound_is_read_from_the_disk_while_it_plays()
    {
        var path = Path.GetTempFileName();
        // 600,000 samples in 2 channels at 48,000 Hz are 6.25 seconds. Marks on the first and last
        // sample show that the sound is read from end to end.
        var samples = new float[600_000];
        (samples[0], samples[^1]) = (0.5f, -0.25f);
        var file = SoundClip.Encode(samples, 2, 48_000);
        File.WriteAllBytes(path, file);
        var clip = SoundClip.Decode(file, path)!;
        Assert.Equal(6.25, clip.Seconds, 0.001);

        // Ten places too many, so that the returned count proves where the reader stops.
        var read = new float[samples.Length + 10];
        using (var reader = clip.Open())
            Assert.Equal(samples.Length, reader.Read(read));
        Assert.Equal((0.5f, -0.25f), (read[0], read[samples.Length - 1]), (a, b) => Math.Abs(a.Item1 - b.Item1) + Math.Abs(a.Item2 - b.Item2) < 0.001f);

        // Nothing else holds it.
        File.Delete(path);
        // Open goes to the path anew, so a clip decoded with a path needs its file for as long as
        // it is to be played.
        Assert.Throws<FileNotFoundException>(() => clip.Open());
    }

    [Fact]
    public void Damaged_files_are_refused_or_end_early()
    {
        var file = File.ReadAllBytes(Beside("tone.ogg"));
        Assert.Null(SoundClip.Decode([]));
        // Without its beginning the file gives null; with its last 700 bytes cut off it still
        // gives a clip, which must fall silent.
        Assert.Null(SoundClip.Decode(file.AsSpan(1000)));
        _player.PlayOnce(SoundClip.Decode(file.AsSpan(0, file.Length - 700))!);
        Listen(1);
        Assert.Equal(0, Listen(0.1));
    }

    /// <summary>The library's own device that nobody hears, and one that doesn't exist.</summary>
    [Theory]
    [InlineData("dummy", 0)]
    [InlineData("missing", 1)]
    public void With_or_without_a_device_a_sound_ends_in_its_time(string driver, int lines)
    {
        // SDL reads the hint as a C string, hence the closing zero byte.
        SDL3.SDL_SetHint(SDL3.SDL_HINT_AUDIO_DRIVER, Encoding.UTF8.GetBytes(driver + "\0"));
        var log = new List<string>();
        void Keep(LogLevel level, string line, string stack) => log.Add(line);
        Log.Written += Keep;
        Platform.IsOnDesktop = true;
        _player.PlayOnce(_tone);
        _player.Clip = _tone;
        _player.Play();
        // The dummy device consumes the sound in real time, so the test waits for it. Without a
        // device the frames count instead: after three steps 0.42 seconds have passed and it still
        // plays, after four 0.56 and it has ended.
        if (lines == 0)
            Assert.True(SpinWait.SpinUntil(() => !_player.IsPlaying, Stage.Patience));
        for (var i = 0; i < 4; i++)
        {
            Assert.Equal(lines == 1, _player.IsPlaying);
            Engine.Step(0.14);
        }
        Assert.False(_player.IsPlaying);
        Log.Written -= Keep;
        SDL3.SDL_ResetHint(SDL3.SDL_HINT_AUDIO_DRIVER);
        Assert.Equal(lines, log.Count);
    }

    /// <summary>The greatest swing within the next seconds.</summary>
    private static float Listen(double seconds)
    {
        var mix = new float[480];
        var swing = 0f;
        // Counts single samples of two channels. The last block is read whole, so up to 479
        // samples more than asked for may pass.
        for (var left = (int)Math.Round(seconds * Mixer.Rate * 2); left > 0; left -= mix.Length)
        {
            Mixer.Read(mix);
            swing = mix.Max(Math.Abs) is var most && most > swing ? most : swing;
        }
        return swing;
    }

    private static string Beside(string file) => Path.Combine(Path.GetDirectoryName(Folders.Content)!, "tests", "engine", "sound", file);
}
