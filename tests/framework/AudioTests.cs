/*
 * Tests the music and button sounds of the Audio component with a catalogue and clips supplied
 * through its delegates. The constructor installs the clip source and then the catalogue; after
 * that the tests advance frames and look at IsPlaying, Volume and SoundPlayer.AllPaused. No sound
 * is measured, so a silent clip serves for every name.
 */
using Xunit;

namespace Ostrel.Tests;

public sealed class AudioTests : IDisposable
{
    private readonly Stage _stage = new(draw: false);
    private readonly Audio _audio = new SceneObject("Audio").Add<Audio>();

    public AudioTests()
    {
        // 48,000 samples in one channel at 48,000 Hz: one second of silence.
        var tone = SoundClip.Decode(SoundClip.Encode(new float[48_000], 1, 48_000))!;
        _audio.GetExternalAssetBundle = name => name == "missing" ? null : tone;
        Take("""{"Background": ["a", "b", "c"], "Buttons": ["x", "y", "z"]}""");
    }

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void Of_three_sounds_none_comes_twice_running()
    {
        List<string> played = [];
        // Used as a listener: it notes the last letter of the name and returns false, so that the
        // sound isn't skipped.
        _audio.SkipSound = name =>
        {
            played.Add(name[^1..]);
            return false;
        };
        for (var i = 0; i < 1000; i++)
            _audio.PlayOneOfCategory("Buttons");

        Assert.DoesNotContain(played.Zip(played.Skip(1)), pair => pair.First == pair.Second);
        // An even share of 1000 among three is about 333; the range leaves room for chance.
        Assert.All(played.CountBy(name => name), count => Assert.InRange(count.Value, 290, 380));
    }

    [Fact]
    public void Switched_off_the_music_fades_within_a_second_and_comes_back_after_a_pause()
    {
        var on = true;
        _audio.IsMusicOn = () => on;
        _stage.Step(14);
        Assert.True(_audio.IsPlaying);

        on = false;
        _stage.Step(30);
        // Thirty frames are half a second, so the fade must be under way; after 65 it has ended,
        // with the volume resting at 0.01.
        Assert.InRange(_audio.Volume, 0.02f, 0.98f);
        _stage.Step(35);
        Assert.Equal((false, 0.01f), (_audio.IsPlaying, _audio.Volume));

        on = true;
        _stage.Step(14);
        Assert.Equal((true, 1f), (_audio.IsPlaying, _audio.Volume));
    }

    [Fact]
    public void A_minimised_program_is_silent_and_fades_in_two_seconds_after_its_return()
    {
        _stage.Step(14);
        _stage.Pause(true);
        _stage.Step();
        Assert.Equal((true, 0f), (SoundPlayer.AllPaused, _audio.Volume));

        _stage.Pause(false);
        _stage.Step(60);
        // One second after the return everything is still paused; after 190 frames, a little over
        // three, the volume is full again.
        Assert.True(SoundPlayer.AllPaused);
        _stage.Step(130);
        Assert.Equal((false, 1f), (SoundPlayer.AllPaused, _audio.Volume));
    }

    [Fact]
    public void Minimised_while_the_music_fades_the_program_is_heard_again_afterwards()
    {
        var on = true;
        _audio.IsMusicOn = () => on;
        _stage.Step(14);
        on = false;
        _stage.Step(30);

        _stage.Pause(true);
        _stage.Step(60);
        _stage.Pause(false);
        _stage.Step(130);
        // The pause must be lifted although the music itself stays off, or button sounds would
        // remain mute.
        Assert.Equal((false, false), (SoundPlayer.AllPaused, _audio.IsPlaying));
    }

    [Fact]
    public void Switched_off_while_it_comes_back_the_music_doesnt_get_louder_first()
    {
        var on = true;
        _audio.IsMusicOn = () => on;
        _stage.Step(14);
        _stage.Pause(true);
        _stage.Step();
        _stage.Pause(false);
        while (_audio.Volume < 0.2f)
            _stage.Step();

        on = false;
        // The limit is fixed once, at the moment of switching off, with 0.05 to spare; a fade-in
        // that ran on would break it.
        for (var (i, loudest) = (0, _audio.Volume + 0.05f); i < 70; i++)
        {
            _stage.Step();
            Assert.InRange(_audio.Volume, 0, loudest);
        }
        Assert.False(_audio.IsPlaying);
    }

    [Fact]
    public void A_missing_track_is_tried_once()
    {
        Take("""{"Background": ["missing"]}""");
        using var log = new LogLines();
        _stage.Step(120);
        // The error joins category and name. 120 frames with one line show that the failed track
        // isn't asked for again and again.
        Assert.Equal(["Audio: the track Background/missing can't be loaded"], log.Errors);
    }

    private void Take(string catalogue)
    {
        _audio.GetExternalCatalog = () => catalogue;
        _audio.SetExternalAudio();
    }
}
