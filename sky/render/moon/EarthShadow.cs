using System.Numerics;

namespace Ostrel.Sky;

/// <summary>The cones of full and of half shadow behind the Earth, cut at the distance of the Moon. Lengths are in Earth radii.</summary>
/// <param name="Point">Of the axis, from the centre of the observer's home body.</param>
public readonly record struct EarthShadow(Vector3D Point, float Umbra, float Penumbra)
{
    private const double SecondsToMoon = 1.28;
    private const double SecondsPerDay = 86400;

    public static EarthShadow At(double jd, INavigator navigator, SolarObject sun, SolarObject earth, SolarObject moon)
    {
        var (fromSun, fromEarth, fromMoon) = (sun.GetPosition(jd, navigator), earth.GetPosition(jd, navigator), moon.GetPosition(jd, navigator));
        var toSun = Vector3D.Distance(fromSun, fromEarth);
        var behind = Vector3D.Distance(fromMoon, fromEarth);
        var alpha = Math.Asin((sun.Radius - earth.Radius) / toSun);
        var umbra = Math.Tan(alpha) * Math.Abs((earth.Radius / alpha) - (behind - moon.Radius));
        var penumbra = (behind * (sun.Radius + earth.Radius) / toSun) + earth.Radius;

        // Light that passes the Earth now reaches the Moon later: the shadow falls behind the Earth on its way round the Sun, by the time the Moon needs for 38 seconds.
        var place = earth.GetPosition(jd, Vector3D.zero);
        var lag = (place - earth.GetPosition(jd - 0.01, Vector3D.zero)) * (SecondsToMoon / (0.01 * SecondsPerDay));
        return new EarthShadow(fromEarth + (place.normalized * behind) - lag, (float)umbra, (float)penumbra);
    }
}
