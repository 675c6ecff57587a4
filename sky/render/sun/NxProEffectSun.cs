using System.Numerics;
using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.Settings;

namespace Ostrel.Sky;

/// <summary>
/// Light that spills over the rim of the Sun: a second camera draws only the Sun's part of the picture,
/// makes it shine, and lays the light round the disc over the finished sky.
/// </summary>
/// <remarks>Stands on the object of the Sun's renderer. What covers the Sun takes its part of the light away.</remarks>
[Order(-200)]
public sealed class NxProEffectSun : Component
{
    // Round the Sun, in pixels and as a share of its larger side.
    private const float AbsBorder = 16, RelBorder = 0.2f;

    // Of the disc.
    private const float FirstBite = 0.05f;

    // Days for which a picture serves, and in which the Moon goes on by a radius of the Sun.
    private const double Minute = 1 / 1440.0, MoonsWay = 28 * Minute;

    // In pixels, with the border. The light of a smaller Sun is lost in its glare.
    private const float FirstSide = 60, FullSide = 100;

    // Below the first one the light is drawn smaller than it was made, so it must be as bright on the disc as beside it, or both had a seam.
    private const float FilledSide = 150, HollowSide = 260, Fill = 0.8f;

    // Of the picture that is made. Light has no fine detail, and a zoom would want another size in every frame.
    private const int LargestSide = 512, Step = 32;

    private static readonly PropertyId MainTexId = "_MainTex", ColorId = "_Color", FillId = "_Fill", WhiteId = "_White",
        HollowId = "_Hollow", DiscId = "_Disc", MoonId = "_Moon";

    private ISkySettings? settings;
    private Material? simpleMaterial;
    private Camera? observerCamera;
    private Camera? maskCamera;
    private Bloom? bloomEffect;
    private ToneMapping? tonemappingEffect;
    private RenderTarget? outTexture;

    // Frames: the surface boils, but nobody sees that in its blurred light.
    private const int Lasts = 10;

    // What it was made for, and whether it has been seen since: behind a panel it waits.
    private (Vector3 Disc, Rect Place, double Jd, float Moon, int Frame) _made;
    private bool _isSeen;
    private NewStarSurface? _surface;
    private float _strength;
    private BaseSurface? _moon;

    /// <summary>Set in the template: draws the Sun alone, and what lies before it.</summary>
    public Shader? maskShader { get; set; }

    /// <summary>Lays the light over the sky.</summary>
    public Shader? simpleShader { get; set; }

    /// <summary>None while it doesn't stand before the Sun, or isn't there yet: its pictures may come late, and it fades in.</summary>
    private BaseSurface? Moon => SunSurface.sunIntensity < 1 && FindMoon() is { SceneObject.ActiveInHierarchy: true, opacity: > 0 } moon ? moon : null;

    /// <summary>What the Sun covers of the camera's picture, with room for the light that is made.</summary>
    public static Rect MaskRect(SceneObject sun, Camera camera) => sun.ObjectScreenRect(camera, AbsBorder, RelBorder, 1);

    /// <summary>Where the light is laid. Round a small Sun that is less, and the light is drawn smaller than it was made.</summary>
    /// <param name="bitten">How far the Moon has changed its form, 0 to 1: a crescent has its light where it is, or a second one would stand beside it.</param>
    public static Rect GlowRect(SceneObject sun, Camera camera, float bitten = 0) =>
        sun.ObjectScreenRect(camera, AbsBorder, RelBorder, float.Lerp(RelBorder, 1, bitten));

    public static (int Width, int Height) PictureSize(Rect rect)
    {
        var share = Math.Min(1, LargestSide / Math.Max(rect.Width, rect.Height)) / Step;
        return ((int)MathF.Ceiling(rect.Width * share) * Step, (int)MathF.Ceiling(rect.Height * share) * Step);
    }

    protected override void OnStart()
    {
        settings = ServiceInitializer.Instance<ISkySettings>();
        simpleMaterial = new Material(simpleShader);
        _surface = SceneObject.Get<NewStarSurface>();
        observerCamera = SceneObject.FindAny("ObserverCamera")?.Get<Camera>();
        var mask = SceneObject.FindAny("MaskCamera");
        (maskCamera, bloomEffect, tonemappingEffect) = (mask?.Get<Camera>(), mask?.Get<Bloom>(), mask?.Get<ToneMapping>());
    }

