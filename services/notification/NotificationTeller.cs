namespace Ostrel.Service.Notification;

/// <summary>Shows the stored notifications on the desktop at their moment, and those that were missed as soon as it can.</summary>
/// <remarks>For the running program and for the one that waits in the background.</remarks>
internal sealed class NotificationTeller : IDisposable
{
    // The sky has moved on: what was to be seen then isn't to be seen any more.
    private static readonly TimeSpan _tooLate = TimeSpan.FromDays(1);
    private static readonly TimeSpan _late = TimeSpan.FromMinutes(1);

    public NotificationTeller() => Platform.Notifications.Tapped += Take;

    public event Action<LocalNotification>? Tapped;

    public NotificationStore Store { get; } = new();

    /// <returns>What the desktop doesn't show.</returns>
    public async Task<List<LocalNotification>> TellDue()
    {
        var now = WallClock.Utc;
        var unshown = new List<LocalNotification>();
        foreach (var notification in await Store.TakeDue(now))
        {
            if (now - notification.FireDate > _tooLate)
                Log.Warning($"\"{notification.Title}\" was to be told at {notification.FireDate:u}, and nobody was there to tell it");
            else if (!await Platform.Notifications.Show(ToNotice(notification, now)))
                unshown.Add(notification);
        }

        return unshown;
    }

    /// <summary>What stands on the desktop goes back to the file: no later process would be told of a click.</summary>
    public async Task End()
    {
        foreach (var notice in await Platform.Notifications.TakeBack())
            if (notice.Subject is LocalNotification notification)
                Store.Add(notification);
        await Store.Save();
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
            text = $"{notification.FireDate.ToLocalTime().ToString("M", Localization.RegionCultureInfo)} · {text}";
        var sound = notification.UserInfo.GetValueOrDefault("sound_name") is { Length: > 0 } name
            ? Folders.Locate("Reminders/" + Path.GetFileName(name)) : null;
        return new(notification, notification.Title ?? "", text, sound);
    }

    private void Take(Notice notice)
    {
        if (notice.Subject is LocalNotification notification)
            Tapped?.Invoke(notification);
    }
}
