using Ostrel.NoctovaPro.Settings;

namespace Ostrel.NoctovaPro.Core;

public sealed partial class SkyCore
{
    private ISkySettings? _settings;

    private void SetUpLooks() => SetNight(false);

    private void StartLooks()
    {
        _settings = ServiceInitializer.Instance<ISkySettings>();
        if (_settings == null) return;
        _settings.NightMode.ValueChanged += FollowNightMode;
        SkyScreen.Changed += FollowStyle;
        FollowNightMode();
    }

    private void EndLooks()
    {
        if (_settings == null) return;
        _settings.NightMode.ValueChanged -= FollowNightMode;
        SkyScreen.Changed -= FollowStyle;
    }

    private void FollowNightMode()
    {
        FollowStyle();
        SetNight(_settings!.NightMode.Value);
    }

    private void FollowStyle() =>
        Styles.Instance.CurrentModeTag = (_settings!.NightMode.Value ? "night" : "normal") + (SkyScreen.Width > SkyScreen.Height ? "_landscape" : "");

    private static void SetNight(bool on)
    {
        Shader.Globals.Keyword("NIGHTMODE_ON", on);
        Shader.Globals.Keyword("NIGHTMODE_OFF", !on);
    }
}
