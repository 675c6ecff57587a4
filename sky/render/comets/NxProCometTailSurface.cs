using Ostrel.NoctovaPro.Settings;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>A comet whose light follows the user's brightness and the light of towns: a soft round head, in which the tails begin.</summary>
public sealed class NxProCometTailSurface : CometTailSurface
{
    private ISkySettings? settings;

    public float SettingsCoef => settings == null ? 1 : settings.Brightness.Value * SkyUtils.BortleInScale(settings.EstimatedLightPollution);

    public override void Init(BaseBody baseBody, ITimeData timeData, IViewer viewer, IInfoState infoState, string mainTag)
    {
        base.Init(baseBody, timeData, viewer, infoState, mainTag);
        settings = ServiceInitializer.Instance<ISkySettings>();
    }

    public override void UpdateMaterial()
    {
        if (timeData != null && meshRenderer?.Material is { } material)
            StarlikePoint.Draw(material, solarObject, Viewer, timeData.Jd, mainColor, opacity * InfoState.AnimationAlpha(solarObject, timeData.Jd));
    }

    // The usual brightness setting is a half.
    public override void SetAlpha(CometMesh? tail, Color color, float value) => base.SetAlpha(tail, color, value * 2 * SettingsCoef * Left());

    /// <summary>What a bright sky leaves of the tails: spread light comes out with the Milky Way. No instrument makes it stand out any better.</summary>
    private static float Left() => SkyBehind.Atmosphere is { Dimming: > 0 and var dimming }
        ? StarDimming.ComesOut(float.NaN, dimming, SkyObjectContrastExtensions.EyeField) : 1;
}
