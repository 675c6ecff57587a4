namespace Ostrel;

/// <summary>Plays a clip, and beside it any number of short ones.</summary>
public sealed class SoundPlayer : Component
{
    private readonly List<(Voice Voice, float Scale)> _once = [];
    private Voice? _voice;
    private float _volume = 1;

    /// <summary>Holds all sounds of the program where they are.</summary>
    public static bool AllPaused
    {
        get => Mixer.IsPaused;
        set => Mixer.IsPaused = value;
    }

    /// <summary>What <see cref="Play"/> plays.</summary>
    public SoundClip? Clip { get; set; }

    /// <summary>0 to 1; also for what is playing.</summary>
    public float Volume
    {
        get => _volume;
        set
        {
            _volume = value;
            if (_voice != null)
                _voice.Volume = value;
            foreach (var (voice, scale) in _once)
                voice.Volume = value * scale;
        }
    }

    /// <summary>Whether <see cref="Clip"/> is on its way; also while all sounds are paused.</summary>
    public bool IsPlaying => _voice is { IsDone: false };

    /// <summary>From the beginning, once.</summary>
    public void Play()
    {
        _voice?.Stop();
        _voice = Clip == null ? null : Start(Clip, 1);
    }

    /// <summary>Silences everything this player plays.</summary>
    public void Stop()
    {
        _voice?.Stop();
        _voice = null;
        foreach (var (voice, _) in _once)
            voice.Stop();
        _once.Clear();
    }

    /// <summary>A sound that overlaps with the others and can't be taken back alone.</summary>
    public void PlayOnce(SoundClip clip, float scale = 1)
    {
        _once.RemoveAll(static sound => sound.Voice.IsDone);
        if (Start(clip, scale) is { } voice)
            _once.Add((voice, scale));
    }

    protected override void OnDisable() => Stop();

    private Voice? Start(SoundClip clip, float scale)
    {
        if (!IsRunning)
            return null;
        Speaker.Open();
        var voice = new Voice(clip, _volume * scale);
        Mixer.Add(voice);
        return voice;
    }
}
