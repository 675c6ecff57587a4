using System.Numerics;

namespace Ostrel.Sky;

/// <summary>The cones of full and of half shadow behind the Earth, cut at the distance of the Moon. Lengths are in Earth radii.</summary>
/// <param name="Point">Of the axis, from the centre of the observer's home body.</param>
public readonly record struct EarthShadow(Vector3D Point, float Umbra, float Penumbra)
{
    public static EarthShadow At(double jd, INavigator navigator, SolarObject sun, SolarObject earth, SolarObject moon)
    {
        var (fromSun, fromEarth, fromMoon) = (sun.GetPosition(jd, navigator), earth.GetPosition(jd, navigator), moon.GetPosition(jd, navigator));
        var toSun = Vector3D.Distance(fromSun, fromEarth);
        var behind = Vector3D.Distance(fromMoon, fromEarth);
        var alpha = Math.Asin((sun.Radius - earth.Radius) / toSun);
        var umbra = Math.Tan(alpha) * Math.Abs((earth.Radius / alpha) - (behind - moon.Radius));
        var penumbra = (behind * (sun.Radius + earth.Radius) / toSun) + earth.Radius;
        return new EarthShadow(fromEarth + (earth.GetPosition(jd, Vector3D.zero).normalized * behind), (float)umbra, (float)penumbra);
    }
}
