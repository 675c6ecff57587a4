using System.Numerics;

namespace Ostrel.Sky;

/// <summary>The ground of the Moon as the Earth sees it: phase, earthshine, relief close up, and the Earth's shadow at an eclipse.</summary>
public partial class MoonSurface : SolidSurface
{
    // Levels of detail between which the relief grows and the terminator sharpens.
    private const int FirstReliefLevel = 2, LastReliefLevel = 6;
    private const float NightSeen = 0.2f;

    private static readonly PropertyId AAFactorId = "_AAFactor", ShadowIntensityId = "_ShadowIntensity",
        LandingId = "_Landing", ShadowTexId = "_ShadowTex", LightTexId = "_LightTex",
        PhaseAlphaId = "_PhaseAlpha", SoftShadowId = "_SoftShadow", ShiftShadowId = "_ShiftShadow",
        BrightnessId = "_Brightness", ContrastId = "_MoonTexContrastCoef",
        FakeSizeId = "_FakeSize", BumpIntensityId = "_BumpIntensity";

    private IObjects? _objects;
    private Texture? earthShadowTexture;
    private Texture? gradientTexture;

    /// <summary>Set in the template.</summary>
    public float BaseSoftShadow { get; set; } = 2;
    public float BaseBrightness { get; set; } = 1;
    public float BaseContrast { get; set; } = 1;

    /// <summary>0 for a Moon of 256 pixels, 1 from 4,096 on.</summary>
    public float LODCoef => Viewer.LODCoef(solarObject, timeData.Jd, FirstReliefLevel, LastReliefLevel);

    public override void Init(BaseBody baseBody, ITimeData timeData, IViewer viewer, IInfoState infoState, string mainTag)
    {
        base.Init(baseBody, timeData, viewer, infoState, mainTag);
        _objects = ServiceInitializer.Instance<IObjects>();
        earthShadowTexture = Resources.Load<Texture>("Textures/Planets/Sprites/Earth-shadow");
        gradientTexture = Resources.Load<Texture>("Textures/Gradient");
    }

    public override void UpdateMaterial()
    {
        base.UpdateMaterial();
        if (LoadedMaterial is not { } material)
            return;
        var detail = LODCoef;
        material.Set(ShadowTexId, earthShadowTexture);
        material.Set(LightTexId, gradientTexture);
        material.Set(PhaseAlphaId, 0.03f);
        material.Set(SoftShadowId, BaseSoftShadow - detail);
        material.Set(ShiftShadowId, 0.5f);
        material.Set(BrightnessId, BaseBrightness);
        if (BaseContrast != 1)
            material.Set(ContrastId, BaseContrast);
        var isInLine = WriteGlare(material);
        if (_objects is { Sun: { } sun, Earth: { } earth, Moon: { } moon } && SkyCoreBase.Navigator is { } navigator)
        {
            material.Set(BumpIntensityId, Math.Min(1, 4 * detail) * Relief(Math.Cos(moon.UnsignedPhaseAngle(sun, timeData.Jd, navigator))));
            material.Set(FakeSizeId, (float)(Viewer.SurfaceRadius(solarObject, timeData.Jd) / moon.Radius));
            isInLine |= WriteEarthShadow(material, EarthShadow.At(timeData.Jd, navigator, sun, earth, moon), (float)moon.Radius);
        }
        material.Keyword("IN_LINE", isInLine);
    }

    protected override void OnBeforeDraw(Camera camera) => WillRender(camera);

    public override void WillRender(Camera camera)
    {
        if (baseBody == null || LoadedMaterial is not { } material || SkyCoreBase.Navigator is not { } navigator)
            return;
        var jd = timeData.Jd;
        material.Set(AAFactorId, Sharpness(Viewer.PixelSize(solarObject, jd), camera.PixelHeight));
        var night = NightSeen * (1 - Math.Clamp(infoFade, 0, 1));
        material.Set(ShadowIntensityId, new Vector4(night, 1 - night, 0, 0));
        material.Set(LandingId, Landing(Vector3D.Distance(solarObject.GetPosition(jd, navigator), Viewer.Position), Viewer.SurfaceRadius(solarObject, jd)));
    }

    /// <summary>How strongly slopes are shaded, and how far they throw shadows.</summary>
    /// <remarks>Whoever stands before the Sun sees no shadow: each hides behind what casts it.</remarks>
    /// <param name="toSun">Cosine of the angle at the Moon between observer and Sun.</param>
    public static float Relief(double toSun) => (float)Math.Clamp(19.9 - (20 * toSun), 0, 1);

    public static float Sharpness(float pixelSize, int pixelHeight) => 3 + (3 * Math.Clamp(pixelSize / pixelHeight, 0, 1));

    /// <summary>0 on the ground, 1 from two radii on.</summary>
    public static float Landing(double distance, double radius) => (float)Math.Clamp((distance / radius) - 1, 0, 1);
}
