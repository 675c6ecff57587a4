using Ostrel.NoctovaPro.Settings;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>The point of a body. It is never smaller than two points; what would be fades instead, and so it does in a bright sky.</summary>
public class NxProSpriteSurface : SpriteSurface
{
    private const float SmallestPoints = 2;

    // A tenth of a day changes no planet's light that an eye would notice.
    private const double MagnitudeDays = 0.1;

    // What shines brighter than the one glows, and like the other in full.
    private const float FaintestGlow = 1.5f;
    private const float FullGlow = -4.5f;

    // So near to its planet, and before or behind its disc, a moon isn't seen; so much farther out it is in full.
    private const double DrownedPoints = 5;

    private static readonly PropertyId _glowID = "_Glow";

    private ISkySettings? _settings;
    private IObjects? _objects;
    private (double Jd, float Glow) _glow = (double.NegativeInfinity, 0);

    /// <summary>Set in the template.</summary>
    public bool UseSizeFade { get; set; } = true;

    public override void Init(BaseBody baseBody, ITimeData timeData, IViewer viewer, IInfoState infoState, string mainTag)
    {
        base.Init(baseBody, timeData, viewer, infoState, mainTag);
        (_settings, _objects) = (ServiceInitializer.Instance<ISkySettings>(), ServiceInitializer.Instance<IObjects>());
    }

    public override void UpdateMaterial()
    {
        if (TimeData == null || MeshRenderer == null)
            return;
        var color = MainColor with { A = MainColor.A * ShareBesidePlanet(TimeData.Jd) };
        NxProUpdateMaterial(SolarObject, TimeData.Jd, Viewer, InfoState, _settings, color, Opacity, MeshRenderer, 1, UseSizeFade);
        MeshRenderer.Material?.Set(_glowID, Glow(TimeData.Jd));
    }

    /// <summary>A moon drowns in the light of its planet until the view is narrow enough to part them.</summary>
    protected float ShareBesidePlanet(double jd)
    {
        if (!SolarObject.IsMoon || SolarObject == SkyCoreBase.SelectedObject
            || SolarObject.Parent(jd) is not { } planet || SkyCoreBase.Navigator is not { } navigator)
            return 1;
        var apart = Viewer.WorldToScreenCenteredPoint(SolarObject.GetDirection(Viewer, jd, navigator))
            - Viewer.WorldToScreenCenteredPoint(planet.GetDirection(Viewer, jd, navigator));
        var points = Math.Sqrt((apart.X * apart.X) + (apart.Y * apart.Y)) / Utils.NotRoundedPixelScale(1);
        var disc = Viewer.GlobeSize(planet, jd) / 2 / Utils.NotRoundedPixelScale(1);
        return (float)Math.Clamp((points - Math.Max(DrownedPoints, disc)) / DrownedPoints, 0, 1);
    }

    private float Glow(double jd)
    {
        if (Math.Abs(jd - _glow.Jd) > MagnitudeDays && _objects?.Sun is { } sun && SkyCoreBase.Navigator is { } navigator)
            _glow = (jd, Math.Clamp((FaintestGlow - SolarObject.GetMagnitude(sun, jd, navigator)) / (FaintestGlow - FullGlow), 0, 1));
        return _glow.Glow;
    }

    public static void NxProUpdateMaterial(SolarObject solarObject, double jd, IViewer viewer,
        IInfoState infoState, ISkySettings? settings, Color mainColor, float opacity,
        MeshRenderer meshRenderer, float additionalScale, bool useSizeFade)
    {
        var pixelSize = viewer.PixelSize(solarObject, jd);
        UpdateScale(solarObject, jd, meshRenderer, pixelSize, additionalScale);
        UpdateAlpha(solarObject, jd, meshRenderer, pixelSize, settings, infoState, mainColor, opacity, useSizeFade);
    }

    public static void UpdateScale(SolarObject solarObject, double jd, MeshRenderer meshRenderer, float pixelSize, float additionalScale) =>
        meshRenderer.Material?.Set(ScaleID, Math.Max(SmallestPoints * Utils.NotRoundedPixelScale(1), pixelSize) * additionalScale / SkyScreen.Height);

    public static void UpdateAlpha(SolarObject solarObject, double jd, MeshRenderer meshRenderer,
        float pixelSize, ISkySettings? settings, IInfoState infoState, Color mainColor,
        float opacity, bool useSizeFade)
    {
        var fade = 1f;
        if (useSizeFade)
        {
            var share = pixelSize / (SmallestPoints * Utils.NotRoundedPixelScale(1));
            fade = Math.Min(share * share, 1) * (settings == null ? 1 : SkyUtils.SettingsFade(settings));
        }
        meshRenderer.Material?.Set(ColorID, mainColor with { A = mainColor.A * fade * infoState.AnimationAlpha(solarObject, jd) * opacity });
    }
}
