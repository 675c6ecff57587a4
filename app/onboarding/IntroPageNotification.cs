namespace Ostrel.NoctovaPro;

/// <summary>Asks whether reminders may be shown, where the system wants to know.</summary>
public sealed class IntroPageNotification : IntroPage
{
    private const string Table = "intro";

    /// <summary>A desktop has no say in it.</summary>
    public override bool IsPassed => base.IsPassed || Platform.Permission(Permission.Notifications);

    protected override void Init()
    {
        base.Init();
        FirstButton!.OnButtonClick = _ => AllowNotifications();
        SecondButton!.OnButtonClick = _ => Pass();
        SetTexts(Text("NOTIFICATION_TITLE"), Text("NOTIFICATION_SUBTITLE"), ProductNameIdentifier.ReplaceAppName(Text("NOTIFICATION_DESCRIPTION")),
            Text("NOTIFICATION_BUTTON_ALLOW"), Text("NOTIFICATION_BUTTON_NEXT"));

        static string Text(string key) => Localization.Localize(key, Table);
    }

    /// <summary>The system's page for it has the answer. Where there is none, nothing keeps the user here.</summary>
    private void AllowNotifications()
    {
        Analytics.LogEvent("Settings", new Dictionary<string, string?> { ["Id"] = "NotificationsSettings", ["Status"] = "Intro" });
        if (!Platform.OpenSettings())
            Pass();
    }
}
