/*
 * Gives the program one shared voice and passes every setting and text straight to the
 * ITextToSpeechImpl behind it, which keeps the values.
 */
namespace Ostrel;

/// <summary>Reads a text aloud with the voice of the system.</summary>
public sealed class TextToSpeech(ITextToSpeechImpl impl)
{
    private static TextToSpeech? _instance;

    /// <summary>
    /// A voice that can be disposed is disposed before it is forgotten; for the desktop voice this
    /// closes its queue of texts. The next use of Instance makes a new one.
    /// </summary>
    static TextToSpeech() => Engine.OnReset(static () =>
    {
        (_instance?._impl as IDisposable)?.Dispose();
        _instance = null;
    });

    public static TextToSpeech Instance => _instance ??= new(new TextToSpeechDesktopImpl());

    private readonly ITextToSpeechImpl _impl = impl;

    public float SpeechRate
    {
        get => _impl.SpeechRate;
        set => _impl.SpeechRate = value;
    }

    public float Pitch
    {
        get => _impl.Pitch;
        set => _impl.Pitch = value;
    }

    public float Volume
    {
        get => _impl.Volume;
        set => _impl.Volume = value;
    }

    public void Speak(string text, string localeId) => _impl.Speak(text, localeId);
    public bool IsAvailable() => _impl.IsAvailable();
}
