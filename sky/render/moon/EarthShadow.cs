namespace Ostrel.Sky;

/// <summary>The cones of full and of half shadow behind the Earth, cut at the distance of the Moon. Lengths are in Earth radii.</summary>
/// <param name="Point">Of the axis, from the centre of the observer's home body.</param>
public readonly record struct EarthShadow(Vector3D Point, float Umbra, float Penumbra)
{
    /// <summary>The air belongs to what casts the shadow.</summary>
    private const double Radius = 6459 * AstroConstants.KAU;

    // Radians of the phase angle: no other Moon meets the shadow.
    private const double NearFull = 0.05;

    /// <summary>How much of the Moon's disc the full shadow leaves, 0 to 1.</summary>
    public static float LightLeft(double jd, INavigator navigator, IObjects objects) =>
        objects is { Sun: { } sun, Earth: { } earth, Moon: { } moon } && moon.UnsignedPhaseAngle(sun, jd, navigator) < NearFull
        && At(jd, navigator, sun, earth, moon) is var shadow
            ? SunSurface.FreeShare(moon.Radius, shadow.Umbra, Vector3D.Distance(shadow.Point, moon.GetPosition(jd, navigator))) : 1;

    public static EarthShadow At(double jd, INavigator navigator, SolarObject sun, SolarObject earth, SolarObject moon)
    {
        // What we see of the shadow left the Earth as sunlight, and came back from the Moon.
        var then = earth.HeliocentricEclipticPosition(earth.CalculationTime(jd) - (2 * moon.LightSpeedTimeCorrection(jd, navigator)));
        var toSun = then.Length;
        var behind = (moon.GetPosition(jd, navigator) - (earth.GetPosition(jd, Vector3D.Zero) - navigator.Center(jd))).Length;
        return new EarthShadow(then - navigator.Center(jd) + (then.Normalized * behind),
            (float)(Radius - (behind * (sun.Radius - Radius) / toSun)), (float)(Radius + (behind * (sun.Radius + Radius) / toSun)));
    }
}
