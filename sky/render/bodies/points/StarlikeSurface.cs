using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>The point of a body in the sky, among the stars.</summary>
public sealed class StarlikeSurface : NxProSpriteSurface
{
    public override bool ReachesBeyondGlobe => StarlikePoint.HasGlare(solarObject, Viewer, timeData.Jd);

    public override void UpdateMaterial()
    {
        if (timeData == null || meshRenderer?.Material is not { } material)
            return;
        var jd = timeData.Jd;
        var alpha = opacity * ShareBesidePlanet(jd) * InfoState.AnimationAlpha(solarObject, jd);
        StarlikePoint.Draw(material, solarObject, Viewer, jd, mainColor, alpha, (baseBody as PointBody)?.Globe ?? 0);
    }
}
