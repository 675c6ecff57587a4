using Ostrel.NoctovaPro.Notifications;

namespace Ostrel.NoctovaPro;

// Reminders of passes over wherever the machine is: they need its place, and grow old while nobody looks.
public sealed partial class InterfaceScript
{
    /// <summary>Where the place can't be asked for any more, the user decides whether they go. Nothing goes by Escape.</summary>
    public static void CheckAutoNotifications()
    {
        if (LocationManager.Instance is not { IsLocationServiceAllowed: false } manager
            || ServiceInitializer.Instance<ISkyObjectAutoNotificationProvider>() is not { } passes
            || passes.TemplateNotifications.FindAll(static its => its.Location?.Kind == Location.Type.GPS) is not { Count: > 0 } lost)
            return;
        ServiceInitializer.Instance<IReminderAlertController>()?.DeleteAutoRemindersWithGpsLocation(isWanted =>
        {
            if (isWanted)
                lost.ForEach(its => passes.Remove(its, null));
            else
                manager.RequestLocation(userRequest: true);
        });
    }

    protected override void OnPause(bool paused)
    {
        base.OnPause(paused);
        if (paused)
            return;
        _idleTime = 0;
        CheckAutoNotifications();
        ServiceInitializer.Instance<ISkyObjectAutoNotificationProvider>()?.UpdateNotifications(null);
    }
}
