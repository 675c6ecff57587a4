using Ostrel.NoctovaPro.Notifications;
using Ostrel.NoctovaPro.UI.Controls.Notifications;

namespace Ostrel.NoctovaPro;

/// <summary>The reminders as a screen.</summary>
public sealed class NotificationsPanel : Panel, INavigationPanel
{
    public MenuBar? MenuBar { get; set; }
    public NotificationsList? NotificationsList { get; set; }

    public Control RootControl => this;
    public override string PanelTag => "notifications";
    public bool CanBeMinimized => true;
    public bool IsMinimized { get; set; }

    public void SetState(IPanelState panelState, Action? completion) => completion?.Invoke();

    protected override void OnCreate()
    {
        base.OnCreate();
        NotificationsList?.Init(ServiceInitializer.Instance<INotificationProvider>(), ServiceInitializer.Instance<ISkyObjectAutoNotificationProvider>());
        MenuBar?.Reset(Localization.Localize("MENU_NOTIFICATIONS"));
    }

    protected override void UpdateAppearanceProgress(float animationState) { }
}
