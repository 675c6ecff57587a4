namespace Ostrel;

/// <param name="activityType">Where it went; empty when the desktop doesn't tell.</param>
public delegate void SharingActivityFinishedDelegate(SharingResult result, string activityType);

public delegate void SharingActivityStartedEventHandler();

/// <summary>The ways by which pictures, texts and letters leave the program. Each tells how it really ended, once and in a later frame.</summary>
/// <remarks>Belongs to the main thread.</remarks>
public sealed partial class Sharing
{
    private static Sharing? _instance;

    static Sharing() => Engine.OnReset(() => (_instance, ScreenshotCameras, IsScreenshotReady) = (null, [], true));

    private Sharing() { }

    /// <summary>The end of any way out.</summary>
    public event Action<SharingMode, SharingResult>? SharingFinished;

    /// <summary>The end of the share sheet; comes before <see cref="SharingFinished"/>.</summary>
    public event SharingActivityFinishedDelegate? SharingActivityFinished;

    /// <summary>The share sheet is about to open.</summary>
    public event SharingActivityStartedEventHandler? SharingActivityStarted;

    public static Sharing Instance => _instance ??= new();
    public static bool HasInstance => _instance != null;

    /// <summary>Opens a letter.</summary>
    /// <param name="attachmentPath">Null for a letter without a file.</param>
    public void ShareEmail(string message, string? attachmentPath, string subject, string? addressee) => Finish(SharingMode.Email, SharingResult.Error);

    /// <summary>Opens the share sheet.</summary>
    /// <param name="attachmentPath">A picture; null to share the text and its link.</param>
    /// <param name="contentType">"image/png" or "text/plain".</param>
    public void ShareActivity(string message, string subject, string? url, string? tag, string? attachmentPath, string contentType)
    {
        SharingActivityStarted?.Invoke();
        Finish(SharingMode.Activity, SharingResult.Error);
    }

    private void Finish(SharingMode mode, SharingResult result) => Dispatcher.Add(() =>
    {
        if (mode == SharingMode.Activity)
            SharingActivityFinished?.Invoke(result, "");
        SharingFinished?.Invoke(mode, result);
    });
}
