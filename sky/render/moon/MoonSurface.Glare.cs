using System.Numerics;

namespace Ostrel.Sky;

// What the air makes of the Moon: it reddens a low one. The glare of the Sun, which is born in the air and in the eye, also lies over a Moon before it.
public partial class MoonSurface
{
    private static readonly PropertyId _colorId = "_Color", _skyColorId = "_SkyColor", _mainTexId = "_MainTex", _glareTexId = "_GlareTex",
        _bandColorId = "_BandColor", _earthshineId = "_Earthshine",
        _insetId = "_Inset", _glareColorId = "_GlareColor", _glarePlaceId = "_GlarePlace", _glareFromId = "_GlareFrom";

    // In radii of the Sun.
    private const float GlareFrom = 1.3f;

    // Than a Sun at the same height.
    private const float Paler = 0.25f;

    // Of the light of the air before it, what is seen beside the corona.
    private const float BesideCorona = 0.15f;

    // Pixels: a thinner ring of the Sun would be lost in the light round it.
    private const float ThinnestRing = 1.8f;

    private SceneObject? _glare;

    /// <summary>What the air makes of its light. An eye sees less colour in it than in that of the Sun.</summary>
    public static Color ThroughAir(StAtmosphere air, SolarObject moon, double jd)
    {
        var light = SunTone.Colour(air.HeightThroughAir(moon, jd));
        return new(float.Lerp(light.R, 1, Paler), float.Lerp(light.G, 1, Paler), float.Lerp(light.B, 1, Paler));
    }

    private void WriteAir(Material material)
    {
        if (SkyBehind.Atmosphere is not { } air)
            return;
        var (light, color) = (ThroughAir(air, SolarObject, TimeData.Jd), material.Color(_colorId));
        material.Set(_colorId, new Color(color.R * light.R, color.G * light.G, color.B * light.B, color.A));
        material.Set(_earthshineId, air.Earthshine);
        material.Set(_bandColorId, SkyBehind.BandOf(SolarObject, TimeData.Jd, Viewer));
        material.Set(_insetId, _objects?.Sun is { } sun && SunTone.Ring(SunSurface.SunIntensity, air.SunShift) is > 0 and var ring
            ? ring * Math.Max(ThinnestRing - ((Viewer.PixelSize(sun, TimeData.Jd) - Viewer.PixelSize(SolarObject, TimeData.Jd)) / 2), 0) : 0);
        if (air.Totality > 0)
        {
            var (sky, share) = (material.Color(_skyColorId), float.Lerp(1, BesideCorona, air.Totality));
            material.Set(_skyColorId, new Color(sky.R * share, sky.G * share, sky.B * share, sky.A));
        }
    }

    /// <returns>Whether it reaches the Moon.</returns>
    private bool WriteGlare(Material material)
    {
        WriteAir(material);
        if (!_glare.IsAlive() && _objects?.Sun is { } sun && Viewer.IsVisible(sun, TimeData.Jd))
            _glare = SceneObject.FindAny<SunGlare>()?.SceneObject;
        if (!_glare.IsAlive() || !_glare.ActiveInHierarchy || _glare.Get<MeshRenderer>() is not { Enabled: true, Material: { } light })
        {
            material.Set(_glareColorId, new Color(0, 0, 0, 0));
            return false;
        }
        material.Set(_glareTexId, light.Texture(_mainTexId));
        var (tint, brightness) = (light.Color(_colorId), light.Float(_brightnessId));
        material.Set(_glareColorId, new Color(tint.R * brightness, tint.G * brightness, tint.B * brightness, tint.A));
        material.Set(_glareFromId, GlareFrom / _glare.LocalScale.X);
        var reach = _glare.WorldScale.X;
        material.Set(_glarePlaceId, new Vector4(_glare.Position, reach));

        var camera = Viewer.AstroToScene(Viewer.Position, TimeData.Jd, true, false);
        var (toSun, toMoon) = (_glare.Position - camera, SceneObject.Position - camera);
        var apart = MathF.Atan2(Vector3.Cross(toSun, toMoon).Length(), Vector3.Dot(toSun, toMoon));
        return apart < MathF.Atan(reach / toSun.Length()) + MathF.Asin(Math.Min(SceneObject.WorldScale.X / toMoon.Length(), 1));
    }
}
