namespace Ostrel.NoctovaPro;

/// <summary>Dialogs around a picture that the user shares. Each callback takes the name of the button.</summary>
public interface ISharingAlertController : IBaseAlertController
{
    void PreviewSharingImage(Texture picture, Action<string> onAlert);

    /// <param name="frameInsets">Pixels around the picture's frame.</param>
    void PreviewFullscreenSharingImage(Texture picture, Insets frameInsets, Action<string> onAlert);
    void RequestPermissionToSaveInGallery(Action<string> onAlert);
    void ShowSaveInGalleryNotAllowedAlert(Action<string>? onAlert);
}
