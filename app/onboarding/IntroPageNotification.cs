using Ostrel.Service.Links;
using Ostrel.Service.Notification;

namespace Ostrel.NoctovaPro;

/// <summary>Asks whether reminders may be shown, where the system wants to know. A desktop doesn't.</summary>
public sealed class IntroPageNotification : IntroPage
{
    private const string Table = "intro";

    public override bool IsPassed =>
        base.IsPassed || NotificationScript.Instance is null or { IsRegisteredNotifications: true } or { IsAskedForRegistration: true };

    protected override void Init()
    {
        base.Init();
        FirstButton!.OnButtonClick = _ => AllowNotifications();
        SecondButton!.OnButtonClick = _ => Pass();
        SetTexts(Text("NOTIFICATION_TITLE"), Text("NOTIFICATION_SUBTITLE"), ProductNameIdentifier.ReplaceAppName(Text("NOTIFICATION_DESCRIPTION")),
            Text("NOTIFICATION_BUTTON_ALLOW"), Text("NOTIFICATION_BUTTON_NEXT"));

        static string Text(string key) => Localization.Localize(key, Table);
    }

    /// <summary>
    /// The system asks once; after that only its own page of settings can change the answer. Where there is none, nothing keeps the user here.
    /// </summary>
    private void AllowNotifications()
    {
        if (NotificationScript.Instance is { IsAskedForRegistration: false } notifications)
        {
            Report("NotificationsRegister");
            notifications.RegisterForNotifications();
            return;
        }

        if (!OpenURLManager.CanOpenSettings)
        {
            Pass();
            return;
        }

        Report("NotificationsSettings");
        OpenURLManager.OpenSettings();

        static void Report(string id) => Analytics.LogEvent("Settings", new Dictionary<string, string?> { ["Id"] = id, ["Status"] = "Intro" });
    }
}
