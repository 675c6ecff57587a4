namespace Ostrel;

/// <summary>A voice. 1 is its usual rate, pitch and volume.</summary>
public interface ITextToSpeechImpl
{
    float SpeechRate { get; set; }
    float Pitch { get; set; }
    float Volume { get; set; }
    void Speak(string stringToSpeak, string localeId);
    bool IsAvailable();
}
