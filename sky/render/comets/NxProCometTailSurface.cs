using Ostrel.NoctovaPro.Settings;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>A comet whose light follows the user's brightness and the light of towns: a soft round head, in which the tails begin.</summary>
public sealed class NxProCometTailSurface : CometTailSurface
{
    private ISkySettings? _settings;

    public float SettingsCoef => _settings == null ? 1 : _settings.Brightness.Value * SkyUtils.BortleInScale(_settings.EstimatedLightPollution);

    public override void Init(BaseBody baseBody, ITimeData timeData, IViewer viewer, IInfoState infoState, string mainTag)
    {
        base.Init(baseBody, timeData, viewer, infoState, mainTag);
        _settings = ServiceInitializer.Instance<ISkySettings>();
    }

    public override void UpdateMaterial()
    {
        if (TimeData != null && MeshRenderer?.Material is { } material)
            StarlikePoint.Draw(material, SolarObject, Viewer, TimeData.Jd, MainColor, Opacity * InfoState.AnimationAlpha(SolarObject, TimeData.Jd));
    }

    // The usual brightness setting is a half.
    public override void SetAlpha(CometMesh? tail, Color color, float value) => base.SetAlpha(tail, color, value * 2 * SettingsCoef * Left());

    /// <summary>What a bright sky leaves of the tails, most of which come out with the Milky Way. No instrument makes them stand out any better.</summary>
    private float Left()
    {
        // Magnitudes. A brighter comet has longer tails: over them its light is spread, and less than half of what it is brighter by is left.
        const float Spread = 3.7f, Kept = 0.4f;
        return SkyBehind.Atmosphere is { Dimming: > 0 and var dimming } && Viewer is ISkyCamera camera
            ? StarDimming.ComesOut(Spread + (Kept * camera.Magnitude(SolarObject)), dimming, SkyObjectContrastExtensions.EyeField) : 1;
    }
}
