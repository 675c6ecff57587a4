using Ostrel.NoctovaPro.Settings;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro.Core;

public sealed partial class SkyCore
{
    private ISkySettings? _settings;

    /// <summary>In which a path comes or goes.</summary>
    private const float PathSeconds = 0.5f;

    private void SetUpLooks()
    {
        SetNight(false);
        // Full precision, and nothing blurred: those who blur the sky say so.
        Shader.Globals.Set("_ProjectionQuality", 0f);
        Shader.Globals.Keyword("BLUR_ON", false);
        Shader.Globals.Keyword("BLUR_OFF", true);
        VisualState.GetColorByKey = static (key, other) => other == null ? Styles.Instance.ColorByKey(key) : Styles.Instance.ColorByKey(key, other);
        VisualState.SupportStarTwinkle = static () =>
            FeatureAvailability.SupportStarTwinkle && ServiceInitializer.Instance<ISkySettings>()?.TemporarilyDisableEffects.Value != true;
        VisualState.SupportStarTrails = static () => FeatureAvailability.SupportStarTrails;
        VisualState.SupportSunEffect = static () => FeatureAvailability.SupportSunEffect;
        VisualState.SupportPreloadSelectedObject = static () => FeatureAvailability.SupportPreloadSelectedObject;
        Styles.Instance.OnModeChanged += VisualState.StyleChanged;
        (Trajectory.AngleSensitiveFrequency, Trajectory.AppearingTime, Trajectory.BaseSpaceStep) = (true, PathSeconds, 0.02);
    }

    private void StartLooks()
    {
        _settings = ServiceInitializer.Instance<ISkySettings>();
        if (_settings == null)
            return;
        _settings.NightMode.ValueChanged += FollowNightMode;
        _settings.TemporarilyDisableEffects.ValueChanged += FollowEffects;
        SkyScreen.Changed += FollowStyle;
        FollowNightMode();
    }

    private void EndLooks()
    {
        Styles.Instance.OnModeChanged -= VisualState.StyleChanged;
        if (_settings == null)
            return;
        _settings.NightMode.ValueChanged -= FollowNightMode;
        _settings.TemporarilyDisableEffects.ValueChanged -= FollowEffects;
        SkyScreen.Changed -= FollowStyle;
    }

    private void FollowEffects() => Trajectory.AppearingTime = _settings!.TemporarilyDisableEffects.Value ? 0 : PathSeconds;

    private void FollowNightMode()
    {
        FollowStyle();
        SetNight(_settings!.NightMode.Value);
    }

    private void FollowStyle() =>
        Styles.Instance.CurrentModeTag = (_settings!.NightMode.Value ? "night" : "normal") + (Screen.Width > Screen.Height ? "_landscape" : "");

    private static void SetNight(bool on)
    {
        Shader.Globals.Keyword("NIGHTMODE_ON", on);
        Shader.Globals.Keyword("NIGHTMODE_OFF", !on);

        // Shaders read a number: variants of their own would take megabytes, and hold up the first red picture.
        Shader.Globals.Set("_NightMode", on ? 1 : 0);
    }
}
