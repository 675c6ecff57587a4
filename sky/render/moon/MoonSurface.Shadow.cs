using System.Numerics;

namespace Ostrel.Sky;

// The shadow of the Earth. Its picture has the full shadow up to 0.6 and the half shadow from there to its edge.
public partial class MoonSurface
{
    private const float UmbraShare = 0.6f;

    private static readonly PropertyId _pointId = "_EarthShadowPoint", _umbraId = "_Umbra",
        _penumbraId = "_Penumbra", _umbraKId = "_UmbraK", _penumbraKId = "_PenumbraK";

    /// <param name="radius">Of the true Moon, in Earth radii.</param>
    /// <returns>Whether any of it lies on the Moon.</returns>
    private bool WriteEarthShadow(Material material, EarthShadow shadow, float radius)
    {
        var point = Viewer.AstroToScene(shadow.Point, TimeData.Jd, true, false);
        material.Set(_pointId, new Vector4(point, 0));
        material.Set(_umbraId, shadow.Umbra);
        material.Set(_penumbraId, shadow.Penumbra);
        material.Set(_umbraKId, UmbraShare / shadow.Umbra);
        material.Set(_penumbraKId, (1 - UmbraShare) / (shadow.Penumbra - shadow.Umbra));
        var axis = Viewer.AstroToScene(ToSun, TimeData.Jd, true, true);
        return Vector3.Cross(SceneObject.Position - point, axis).Length() < shadow.Penumbra + radius;
    }
}
