/*
 * Handles requests to keep a picture among the user's own, with storage permission asked first.
 * SaveImageToGallery checks the path and goes through RequestPhotoLibraryAccess, whose completion
 * either starts Save or ends the request with the refusal. Save does its file work on a worker
 * thread and turns the expected failures into a SharingResult for Finish.
 */
namespace Ostrel;

/// <summary>The answer to the question whether pictures may be kept.</summary>
public delegate void PhotoLibraryAccessDelegate(SharingResult requestResult);

// The gallery of a desktop is the user's folder of pictures.
public sealed partial class Sharing
{
    /// <summary>A picture stands among the user's; with its path.</summary>
    public event Action<string>? ImageSaved;

    /// <summary>Saves a picture among the user's.</summary>
    /// <param name="title">Becomes the file's name.</param>
    /// <param name="description">Files have none.</param>
    /// <param name="albumName">The folder has the program's name already.</param>
    public void SaveImageToGallery(string title, string description, string albumName, string? imagePath)
    {
        if (string.IsNullOrEmpty(imagePath))
        {
            Refuse(SharingMode.Gallery);
            return;
        }

        // The completion runs inside this call when the permission is already held, otherwise once
        // the user has answered.
        RequestPhotoLibraryAccess(addOnly: true, result =>
        {
            if (result == SharingResult.Success)
                Save(title, imagePath);
            else
                Finish(SharingMode.Gallery, result);
        });
    }

    public static void SaveVideoToGallery(string title, string description, string albumName, string videoPath) =>
        Log.Error("SaveVideoToGallery: not implemented");

    public void RequestPhotoLibraryAccess(bool addOnly, PhotoLibraryAccessDelegate completion)
    {
        var (permissions, code) = AndroidPermissions.GetStorageRequestConsiderSDK();
        if (AndroidPermissions.HasPermissions(permissions))
        {
            completion(SharingResult.Success);
            return;
        }

        // Subscribed before asking, so that an answer raised during the request itself isn't
        // missed.
        AndroidPermissions.OnPermissionResult += Answer;
        AndroidPermissions.RequestPermissions(permissions, code);

        void Answer(AndroidPermissions.RequestCode answered, AndroidPermissions.Result result)
        {
            // The event carries the answers to other requests too; the handler stays subscribed
            // until its own code comes.
            if (answered != code)
                return;
            // Removed before the completion runs, so a later answer with the same code can't call
            // this completion again.
            AndroidPermissions.OnPermissionResult -= Answer;
            switch (result)
            {
                case AndroidPermissions.Result.Granted:
                    completion(SharingResult.Success);
                    break;
                case AndroidPermissions.Result.UserCancelled:
                    Finish(SharingMode.Gallery, SharingResult.UserCancelled);
                    completion(SharingResult.UserCancelled);
                    break;
                default:
                    SharingActivityCallback(SharingResult.Denied);
                    completion(SharingResult.Denied);
                    break;
            }
        }
    }

    /// <summary>
    /// Checks the same permissions that RequestPhotoLibraryAccess asks for, so true means that such
    /// a request would succeed without a question.
    /// </summary>
    public static bool IsPhotoLibraryAccessAuthorized(bool addOnly) =>
        AndroidPermissions.HasPermissions(AndroidPermissions.GetStorageRequestConsiderSDK().Permissions);

    /// <summary>On desktops it always is.</summary>
    public static bool IsPhotoLibraryAccessNotDetermined(bool addOnly) => false;

    /// <summary>
    /// Nobody can await this, so the result reaches the caller only through the event and Finish.
    /// </summary>
    private async void Save(string title, string imagePath)
    {
        try
        {
            ImageSaved?.Invoke(await Task.Run(() => PictureFiles.Save(title, File.ReadAllBytes(imagePath))));
            Finish(SharingMode.Gallery, SharingResult.Success);
        }
        catch (UnauthorizedAccessException e)
        {
            // As if the user had refused it.
            Log.Warning($"{title} wasn't saved: {e.Message}");
            // UnauthorizedAccessException isn't an IOException and needs its own branch, which
            // reports the same two steps as a denied permission.
            SharingActivityCallback(SharingResult.Denied);
            Finish(SharingMode.Gallery, SharingResult.Denied);
        }
        catch (IOException e)
        {
            Log.Warning($"{title} wasn't saved: {e.Message}");
            Finish(SharingMode.Gallery, SharingResult.Error);
        }
    }
}
