using System.Numerics;
using Ostrel.NoctovaPro.Settings;

namespace Ostrel.Sky;

/// <summary>
/// The glare round the Sun, which is born in the air and in the eye:
/// it lies behind the disc, reaches far for a small one, and fades with what the Moon covers.
/// </summary>
[Order(-200)]
public sealed class SunGlare : Component
{
    // Share of the picture's height that the glare reaches.
    private const float Reach = 0.42f;

    // From this share of its reach on, the glare is too faint to be seen, and yet would be drawn all over the window.
    private const float FaintFrom = 0.5f;

    // What the first tenth that the Moon covers leaves of the glare: from then on an eclipse is seen as through dark glasses.
    private const float BehindGlasses = 0.15f, FirstBite = 0.1f;

    private static readonly PropertyId ColorId = "_Color";
    private static readonly Color Noon = new(1, 0.93f, 0.78f), Sunset = new(1, 0.5f, 0.16f);

    private ISkySettings? _settings;
    private NewStarSurface _surface = null!;
    private MeshRenderer? _renderer;

    /// <summary>What is left of it at an altitude in degrees: none below the horizon.</summary>
    public static float LeftAt(double altitude) => (float)Math.Clamp((altitude + 0.8) / 1.6, 0, 1);

    /// <summary>What is left of it while the Moon stands before the Sun.</summary>
    /// <param name="uncovered">Share of the disc.</param>
    public static float LeftInEclipse(float uncovered) => uncovered * float.Lerp(1, BehindGlasses, Math.Clamp((1 - uncovered) / FirstBite, 0, 1));

    protected override void OnStart()
    {
        _settings = ServiceInitializer.Instance<ISkySettings>();
        _surface = SceneObject.Parent!.Get<NewStarSurface>()!;
        _renderer = SceneObject.Get<MeshRenderer>();
    }

    // It is drawn in the frame in which the Sun comes into view.
    protected override void OnEnable() => OnUpdate();

    protected override void OnUpdate()
    {
        if (_renderer is not { Material: { } material } || _surface is not { baseBody: not null } || SkyCoreBase.Navigator is not { } navigator)
            return;
        var (sun, viewer, jd) = (_surface.solarObject, _surface.Viewer, _surface.timeData.Jd);
        var altitude = sun.GetCorrectedAltitude(jd, navigator);
        var light = _settings?.PostEffects.Value == false ? 0 : _surface.opacity * LeftAt(altitude) * LeftInEclipse(SkyBehind.Atmosphere?.EclipseFactor ?? 1);
        var radius = viewer.PixelSize(sun, jd) / 2;
        _renderer.Enabled = light > 0 && radius < Reach * SkyScreen.Height * FaintFrom;
        if (!_renderer.Enabled)
            return;
        SceneObject.LocalScale = new Vector3(Reach * SkyScreen.Height / Math.Max(radius, 1));
        var low = (float)Math.Clamp(1 - (altitude / 12), 0, 1);
        var tint = _surface.mainColor;
        material.Set(ColorId, new Color(tint.R * float.Lerp(Noon.R, Sunset.R, low),
            tint.G * float.Lerp(Noon.G, Sunset.G, low), tint.B * float.Lerp(Noon.B, Sunset.B, low), light));
        SceneObject.Rotation = (Quaternion)QuaternionD.LookRotation((viewer.AstroToScene(viewer.Position, jd, true, false) - SceneObject.Position).Unit());
    }
}
