using Ostrel.Sky;

namespace Ostrel.NoctovaPro.Notifications;

public sealed partial class SkyObjectAutoNotificationProvider
{
    /// <summary>Hands on all passes that are worked out: whoever was promised to be told of each one is.</summary>
    private void Reschedule()
    {
        if (!IsLoaded || _notificationProvider is not { } provider)
            return;
        var all = provider.Notifications;
        List<Notification> previous = [.. all.Where(static its => its.IsAutomatic)], own = [.. all.Where(static its => !its.IsAutomatic)], chosen = [];
        var now = WallClock.Utc;

        // Files of earlier versions tell the beginning of the minute: the reminder itself knows better.
        var coming = ActualNotifications.SelectMany(static its => its.Notifications).Where(its => its.FireDate > now.AddMinutes(-1))
            .OrderBy(static its => its.FireDate);
        Notification? lastSatellite = null;
        foreach (var message in coming)
        {
            if (Notification.FromLocal(message, null, _objects) is not { } reminder || reminder.FireDate <= now || own.Contains(reminder))
                continue;
            chosen.Add(reminder);
            if (reminder.ObjectKey?.Type == SkyObjectType.Satellite)
                lastSatellite = reminder;
        }

        // Later ones are worked out when somebody looks in.
        if (chosen is [.., var last])
            last.HasOpenAppMessage = true;
        lastSatellite?.HasOpenAppMessage = true;
        if (AreSame(previous, chosen))
            return;
        Log.Info($"SkyObjectAutoNotificationProvider.RescheduleNotifications: Removed: {previous.Count} Added: {chosen.Count}");
        provider.RemoveAndAdd(previous, chosen);
    }

    private static bool AreSame(List<Notification> before, List<Notification> after) => before.Count == after.Count && before.Zip(after).All(static pair =>
        pair.First.Equals(pair.Second) && pair.First.Name == pair.Second.Name && pair.First.HasOpenAppMessage == pair.Second.HasOpenAppMessage);
}
