using System.Numerics;

namespace Ostrel.Sky;

/// <summary>The ground of the Moon as the Earth sees it: phase, earthshine, relief close up, and the Earth's shadow at an eclipse.</summary>
public partial class MoonSurface : SolidSurface
{
    // Levels of detail between which the relief grows and the terminator sharpens.
    private const int FirstReliefLevel = 2, LastReliefLevel = 6;
    private const float NightSeen = 0.2f;

    private static readonly PropertyId _aaFactorId = "_AAFactor", _shadowIntensityId = "_ShadowIntensity",
        _landingId = "_Landing", _shadowTexId = "_ShadowTex", _lightTexId = "_LightTex",
        _phaseAlphaId = "_PhaseAlpha", _softShadowId = "_SoftShadow", _shiftShadowId = "_ShiftShadow",
        _brightnessId = "_Brightness", _contrastId = "_MoonTexContrastCoef",
        _fakeSizeId = "_FakeSize", _bumpIntensityId = "_BumpIntensity";

    private IObjects? _objects;
    private Texture? _earthShadowTexture;
    private Texture? _gradientTexture;

    /// <summary>Set in the template.</summary>
    public float BaseSoftShadow { get; set; } = 2;
    public float BaseBrightness { get; set; } = 1;
    public float BaseContrast { get; set; } = 1;

    /// <summary>0 for a Moon of 256 pixels, 1 from 4,096 on.</summary>
    public float LODCoef => Viewer.LODCoef(SolarObject, TimeData.Jd, FirstReliefLevel, LastReliefLevel);

    public override void Init(BaseBody baseBody, ITimeData timeData, IViewer viewer, IInfoState infoState, string mainTag)
    {
        base.Init(baseBody, timeData, viewer, infoState, mainTag);
        _objects = ServiceInitializer.Instance<IObjects>();
        _earthShadowTexture = Resources.Load<Texture>("Textures/Planets/Sprites/Earth-shadow");
        _gradientTexture = Resources.Load<Texture>("Textures/Gradient");
    }

    public override void UpdateMaterial()
    {
        base.UpdateMaterial();
        if (LoadedMaterial is not { } material)
            return;
        var detail = LODCoef;
        material.Set(_shadowTexId, _earthShadowTexture);
        material.Set(_lightTexId, _gradientTexture);
        material.Set(_phaseAlphaId, 0.03f);
        material.Set(_softShadowId, BaseSoftShadow - detail);
        material.Set(_shiftShadowId, 0.5f);
        material.Set(_brightnessId, BaseBrightness);
        if (BaseContrast != 1)
            material.Set(_contrastId, BaseContrast);
        var isInLine = WriteGlare(material);
        if (_objects is { Sun: { } sun, Earth: { } earth, Moon: { } moon } && SkyCoreBase.Navigator is { } navigator)
        {
            material.Set(_bumpIntensityId, Math.Min(1, 4 * detail) * Relief(Math.Cos(moon.UnsignedPhaseAngle(sun, TimeData.Jd, navigator))));
            material.Set(_fakeSizeId, (float)(Viewer.SurfaceRadius(SolarObject, TimeData.Jd) / moon.Radius));
            isInLine |= WriteEarthShadow(material, EarthShadow.At(TimeData.Jd, navigator, sun, earth, moon), (float)moon.Radius);
        }
        material.Keyword("IN_LINE", isInLine);
    }

    protected override void OnBeforeDraw(Camera camera) => WillRender(camera);

    public override void WillRender(Camera camera)
    {
        if (BaseBody == null || LoadedMaterial is not { } material || SkyCoreBase.Navigator is not { } navigator)
            return;
        var jd = TimeData.Jd;
        material.Set(_aaFactorId, Sharpness(Viewer.PixelSize(SolarObject, jd), camera.PixelHeight));
        var night = NightSeen * (1 - Math.Clamp(InfoFade, 0, 1));
        material.Set(_shadowIntensityId, new Vector4(night, 1 - night, 0, 0));
        material.Set(_landingId, Landing(Vector3D.Distance(SolarObject.GetPosition(jd, navigator), Viewer.Position), Viewer.SurfaceRadius(SolarObject, jd)));
    }

    /// <summary>How strongly slopes are shaded, and how far they throw shadows.</summary>
    /// <remarks>Whoever stands before the Sun sees no shadow: each hides behind what casts it.</remarks>
    /// <param name="toSun">Cosine of the angle at the Moon between observer and Sun.</param>
    public static float Relief(double toSun) => (float)Math.Clamp(19.9 - (20 * toSun), 0, 1);

    public static float Sharpness(float pixelSize, int pixelHeight) => 3 + (3 * Math.Clamp(pixelSize / pixelHeight, 0, 1));

    /// <summary>0 on the ground, 1 from two radii on.</summary>
    public static float Landing(double distance, double radius) => (float)Math.Clamp((distance / radius) - 1, 0, 1);
}
