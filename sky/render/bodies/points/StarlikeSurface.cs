using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>The point of a body in the sky, among the stars.</summary>
public sealed class StarlikeSurface : NxProSpriteSurface
{
    // However far one zooms in, a moon stays small beside its planet.
    private const float MoonShare = 0.2f;

    public override void UpdateMaterial()
    {
        if (timeData == null || meshRenderer?.Material is not { } material)
            return;
        var jd = timeData.Jd;
        var largest = solarObject.IsMoon && solarObject.Parent(jd) is { } planet ? MoonShare * Viewer.PixelSize(planet, jd) : float.PositiveInfinity;
        var alpha = opacity * ShareBesidePlanet(jd) * InfoState.AnimationAlpha(solarObject, jd);
        StarlikePoint.Draw(material, solarObject, Viewer, jd, mainColor, alpha, largest: largest);
    }
}
