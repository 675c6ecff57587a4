using Ostrel.NoctovaPro.Notifications;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

// Around reminders.
public sealed partial class AlertController
{
    public void CheckRemainderPermission()
    {
        // A desktop has no say in it, so that mostly nothing happens.
        if (!Platform.Permission(Permission.Notifications))
            Settings("NotificationPermission", null, "NOTIFICATION_PERMISSION_ALERT_MESSAGE", "NOTIFICATION_PERMISSION_ALERT_OK", "NOTIFICATION_PERMISSION_ALERT_CANCEL", null);
    }

    public void DeleteReminder(Notification notification, AlertCompletionHandler? completion) =>
        AlertManager?.ShowAlert("DeleteReminder", Localization.Localize("NOTIFICATION_DELETE_TITLE"), Localization.Localize("NOTIFICATION_DELETE_TEXT"),
            Localization.Localize("NOTIFICATION_DELETE_OK"), Localization.Localize("NOTIFICATION_DELETE_CANCEL"), Answer(completion));

    public void DeleteAutoRemindersWithGpsLocation(AlertCompletionHandler completion) => Ask("DeleteAutoRemindersWithGpsLocation", "NOTIFICATION_NO_DEVICE_LOCATION_ALERT_TITLE",
        "NOTIFICATION_NO_DEVICE_LOCATION_ALERT_TEXT", "NOTIFICATION_NO_DEVICE_LOCATION_ALERT_OK", "NOTIFICATION_NO_DEVICE_LOCATION_ALERT_CANCEL", completion);

    public void NotificationBellDisabled() =>
        AlertManager?.ShowAlertOk("AlertOk", Text("NOTIFICATION_FORBIDDEN_ALERT_TITLE"), Text("NOTIFICATION_FORBIDDEN_ALERT_MESSAGE"), null);

    public void ChangeTimeLocationAlert(AlertCompletionHandler completion) => Ask("NotificationSelected", "NOTIFICATION_SELECTED_ALERT_TITLE",
        "NOTIFICATION_SELECTED_ALERT_MESSAGE", "NOTIFICATION_SELECTED_ALERT_OK", "NOTIFICATION_SELECTED_ALERT_CANCEL", completion);

    public void SelectNoPassesObjectAlert(SkyObject skyObject, AlertCompletionHandler completion)
    {
        var days = skyObject is Satellite ? Satellite.ValidTimeInterval : ServiceInitializer.Instance<ISkyObjectAutoNotificationProvider>()?.DefaultJdPeriod ?? 30;
        var text = Text("NOTIFICATION_SELECTED_ALERT_NO_PASSES_MESSAGE").Replace("%{RT_DAYS}", StringOf(days), StringComparison.Ordinal)
            .Replace("%{RT_object}", ServiceInitializer.Instance<ISkyObjectsInfoProvider>()?.GetTitle((skyObject.type, skyObject.id)), StringComparison.Ordinal);
        AlertManager?.ShowAlert("NotificationSelected", Text("NOTIFICATION_SELECTED_ALERT_TITLE"), text,
            Text("NOTIFICATION_SELECTED_ALERT_OK"), Text("NOTIFICATION_SELECTED_ALERT_CANCEL"), Answer(completion));
    }
}
