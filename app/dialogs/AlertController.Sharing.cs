using Ostrel.NoctovaPro.Settings;

namespace Ostrel.NoctovaPro;

// Around pictures that leave the program.
public sealed partial class AlertController
{
    private static string GetAlertButtonOKText =>
        Text(ServiceInitializer.Instance<ISharingSettings>()?.AgreeSaveToGallery.Value == true
            ? "SHARING_PREVIEW_SAVE_GALLERY_ALERT_OK"
            : "SHARING_PREVIEW_ALERT_OK");

    /// <summary>There is no dialog for small pictures yet, so none appears.</summary>
    public void PreviewSharingImage(Texture picture, Action<string> onAlert) { }

    public void PreviewFullscreenSharingImage(Texture picture, Insets frameInsets, Action<string> onAlert)
    {
        if (AlertManager == null || AlertManager.IsAlertOpened || AlertManager.LoadAlert(Templates + "AlertSharingSkyCurve") is not AlertSharingSkyCurve alert)
            return;
        (alert.type, alert.FrameInsets, alert.ImageTexture) = ("SharingSkyCurve", frameInsets, picture);
        alert.Title = Text("SHARING_PREVIEW_ALERT_TITLE").ToUpper(Localization.RegionCultureInfo);
        alert.Text = Text("SHARING_PREVIEW_ALERT_MESSAGE");
        alert.OkTitle = GetAlertButtonOKText;
        alert.CancelTitle = Text("SHARING_PREVIEW_ALERT_CANCEL");
        AlertManager.ShowAlert(alert, onAlert);
    }

    public void RequestPermissionToSaveInGallery(Action<string> onAlert) =>
        AlertManager?.ShowAlert("RequestPermissionToSaveInGallery", Text("SHARING_SAVE_GALLERY_ALERT_TITLE"), Text("SHARING_SAVE_GALLERY_ALERT_TEXT"),
            Text("SHARING_SAVE_GALLERY_ALERT_OK"), Text("SHARING_SAVE_GALLERY_ALERT_CANCEL"), onAlert);

    public void ShowSaveInGalleryNotAllowedAlert(Action<string>? onAlert) =>
        Settings("NotAllowedToSaveInGallery", "SHARING_NOT_ALLOWED_SAVE_GALLERY_ALERT_TITLE", "SHARING_NOT_ALLOWED_SAVE_GALLERY_ALERT_TEXT",
            "SHARING_NOT_ALLOWED_SAVE_GALLERY_ALERT_OK", "SHARING_NOT_ALLOWED_SAVE_GALLERY_ALERT_CANCEL", onAlert);
}
