using System.Collections;
using System.Diagnostics;
using Ostrel.Service.Notification;

namespace Ostrel.NoctovaPro.Notifications;

// The messages that the desktop has still to show.
public sealed partial class NotificationProvider
{
    // The first views of the sky come first.
    private const float SecondsToTheFirst = 3;

    // Of a frame.
    private const double MillisecondsForTexts = 1;

    private bool _isScheduled;

    private static LocalNotification? Message(Notification reminder) =>
        reminder.FireDate is { } fireDate && fireDate > WallClock.Utc ? reminder.Local(fireDate) : null;

    private void Schedule()
    {
        _isScheduled = true;
        Schedule(_notifications, _notifications.ConvertAll(Message));
    }

    /// <summary>What stays the same keeps its place in the store.</summary>
    private void Schedule(List<Notification> reminders, List<LocalNotification?> messages)
    {
        _script?.CancelAndScheduleLocalNotifications([.. _script.ScheduledLocalNotifications], [.. messages.OfType<LocalNotification>()], false);
        for (var i = 0; i < reminders.Count; i++)
            if (messages[i] is { } message && !reminders[i].IsAutomatic)
                reminders[i].Id = message.Id;
    }

    /// <summary>Once after the start, for the language may be another one now.</summary>
    private IEnumerator RenewTexts()
    {
        yield return Wait.Seconds(SecondsToTheFirst);
        List<Notification> reminders = [.. _notifications];
        var messages = new List<LocalNotification?>(reminders.Count);
        var begin = Stopwatch.GetTimestamp();
        foreach (var reminder in reminders)
        {
            if (_isScheduled)
                yield break;
            messages.Add(Message(reminder));
            if (Stopwatch.GetElapsedTime(begin).TotalMilliseconds < MillisecondsForTexts)
                continue;
            yield return null;
            begin = Stopwatch.GetTimestamp();
        }

        Schedule(reminders, messages);
    }

    private void OnRegistrationChanged()
    {
        if (_script?.IsRegisteredNotifications == true)
            Schedule();
    }
}
