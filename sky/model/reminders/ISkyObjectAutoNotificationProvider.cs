using Ostrel.Service.Notification;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro.Notifications;

/// <summary>Reminds of every pass of an object. The patterns are kept; the reminders are computed from them for the days to come.</summary>
/// <remarks>A completion comes once, and carries whether anything was computed or removed.</remarks>
public interface ISkyObjectAutoNotificationProvider
{
    event Action<ISkyObjectAutoNotificationProvider>? Loaded;

    List<Notification> TemplateNotifications { get; }

    /// <summary>Days ahead for which passes are searched.</summary>
    double DefaultJdPeriod { get; set; }
    List<(Notification Template, List<LocalNotification> Notifications)> ActualNotifications { get; }

    /// <summary>What an update under way will leave; null when none is.</summary>
    List<Notification>? TemplateNotificationsForUpdate { get; }
    bool IsLoaded { get; }

    Notification? CreateTemplateNotification((SkyObjectType Type, int Id) skyObject, Location? location, AstronomyTimeZoneInfo? timeZone);
    bool HasNotificationWithEqualKeyProperties(Notification templateNotification, bool onlyUpdated);
    void AddOrUpdate(Notification templateNotification, Action<bool>? completion);
    void Remove(Notification templateNotification, Action<bool>? completion);
    void Clear(Action<bool>? completion);
    void UpdateNotifications(Action<bool>? completion);
}
