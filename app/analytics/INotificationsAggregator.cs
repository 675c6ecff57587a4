using Ostrel.NoctovaPro.Notifications;

namespace Ostrel.NoctovaPro;

/// <summary>Counts what people do with their reminders.</summary>
public interface INotificationsAggregator
{
    /// <param name="panel">On which the user acted; null on the main screen.</param>
    void LogOpeningOfNotificationAlert(Notification notification, INavigationPanel? panel, ReminderSource source);

    /// <summary>A new one was saved.</summary>
    void LogCreationOfNotification(Notification notification, INavigationPanel? panel, ReminderSource source);
    void LogDeletingNotification(Notification notification);
    void LogFirstEditingNotification(Notification notification);

    /// <summary>The user came by a notice of the system.</summary>
    void LogLocalNotificationOpen(Notification notification);

    /// <summary>A notice came whose reminder can't be told.</summary>
    void LogLocalNotificationError();
}
