using Ostrel.NoctovaPro;

namespace Ostrel.Sky;

/// <summary>Draws the point of a body with the light of a star of its magnitude: as large, and fading alike with the zoom, the towns and the day.</summary>
public static class StarlikePoint
{
    // A planet can always be found: as a small star by night, as a small disc by day.
    private const float LeastLight = 0.6f, LeastDiscPoints = 3;

    // The glare begins to shrink into the disc when the body has this share of the size at which its globe opens.
    private const float Shrinks = 0.3f;

    private static readonly PropertyId ScaleId = "_Scale", DiscId = "_Disc", CoverId = "_Cover", LightId = "_Light", ColorId = "_Color";

    private static NxProStarsScript? _stars;

    static StarlikePoint() => Engine.OnReset(() => _stars = null);

    private static NxProStarsScript? Stars => _stars.IsAlive() ? _stars : _stars = SceneObject.FindAny<NxProStarsScript>();

    /// <summary>Whether anything is drawn of it. What fades away takes its name along.</summary>
    public static bool IsSeen(SolarObject body, IViewer viewer) => MustBeFound(body) || Shine(body, viewer).Light > 0;

    /// <param name="material">Of the shader "star-point".</param>
    /// <param name="body">What is drawn.</param>
    /// <param name="viewer">The sky's own.</param>
    /// <param name="jd">When.</param>
    /// <param name="color">Of the body.</param>
    /// <param name="alpha">Of a fade.</param>
    /// <param name="spread">Above 1 for a soft head, broader and less dense.</param>
    /// <param name="largest">Half size in pixels above which the glare doesn't grow.</param>
    public static void Draw(Material material, SolarObject body, IViewer viewer, double jd, Color color, float alpha,
        float spread = 1, float largest = float.PositiveInfinity)
    {
        var (radius, light) = Shine(body, viewer);
        radius = Math.Min(radius, Math.Max(largest, StarSize.MinRadius));
        var mustBeFound = MustBeFound(body);
        if (mustBeFound)
            (radius, light) = (Math.Max(radius, StarSize.MinRadius), Math.Max(light, LeastLight));

        var size = TrueSize(body, viewer, jd);
        var way = Math.Clamp(((size / body.MinAllowablePixelSize()) - Shrinks) / (1 - Shrinks), 0, 1);
        var nearness = way * way * (3 - (2 * way));
        var left = SkyBehind.Atmosphere?.StarsLeft ?? 1;
        var disc = Math.Max(size, mustBeFound ? LeastDiscPoints * Utils.NotRoundedPixelScale(1) : 0);
        var glare = float.Lerp(2 * radius * spread, size, nearness);
        var strongest = Math.Max(Math.Max(color.R, color.G), Math.Max(color.B, 0.01f));
        material.Set(ScaleId, glare / SkyScreen.Height);
        material.Set(DiscId, Math.Max(disc, 0.01f) / SkyScreen.Height);
        material.Set(CoverId, Math.Max(nearness, mustBeFound ? 1 - left : 0));
        material.Set(LightId, float.Lerp(light / spread, 1, nearness));
        material.Set(ColorId, new Color(color.R / strongest, color.G / strongest, color.B / strongest, color.A * alpha));
    }

    private static bool MustBeFound(SolarObject body) =>
        body == SkyCoreBase.SelectedObject || (body.type == SkyObjectType.Planet && !body.IsMoon);

    private static (float Radius, float Light) Shine(SolarObject body, IViewer viewer) =>
        viewer is ISkyCamera camera && Stars is { } stars ? stars.Shine(camera.Magnitude(body)) : (StarSize.MinRadius, 1);

    /// <summary>Pixels across, without anything that helps to see it.</summary>
    private static float TrueSize(SolarObject body, IViewer viewer, double jd) => SkyCoreBase.Navigator is not { } navigator ? 0 :
        SkyUtils.PixelSizeByRadius(viewer.Height, viewer.Tan, viewer.SurfaceRadius(body, jd),
            Vector3D.Distance(body.GetPosition(jd, navigator), viewer.Position));
}
