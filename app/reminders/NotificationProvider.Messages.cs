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
        List<LocalNotification> messages = [.. _notifications.Select(Message).OfType<LocalNotification>().Where(IsKept)];

        // What is due in this very frame is still to be told.
        _script?.CancelAndScheduleLocalNotifications(
            [.. _script.ScheduledLocalNotifications.Where(its => IsKept(its) && !_unread.Contains(its.Id))], messages, false);
        foreach (var reminder in _notifications)
            if (!reminder.IsAutomatic && _messages.TryGetValue(reminder, out var message))
                reminder.Id = message.Id;
        foreach (var gone in _messages.Keys.Except(_notifications, ReferenceEqualityComparer.Instance).Cast<Notification>().ToList())
            _messages.Remove(gone);

        bool IsKept(LocalNotification its) => its.FireDate > now || its.IsMissed(now);
    }

    private LocalNotification? Message(Notification reminder) =>
        _messages.TryGetValue(reminder, out var known) ? known
            : reminder.FireDate is { } fireDate ? _messages[reminder] = reminder.Local(fireDate, reminder.NotSeenText())
            : null;

    /// <summary>Names that nobody has typed follow the language. That of a mere direction tells what was seen there when it was set.</summary>
    /// <returns>Null when it keeps its name.</returns>
    private static string? NewName(Notification reminder) =>
        reminder is { IsCustomName: false, CreatedInCurrentSession: false, Type: not NotificationType.Default }
            && ReminderTexts.DefaultName(reminder) is { Length: > 0 } name && name != reminder.Name ? name : null;

    private bool Rename(Notification reminder)
    {
        if (NewName(reminder) is not { } name)
            return false;
        reminder.Name = name;
        _messages.Remove(reminder);
        return true;
    }

    /// <summary>Those of passes are named by their pattern.</summary>
    private static IEnumerator RenamePatterns()
    {
        while (ServiceInitializer.Instance<ISkyObjectAutoNotificationProvider>() is { IsLoaded: false })
            yield return Wait.RealSeconds(1);
        if (ServiceInitializer.Instance<ISkyObjectAutoNotificationProvider>() is not { } passes)
            yield break;
        foreach (var template in passes.TemplateNotifications.ToArray())
            if (NewName(template) is { } name)
            {
                var renamed = template.At(template.Param);
                renamed.Name = name;
                passes.AddOrUpdate(renamed, null);
            }
    }

    /// <summary>Once after the start, for the language may be another one now.</summary>
    private IEnumerator RenewTexts()
    {
        yield return Wait.Seconds(SecondsToTheFirst);

        // Places without a name are told by the nearest city. The first dialog would wait for it too.
        if (ServiceInitializer.Instance<ISkyCore>()?.LocationProvider is LocationProvider places
            && _notifications.Select(static its => its.Location).Append(places.CurrentLocation).Any(static place => place is { Id: < 0 }))
            yield return places.ReadCitiesAhead(Localization.ActiveLanguage);
        var renamed = _notifications.FindAll(its => !its.IsAutomatic && Rename(its));
        if (_notifications.Count > 0)
            ScheduleSoon();
        if (renamed is [var one, ..])
            EventNotificationReceived?.Invoke(one);
        yield return RenamePatterns();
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
