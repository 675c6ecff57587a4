using System.Collections;
using System.Diagnostics;
using Ostrel.Service.Notification;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro.Notifications;

// The messages that the desktop has still to show.
public sealed partial class NotificationProvider
{
    // The first views of the sky come first.
    private const float SecondsToTheFirst = 3;

    // Of a frame.
    private const double MillisecondsForTexts = 1;

    // Texts take their time, and most reminders stay as they are.
    private readonly Dictionary<Notification, LocalNotification> _messages = new(ReferenceEqualityComparer.Instance);

    private bool _isDue;

    /// <summary>What stays the same keeps its place in the store.</summary>
    private void Schedule()
    {
        _isDue = false;
        var now = WallClock.Utc;
        List<LocalNotification> messages = [.. _notifications.Select(Message).OfType<LocalNotification>().Where(its => its.FireDate > now)];
        _script?.CancelAndScheduleLocalNotifications([.. _script.ScheduledLocalNotifications], messages, false);
        foreach (var reminder in _notifications)
            if (!reminder.IsAutomatic && _messages.TryGetValue(reminder, out var message))
                reminder.Id = message.Id;
        foreach (var gone in _messages.Keys.Except(_notifications, ReferenceEqualityComparer.Instance).Cast<Notification>().ToList())
            _messages.Remove(gone);
    }

    private LocalNotification? Message(Notification reminder) =>
        _messages.TryGetValue(reminder, out var known) ? known
            : reminder.FireDate is { } fireDate ? _messages[reminder] = reminder.Local(fireDate)
            : null;

    /// <summary>Once after the start, for the language may be another one now.</summary>
    private IEnumerator RenewTexts()
    {
        yield return Wait.Seconds(SecondsToTheFirst);

        // Places without a name are told by the nearest city. The first dialog would wait for it too.
        if (ServiceInitializer.Instance<ISkyCore>()?.LocationProvider is LocationProvider places
            && _notifications.Select(static its => its.Location).Append(places.CurrentLocation).Any(static place => place is { id: < 0 }))
            yield return places.ReadCitiesAhead(Localization.activeLanguage);
        if (_notifications.Count > 0)
            ScheduleSoon();
    }

    /// <summary>Passes come by the dozen: their texts are made over some frames.</summary>
    private void ScheduleSoon()
    {
        if (_isDue)
            return;
        _isDue = true;
        Dispatcher.Add(Steps());

        IEnumerator Steps()
        {
            var begin = Stopwatch.GetTimestamp();
            while (_isDue && _notifications.Find(its => !_messages.ContainsKey(its) && Message(its) != null) != null)
            {
                if (Stopwatch.GetElapsedTime(begin).TotalMilliseconds < MillisecondsForTexts)
                    continue;
                yield return null;
                begin = Stopwatch.GetTimestamp();
            }

            if (_isDue)
                Schedule();
        }
    }

    private void OnRegistrationChanged()
    {
        if (_script?.IsRegisteredNotifications == true)
            Schedule();
    }
}
