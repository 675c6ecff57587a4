using SDL;
using static SDL.SDL3;

namespace Ostrel;

/// <summary>One clip on its way through the mixer.</summary>
/// <remarks>The player sets <see cref="Volume"/> and <see cref="Stop"/>s; all else belongs to whoever reads the mixer, usually the device's thread.</remarks>
internal sealed unsafe class Voice(SoundClip clip, float volume)
{
    private readonly float[] _decoded = new float[4096];
    private float[] _converted = [];
    private ISamples? _reader;
    private SDL_AudioStream* _converter;
    private float _heardVolume = -1;
    private bool _isFlushed;
    private volatile bool _isStopped;

    public volatile float Volume = volume;

    /// <summary>Played to its end, or stopped.</summary>
    public bool IsDone => _isStopped || _hasEnded;

    private volatile bool _hasEnded;

    public void Stop() => _isStopped = true;

    /// <summary>Adds its next samples to the mix. A new volume, and silence after a stop, are reached within the block, without a click.</summary>
    /// <returns>Whether there is more to come.</returns>
    public bool AddTo(Span<float> mix)
    {
        if (_converted.Length < mix.Length)
            _converted = new float[mix.Length];
        var count = Read(_converted.AsSpan(0, mix.Length));

        var target = _isStopped ? 0 : Volume;
        var gain = _heardVolume < 0 ? target : _heardVolume;
        var step = (target - gain) / mix.Length;
        for (var i = 0; i < count; i++)
            mix[i] += _converted[i] * (gain += step);
        _heardVolume = target;

        _hasEnded |= count < mix.Length;
        return !IsDone;
    }

    public void Close()
    {
        _reader?.Dispose();
        SDL_DestroyAudioStream(_converter);
        _converter = null;
    }

    private int Read(Span<float> into)
    {
        if (_reader == null)
        {
            _reader = clip.Open();
            var from = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = _reader.Channels, freq = _reader.SampleRate };
            var to = Mixer.Format;
            _converter = SDL_CreateAudioStream(&from, &to);
        }

        var wanted = into.Length * sizeof(float);
        while (!_isFlushed && SDL_GetAudioStreamAvailable(_converter) < wanted)
        {
            var decoded = _reader.Read(_decoded.AsSpan(0, _decoded.Length / _reader.Channels * _reader.Channels));
            _isFlushed = decoded == 0;
            if (_isFlushed)
                SDL_FlushAudioStream(_converter);
            fixed (float* samples = _decoded)
                SDL_PutAudioStreamData(_converter, (nint)samples, decoded * sizeof(float));
        }
        fixed (float* samples = into)
            return Math.Max(0, SDL_GetAudioStreamData(_converter, (nint)samples, wanted)) / sizeof(float);
    }
}
