using System.Security.Cryptography;
using Ostrel.NoctovaPro.Settings;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>Brings a picture from the card's making to the user's preview, and from there out of the program.</summary>
/// <remarks>One for each share from a preview, which ends with it. Whoever only offers pictures or links may keep one and dispose of it.</remarks>
public sealed partial class SharingManager : IDisposable
{
    private const string Category = "Sharing", Type = "Type";

    private readonly Sharing _sharing = Sharing.Instance;

    // None while no share is on its way.
    private SharingTypes _type;
    private bool _tryingToSavingImageToPhotoLibrary;

    public SharingManager()
    {
        _sharing.SharingActivityFinished += OnSharingActivityFinished;
        _sharing.SharingFinished += OnSharingFinished;
        _sharing.ImageSaved += OnImageSaved;
    }

    /// <summary>Asked when the preview could open: reading its picture takes some frames.</summary>
    public Func<bool>? IsWanted { get; init; }

    private static ISharingAlertController? Alerts => ServiceInitializer.Instance<ISharingAlertController>();
    private static ISharingSettings? Settings => ServiceInitializer.Instance<ISharingSettings>();

    /// <summary>Shows what a <see cref="ScreenshotCapturedHandler"/> received, and shares it if the user agrees.</summary>
    /// <param name="fullscreen">For sky curves.</param>
    /// <param name="completion">Called once, when the preview is gone or can't be shown.</param>
    public void ScreenshotCaptured(IPanelState state, string? previewPath, string? sharingPath, SharingTypes sharingType, Insets frameInsets,
        bool fullscreen, Action? completion)
    {
        _type = sharingType;
        Analytics.LogEvent(Category, "Share", new Dictionary<string, string?> { [Type] = sharingType.ToString() });
        if (previewPath == null || sharingPath == null || Alerts == null)
        {
            OnPreviewClosed("");
            return;
        }

        TextureLoader.LoadTextureDirect(previewPath, picture =>
        {
            if (picture == null || Alerts is not { } alerts || IsWanted?.Invoke() == false)
            {
                picture?.Dispose();
                OnPreviewClosed("");
            }
            else if (fullscreen)
                alerts.PreviewFullscreenSharingImage(picture, frameInsets, OnPreviewClosed);
            else
                alerts.PreviewSharingImage(picture, OnPreviewClosed);
        });

        void OnPreviewClosed(string button)
        {
            completion?.Invoke();
            if (button is not (Alert.ButtonOk or Alert.ButtonOther))
                End();
            else if (button == Alert.ButtonOk && Settings?.AgreeSaveToGallery.Value == true)
            {
                _tryingToSavingImageToPhotoLibrary = true;
                _sharing.SaveImageToGallery(GetTitleForImage(state), Subject(state), ProductNameIdentifier.ProductNameInApp, sharingPath);
            }
            else
                ShareImage(state, sharingPath!);
        }
    }

    /// <summary>Offers a picture file. Its end comes as <see cref="Sharing.SharingActivityFinished"/>.</summary>
    /// <param name="taken">Of a photo: where and when. Here and now unless it is given.</param>
    public async void ShareImage(IPanelState? state, string path, SkyParams? taken = null)
    {
        var title = (state as ISharingState)?.SharingTitle ?? NameOf(taken);
        var named = string.IsNullOrEmpty(title) ? path : await Task.Run(() => CopyOf(path, title));
        _sharing.ShareActivity(Message(state, taken), Subject(state), Url(state), Tag(state), named, "image/png");
    }

    /// <summary>Offers the texts and the link of a screen.</summary>
    public void ShareUrl(IPanelState state) => _sharing.ShareActivity(Message(state), Subject(state), Url(state), Tag(state), null, "text/plain");

    public void Dispose()
    {
        _sharing.SharingActivityFinished -= OnSharingActivityFinished;
        _sharing.SharingFinished -= OnSharingFinished;
        _sharing.ImageSaved -= OnImageSaved;
    }

    /// <summary>The next card takes the file's place while a letter may still wait for it. This one also has a name that says what it shows.</summary>
    /// <remarks>Each picture has a folder of its own: cards of one object, and photos of one minute, have the same name.</remarks>
    private static string CopyOf(string path, string title)
    {
        try
        {
            var picture = File.ReadAllBytes(path);
            var folder = Directory.CreateDirectory(Path.Combine(Paths.TemporaryCachePath, "sharing", "named"));
            foreach (var old in folder.EnumerateDirectories().Where(static it => it.LastWriteTimeUtc < DateTime.UtcNow.AddDays(-1)))
                old.Delete(recursive: true);
            var copy = Path.Combine(folder.FullName, Convert.ToHexStringLower(SHA256.HashData(picture).AsSpan(0, 8)), PictureFiles.NameOf(title));
            AtomicFile.Write(copy, picture);
            return copy;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The picture keeps the name {path}: {e.Message}");
            return path;
        }
    }

    private void End()
    {
        _type = SharingTypes.None;
        Dispose();
    }

    private void OnSharingActivityFinished(SharingResult result, string activityType)
    {
        if (_type == SharingTypes.None)
            return;
        Finish(result);
        if (result != SharingResult.Success || Settings is not { AskedSaveToGallery.Value: false, AgreeSaveToGallery.Value: false } settings)
            return;
        Alerts?.RequestPermissionToSaveInGallery(button =>
            (settings.AskedSaveToGallery.Value, settings.AgreeSaveToGallery.Value) = (true, button == Alert.ButtonOk));
    }

    private void OnSharingFinished(SharingMode mode, SharingResult result)
    {
        if (_type == SharingTypes.None)
            return;
        Finish(result);
        if (mode == SharingMode.Gallery && result == SharingResult.Error)
            Alerts?.ShowNotSaved();
    }

    private void Finish(SharingResult result)
    {
        Analytics.LogEvent(Category, "Finished", new Dictionary<string, string?> { ["Info"] = result.ToString(), [Type] = _type.ToString() });
        if (result == SharingResult.Denied && _tryingToSavingImageToPhotoLibrary)
            Alerts?.ShowSaveInGalleryNotAllowedAlert(null);
        _tryingToSavingImageToPhotoLibrary = false;
        End();
    }

    private void OnImageSaved(string path)
    {
        if (_tryingToSavingImageToPhotoLibrary)
            ServiceInitializer.Instance<IInfoNoticeController>()?.Show(InfoNoticeType.MainScreen, ShareWays.SavedAs(path), null, false, null);
    }
}
