using Ostrel.NoctovaPro.Settings;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>A comet whose light follows the user's brightness and the light of towns. The longer the tail, the less is left of the point at its head.</summary>
public sealed class NxProCometTailSurface : CometTailSurface
{
    private const float TailByHead = 15;

    private ISkySettings? settings;

    public float SettingsCoef => settings == null ? 1 : settings.Brightness.Value * SkyUtils.BortleInScale(settings.EstimatedLightPollution);

    public override void Init(BaseBody baseBody, ITimeData timeData, IViewer viewer, IInfoState infoState, string mainTag)
    {
        base.Init(baseBody, timeData, viewer, infoState, mainTag);
        settings = ServiceInitializer.Instance<ISkySettings>();
    }

    public override void UpdateMaterial()
    {
        if (timeData == null || meshRenderer == null)
            return;
        var jd = timeData.Jd;
        var tail = Math.Clamp(TailPixelSize / (TailByHead * Viewer.PixelSize(solarObject, jd)), 0, 1);
        var left = SettingsCoef * (1 - (tail * tailAlpha));
        NxProSpriteSurface.NxProUpdateMaterial(solarObject, jd, Viewer, InfoState, settings, mainColor, left * opacity, meshRenderer, left, useSizeFade: true);
    }

    // Daylight drowns a tail as it drowns the stars.
    public override void SetAlpha(CometMesh? tail, Color color, float value) =>
        base.SetAlpha(tail, color, value * SettingsCoef * (SkyBehind.Atmosphere?.StarsLeft ?? 1));
}
