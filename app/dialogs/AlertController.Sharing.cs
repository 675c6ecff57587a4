/*
 * Opens the dialogs for sharing pictures: the previews, and those about saving in the gallery.
 * Both previews run through Preview, which loads the dialog, lets a callback fill in the picture
 * and return the title, and names the buttons by the user's setting.
 */
using Ostrel.NoctovaPro.Settings;

namespace Ostrel.NoctovaPro;

// Around pictures that leave the program.
public sealed partial class AlertController
{
    public void PreviewSharingImage(Texture picture, Action<string> onAlert) =>
        Preview<AlertSharingPicture>("Sharing", picture, onAlert, alert =>
        {
            alert.Show(picture);
            return Text("SHARING_PREVIEW_ALERT_TITLE");
        });

    public void PreviewFullscreenSharingImage(Texture picture, Insets frameInsets, Action<string> onAlert) =>
        Preview<AlertSharingSkyCurve>("SharingSkyCurve", picture, onAlert, alert =>
        {
            (alert.FrameInsets, alert.ImageTexture) = (frameInsets, picture);
            return Text("SHARING_PREVIEW_ALERT_TITLE").InCapitals();
        });

    public void RequestPermissionToSaveInGallery(Action<string> onAlert) =>
        AlertManager?.ShowAlert("RequestPermissionToSaveInGallery", Text("SHARING_SAVE_GALLERY_ALERT_TITLE"), Text("SHARING_SAVE_GALLERY_ALERT_TEXT"),
            Text("SHARING_SAVE_GALLERY_ALERT_OK"), Text("SHARING_SAVE_GALLERY_ALERT_CANCEL"), onAlert);

    public void ShowSaveInGalleryNotAllowedAlert(Action<string>? onAlert) =>
        Settings("NotAllowedToSaveInGallery", "SHARING_NOT_ALLOWED_SAVE_GALLERY_ALERT_TITLE", "SHARING_NOT_ALLOWED_SAVE_GALLERY_ALERT_TEXT",
            "SHARING_NOT_ALLOWED_SAVE_GALLERY_ALERT_OK", "SHARING_NOT_ALLOWED_SAVE_GALLERY_ALERT_CANCEL", onAlert);

    public void ShowNotSaved() =>
        AlertManager?.ShowAlertOk("SharingNotSaved", Text("SHARING_NOT_SAVED_ALERT_TITLE"), Text("SHARING_NOT_SAVED_ALERT_TEXT"), null);

    /// <param name="show">Gives the dialog its picture, and answers with its title.</param>
    private void Preview<T>(string type, Texture picture, Action<string> onAlert, Func<T, string> show) where T : Alert
    {
        // The class also names the template: AlertSharingPicture is loaded from
        // Templates/Interface/Alerts/AlertSharingPicture. The type check fails too if the template
        // holds another class.
        if (AlertManager is not { IsAlertOpened: false } manager || manager.LoadAlert(Templates + typeof(T).Name) is not T alert)
        {
            // No dialog takes the picture over, so it is released here, and the caller is answered
            // as if the user had gone back. Callers must not use the picture afterwards.
            picture.Dispose();
            onAlert(Alert.ButtonBack);
            return;
        }

        (alert.Type, alert.Title, alert.Text) = (type, show(alert), Text("SHARING_PREVIEW_ALERT_MESSAGE"));

        // Whoever saves pictures at once may still want to send this one.
        var savesAtOnce = ServiceInitializer.Instance<ISharingSettings>()?.AgreeSaveToGallery.Value == true;
        // With the setting on, OK bears the text for saving and the other button the usual one;
        // with it off, OK bears the usual text and OtherTitle is null. So what OK means to onAlert
        // depends on this setting. Missing settings count as off.
        alert.OkTitle = Text(savesAtOnce ? "SHARING_PREVIEW_SAVE_GALLERY_ALERT_OK" : "SHARING_PREVIEW_ALERT_OK");
        (alert.OtherTitle, alert.CancelTitle) = (savesAtOnce ? Text("SHARING_PREVIEW_ALERT_OK") : null, Text("SHARING_PREVIEW_ALERT_CANCEL"));
        manager.ShowAlert(alert, onAlert);
    }
}
