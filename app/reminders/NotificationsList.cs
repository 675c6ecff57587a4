using Ostrel.NoctovaPro.Notifications;

namespace Ostrel.NoctovaPro.UI.Controls.Notifications;

/// <summary>The user's reminders, one a row: those set by hand, and one for each object of whose every pass the user wants to hear.</summary>
public class NotificationsList : ListControl
{
    private INotificationProvider? _notificationProvider;
    private ISkyObjectAutoNotificationProvider? _skyObjectAutoNotificationProvider;

    /// <param name="skyObjectAutoNotificationProvider">Without it only those set by hand are shown.</param>
    public void Init(INotificationProvider? notificationProvider, ISkyObjectAutoNotificationProvider? skyObjectAutoNotificationProvider)
    {
        (_notificationProvider, _skyObjectAutoNotificationProvider) = (notificationProvider, skyObjectAutoNotificationProvider);
        UpdateContent();
    }

    /// <summary>Reads the reminders anew.</summary>
    public void UpdateContent() => ResetContent();
}
