using System.Numerics;

namespace Ostrel.Sky;

// The shadows of its moons on a planet.
public partial class SolidSurface
{
    // More have never fallen on one planet at once.
    private const int MostShadows = 4;

    private static readonly PropertyId _acrossLightId = "_AcrossLight", _moonShadowsId = "_MoonShadows";

    private SolarObject[]? _moons;

    private SolarObject[] Moons => _moons ??= SolarObject.IsMoon ? [] :
        [.. ServiceInitializer.Instance<IObjects>()?.SolarObjects().Where(one => one.IsMoon && one.AllParents.Contains(SolarObject)) ?? []];

    private void WriteMoonShadows(Material material)
    {
        if (Moons.Length == 0 || SkyCoreBase.Navigator is not { } navigator)
            return;
        var (spots, count, light) = (default(Matrix4), 0, ToSurface(ToSun));
        var right = Vector3.Normalize(Vector3.Cross(light, MathF.Abs(light.Y) < 0.9f ? Vector3.UnitY : Vector3.UnitX));
        var up = Vector3.Cross(right, light);
        foreach (var moon in Moons)
        {
            if (count == MostShadows || CastShadow.Of(moon, SolarObject, TimeData.Jd, navigator) is not { } shadow)
                continue;
            var axis = ToSurface(shadow.Axis.Normalized) * (float)shadow.Axis.Length;
            (spots[0, count], spots[1, count]) = (Vector3.Dot(axis, right), Vector3.Dot(axis, up));
            (spots[2, count], spots[3, count]) = ((float)shadow.Full, (float)shadow.Half);
            count++;
        }
        material.Set(_moonShadowsId, spots);
        if (count == 0)
            return;

        // From the globe as it is drawn, flattened.
        var (flat, across) = (SceneObject.LocalScale, default(Matrix4));
        for (var i = 0; i < 3; i++)
            (across[0, i], across[1, i], across[2, i]) = (right[i] * flat[i], up[i] * flat[i], light[i] * flat[i]);
        material.Set(_acrossLightId, across);
    }
}
