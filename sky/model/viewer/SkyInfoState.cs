using Ostrel.NoctovaPro.Settings;

namespace Ostrel.Sky;

/// <summary>Fades are over at once while a picture is taken.</summary>
public sealed class SkyInfoState : InfoState
{
    private ISkySettings? _settings;

    public override float AnimationSpeed(float speed) =>
        (_settings ??= ServiceInitializer.Instance<ISkySettings>())?.TemporarilyDisableEffects.Value == true ? 1 : speed;
}
