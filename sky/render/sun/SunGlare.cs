using System.Numerics;
using Ostrel.NoctovaPro.Settings;

namespace Ostrel.Sky;

/// <summary>
/// The glare round the Sun, which is born in the air and in the eye:
/// it lies behind the disc, reaches far for a small one, and shrinks as the Sun grows fainter.
/// </summary>
[Order(-200)]
public sealed class SunGlare : Component
{
    // Share of the picture's height that the glare reaches.
    private const float Reach = 0.42f;

    // From this share of its reach on, the glare is too faint to be seen, and yet would be drawn all over the window.
    private const float FaintFrom = 0.5f;

    // What the first tenth that the Moon covers leaves of the glare for who looks at the disc: from then on it is seen as through dark glasses.
    private const float BehindGlasses = 0.15f, FirstBite = 0.1f;

    // How far one looks at the disc itself, whatever the field, when the Moon leaves a ring of it.
    private const float RingIsSeen = 0.85f;

    // Magnitudes that the air takes of a Sun at which one can look.
    private const float Harmless = 8.5f;

    // The picture holds half of the light of a Sun that blinds; a red one is no brighter than its glare.
    private const float BlindingGain = 2.3f;

    // By how much more the last light blinds while the sky round it turns dark.
    private const float InDusk = 1;

    private static readonly PropertyId _colorId = "_Color", _brightnessId = "_Brightness";

    private ISkySettings? _settings;
    private IObjects? _objects;
    private NewStarSurface _surface = null!;
    private MeshRenderer? _renderer;

    /// <summary>What is left of it at an altitude in degrees: none below the horizon.</summary>
    public static float LeftAt(double altitude) => (float)Math.Clamp((altitude + 0.8) / 1.6, 0, 1);

    /// <summary>What the air leaves of it, by the height in degrees: at a Sun on the horizon one can look.</summary>
    public static float LeftByAir(double height) => MathF.Pow(1 - (SunTone.Dimming(height) / Harmless), 0.7f);

    /// <summary>What is left of it in a narrow field while the Moon stands before the Sun.</summary>
    /// <param name="uncovered">Share of the disc.</param>
    public static float LeftInEclipse(float uncovered) => uncovered * float.Lerp(1, BehindGlasses, Math.Clamp((1 - uncovered) / FirstBite, 0, 1));

    /// <summary>Where the light that the Moon leaves comes from, in the scene.</summary>
    /// <param name="surface">Of the Sun.</param>
    /// <param name="moon">The body before it.</param>
    /// <param name="shift">Away from the Moon, in radii of the Sun.</param>
    internal static Vector3 PlaceOfLight(NewStarSurface surface, SkyObject moon, float shift)
    {
        var parent = surface.SceneObject;
        if (shift == 0 || SkyCoreBase.Navigator is not { } navigator)
            return parent.Position;
        var (viewer, jd) = (surface.Viewer, surface.TimeData.Jd);
        var toSun = surface.SolarObject.GetDirection(viewer, jd, navigator);
        var aside = toSun - moon.GetDirection(viewer, jd, navigator);
        aside = (aside - (toSun * Vector3D.Dot(aside, toSun))).Normalized;
        return parent.Position + (viewer.AstroToScene(aside, fixedCameraMode: true, ignoreViewerPosition: true) * (parent.WorldScale.X * shift));
    }

    protected override void OnStart()
    {
        (_settings, _objects) = (ServiceInitializer.Instance<ISkySettings>(), ServiceInitializer.Instance<IObjects>());
        _surface = SceneObject.Parent!.Get<NewStarSurface>()!;
        _renderer = SceneObject.Get<MeshRenderer>();
    }

    // It is drawn in the frame in which the Sun comes into view.
    protected override void OnEnable() => OnUpdate();

    protected override void OnUpdate()
    {
        if (_renderer is not { Material: { } material } || _surface is not { BaseBody: not null } || SkyCoreBase.Navigator is not { } navigator)
            return;
        var (sun, viewer, jd, air) = (_surface.SolarObject, _surface.Viewer, _surface.TimeData.Jd, SkyBehind.Atmosphere);
        var (altitude, height) = (sun.GetCorrectedAltitude(jd, navigator), air?.HeightThroughAir(sun, jd) ?? 90);
        var close = Math.Max(SunTone.Closeness(viewer.UniversalFieldOfView), RingIsSeen * SunTone.Ring(SunSurface.SunIntensity, air?.SunShift ?? 0));
        var blinding = SunTone.Blinding(air?.SunMagnitude ?? SunTone.FullMagnitude);
        var light = _settings?.PostEffects.Value == false || blinding <= 0 ? 0 : _surface.Opacity * LeftAt(altitude)
            * LeftByAir(height) * float.Lerp(1, LeftInEclipse(air?.EclipseFactor ?? 1), close);
        var radius = viewer.PixelSize(sun, jd) / 2;
        _renderer.Enabled = light > 0 && radius < Reach * SkyScreen.Height * FaintFrom;
        if (!_renderer.Enabled)
            return;
        SceneObject.LocalScale = new Vector3(Reach * SkyScreen.Height * float.Lerp(blinding, 1, close) / Math.Max(radius, 1));
        var (tint, (_, glare, blinds)) = (_surface.MainColor, SunTone.Seen(height));
        material.Set(_brightnessId, float.Lerp(1, BlindingGain * (1 + ((air?.Totality ?? 0) * InDusk)), blinds));
        material.Set(_colorId, new Color(tint.R * glare.R, tint.G * glare.G, tint.B * glare.B, light));
        if (_objects?.Moon is { } moon)
            SceneObject.Position = PlaceOfLight(_surface, moon, (air?.SunShift ?? 0) * (1 - close));
        SceneObject.Rotation = (Quaternion)QuaternionD.LookRotation((viewer.AstroToScene(viewer.Position, jd, true, false) - SceneObject.Position).Unit());
    }
}
