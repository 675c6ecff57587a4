/*
 * Fills the dialog from a notification: Init writes the name, date, place and altitude into the
 * texts, then has UpdateLayout fit the lines to the box.
 */
using Ostrel.NoctovaPro.Notifications;

namespace Ostrel.NoctovaPro;

/// <summary>Shows a reminder whose time has come.</summary>
public class AlertLocalNotification : Alert
{
    public SpriteText LocationText { get; set; } = null!;
    public SpriteText ObjectText { get; set; } = null!;
    public SpriteText CoordinatesText { get; set; } = null!;

    /// <summary>Holds these texts.</summary>
    public DialogLines Lines { get; set; } = null!;

    public void Init(Notification notification)
    {
        (Title, Text) = (notification.Name, notification.FormatFullDate());
        (OkTitle, CancelTitle) = (Localization.Localize("LOCAL_NOTIFICATION_ALERT_SHOW"), Localization.Localize("LOCAL_NOTIFICATION_ALERT_CANCEL"));
        LocationText.Text = notification.FormatLocation();
        (ObjectText.Text, CoordinatesText.Text) = notification.FormatDetails(notification.Name, notification.FormatAltAzm());
        UpdateLayout();
    }

    protected override void UpdateLayout()
    {
        // Fit gives lines without text no height and changes the height of the content by the
        // difference, so it has to come before the base lays the box out.
        Lines.Fit(ContentControl!, FittedSize.X);
        base.UpdateLayout();
    }
}
