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

    private static readonly PropertyId _mainTexId = "_MainTex", _colorId = "_Color", _fillId = "_Fill", _whiteId = "_White",
        _hollowId = "_Hollow", _discId = "_Disc", _moonId = "_Moon";

    private ISkySettings? _settings;
    private Material? _simpleMaterial;
    private Camera? _observerCamera;
    private Camera? _maskCamera;
    private Bloom? _bloomEffect;
    private ToneMapping? _tonemappingEffect;
    private RenderTarget? _outTexture;

    // Frames: the surface boils, but nobody sees that in its blurred light.
    private const int Lasts = 10;

    // What it was made for, and whether it has been seen since: behind a panel it waits.
    private (Vector3 Disc, Rect Place, double Jd, float Moon, int Frame) _made;
    private bool _isSeen;
    private NewStarSurface? _surface;
    private float _strength;
    private BaseSurface? _moon;

    /// <summary>Set in the template: draws the Sun alone, and what lies before it.</summary>
    public Shader? MaskShader { get; set; }

    /// <summary>Lays the light over the sky.</summary>
    public Shader? SimpleShader { get; set; }

    /// <summary>None while it doesn't stand before the Sun, or isn't there yet: its pictures may come late, and it fades in.</summary>
    private BaseSurface? Moon => SunSurface.SunIntensity < 1 && FindMoon() is { SceneObject.ActiveInHierarchy: true, Opacity: > 0 } moon ? moon : null;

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
        _settings = ServiceInitializer.Instance<ISkySettings>();
        _simpleMaterial = new Material(SimpleShader);
        _surface = SceneObject.Get<NewStarSurface>();
        _observerCamera = SceneObject.FindAny("ObserverCamera")?.Get<Camera>();
        var mask = SceneObject.FindAny("MaskCamera");
        (_maskCamera, _bloomEffect, _tonemappingEffect) = (mask?.Get<Camera>(), mask?.Get<Bloom>(), mask?.Get<ToneMapping>());
    }

    protected override void OnLateUpdate()
    {
        if (!Gpu.IsOpen || _observerCamera is not { } observer || _maskCamera is not { } mask || _tonemappingEffect == null)
            return;
        var rect = _settings?.PostEffects.Value == false ? default : MaskRect(SceneObject, observer);
        var side = Math.Max(rect.Width, rect.Height);
        _strength = Left() * Math.Clamp((side - FirstSide) / (FullSide - FirstSide), 0, 1);
        var filled = Math.Clamp((HollowSide - side) / (HollowSide - FilledSide), 0, 1);
        _simpleMaterial?.Set(_fillId, Fill * filled);
        _simpleMaterial?.Set(_hollowId, 1 - filled);
        _simpleMaterial?.Set(_whiteId, SunTone.Seen(HeightThroughAir()).Blinds);
        if (rect.Width < 1 || rect.Height < 1 || _strength <= 0)
        {
            Release();
            return;
        }

        var (disc, jd, moon) = (DiscOnScreen(observer, SceneObject), _surface?.TimeData.Jd ?? 0, Moon?.Opacity ?? 0);
        if (_outTexture != null && (!_isSeen || Clock.Frame - _made.Frame < Lasts) && moon == _made.Moon && IsAsMade(disc, rect, jd))
            return;
        (_made, _isSeen) = ((disc, rect, jd, moon, Clock.Frame), false);
        var (width, height) = PictureSize(rect);
        if (_outTexture is { } old && (old.Width, old.Height) != (width, height))
            Release();
        _outTexture ??= RenderTarget.Take(width, height, 0);
        var maskTexture = RenderTarget.Take(width, height, 24, Gpu.Supports(PixelFormat.Half) ? PixelFormat.Half : PixelFormat.Rgba8);
        mask.CopyFrom(observer);
        (mask.Clear, mask.Background, mask.Area, mask.Target) = (Clear.Color, default, null, maskTexture);
        mask.CustomProjection = EffectSun.Crop(observer.Projection, rect, observer.PixelWidth, observer.PixelHeight);
        mask.Render(MaskShader, "RenderType");
        mask.Target = null;
        _tonemappingEffect.Apply(maskTexture, _outTexture, _bloomEffect);
        maskTexture.Return();
    }

    protected override void OnDrawn(Camera camera)
    {
        if (_outTexture == null || camera != _observerCamera || _simpleMaterial is not { } material)
            return;
        _isSeen = true;
        var rect = GlowRect(SceneObject, camera, Math.Min((1 - SunSurface.SunIntensity) / FirstBite, 1));
        if (rect.Width < 1 || rect.Height < 1)
            return;
        material.Set(_mainTexId, _outTexture);
        material.Set(_colorId, new Color(1, 1, 1, _strength));
        material.Set(_discId, new Vector4(DiscOnScreen(camera, SceneObject), 0));
        material.Set(_moonId, Moon is { } moon ? new Vector4(DiscOnScreen(camera, moon.SceneObject), 0) : Vector4.Zero);
        GLExt.DrawQuad(rect, material);
    }

    protected override void OnDisable() => Release();

    protected override void OnDestroy() => _simpleMaterial?.Dispose();

    /// <summary>
    /// To a pixel, also of the Moon before it, and a minute: another picture would show the same. A photo that is drawn anew may leave the disc
    /// where it is, but not its room.
    /// </summary>
    private bool IsAsMade(Vector3 disc, Rect place, double jd) =>
        Math.Abs(jd - _made.Jd) < (SunSurface.SunIntensity < 1 ? Math.Min(MoonsWay / disc.Z, Minute) : Minute)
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
    private float Left() => _surface is not { BaseBody: not null, SolarObject: { } sun, TimeData.Jd: var jd } || SkyCoreBase.Navigator is not { } navigator ? 1
        : SunGlare.LeftAt(sun.GetCorrectedAltitude(jd, navigator)) * SunGlare.LeftByAir(HeightThroughAir());

    private double HeightThroughAir() =>
        _surface is { BaseBody: not null } sun ? SkyBehind.Atmosphere?.HeightThroughAir(sun.SolarObject, sun.TimeData.Jd) ?? 90 : 90;

    private void Release()
    {
        _simpleMaterial?.Set(_mainTexId, (Texture?)null);
        _outTexture?.Return();
        _outTexture = null;
    }
}
