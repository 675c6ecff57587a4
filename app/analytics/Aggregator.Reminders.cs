/*
 * Reports what happens to reminders under "Notification", and the opening of a local push under
 * "External" as well. The public methods choose the action and their own parameters; LogSubject
 * adds what the reminder is about, while LogOrigin sends a shorter form for deleting and first
 * editing. Both end in the shared Log, which throws on a key given twice, so the groups of keys
 * joined here must not overlap.
 */
using Ostrel.NoctovaPro.Notifications;
using Ostrel.NoctovaPro.Settings;

namespace Ostrel.NoctovaPro;

public sealed partial class Aggregator
{
    private const string NotificationCategory = "Notification";

    public void LogOpeningOfNotificationAlert(Notification notification, INavigationPanel? panel, ReminderSource source) =>
        LogSubject("AlertOpened", notification, (AnalyticsKeys.From, ReportValues.Panel(panel)), (AnalyticsKeys.Source, source.ToString()));

    /// <summary>
    /// A reminder of an event goes out with six parameters: From, Source, the three Traits and
    /// Status. Any other has Info as a seventh.
    /// </summary>
    public void LogCreationOfNotification(Notification notification, INavigationPanel? panel, ReminderSource source) =>
        LogSubject("Created", notification,
            [(AnalyticsKeys.From, ReportValues.Panel(panel)), (AnalyticsKeys.Source, source.ToString()), .. Traits(notification)]);

    public void LogDeletingNotification(Notification notification) => LogOrigin("Deleted", notification);
    public void LogFirstEditingNotification(Notification notification) => LogOrigin("FirstEdited", notification);

    /// <summary>
    /// Sends two events, the push and then the reminder. A connected event wins over a connected
    /// object, and with neither it counts as coordinates. LogSubject goes by notification.Type
    /// instead.
    /// </summary>
    public void LogLocalNotificationOpen(Notification notification)
    {
        LogLocalPush(notification.ConnectedEvent != null ? Notification.OfEvent
            : notification.ConnectedObject != null ? "ObjectNotification" : "CoordinatesNotification");
        LogSubject("Opened", notification, Traits(notification));
    }

    public void LogLocalNotificationError() => LogLocalPush("Nothing");

    private static void LogLocalPush(string type) => Log("External", "LocalPush", (AnalyticsKeys.Type, type));

    private static void LogOrigin(string action, Notification notification) => Log(NotificationCategory, action,
        (AnalyticsKeys.Info, Automatic(notification)),
        (AnalyticsKeys.Source, notification.CreatedInCurrentSession ? "CurrentSession" : "OtherSession"));

    private static string Automatic(Notification notification) => notification.IsAutomatic ? "Automatic" : "Not automatic";

    /// <summary>
    /// Callers put From and Source before these and LogSubject puts Status and Info behind, so none
    /// of those keys may be used here. Id is "None" unless the sound test is on, also when there
    /// are no reminder settings.
    /// </summary>
    private static (string, string?)[] Traits(Notification notification) =>
    [
        (AnalyticsKeys.Type, notification.IsAutomatic ? "AutomaticNotification" : notification.Type.ToString()),
        (AnalyticsKeys.Tag, notification.IsCustomName ? "Custom Name" : "Default Name"),

        // The program's own tone is only tried out.
        (AnalyticsKeys.Id, ServiceInitializer.Instance<IReminderSettings>()?.CustomSoundABTest.Value == true
            ? ReportValues.Truth(notification.IsCustomSound) : "None"),
    ];

    /// <summary>With what it reminds of behind all else.</summary>
    private void LogSubject(string action, Notification notification, params ReadOnlySpan<(string, string?)> parameters) =>
        Log(NotificationCategory, action, notification.Type == NotificationType.Event
            ? [.. parameters, (AnalyticsKeys.Status, notification.ConnectedEvent?.Type.ToString())]
            : [.. parameters, (AnalyticsKeys.Status, TagOf(notification.ConnectedObject) ?? ""), (AnalyticsKeys.Info, Automatic(notification))]);
}
