namespace Ostrel;

/// <param name="activityType">Where it went; desktops don't tell, so it is empty.</param>
public delegate void SharingActivityFinishedDelegate(SharingResult result, string activityType);

public delegate void SharingActivityStartedEventHandler();

/// <summary>The ways by which pictures, texts and letters leave the program. Each tells how it really ended, once and in a later frame.</summary>
/// <remarks>Belongs to the main thread.</remarks>
public sealed partial class Sharing
{
    private static Sharing? _instance;

    static Sharing() => Engine.OnReset(() => (_instance, ScreenshotCameras, IsScreenshotReady) = (null, [], true));

    private Sharing() =>
        new SceneObject("SharingSceneObject") { SurvivesScenes = true }.Add<SharingDispatcher>(dispatcher => dispatcher.Sharing = this);

    /// <summary>The end of any way out.</summary>
    public event Action<SharingMode, SharingResult>? SharingFinished;

    /// <summary>The end of the share sheet; comes before <see cref="SharingFinished"/>.</summary>
    public event SharingActivityFinishedDelegate? SharingActivityFinished;

    /// <summary>The share sheet is about to open.</summary>
    public event SharingActivityStartedEventHandler? SharingActivityStarted;

    public static Sharing Instance => _instance ??= new();
    public static bool HasInstance => _instance != null;

    private static IShareSheet? Sheet => ServiceInitializer.Instance<IShareSheet>();

    /// <summary>Opens the share sheet.</summary>
    /// <param name="attachmentPath">A picture; null to share the text and its link.</param>
    /// <param name="contentType">"image/png" or "text/plain".</param>
    public void ShareActivity(string message, string subject, string? url, string? tag, string? attachmentPath, string contentType)
    {
        SharingActivityStarted?.Invoke();
        var link = string.IsNullOrEmpty(url) ? null : url;
        var text = string.Join(' ', ((string?[])[message, tag, link]).Where(static part => !string.IsNullOrEmpty(part)));
        if (Sheet is { } sheet)
            sheet.Open(new(text, subject, link, attachmentPath), result => Dispatcher.Add(() => SharingActivityCallback(result)));
        else
            Dispatcher.Add(() => SharingActivityCallback(SharingResult.Error));
    }

    /// <summary>With a picture of its own for one program; see <see cref="ShareFacebook"/>.</summary>
    public void ShareActivity(string message, string subject, string? url, string? tag, string? attachmentPath, string? facebookAttachmentPath,
        string contentType)
    {
        SharingActivityStarted?.Invoke();
        ShareFacebook(message, attachmentPath, contentType);
    }

    /// <summary>Desktops have no programs that could be named.</summary>
    public void ShareTwitter(string message, string? attachmentPath, string contentType) => Refuse(SharingMode.Twitter);

    /// <inheritdoc cref="ShareTwitter"/>
    public void ShareFacebook(string message, string? attachmentPath, string contentType) => Refuse(SharingMode.Facebook);

    /// <inheritdoc cref="ShareTwitter"/>
    public void ShareInstagram(string message, string? attachmentPath) => Refuse(SharingMode.Instagram);

    // For ways out that end somewhere else than here.
    public void SharingEmailCallback(SharingResult result) => Finish(SharingMode.Email, result);
    public void SharingTwitterCallback(SharingResult result) => Finish(SharingMode.Twitter, result);
    public void SharingFacebookCallback(SharingResult result) => Finish(SharingMode.Facebook, result);
    public void SharingInstagramCallback(SharingResult result) => Finish(SharingMode.Instagram, result);
    public void SharingGalleryCallback(SharingResult result) => Finish(SharingMode.Gallery, result);
    public void SharingActivityCallback(SharingResult result) => OnSharingActivityCallback(result, "");

    public void OnSharingActivityCallback(SharingResult result, string activityType)
    {
        SharingActivityFinished?.Invoke(result, activityType);
        Finish(SharingMode.Activity, result);
    }

    /// <summary>There is no store to open.</summary>
    public static void OpenStore(string identifier, string source = "", string campaign = "") { }

    private void Finish(SharingMode mode, SharingResult result) => SharingFinished?.Invoke(mode, result);

    private void Refuse(SharingMode mode) => Dispatcher.Add(() => Finish(mode, SharingResult.Error));
}
