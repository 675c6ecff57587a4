namespace Ostrel;

/// <summary>Something that turns speech into text. Its events may come on any thread.</summary>
public interface ISpeechRecognizer
{
    bool IsAvailable { get; }

    event Action<int, string>? Failed;
    event Action<bool>? AvailabilityChanged;
    event Action<IReadOnlyList<string>>? Recognized;

    /// <summary>While the user is still speaking.</summary>
    event Action<IReadOnlyList<string>>? PartlyRecognized;

    void Start(string localeId);
    void Stop();
}
