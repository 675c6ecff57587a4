/*
 * Stands in where there is no recognizer: it is never available, and each Start answers with a
 * failure.
 */
namespace Ostrel;

/// <summary>A machine that understands no speech.</summary>
public sealed class NoSpeechRecognizer : ISpeechRecognizer
{
    public event Action<int, string>? Failed;

#pragma warning disable CS0067 // What never changes and hears nothing has nothing to tell
    public event Action<bool>? AvailabilityChanged;
    public event Action<IReadOnlyList<string>>? Recognized;
    public event Action<IReadOnlyList<string>>? PartlyRecognized;
#pragma warning restore CS0067

    public bool IsAvailable => false;
    /// <summary>
    /// Failed is raised inside the call, so listeners must be there before Start. SpeechRecognition
    /// uses 1 for a missing permission; 2 keeps this case apart.
    /// </summary>
    public void Start(string localeId) => Failed?.Invoke(2, "Speech recognition isn't available");
    public void Stop() { }
}
