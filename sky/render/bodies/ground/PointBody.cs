using System.Numerics;

namespace Ostrel.Sky;

/// <summary>The mark of an object that is too small on the screen for its globe.</summary>
public class PointBody : BaseBody
{
    private double _cachedScale;

    /// <summary>How far the globe has taken the place of its disc, 0 to 1. It may still have its light round it.</summary>
    public float Globe { get; set; }

    public bool ReachesBeyondGlobe
    {
        get
        {
            foreach (var surface in Surfaces.Values)
                if (surface.ReachesBeyondGlobe)
                    return true;
            return false;
        }
    }

    public override void UpdateScale()
    {
        // The head of a comet has a size of its own.
        if (SolarObject.Type == SkyObjectType.Comet)
            return;
        var radius = Viewer.SurfaceRadius(SolarObject, TimeData.Jd);
        if (radius == _cachedScale)
            return;
        _cachedScale = radius;
        SceneObject.LocalScale = new Vector3((float)radius);
    }
}
