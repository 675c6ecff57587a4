using System.Numerics;

namespace Ostrel.Sky;

// What the air makes of the Moon: it reddens a low one. The glare of the Sun, which is born in the air and in the eye, also lies over a Moon before it.
public partial class MoonSurface
{
    private static readonly PropertyId ColorId = "_Color", SkyColorId = "_SkyColor", MainTexId = "_MainTex", GlareTexId = "_GlareTex",
        BandColorId = "_BandColor", EarthshineId = "_Earthshine",
        InsetId = "_Inset", GlareColorId = "_GlareColor", GlarePlaceId = "_GlarePlace", GlareFromId = "_GlareFrom";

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
        var (light, color) = (ThroughAir(air, solarObject, timeData.Jd), material.Color(ColorId));
        material.Set(ColorId, new Color(color.R * light.R, color.G * light.G, color.B * light.B, color.A));
        material.Set(EarthshineId, air.Earthshine);
        material.Set(BandColorId, SkyBehind.BandOf(solarObject, timeData.Jd, Viewer));
        material.Set(InsetId, _objects?.Sun is { } sun && SunTone.Ring(SunSurface.sunIntensity, air.SunShift) is > 0 and var ring
            ? ring * Math.Max(ThinnestRing - ((Viewer.PixelSize(sun, timeData.Jd) - Viewer.PixelSize(solarObject, timeData.Jd)) / 2), 0) : 0);
        if (air.Totality > 0)
        {
            var (sky, share) = (material.Color(SkyColorId), float.Lerp(1, BesideCorona, air.Totality));
            material.Set(SkyColorId, new Color(sky.R * share, sky.G * share, sky.B * share, sky.A));
        }
    }

    /// <returns>Whether it reaches the Moon.</returns>
    private bool WriteGlare(Material material)
    {
        WriteAir(material);
        if (!_glare.IsAlive() && _objects?.Sun is { } sun && Viewer.IsVisible(sun, timeData.Jd))
            _glare = SceneObject.FindAny<SunGlare>()?.SceneObject;
        if (!_glare.IsAlive() || !_glare.ActiveInHierarchy || _glare.Get<MeshRenderer>() is not { Enabled: true, Material: { } light })
        {
            material.Set(GlareColorId, new Color(0, 0, 0, 0));
            return false;
        }
        material.Set(GlareTexId, light.Texture(MainTexId));
        var (tint, brightness) = (light.Color(ColorId), light.Float(BrightnessId));
        material.Set(GlareColorId, new Color(tint.R * brightness, tint.G * brightness, tint.B * brightness, tint.A));
        material.Set(GlareFromId, GlareFrom / _glare.LocalScale.X);
        var reach = _glare.WorldScale.X;
        material.Set(GlarePlaceId, new Vector4(_glare.Position, reach));

        var camera = Viewer.AstroToScene(Viewer.Position, timeData.Jd, true, false);
        var (toSun, toMoon) = (_glare.Position - camera, SceneObject.Position - camera);
        var apart = MathF.Atan2(Vector3.Cross(toSun, toMoon).Length(), Vector3.Dot(toSun, toMoon));
        return apart < MathF.Atan(reach / toSun.Length()) + MathF.Asin(Math.Min(SceneObject.WorldScale.X / toMoon.Length(), 1));
    }
}
