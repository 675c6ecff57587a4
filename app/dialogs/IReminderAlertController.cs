using Ostrel.NoctovaPro.Notifications;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>Dialogs that make, change and show reminders.</summary>
public interface IReminderAlertController : IBaseAlertController
{
    /// <summary>Some dialog is open, of whatever kind.</summary>
    bool IsAnyOpened { get; }
    bool IsAnyAnimating { get; }

    void CheckRemainderPermission();

    /// <summary>The caller stores the reminder.</summary>
    void CreateReminder(Notification notification, AlertCompletionHandler completion);

    /// <summary>Lets the user set a reminder and stores it: the way for every screen.</summary>
    void CreateReminderForSave(Notification notification, INavigationPanel? panel, ReminderSource source);
    void EditReminder(Notification notification, AlertCompletionHandler? completion);
    void DeleteReminder(Notification notification, AlertCompletionHandler? completion);
    void DeleteAutoRemindersWithGpsLocation(AlertCompletionHandler completion);

    /// <summary>A moment that has passed can't be reminded of.</summary>
    void NotificationBellDisabled();
    void ChangeTimeLocationAlert(AlertCompletionHandler completion);

    /// <summary>Shows a reminder whose time has come.</summary>
    void CreateLocalNotification(Notification notification, AlertCompletionHandler completion);
    void SelectNoPassesObjectAlert(SkyObject skyObject, AlertCompletionHandler completion);
}
