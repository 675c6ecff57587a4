/*
 * Gives a vibration for an action if the settings allow it, and may then ask whether vibration
 * shall be turned off. Feedback compares the launches since a stored starting count with a number
 * from the remote configuration. That number is fetched by Init, on the first feedback at the
 * latest, and forgotten when the engine resets.
 */
namespace Ostrel.NoctovaPro.Settings;

/// <summary>Lets a few actions be felt, and some launches after the first time offers once to turn that off.</summary>
public static class FeedbackController
{
    // Stored under this name since the first version.
    private const string SessionCountKey = "SessionCountAfterFirstVibtiron";

    private static int? _alertSession;

    static FeedbackController() => Engine.OnReset(() => _alertSession = null);

    private static int Launches => ServiceInitializer.Instance<AppAnalytics>()?.LaunchesAfterInstall ?? 0;

    public static void Init()
    {
        _alertSession = ServiceInitializer.Instance<Service.RemoteConfig>()?.GetValue<int>("vibration_alert_session") ?? 0;
        CheckAndInitializeSessionCount();
    }

    public static void CheckAndInitializeSessionCount()
    {
        // Written only once, so that later launches are counted from a fixed start.
        if (Preferences.Has(SessionCountKey))
            return;
        PreferencesEx.SetInt(SessionCountKey, Launches);
        PreferencesEx.Save();
    }

    public static void Feedback(FeedbackSources source)
    {
        if (ServiceInitializer.Instance<IAudioSettings>() is not { Vibration.Value: true } settings)
            return;
        if (_alertSession == null)
            Init();
        FeedbackEngine.Prepare();
        FeedbackEngine.Feedback();
        // With a stored count of 3 and an alert session of 5, the question is due from launch 8
        // on; 0 turns it off.
        var isDue = !settings.IsVibrationNeededAlertShown.Value && _alertSession != 0
            && Launches - PreferencesEx.GetInt(SessionCountKey) >= _alertSession && source != FeedbackSources.PhotoAnimationsWheelStart;
        if (isDue)
            ServiceInitializer.Instance<IAudioSettingsAlertController>()?.ShowTurnOffVibrationAlert(off =>
        {
            settings.Vibration.Value = !off;
            // Set only with the answer: until then the question stays due.
            settings.IsVibrationNeededAlertShown.Value = true;
            Analytics.LogEvent("VibrationAlert", "Show", new Dictionary<string, string?> { ["Source"] = source.ToString() });
        });
    }
}
