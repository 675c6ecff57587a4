namespace Ostrel.NoctovaPro;

/// <summary>Dialogs around a picture that the user shares. Each callback takes the name of the button.</summary>
/// <remarks>Previews take their picture over. One that can't open answers as if the user had left it.</remarks>
public interface ISharingAlertController : IBaseAlertController
{
    void PreviewSharingImage(Texture picture, Action<string> onAlert);

    /// <param name="frameInsets">Pixels around the picture's frame.</param>
    void PreviewFullscreenSharingImage(Texture picture, Insets frameInsets, Action<string> onAlert);
    void RequestPermissionToSaveInGallery(Action<string> onAlert);
    void ShowSaveInGalleryNotAllowedAlert(Action<string>? onAlert);

    /// <summary>For another reason than that the folder may not be written.</summary>
    void ShowNotSaved();
}