    protected override void OnLateUpdate()
    {
        if (!Gpu.IsOpen || observerCamera is not { } observer || maskCamera is not { } mask || tonemappingEffect == null)
            return;
        var rect = settings?.PostEffects.Value == false ? default : MaskRect(SceneObject, observer);
        var side = Math.Max(rect.Width, rect.Height);
        _strength = Left() * Math.Clamp((side - FirstSide) / (FullSide - FirstSide), 0, 1);
        var filled = Math.Clamp((HollowSide - side) / (HollowSide - FilledSide), 0, 1);
        simpleMaterial?.Set(FillId, Fill * filled);
        simpleMaterial?.Set(HollowId, 1 - filled);
        simpleMaterial?.Set(WhiteId, SunTone.Seen(HeightThroughAir()).Blinds);
        if (rect.Width < 1 || rect.Height < 1 || _strength <= 0)
        {
            Release();
            return;
        }

        var (disc, jd, moon) = (DiscOnScreen(observer, SceneObject), _surface?.timeData.Jd ?? 0, Moon?.opacity ?? 0);
        if (outTexture != null && (!_isSeen || Clock.Frame - _made.Frame < Lasts) && moon == _made.Moon && IsAsMade(disc, rect, jd))
            return;
        (_made, _isSeen) = ((disc, rect, jd, moon, Clock.Frame), false);
        var (width, height) = PictureSize(rect);
        if (outTexture is { } old && (old.Width, old.Height) != (width, height))
            Release();
        outTexture ??= RenderTarget.Take(width, height, 0);
        var maskTexture = RenderTarget.Take(width, height, 24, Gpu.Supports(PixelFormat.Half) ? PixelFormat.Half : PixelFormat.Rgba8);
        mask.CopyFrom(observer);
        (mask.Clear, mask.Background, mask.Area, mask.Target) = (Clear.Color, default, null, maskTexture);
        mask.CustomProjection = EffectSun.Crop(observer.Projection, rect, observer.PixelWidth, observer.PixelHeight);
        mask.Render(maskShader, "RenderType");
        mask.Target = null;
        tonemappingEffect.Apply(maskTexture, outTexture, bloomEffect);
        maskTexture.Return();
    }

    protected override void OnDrawn(Camera camera)
    {
        if (outTexture == null || camera != observerCamera || simpleMaterial is not { } material)
            return;
        _isSeen = true;
        var rect = GlowRect(SceneObject, camera, Math.Min((1 - SunSurface.sunIntensity) / FirstBite, 1));
        if (rect.Width < 1 || rect.Height < 1)
            return;
        material.Set(MainTexId, outTexture);
        material.Set(ColorId, new Color(1, 1, 1, _strength));
        material.Set(DiscId, new Vector4(DiscOnScreen(camera, SceneObject), 0));
        material.Set(MoonId, Moon is { } moon ? new Vector4(DiscOnScreen(camera, moon.SceneObject), 0) : Vector4.Zero);
        GLExt.DrawQuad(rect, material);
    }

    protected override void OnDisable() => Release();

    protected override void OnDestroy() => simpleMaterial?.Dispose();

    /// <summary>
    /// To a pixel, also of the Moon before it, and a minute: another picture would show the same. A photo that is drawn anew may leave the disc
    /// where it is, but not its room.
    /// </summary>
    private bool IsAsMade(Vector3 disc, Rect place, double jd) =>
        Math.Abs(jd - _made.Jd) < (SunSurface.sunIntensity < 1 ? Math.Min(MoonsWay / disc.Z, Minute) : Minute)
        && Vector3.Abs(disc - _made.Disc) is { X: < 1, Y: < 1, Z: < 1 } && Math.Abs(place.Width - _made.Place.Width) < 1;

    private BaseSurface? FindMoon() => _moon.IsAlive() ? _moon
        : _moon = SceneObject.FindAny<SolarScript>()?.GetSolarSceneObject(BodyId.Moon)?.BodyObject?.GetSurface("Moon");

    /// <summary>Its middle and its radius in pixels, also where the window cuts it.</summary>
    /// <remarks>A Sun larger than the window grows on while its rectangle stays the same.</remarks>
    private static Vector3 DiscOnScreen(Camera camera, SceneObject ball)
    {
        var (middle, radius) = (camera.ToScreen(ball.Position), ball.WorldScale.X);
        return middle with { Z = radius / Math.Max(middle.Z, 1e-6f) * camera.Projection[1, 1] * camera.PixelHeight / 2 };
    }

    /// <summary>None below the horizon, and little of a Sun at which one can look.</summary>
    private float Left() => _surface is not { baseBody: not null, solarObject: { } sun, timeData.Jd: var jd } || SkyCoreBase.Navigator is not { } navigator ? 1
        : SunGlare.LeftAt(sun.GetCorrectedAltitude(jd, navigator)) * SunGlare.LeftByAir(HeightThroughAir());

    private double HeightThroughAir() =>
        _surface is { baseBody: not null } sun ? SkyBehind.Atmosphere?.HeightThroughAir(sun.solarObject, sun.timeData.Jd) ?? 90 : 90;

    private void Release()
    {
        simpleMaterial?.Set(MainTexId, (Texture?)null);
        outTexture?.Return();
        outTexture = null;
    }
}
