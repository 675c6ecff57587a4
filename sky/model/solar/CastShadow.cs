namespace Ostrel.Sky;

/// <summary>The shadow that a moon throws on its planet: a dark spot with a soft rim. Lengths in radii of the planet.</summary>
/// <param name="Axis">Where its middle passes that of the planet, across the light.</param>
/// <param name="Full">Radius of the full shadow; below 0 the moon is smaller than the Sun behind it, and the shadow nowhere full.</param>
/// <param name="Half">Radius of the half shadow.</param>
public readonly record struct CastShadow(Vector3D Axis, double Full, double Half)
{
    /// <summary>None while it passes the planet by.</summary>
    public static CastShadow? Of(SolarObject moon, SolarObject planet, double jd, INavigator navigator)
    {
        if (planet.Parent(jd) is not { } sun)
            return null;
        var here = planet.GetPosition(jd, navigator);
        var (toSun, toMoon) = (-(here + navigator.Center(jd)), moon.GetPosition(jd, navigator) - here);
        var (distance, light) = (toSun.Length, toSun.Normalized);
        var above = Vector3D.Dot(toMoon, light);
        if (above <= 0)
            return null;

        // The light spreads, and with it the way past the planet.
        var axis = (toMoon - (light * above)) * (distance / (distance - above));
        var blur = sun.Radius * above / distance;
        return axis.Length > planet.Radius + moon.Radius + blur ? null
            : new(axis / planet.Radius, (moon.Radius - blur) / planet.Radius, (moon.Radius + blur) / planet.Radius);
    }
}
