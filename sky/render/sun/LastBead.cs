using System.Numerics;

namespace Ostrel.Sky;

/// <summary>The diamond on the ring: the last free thread of the Sun blazes at the Moon's edge before a total eclipse, and the first one after it.</summary>
/// <remarks>In a wide field there is no ring to be seen, and the glare of the Sun is its last light.</remarks>
[Order(-200)]
public sealed class LastBead : Component
{
    // Of the Sun's disc: from here on the crescent is so short that it looks like one light.
    private const float Appears = 0.01f;

    // Of its glare, in radii of the Sun and in points.
    private const float Reach = 2.2f, LeastReach = 90;

    // Of the last half minute: in the last seconds it dies away.
    private const float Dies = 0.12f;

    private static readonly PropertyId _colorId = "_Color";

    private IObjects? _objects;
    private NewStarSurface _surface = null!;
    private MeshRenderer? _renderer;

    protected override void OnStart()
    {
        _objects = ServiceInitializer.Instance<IObjects>();
        _surface = SceneObject.Parent!.Get<NewStarSurface>()!;
        _renderer = SceneObject.Get<MeshRenderer>();
    }

    protected override void OnUpdate()
    {
        if (_renderer is not { Material: { } material })
            return;
        var free = SunSurface.SunIntensity;
        var close = _surface is { BaseBody: not null } ? SunTone.Closeness(_surface.Viewer.UniversalFieldOfView) : 0;
        _renderer.Enabled = free is > 0 and < Appears && close > 0;
        if (!_renderer.Enabled || _objects?.Moon is not { } moon || SkyCoreBase.Navigator is not { } navigator)
            return;
        var (sun, viewer, jd) = (_surface.SolarObject, _surface.Viewer, _surface.TimeData.Jd);
        var altitude = sun.GetCorrectedAltitude(jd, navigator);

        // It grows and shrinks: half as bright it would be a grey disc.
        var size = MathF.Sqrt(Math.Clamp(SunSurface.LastHalfMinute(free) / Dies, 0, 1) * Math.Clamp((Appears - free) / (0.6f * Appears), 0, 1));
        var tint = _surface.MainColor;
        material.Set(_colorId, new Color(tint.R, tint.G * 0.97f, tint.B * 0.92f, _surface.Opacity * SunGlare.LeftAt(altitude)));

        // Where the Moon's edge leaves the Sun's.
        SceneObject.Position = SunGlare.PlaceOfLight(_surface, moon, 1);
        var least = LeastReach * Utils.NotRoundedPixelScale(1) / Math.Max(viewer.PixelSize(sun, jd) / 2, 1);
        SceneObject.LocalScale = new Vector3(size * close * Math.Max(Reach, least));
        SceneObject.Rotation = (Quaternion)QuaternionD.LookRotation((viewer.AstroToScene(viewer.Position, jd, true, false) - SceneObject.Position).Unit());
    }
}
