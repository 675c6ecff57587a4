namespace Ostrel.Service.Notification;

/// <summary>Shows the stored notifications on the desktop at their moment, and those that are late as soon as it can.</summary>
/// <remarks>For the running program and for the one that waits in the background.</remarks>
internal sealed class NotificationTeller : IDisposable
{
    private static readonly TimeSpan _late = TimeSpan.FromMinutes(1);
    private static readonly TimeSpan _longestClosing = TimeSpan.FromSeconds(2);

    // What the desktop was given and hasn't answered yet. Locked, as the end may come meanwhile.
    private readonly List<LocalNotification> _telling = [];
    private volatile bool _isOver;

    public NotificationTeller() => Platform.Notifications.Tapped += Take;

    public event Action<LocalNotification>? Tapped;

    public NotificationStore Store { get; } = new();

    /// <returns>What the desktop doesn't show.</returns>
    public async Task<List<LocalNotification>> TellDue()
    {
        var (now, unshown) = (WallClock.Utc, new List<LocalNotification>());
        var due = Store.TakeDue(now).FindAll(notification => IsWorthTelling(notification, now));
        if (due.Count == 0)
            return unshown;
        lock (_telling)
            _telling.AddRange(due);
        await Store.Saved;
        foreach (var notification in due)
        {
            if (_isOver)
                break;
            // A desktop that has failed once would let the others wait as long.
            if (unshown.Count > 0 || !await Platform.Notifications.Show(ToNotice(notification, now)))
                unshown.Add(notification);
            lock (_telling)
                _telling.Remove(notification);
        }

        return unshown;
    }

    /// <summary>What stands on the desktop goes back to the file for the rest of its time: no later process would be told of a click.</summary>
    public async Task End()
    {
        _isOver = true;
        await Platform.Notifications.Settle();
        lock (_telling)
            _telling.ForEach(Store.Add);
        var (notices, closing) = Platform.Notifications.TakeBack();
        foreach (var notice in notices)
            if (notice.Subject is LocalNotification notification)
            {
                notification.End = notice.End;

                // What came too early may be still to come again by now, or removed.
                if (Store.IsTaken(notification.Id))
                    Store.Add(notification);
            }

        // A desktop that doesn't answer mustn't keep them from the file, nor the program from its end.
        await Store.Save();
        await Task.WhenAny(closing, Task.Delay(_longestClosing));
    }

    public void Dispose()
    {
        Platform.Notifications.Tapped -= Take;
        Store.Dispose();
    }

    private static Notice ToNotice(LocalNotification notification, DateTime now)
    {
        var text = notification.AlertBody ?? "";
        if (now - notification.FireDate > _late)
            text = $"{TimeZoneInfo.ConvertTimeFromUtc(notification.FireDate, ZoneOf(notification)).ToString("M", Localization.RegionCultureInfo)} · {text}";
        var sound = notification.UserInfo.GetValueOrDefault("sound_name") is { Length: > 0 } name
            ? Folders.Locate("Reminders/" + Path.GetFileName(name)) : null;
        return new(notification, notification.Title ?? "", text, sound, notification.End);
    }

    /// <summary>The hour in its text is that of its place, where it may be another day than here.</summary>
    private static TimeZoneInfo ZoneOf(LocalNotification notification) =>
        notification.UserInfo.GetValueOrDefault("TimeZone") is { Length: > 0 } id && TimeZoneInfo.TryFindSystemTimeZoneById(id, out var zone)
            ? zone : TimeZoneInfo.Local;

    private static bool IsWorthTelling(LocalNotification notification, DateTime now)
    {
        // It stood there for its whole time, though the program ended meanwhile.
        if (notification.End <= now)
            return false;
        if (!notification.IsTooLate(now))
            return true;
        if (notification.End == null)
            Log.Warning($"\"{notification.Title}\" was to be told at {notification.FireDate:u}, and nobody was there to tell it");
        return false;
    }

    private void Take(Notice notice)
    {
        if (notice.Subject is LocalNotification notification)
            Tapped?.Invoke(notification);
    }
}
