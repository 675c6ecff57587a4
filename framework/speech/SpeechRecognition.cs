/*
 * Stands between the program and an ISpeechRecognizer, whose events may come on any thread. The
 * constructor subscribes to them and passes each on through Dispatcher to the matching event here.
 * Start and Stop go straight to the recognizer and don't check the permission, so callers ask with
 * RequestAuthorization first. Unless somebody builds one with another recognizer, Instance works
 * with NoSpeechRecognizer.
 */
namespace Ostrel;

/// <summary>Turns speech into text, once the user allows the microphone. All events come on the main thread.</summary>
public sealed class SpeechRecognition
{
    private const int NoPermission = 1;

    private static SpeechRecognition? _instance;
    private readonly ISpeechRecognizer _recognizer;

    static SpeechRecognition() => Engine.OnReset(static () => _instance = null);

    /// <param name="recognizer">Who does the work.</param>
    public SpeechRecognition(ISpeechRecognizer recognizer)
    {
        _recognizer = recognizer;
        // The listeners are looked up when the queued action runs, not when the recognizer speaks,
        // so one who leaves in between is no longer called.
        recognizer.Failed += (code, message) => Dispatcher.Add(() => TellError(code, message));
        recognizer.AvailabilityChanged += available => Dispatcher.Add(() =>
        {
            if (OnSpeechRecognitionAvailabilityChange is not { } tell)
                return;
            Log.Info($"OnAvailability {available}");
            tell(available);
        });
        recognizer.Recognized += texts => Dispatcher.Add(() => OnSpeechRecognitionResult?.Invoke(texts));
        recognizer.PartlyRecognized += texts => Dispatcher.Add(() => OnSpeechRecognitionPartialResult?.Invoke(texts));
    }

    public event Action<bool>? OnSpeechRecognitionPermission;
    public event Action<int, string>? OnSpeechRecognitionError;
    public event Action<bool>? OnSpeechRecognitionAvailabilityChange;
    public event Action<IReadOnlyList<string>>? OnSpeechRecognitionResult;

    /// <summary>While the user is still speaking.</summary>
    public event Action<IReadOnlyList<string>>? OnSpeechRecognitionPartialResult;

    public static SpeechRecognition Instance => _instance ??= new(new NoSpeechRecognizer());

    public bool IsAvailable() => _recognizer.IsAvailable;
    public void Start(string localeId) => _recognizer.Start(localeId);
    public void Stop() => _recognizer.Stop();

    /// <summary>The answer comes as <see cref="OnSpeechRecognitionPermission"/>: at once where it is known already.</summary>
    public void RequestAuthorization()
    {
        // Here the answer comes before this method returns, so subscribe before calling it.
        if (AndroidPermissions.HasPermissions(AndroidPermissions.RECORD_AUDIO))
        {
            TellPermission(true);
            return;
        }

        // Taking Answer off first keeps it subscribed once however often this is called before the
        // user decides; otherwise one decision would be told several times.
        AndroidPermissions.OnPermissionResult -= Answer;
        AndroidPermissions.OnPermissionResult += Answer;
        AndroidPermissions.RequestPermissions(AndroidPermissions.RECORD_AUDIO, AndroidPermissions.RequestCode.RECORD_AUDIO);
    }

    private void Answer(AndroidPermissions.RequestCode code, AndroidPermissions.Result result)
    {
        // Answers to other requests come through the same event. Answer stays subscribed until its
        // own arrives.
        if (code != AndroidPermissions.RequestCode.RECORD_AUDIO)
            return;
        AndroidPermissions.OnPermissionResult -= Answer;
        var isGranted = result == AndroidPermissions.Result.Granted;
        // A refusal is told twice: first as error 1, then as permission false.
        if (!isGranted)
            TellError(NoPermission, "No RECORD_AUDIO permission");
        TellPermission(isGranted);
    }

    private void TellPermission(bool granted)
    {
        if (OnSpeechRecognitionPermission is not { } tell)
            return;
        Log.Info($"OnPermission {granted}");
        tell(granted);
    }

    private void TellError(int code, string message)
    {
        if (OnSpeechRecognitionError is not { } tell)
            return;
        Log.Info($"OnError {message}");
        tell(code, message);
    }
}
