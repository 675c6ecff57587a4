using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro.Notifications;

/// <summary>Keeps the reminders and sees that the user is told in time.</summary>
public interface INotificationProvider
{
    event Action<Notification>? EventNotificationReceived;

    /// <summary>The earliest moment first, and so those that were missed.</summary>
    Notification[] Notifications { get; }

    /// <summary>Ends when all changes so far are kept for the next start; false when they can't be, and last for this run.</summary>
    Task<bool> Saved { get; }

    /// <summary>What a screen has proposed last, until the user confirms it.</summary>
    Notification? PreparedNotification { get; }

    void PrepareNotification(SkyObject obj, SkyParams param, NotificationType type);
    void PrepareNotification(CalendarEvent calendarEvent, SkyParams param);

    /// <summary>Nothing changes when there is an equal one.</summary>
    void Add(Notification notification);
    void Remove(Notification notification);
    void RemoveAndAdd(List<Notification>? notificationsToRemove, List<Notification>? notificationsToAdd);
    void Update(Notification notification);
    bool HasNotification(Notification notification);

    /// <summary>Shows its moment and its subject in the sky.</summary>
    void SelectNotification(Notification notification);
}
