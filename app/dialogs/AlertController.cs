/*
 * Holds what the parts of the alert controller have in common, and the dialogs that fit no special
 * group. OnCreate finds the manager, registers the controller and listens for a missing browser;
 * OnDestroy undoes the last two. A public method looks up its texts by key and gives them to the
 * manager, directly or through Ask for yes-or-no questions and Settings for the settings dialog.
 * Answer turns the name of the pressed button into a bool. Without a manager no dialog opens.
 */
namespace Ostrel.NoctovaPro;

/// <summary>Opens every dialog of the program: it knows their texts and their names in the statistics, and makes typed answers of the buttons.</summary>
/// <remarks>A screen finds it in the registry under the role that it needs.</remarks>
public sealed partial class AlertController : Component, IDebugAlertController, IFavoritesAlertController,
    IGeneralAlertController, ILocationAlertController, IPhotoEditorAlertController,
    IPolicyAlertController, IReminderAlertController, ISharingAlertController, IOrvidAlertController, IDateTimeAlertController, IAudioSettingsAlertController
{
    /// <summary>
    /// Tables of the localisation: Text looks in this one, while shared button titles such as
    /// COMMON_CANCEL stand in the next.
    /// </summary>
    private const string Alerts = "alerts";
    private const string Common = "common";
    /// <summary>
    /// The name of a template is appended as it is, so the slash at the end is needed.
    /// </summary>
    private const string Templates = "Templates/Interface/Alerts/";

    /// <summary>Shows the dialogs; the one on the same object if none is given.</summary>
    public AlertManager? AlertManager { get; set; }

    /// <summary>
    /// Without a manager the comparison with true makes the null a plain no.
    /// </summary>
    public bool IsAnyOpened => AlertManager?.IsAnyOpened() == true;
    public bool IsAnyAnimating => AlertManager?.IsAnyAnimating() == true;

    public void NotImplemented() =>
        AlertManager?.ShowAlertOk("error", "Not Implemented", "If you see this message in the final version, please provide feedback.", null);

    public void MaxNumberOfFavorites(int count) =>
        AlertManager?.ShowAlertOk("Favorites", Text("FAVORITES_MAX_ELEMENTS_ALERT_TITLE"),
            Text("FAVORITES_MAX_ELEMENTS_ALERT_TEXT").Replace("%{RT_MAX_FAVORITES}", StringOf(count), StringComparison.Ordinal), null);

    public void NoInternetConnection(string type) => AlertManager?.ShowAlertOk(type, Text("CONNECTION_ERROR_TITLE"), Text("CONNECTION_ERROR_TEXT"), null);

    public void NoServerAccess(string type, Action<string>? onAlert) =>
        AlertManager?.ShowAlertOk(type, Text("SERVER_ACCESS_ALERT_TITLE"), Text("SERVER_ACCESS_ALERT_TEXT"), onAlert);

    /// <summary>The address can be copied: another machine may have a browser.</summary>
    public void NoBrowser(string address)
    {
        // Made before the dialog, because the notice below shows the same text if the dialog can't
        // open.
        var text = $"{Text("BROWSER_MISSING_ALERT_TEXT")}\n\n{address}";
        // Null without a manager and false when the dialog wasn't shown; both lead to the notice
        // below.
        var isShown = AlertManager?.ShowAlert("NoBrowser", Text("BROWSER_MISSING_ALERT_TITLE"), text,
            Text("BROWSER_MISSING_ALERT_OK"), Localization.Localize("COMMON_CANCEL", Common), action =>
            {
                if (action != Alert.ButtonOk)
                    return;
                Input.Clipboard = address;
                ServiceInitializer.Instance<IInfoNoticeController>()?.Show(InfoNoticeType.MainScreen, Localization.Localize("SHARE_COPIED", "share"), null,
                    needRefresh: true, null);
            });

        // The link stood in a dialog, which is still open.
        if (isShown != true)
            ServiceInitializer.Instance<IInfoNoticeController>()?.Show(InfoNoticeType.MainScreen, text, null, needRefresh: true, null);
    }

    public void LocationPermission() =>
        Settings("LocationPermission", null, "LOCATION_PERMISSION_ALERT_TEXT", "LOCATION_PERMISSION_ALERT_OK", "LOCATION_PERMISSION_ALERT_CANCEL", null);

    public void DeletePhoto(AlertCompletionHandler? completion) =>
        Ask("PhotoDeletion", "PHOTO_EDITOR_DELETE_PHOTO_ALERT_TITLE", "PHOTO_EDITOR_DELETE_PHOTO_ALERT_TEXT",
        "PHOTO_EDITOR_DELETE_PHOTO_ALERT_OK", "PHOTO_EDITOR_DELETE_PHOTO_CANCEL", completion);

    public void DiscardChanges(AlertCompletionHandler? completion) =>
        Ask("PhotoChanges", "PHOTO_EDITOR_DISCARD_CHANGES_ALERT_TITLE", "PHOTO_EDITOR_DISCARD_CHANGES_ALERT_TEXT",
        "PHOTO_EDITOR_DISCARD_CHANGES_ALERT_OK", "PHOTO_EDITOR_DISCARD_CHANGES_CANCEL", completion);

    public void AiMaskLoadingFailed(AlertCompletionHandler? completion) => Ask("AiMaskLoadingFailed", "PHOTO_EDITOR_AI_MASK_LOADING_FAILED_ALERT_TITLE",
        "PHOTO_EDITOR_AI_MASK_LOADING_FAILED_ALERT_TEXT", "PHOTO_EDITOR_AI_MASK_LOADING_FAILED_ALERT_OK",
        "PHOTO_EDITOR_AI_MASK_LOADING_FAILED_CANCEL", completion);

    public void ShowTurnOffVibrationAlert(AlertCompletionHandler? completion) => Ask("TurnOffVibrationAlert", "AUDIO_SETTINGS_TURN_OFF_VIBRATON_ALERT_TITLE",
        "AUDIO_SETTINGS_TURN_OFF_VIBRATON_ALERT_TEXT", "AUDIO_SETTINGS_TURN_OFF_VIBRATON_ALERT_OK",
        "AUDIO_SETTINGS_TURN_OFF_VIBRATON_ALERT_CANCEL", completion);

    public void PrivacyPolicyAlert(AlertCompletionHandler completion)
    {
        // If nothing was opened, the method ends without calling completion. Otherwise the texts
        // are put in after the dialog is shown, as this call passes none.
        if (AlertManager?.ShowCustomAlert("privacyPolicy", Templates + "AlertPolicy", Answer(completion)) is not { } alert)
            return;
        alert.Title = TextWithName("POLICY_ALERT_TITLE");
        alert.Text = Text("POLICY_ALERT_MESSAGE");
        alert.OkTitle = Text("POLICY_ALERT_BUTTON_OK");
        alert.CancelTitle = Text("POLICY_ALERT_BUTTON_CANCEL");
        // Only an IndexedHrefText reports which link was clicked; with any other text the dialog
        // is left without link handling.
        if (alert.AlertText is not IndexedHrefText text)
            return;
        text.TextMaterial = ServiceInitializer.Instance<MaterialsContainer>()?.TextAlphaMaterial;
        // Index 0 opens the terms of use and any other the privacy policy, so the links in every
        // translation of POLICY_ALERT_MESSAGE must keep that order.
        text.IndexedHrefClicked = (_, index) => Platform.Open(Text(index == 0 ? "POLICY_ALERT_TERMS_OF_USE_URL" : "POLICY_ALERT_PRIVACY_POLICY_URL"));
    }

    protected override void OnCreate()
    {
        AlertManager ??= SceneObject.Get<AlertManager>();
        ServiceInitializer.RegisterInstance(this);
        // Lets code that fails to open a link reach the user without knowing this controller.
        Browser.Missing += NoBrowser;
    }

    protected override void OnDestroy()
    {
        // Must match the subscription in OnCreate, or the event would go on calling a destroyed
        // controller.
        Browser.Missing -= NoBrowser;
        ServiceInitializer.UnregisterInstance(this);
    }

    private static string Text(string key) => Localization.Localize(key, Alerts);
    private static string TextWithName(string key) => ProductNameIdentifier.ReplaceAppName(Text(key));
    /// <summary>
    /// The invariant culture gives the same digits and a decimal point in every language: 30
    /// becomes "30", 0.5 becomes "0.5".
    /// </summary>
    private static string StringOf(double number) => number.ToString(System.Globalization.CultureInfo.InvariantCulture);

    /// <summary>
    /// Any action but Alert.ButtonOk counts as no, going back included. A null handler is allowed.
    /// </summary>
    private static Action<string> Answer(AlertCompletionHandler? completion) => action => completion?.Invoke(action == Alert.ButtonOk);

    /// <summary>
    /// True only if the dialog was shown; it says nothing of the answer, which comes later through
    /// completion. The name of the program is filled into the message, but not into the title.
    /// </summary>
    private bool Ask(string type, string title, string text, string ok, string cancel, AlertCompletionHandler? completion) =>
        AlertManager?.ShowAlert(type, Text(title), TextWithName(text), Text(ok), Text(cancel), Answer(completion)) == true;

    /// <summary>
    /// The parameter buttons names the table for ok and cancel only: with Common, COMMON_SETTINGS
    /// is found there, while title and text still come from alerts. A null title is passed on as
    /// null and not looked up.
    /// </summary>
    private void Settings(string type, string? title, string text, string ok, string cancel, Action<string>? onAlert, string buttons = Alerts) =>
        AlertManager?.ShowSettingsAlert(type, title == null ? null : Text(title), TextWithName(text),
            Localization.Localize(ok, buttons), Localization.Localize(cancel, buttons), onAlert);
}
