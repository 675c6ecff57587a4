using System.Numerics;

namespace Ostrel.Sky;

// The shadow of the Earth. Its picture has the full shadow up to 0.6 and the half shadow from there to its edge.
public partial class MoonSurface
{
    private const float UmbraShare = 0.6f;

    private static readonly PropertyId PointId = "_EarthShadowPoint", UmbraId = "_Umbra",
        PenumbraId = "_Penumbra", UmbraKId = "_UmbraK", PenumbraKId = "_PenumbraK";

    /// <param name="radius">Of the true Moon, in Earth radii.</param>
    /// <returns>Whether any of it lies on the Moon.</returns>
    private bool WriteEarthShadow(Material material, EarthShadow shadow, float radius)
    {
        var point = Viewer.AstroToScene(shadow.Point, timeData.Jd, true, false);
        material.Set(PointId, new Vector4(point, 0));
        material.Set(UmbraId, shadow.Umbra);
        material.Set(PenumbraId, shadow.Penumbra);
        material.Set(UmbraKId, UmbraShare / shadow.Umbra);
        material.Set(PenumbraKId, (1 - UmbraShare) / (shadow.Penumbra - shadow.Umbra));
        var axis = Viewer.AstroToScene(ToSun, timeData.Jd, true, true);
        return Vector3.Cross(SceneObject.Position - point, axis).Length() < shadow.Penumbra + radius;
    }
}
