using System.Numerics;
using Ostrel.NoctovaPro.Settings;
using Ostrel.NoctovaPro.SkyCurves;

namespace Ostrel.Sky;

/// <summary>
/// The glow round a small Moon: a large and a small halo round what is lit of it, and a faint disc that keeps a thin crescent in sight.
/// A Moon of a tenth of the picture has none.
/// </summary>
[Order(-200)]
public partial class MoonHaloSurface : BaseSurface
{
    private static readonly PropertyId _colorId = "_Color", _phaseId = "_Phase";

    // The smallest Moon dazzles still more than any planet. In points across.
    private const float LeastGlow = 42;

    // Of the small halo by day.
    private const float SeenByDay = 0.4f;

    /// <summary>Without and with the orrery mode.</summary>
    public static readonly HaloScales RealPlanetSizeModeScales = new(0.5f, 0.7f, 0.3f, 0.7f), OtherPlanetSizeModeScales = new(0.5f, 0.7f, 0.3f, 0.7f);

    private HaloScales _scales = new(1, 1, 1, 1);
    private IObjects? _objects;
    private SolarObject? _sun;
    private ISkySettings? _settings;
    private ISkyCurveSettings? _curveSettings;
    private ISkyCurveManager? _skyCurveManager;

    // The share of the disc.
    private float _lit = 1;

    // What the air leaves of its colour.
    private Color _light = new(1, 1, 1);

    /// <summary>Set in the template.</summary>
    public MeshRenderer? Halo { get; set; }
    public MeshRenderer? SmallHalo { get; set; }

    public override bool IsReady => true;

    /// <summary>The size of the Moon as a share of the screen's shorter side.</summary>
    private float Share => Viewer.PixelSize(SolarObject, TimeData.Jd) / Math.Min(SkyScreen.Width, SkyScreen.Height);

    private float LeastScale => LeastGlow * Utils.NotRoundedPixelScale(1) / Math.Max(Viewer.PixelSize(SolarObject, TimeData.Jd), 1);

    public override void UpdateTransformation()
    {
        var near = Math.Clamp(10 * Share, 0, 1);
        if (Halo != null)
            Halo.SceneObject.LocalScale = new Vector3(float.Lerp(12 * _scales.Radius, 1, near));
        if (SmallHalo != null)
            SmallHalo.SceneObject.LocalScale = new Vector3(float.Lerp(Math.Max(9 * _scales.SmallRadius, LeastScale), 1, near));
    }

    public override void UpdateMaterial()
    {
        if (_sun == null || SkyCoreBase.Navigator is not { } navigator)
            return;
        var jd = TimeData.Jd;
        _light = SkyBehind.Atmosphere is { } air ? MoonSurface.ThroughAir(air, SolarObject, jd) : new(1, 1, 1);
        var share = Share;
        _lit = (float)SolarObject.Illumination(_sun, jd, navigator);
        var far = 1 - Math.Clamp(10 * share, 0, 1);
        var dark = Darkness(SolarObject.GetCorrectedAltitude(jd, navigator), _sun.GetCorrectedAltitude(jd, navigator));
        var phase = Glow(_lit) * EarthShadow.LightLeft(jd, navigator, _objects!);

        // The faint disc turns the others to the camera. Near enough there is nothing to turn, and a clear quad over the whole window costs time.
        if (MeshRenderer != null)
            MeshRenderer.Enabled = Opacity > 0 && (far > 0 || FaintDisc(_lit, share) > 0);
        Paint(Halo, far * dark * phase * _scales.Brightness);
        Paint(SmallHalo, 0.8f * far * float.Lerp(SeenByDay, 1, dark) * phase * _scales.SmallBrightness);
        Paint(MeshRenderer, FaintDisc(_lit, share) * BeforeSky(SkyBehind.Of(SolarObject, jd, Viewer)));
    }

    public override void UpdateFadeColor(Color color) { }

    /// <summary>What daylight leaves of the large halo. Altitudes in degrees.</summary>
    public static float Darkness(double moonAltitude, double sunAltitude)
    {
        var up = Math.Clamp(1 + (moonAltitude / 4), 0, 1);
        return (float)(1 - up + (up * (1 - Math.Clamp(1 + (sunAltitude / 12), 0, 1))));
    }

    /// <summary>The eye goes by magnitudes: a thin crescent still dazzles. A new Moon, which may stand before the Sun, doesn't.</summary>
    public static float Glow(float lit) => MathF.Pow(lit, 0.05f);

    public static float FaintDisc(float lit, float share) => 0.05f * Math.Clamp(1 - (2 * lit), 0, 1) * (1 - Math.Clamp(4 * share, 0, 1));

    /// <summary>What a bright sky leaves of the faint disc: in dusk the Moon's night has the colour of the sky.</summary>
    private static float BeforeSky(Color sky) => Math.Clamp(1.3f - (5 * Math.Max(sky.R, Math.Max(sky.G, sky.B))), 0, 1);

    protected override void OnCreate() => _sun = (_objects = ServiceInitializer.Instance<IObjects>())?.Sun;

    protected override void OnStart()
    {
        Subscribe();
        UpdateScales();
        if (MeshRenderer != null)
            MeshRenderer.SceneObject.LocalScale = new Vector3(2);
        UpdateMaterial();
    }

    protected override void OnUpdate()
    {
        UpdateTransformation();
        UpdateMaterial();
    }

    protected override void OnDestroy()
    {
        Unsubscribe();
        foreach (var renderer in (ReadOnlySpan<MeshRenderer?>)[Halo, SmallHalo, MeshRenderer])
            renderer?.SharedMaterial?.Dispose();
    }

    private void Paint(MeshRenderer? renderer, float share)
    {
        share *= Opacity;

        if (renderer != null && renderer != MeshRenderer)
            renderer.Enabled = share > 0;
        renderer?.SharedMaterial?.Set(_colorId,
            new Color(MainColor.R * _light.R * share, MainColor.G * _light.G * share, MainColor.B * _light.B * share, MainColor.A * share));
    }
}
