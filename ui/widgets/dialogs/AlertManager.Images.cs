namespace Ostrel;

// Dialogs with a picture. One is made at the first showing and serves all later ones.
public partial class AlertManager
{
    public Template? ImageTemplate { get; set; }

    public ImageAlert? Image { get; private set; }

    public bool IsImageAlertSupported => (ImageTemplate ??= Resources.Load<Template>("Templates/Interface/Alerts/ImageAlert")) != null;

    /// <inheritdoc cref="ShowImageAlert(string, string?, string?, string?, string?, string?, bool, Action{string}?)"/>
    public bool ShowImageAlert(string type, string? title, string? text, string? imagePath, Action<string>? onAlert) =>
        ShowImageAlert(type, title, text, imagePath, Localization.Localize("COMMON_OK", Common), Localization.Localize("COMMON_CANCEL", Common), onAlert);

    /// <inheritdoc cref="ShowImageAlert(string, string?, string?, string?, string?, string?, bool, Action{string}?)"/>
    public bool ShowImageAlert(string type, string? title, string? text, string? imagePath, string? okTitle, string? cancelTitle, Action<string>? onAlert) =>
        ShowImageAlert(type, title, text, imagePath, okTitle, cancelTitle, false, onAlert);

    /// <summary>A message with the picture of a file, which comes when it is loaded.</summary>
    /// <param name="cancelTitle">Without it there is one button.</param>
    /// <inheritdoc cref="ShowAlert(string, string?, string?, string?, string?, bool, Action{string}?)"/>
    public bool ShowImageAlert(string type, string? title, string? text, string? imagePath,
        string? okTitle, string? cancelTitle, bool backReport, Action<string>? onAlert) =>
        ShowImageAlert(type, title, text, alert => alert.ImagePath = imagePath, okTitle, cancelTitle, backReport, onAlert);

    /// <inheritdoc cref="ShowImageAlert(string, string?, string?, Texture?, string?, string?, bool, Action{string}?)"/>
    public bool ShowImageAlert(string type, string? title, string? text, Texture? image, Action<string>? onAlert) =>
        ShowImageAlert(type, title, text, image, Localization.Localize("COMMON_OK", Common), Localization.Localize("COMMON_CANCEL", Common), onAlert);

    /// <inheritdoc cref="ShowImageAlert(string, string?, string?, Texture?, string?, string?, bool, Action{string}?)"/>
    public bool ShowImageAlert(string type, string? title, string? text, Texture? image, string? okTitle, string? cancelTitle, Action<string>? onAlert) =>
        ShowImageAlert(type, title, text, image, okTitle, cancelTitle, false, onAlert);

    /// <summary>A message with a picture, which belongs to the dialog from then on.</summary>
    /// <inheritdoc cref="ShowImageAlert(string, string?, string?, string?, string?, string?, bool, Action{string}?)"/>
    public bool ShowImageAlert(string type, string? title, string? text, Texture? image,
        string? okTitle, string? cancelTitle, bool backReport, Action<string>? onAlert) =>
        ShowImageAlert(type, title, text, alert => alert.ImageTexture = image, okTitle, cancelTitle, backReport, onAlert);

    private bool ShowImageAlert(string type, string? title, string? text, Action<ImageAlert> setImage,
        string? okTitle, string? cancelTitle, bool backReport, Action<string>? onAlert)
    {
        if (IsAlertOpened || (Image ??= LoadImageAlert()) is not { } alert)
            return false;
        alert.Type = type;
        alert.Title = title;
        alert.Text = text;
        alert.OkTitle = okTitle;
        alert.CancelTitle = cancelTitle;
        alert.ReportBack = backReport;
        setImage(alert);
        Show(alert, onAlert);
        return true;
    }

    private ImageAlert? LoadImageAlert()
    {
        if (!IsImageAlertSupported || LoadAlert(ImageTemplate) is not ImageAlert alert)
            return null;
        _panelList.Add(alert);
        return alert;
    }
}
