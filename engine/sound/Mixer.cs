using SDL;
using static SDL.SDL3;

namespace Ostrel;

/// <summary>All voices as one stream of samples: left, right, left, right ...</summary>
/// <remarks>The sound device reads it on its own thread. Without a device the frames read it, so that sounds end when they would have ended.</remarks>
internal static class Mixer
{
    public const int Rate = 48_000;
    private static readonly Lock _lock = new();
    private static readonly List<Voice> _voices = [];
    private static volatile bool _isPaused;

    public static SDL_AudioSpec Format => new() { format = SDL_AUDIO_F32, channels = 2, freq = Rate };

    public static bool IsPaused
    {
        get => _isPaused;
        set => _isPaused = value;
    }

    public static void Add(Voice voice)
    {
        lock (_lock)
            _voices.Add(voice);
    }

    public static void Read(Span<float> mix)
    {
        mix.Clear();
        if (_isPaused)
            return;
        lock (_lock)
        {
            for (var i = _voices.Count - 1; i >= 0; i--)
            {
                if (IsHeard(_voices[i], mix))
                    continue;
                _voices[i].Close();
                _voices.RemoveAt(i);
            }
        }
        foreach (ref var sample in mix)
            sample = Math.Clamp(sample, -1, 1);
    }

    public static void Clear()
    {
        lock (_lock)
        {
            foreach (var voice in _voices)
            {
                voice.Stop();
                voice.Close();
            }
            _voices.Clear();
        }
        _isPaused = false;
    }

    /// <summary>A file that turns out to be damaged in the middle ends there.</summary>
    private static bool IsHeard(Voice voice, Span<float> mix)
    {
        try
        {
            return voice.AddTo(mix);
        }
        catch (Exception e)
        {
            Log.Error("A sound ended early", e);
            voice.Stop();
            return false;
        }
    }
}
