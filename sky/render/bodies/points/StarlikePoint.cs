using System.Numerics;
using Ostrel.NoctovaPro;

namespace Ostrel.Sky;

/// <summary>Draws the point of a body with the light of a star of its magnitude: as large, and fading alike with the zoom, the towns and the day.</summary>
public static class StarlikePoint
{
    // A planet can always be found at night, as a small star, and what the user has chosen by day too, as a small disc.
    private const float LeastLight = 0.6f, LeastDiscPoints = 3;

    // The least light that has a name.
    private const float Noticed = 0.3f;

    // A disc comes out of the glare from this share of its width on, and when it is as wide, nothing is left of the glare: nobody who comes nearer sees a
    // planet shrink.
    private const float Emerges = 0.5f;

    // A moon looks at most so wide as this share of its planet, or it would outshine one whose glare has gone.
    private const float OfPlanet = 0.7f;

    // By how much a comet's soft head is broader than a star of its light.
    private const float Coma = 2.4f;

    private static readonly PropertyId _scaleId = "_Scale", _discId = "_Disc", _litId = "_Lit", _coverId = "_Cover", _lightId = "_Light", _leftId = "_Left",
        _globeId = "_Globe", _colorId = "_Color", _comaId = "_Coma";

    private static NxProStarsScript? _stars;

    static StarlikePoint() => Engine.OnReset(() => _stars = null);

    private static NxProStarsScript? Stars => _stars.IsAlive() ? _stars : _stars = SceneObject.FindAny<NxProStarsScript>();

    /// <summary>Whether anything is drawn of it. What fades away takes its name along.</summary>
    public static bool IsSeen(SolarObject body, IViewer viewer) => Math.Max(Shine(body, viewer).Light, LeastLight * MustBeFound(body)) >= Noticed;

    /// <summary>Whether it would be noticed among the stars if nobody had chosen it. Planets always are.</summary>
    public static bool IsSeenUnchosen(SolarObject body, IViewer viewer) => body.Type == SkyObjectType.Planet || Shine(body, viewer).Light >= Noticed;

    /// <summary>Pixels across, as the eye takes it; 0 when nothing is drawn.</summary>
    public static float Diameter(SolarObject body, IViewer viewer, double jd)
    {
        if (IsBeforeSun(body, jd))
            return TrueSize(body, viewer, jd);
        if (!IsSeen(body, viewer))
            return 0;
        var look = LookOf(body, viewer, jd);
        return look.Emerged < 1 ? Math.Max(StarSize.Diameter(look.Radius), look.Disc) : look.Disc;
    }

    /// <summary>Whether its glare reaches beyond the disc, which may have opened into a globe.</summary>
    public static bool HasGlare(SolarObject body, IViewer viewer, double jd) =>
        Shine(body, viewer).Light >= Noticed && !IsBeforeSun(body, jd) && LookOf(body, viewer, jd).Emerged < 1;

    /// <param name="material">Of the shader "star-point".</param>
    /// <param name="body">What is drawn.</param>
    /// <param name="viewer">The sky's own.</param>
    /// <param name="jd">When.</param>
    /// <param name="color">Of the body.</param>
    /// <param name="alpha">Of a fade.</param>
    /// <param name="globe">How far its globe has taken the place of the disc.</param>
    public static void Draw(Material material, SolarObject body, IViewer viewer, double jd, Color color, float alpha, float globe = 0)
    {
        if (IsBeforeSun(body, jd))
        {
            DrawNight(material, body, viewer, jd, alpha);
            return;
        }
        var look = LookOf(body, viewer, jd);
        var left = SkyBehind.Atmosphere?.StarsLeft ?? 1;
        var strongest = Math.Max(Math.Max(color.R, color.G), Math.Max(color.B, 0.01f));
        material.Set(_scaleId, 2 * look.Radius / SkyScreen.Height);
        material.Set(_discId, Math.Max(look.Disc, 0.01f) / SkyScreen.Height);
        material.Set(_litId, globe > 0 && look.Emerged < 1 ? TowardLight(body, viewer, jd) * globe : default);
        material.Set(_coverId, (1 - globe) * Math.Max(look.Emerged, body.IsEqualTo(SkyCoreBase.SelectedObject) ? 1 - left : 0));
        material.Set(_lightId, look.Light);
        material.Set(_leftId, 1 - look.Emerged);
        material.Set(_globeId, globe);
        material.Set(_comaId, body.Type == SkyObjectType.Comet ? 1 - look.Emerged : 0);
        material.Set(_colorId, new Color(color.R / strongest, color.G / strongest, color.B / strongest, color.A * alpha));
    }

