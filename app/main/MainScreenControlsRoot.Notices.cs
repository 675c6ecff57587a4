/*
 * Ties the notice that the shown time isn't the present one to the Orvid switch and the clock, and
 * turns a press on the time machine's bell into a reminder. Switching Orvid on while the clock
 * stands elsewhere shows the notice; switching it off, or a clock that follows the present again,
 * hides it. For a reminder, HandleNotificationSet takes the current Moment, lets CreateReminder
 * choose its subject and hands the result to the reminder dialog.
 */
using Ostrel.NoctovaPro.Notifications;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

// What the main screen tells, and the reminders of the time machine's bell.
public sealed partial class MainScreenControlsRoot
{
    private const string TimeTutorial = "Tutorial07";

    private static string TimeNotNow => Localization.Localize("INFO_NOTICE_TIME_NOT_NOW");

    private void OnOrvidDidChange(bool isOn)
    {
        // Without a navigation manager the interface counts as shown, so only a known hidden one
        // keeps the notice back.
        if (!isOn)
            Notices?.Hide(InfoNoticeType.MainScreen, TimeNotNow, false);
        else if (_timeProvider is { Now: false } && _navigationManager is not { IsInterfaceShown: false })
            Notices?.Show(InfoNoticeType.MainScreen, TimeNotNow, TimeMachine, false, null);
        if (IsMainScreenInteractive?.Invoke() == true && SkyFloatingButtonState is { } face)
            FloatingButton.SetState(face);
    }

    private void OnTimeChanged(double jd)
    {
        // Show and Hide name the notice by its localized text, so both have to use the same one.
        if (_timeProvider is { Now: true } && Notices is { IsShowing: true } notices)
            notices.Hide(InfoNoticeType.MainScreen, TimeNotNow, false);
    }

    private void OnTimeMachineTimeChanged(double jd) => ServiceInitializer.Instance<IExperienceProvider>()?.CompleteTutorial(TimeTutorial, false);

    private static void HandleNotificationDisabled() => ServiceInitializer.Instance<IReminderAlertController>()?.NotificationBellDisabled();

    private void HandleNotificationSet(double jd)
    {
        if (ServiceInitializer.Instance<IReminderAlertController>() is not { } dialogs
            || Moment is not { } moment || CreateReminder(moment.Item1) is not { } reminder)
            return;

        // A copy: the prepared one itself may have been saved before, and must not change with the next.
        if (ServiceInitializer.Instance<INotificationProvider>()?.PreparedNotification is { } prepared && prepared.ApproximatelyEquals(reminder))
            reminder = new(prepared, reminder.AlertTime);
        dialogs.CreateReminderForSave(reminder, null, ReminderSource.TimeMachine);
    }

    /// <summary>Of what the chosen object does then, of the object itself, else of the direction in which the user looks.</summary>
    private Notification? CreateReminder(SkyParams moment)
    {
        // An event of the object goes first, then the object, then the view's direction. With
        // nothing selected and no ISkyCamera the result is null, and the caller opens no dialog.
        if (_selection?.SelectedObject is { } obj)
        {
            using var info = new ObjectInfoProvider(obj);
            return info.ConnectedEvent(moment.Jd) is { } happening
                ? new(Notification.OfEvent, moment, happening, obj, NotificationType.Event)
                : new(Notification.OfObject, moment, obj,
                    SkyCoreBase.Navigator is { } navigator ? Notification.GetNotificationType(obj, moment.Jd, navigator) : NotificationType.Object_Custom);
        }

        return SkyCoreBase.Viewer is ISkyCamera viewer ? new("RaDecNotification", moment, SkyUtils.WorldToRaDec(viewer.Forward), (float)viewer.Scale) : null;
    }
}
