namespace Ostrel.NoctovaPro;

/// <summary>The reminders, open.</summary>
public sealed class NotificationsPanelState(NavigationSource source) : BasePanelState<NotificationsPanel>(source)
{
    protected override string Icon => "bell";
}