    /// <summary>Draws a plain disc and round it the glare of a star, either of which may be missing.</summary>
    /// <param name="material">Of the shader "star-point".</param>
    /// <param name="magnitude">Of the star.</param>
    /// <param name="share">Of its size and light.</param>
    /// <param name="disc">Pixels across.</param>
    public static void Draw(Material material, float magnitude, float share, float disc)
    {
        var (radius, light) = share > 0 && Stars is { } stars ? stars.Shine(magnitude) : (1, 0);
        material.Set(_scaleId, 2 * radius * share / SkyScreen.Height);
        material.Set(_lightId, light * share);
        material.Set(_discId, disc / SkyScreen.Height);
        material.Set(_coverId, 1);
    }

    /// <summary>From the middle of its globe to that of the lit part, which is at the rim of a crescent. As the shader takes it.</summary>
    private static Vector4 TowardLight(SolarObject body, IViewer viewer, double jd)
    {
        if (body.IsMoon || body.Parent(jd) is not { } sun || SkyCoreBase.Navigator is not { } navigator)
            return default;
        var place = body.GetPosition(jd, navigator);
        var (sight, light) = (place - viewer.Position, sun.GetPosition(jd, navigator) - place);
        var across = (light - (sight * (Vector3D.Dot(light, sight) / Vector3D.Dot(sight, sight)))).Normalized;
        var lit = sight + (across * (viewer.SurfaceRadius(body, jd) * (1 - body.Illumination(sun, jd, navigator))));
        var way = viewer.WorldToScreenCenteredPoint(lit) - viewer.WorldToScreenCenteredPoint(sight);
        return new Vector4((float)way.X, (float)way.Y, 0, 0) * (2f / SkyScreen.Height);
    }

    private static bool IsBeforeSun(SolarObject body, double jd) => SkyCoreBase.Navigator is { } navigator && body.IsBeforeSun(jd, navigator);

    /// <summary>Before the Sun a body is a dark spot of its true size, as its globe is.</summary>
    /// <remarks>What is smaller than a pixel hides as much less of the light.</remarks>
    private static void DrawNight(Material material, SolarObject body, IViewer viewer, double jd, float alpha)
    {
        var (size, sky) = (TrueSize(body, viewer, jd), SkyBehind.Of(body, jd, viewer));
        Draw(material, 0, 0, size);
        material.Set(_comaId, 0);
        material.Set(_colorId, sky with { A = alpha * Math.Min(size * size, 1) });
    }

    /// <summary>The glare's half size and light, the disc's size in pixels, and how far this has come out of the glare.</summary>
    private static (float Radius, float Light, float Disc, float Emerged) LookOf(SolarObject body, IViewer viewer, double jd)
    {
        var (radius, light) = Shine(body, viewer);
        var mustBeFound = MustBeFound(body);
        if (mustBeFound > 0)
            (radius, light) = (Math.Max(radius, StarSize.MinRadius), Math.Max(light, LeastLight * mustBeFound));
        if (body.Type == SkyObjectType.Comet)
            radius *= Coma;
        if (body.IsMoon && radius > StarSize.MinRadius && body.Parent(jd) is { } planet)
            radius = Math.Clamp(radius * OfPlanet * Diameter(planet, viewer, jd) / StarSize.Diameter(radius), StarSize.MinRadius, radius);

        var size = TrueSize(body, viewer, jd);
        var whole = Math.Max(StarSize.Diameter(radius), body.MinAllowablePixelSize());
        var way = Math.Clamp(((size / whole) - Emerges) / (1 - Emerges), 0, 1);
        return (radius, light, Math.Max(size, mustBeFound > 0 ? LeastDiscPoints * Utils.NotRoundedPixelScale(1) : 0), way * way);
    }

    /// <summary>How far it can be found, however faint it is: a planet comes out with the stars of its magnitude, and a faint one with the last.</summary>
    private static float MustBeFound(SolarObject body) => body.IsEqualTo(SkyCoreBase.SelectedObject) ? 1
        : body.Type != SkyObjectType.Planet || body.IsMoon ? 0
        : SkyCoreBase.Viewer is ISkyCamera camera ? SkyBehind.Atmosphere?.ComesOut(camera.Magnitude(body)) ?? 1 : 1;

    private static (float Radius, float Light) Shine(SolarObject body, IViewer viewer) =>
        viewer is ISkyCamera camera && Stars is { } stars ? stars.Shine(camera.Magnitude(body)) : (StarSize.MinRadius, 1);

    /// <summary>Pixels across, without anything that helps to see it.</summary>
    private static float TrueSize(SolarObject body, IViewer viewer, double jd) => SkyCoreBase.Navigator is not { } navigator ? 0 :
        SkyUtils.PixelSizeByRadius(viewer.Height, viewer.Tan, viewer.SurfaceRadius(body, jd),
            Vector3D.Distance(body.GetPosition(jd, navigator), viewer.Position));
}
