/*
 * Opens a dialog with the ways to share and leaves the work of its rows to a ShareWays made for
 * that one opening. OnCreate finds the alert manager on the same scene object and registers the
 * component as IShareSheet, and OnDestroy takes the registration back. The caller hears the
 * outcome through its callback, either at once when no dialog can open or after the dialog has
 * ended.
 */
namespace Ostrel.NoctovaPro;

/// <summary>Shows the share sheet and does what is chosen in it.</summary>
public sealed class ShareSheet : Component, IShareSheet
{
    private const string Table = "share";

    private AlertManager? _alerts;

    public string SupportMessage => Localization.Localize("COMMON_SUPPORT_MESSAGE", "common");

    public void Open(ShareContent content, Action<SharingResult> ended)
    {
        // Comparing with false also catches a missing manager: null != false is true, so past this
        // check _alerts is set.
        if (_alerts?.IsAlertOpened != false || _alerts.LoadAlert("Templates/Interface/Alerts/AlertShare") is not AlertShare dialog)
        {
            Log.Warning("The share sheet can't open now");
            ended(SharingResult.Error);
            return;
        }

        var ways = new ShareWays(content, sentence => dialog.Text = sentence);
        if (content.PicturePath != null)
        {
            dialog.Add("copy", "SHARE_COPY_PICTURE", ways.CopyPicture);
            dialog.Add("clipboard-text", "SHARE_COPY_TEXT", ways.CopyText);
            dialog.Add("download", "SHARE_SAVE_AS", ways.SaveAs);
        }
        else
            dialog.Add("link", content.Link == null ? "SHARE_COPY_TEXT" : "SHARE_COPY_LINK", ways.CopyText);
        dialog.Add("mail", "SHARE_EMAIL", ways.Write);
        (dialog.Type, dialog.Title, dialog.OkTitle) = ("Share", Localization.Localize("SHARE_TITLE", Table), Localization.Localize("SHARE_DONE", Table));
        // End waits for savings and letters still under way, so the result can come later than the
        // click that ends the dialog.
        _alerts.ShowAlert(dialog, async _ => ended(await ways.End()));
    }

    public void TellNoMailProgram(string text) => _alerts?.ShowAlert("NoMailProgram", Text("SHARE_NO_MAIL_TITLE"), Text("SHARE_NO_MAIL_TEXT"),
        Text("SHARE_COPY_TEXT"), Localization.Localize("COMMON_CANCEL", "common"), button =>
        {
            // Any other button leaves the clipboard as it was.
            if (button == Alert.ButtonOk)
                Input.Clipboard = text;
        });

    protected override void OnCreate()
    {
        _alerts = SceneObject.Get<AlertManager>();
        ServiceInitializer.RegisterInstance<IShareSheet>(this);
    }

    protected override void OnDestroy() => ServiceInitializer.UnregisterInstance<IShareSheet>(this);

    private static string Text(string key) => Localization.Localize(key, Table);
}
