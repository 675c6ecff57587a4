using Ostrel.NoctovaPro.Settings;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>The point of a body. It is never smaller than two points; what would be fades instead, and so it does in a bright sky.</summary>
public class NxProSpriteSurface : SpriteSurface
{
    private const float SmallestPoints = 2;

    private ISkySettings? settings;

    /// <summary>Set in the template.</summary>
    public bool useSizeFade { get; set; } = true;

    public override void Init(BaseBody baseBody, ITimeData timeData, IViewer viewer, IInfoState infoState, string mainTag)
    {
        base.Init(baseBody, timeData, viewer, infoState, mainTag);
        settings = ServiceInitializer.Instance<ISkySettings>();
    }

    public override void UpdateMaterial()
    {
        if (timeData != null && meshRenderer != null)
            NxProUpdateMaterial(solarObject, timeData.Jd, Viewer, InfoState, settings, mainColor, opacity, meshRenderer, 1, useSizeFade);
    }

    public static void NxProUpdateMaterial(SolarObject solarObject, double jd, IViewer viewer, IInfoState infoState, ISkySettings? settings, Color mainColor, float opacity,
        MeshRenderer meshRenderer, float additionalScale, bool useSizeFade)
    {
        var pixelSize = viewer.PixelSize(solarObject, jd);
        UpdateScale(solarObject, jd, meshRenderer, pixelSize, additionalScale);
        UpdateAlpha(solarObject, jd, meshRenderer, pixelSize, settings, infoState, mainColor, opacity, useSizeFade);
    }

    public static void UpdateScale(SolarObject solarObject, double jd, MeshRenderer meshRenderer, float pixelSize, float additionalScale) =>
        meshRenderer.Material?.Set(ScaleID, Math.Max(SmallestPoints * Utils.NotRoundedPixelScale(1), pixelSize) * additionalScale / SkyScreen.Height);

    public static void UpdateAlpha(SolarObject solarObject, double jd, MeshRenderer meshRenderer, float pixelSize, ISkySettings? settings, IInfoState infoState, Color mainColor,
        float opacity, bool useSizeFade)
    {
        var fade = 1f;
        if (useSizeFade)
        {
            var share = pixelSize / (SmallestPoints * Utils.NotRoundedPixelScale(1));
            fade = Math.Min(share * share, 1) * SettingsFade(settings);
        }
        meshRenderer.Material?.Set(ColorID, mainColor with { A = mainColor.A * fade * infoState.AnimationAlpha(solarObject, jd) * opacity });
    }

    /// <summary>What the chosen brightness and the light of towns leave of a point.</summary>
    private static float SettingsFade(ISkySettings? settings) =>
        settings == null ? 1 : ((settings.Brightness.Value * 0.5f) + 0.5f) * ((SkyUtils.BortleInScale(settings.EstimatedLightPollution) * 0.5f) + 0.5f);
}
