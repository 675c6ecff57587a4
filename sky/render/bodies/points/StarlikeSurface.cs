/*
 * Leaves size, glare and disc to StarlikePoint and works out only the alpha and the globe's share.
 */
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>The point of a body in the sky, among the stars.</summary>
public sealed class StarlikeSurface : NxProSpriteSurface
{
    public override bool ReachesBeyondGlobe => StarlikePoint.HasGlare(SolarObject, Viewer, TimeData.Jd);

    public override void UpdateMaterial()
    {
        if (TimeData == null || MeshRenderer?.Material is not { } material)
            return;
        var jd = TimeData.Jd;
        // One factor at 0 is enough: an unselected moon within 5 points of its planet gets 0.
        var alpha = Opacity * ShareBesidePlanet(jd) * InfoState.AnimationAlpha(SolarObject, jd);
        StarlikePoint.Draw(material, SolarObject, Viewer, jd, MainColor, alpha, (BaseBody as PointBody)?.Globe ?? 0);
    }
}
