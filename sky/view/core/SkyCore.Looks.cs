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
        FollowNightMode();
    }

    private void EndLooks()
    {
        if (_settings != null) _settings.NightMode.ValueChanged -= FollowNightMode;
    }

    private void FollowNightMode() => SetNight(_settings!.NightMode.Value);

    private static void SetNight(bool on)
    {
        Shader.Globals.Keyword("NIGHTMODE_ON", on);
        Shader.Globals.Keyword("NIGHTMODE_OFF", !on);
    }
}
