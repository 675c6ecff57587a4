using System.Numerics;

namespace Ostrel.Sky;

/// <summary>The mark of an object that is too small on the screen for its globe.</summary>
public class PointBody : BaseBody
{
    private double _cachedScale;

    public override void UpdateScale()
    {
        // The head of a comet has a size of its own.
        if (solarObject.type == SkyObjectType.Comet)
            return;
        var radius = Viewer.SurfaceRadius(solarObject, timeData.Jd);
        if (radius == _cachedScale)
            return;
        _cachedScale = radius;
        SceneObject.LocalScale = new Vector3((float)radius);
    }
}
