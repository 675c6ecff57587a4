using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Ostrel;

/// <summary>The machine's sound device. Where there is none, or none is wanted as in tests, time passes in silence.</summary>
internal static unsafe class Speaker
{
    private static readonly float[] _unheard = new float[2 * Mixer.Rate / 4];
    private static SDL_AudioStream* _device;
    private static bool _wasTried;

    static Speaker() => Engine.OnReset(Close);

    /// <summary>Opens the device when the first sound is to be heard: with some sound servers that takes a while.</summary>
    public static void Open()
    {
        if (_wasTried || !Platform.IsOnDesktop)
            return;
        _wasTried = true;
        var format = Mixer.Format;
        if (OperatingSystem.IsLinux())
            SilenceAlsa();
        if (SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO))
            _device = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &format, &Feed, 0);
        if (_device == null)
            Log.Info($"No sound device, so there is no sound: {SDL_GetError()}");
        else
            SDL_ResumeAudioStreamDevice(_device);
    }

    /// <summary>Once a frame: without a device somebody else has to listen.</summary>
    public static void Update()
    {
        if (_device == null)
            Mixer.Read(_unheard.AsSpan(0, Math.Min(_unheard.Length, 2 * (int)Math.Round(Clock.Delta * Mixer.Rate))));
    }

    /// <summary>The next half second is given to the device now, which then asks for nothing: the program may stand still so long.</summary>
    public static void PlayAhead()
    {
        if (_device == null)
            return;
        const double Seconds = 0.5;
        SDL_LockAudioStream(_device);
        SDL_SetAudioStreamGetCallback(_device, null, 0);
        Feed(_device, 2 * (int)(Seconds * Mixer.Rate));
        SDL_UnlockAudioStream(_device);
    }

    /// <summary>The device asks again.</summary>
    public static void PlayOn()
    {
        if (_device != null)
            SDL_SetAudioStreamGetCallback(_device, &Feed, 0);
    }

    public static void Close()
    {
        if (_device != null)
            SDL_DestroyAudioStream(_device);
        _device = null;
        // Before the library's end, which frees the streams of sounds that still play.
        Mixer.Clear();
        if (_wasTried)
            SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        _wasTried = false;
    }

    /// <summary>Without a device ALSA fills the terminal with eight lines of its own, where one says it.</summary>
    private static void SilenceAlsa()
    {
        try
        {
            snd_lib_error_set_handler(&Ignore);
        }
        catch (Exception e) when (e is DllNotFoundException or EntryPointNotFoundException)
        {
            // Then it says nothing either.
        }
    }

    [DllImport("libasound.so.2")]
    private static extern int snd_lib_error_set_handler(delegate* unmanaged[Cdecl]<byte*, int, byte*, int, byte*, void> handler);

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Ignore(byte* file, int line, byte* function, int error, byte* format) { }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Feed(nint user, SDL_AudioStream* device, int wantedBytes, int _) => Feed(device, wantedBytes / sizeof(float));

    private static void Feed(SDL_AudioStream* device, int wanted)
    {
        var block = stackalloc float[1024];
        for (var left = wanted; left > 0; left -= 1024)
        {
            var count = Math.Min(left, 1024);
            Mixer.Read(new Span<float>(block, count));
            SDL_PutAudioStreamData(device, (nint)block, count * sizeof(float));
        }
    }
}
