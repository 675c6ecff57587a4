using static Ostrel.AstroConstants;

namespace Ostrel.Sky.SkyCalculator;

/// <summary>The Moon beside the Earth's shadow. Radians.</summary>
/// <param name="Apart">From the middle of the shadow to that of the Moon.</param>
/// <param name="Penumbra">The radius of the half shadow.</param>
/// <param name="Umbra">That of the core shadow.</param>
/// <param name="Moon">The Moon's own.</param>
public readonly record struct EarthShadow(double Apart, double Penumbra, double Umbra, double Moon)
{
    /// <summary>The air widens the shadow (Danjon).</summary>
    private const double Air = 1.01;

    /// <summary>Above 0 while the half shadow touches the Moon.</summary>
    public double Touched => Penumbra + Moon - Apart;

    /// <summary>Above 0 while half of the Moon is in the half shadow: whose rim is so light that nobody notices it before.</summary>
    public double Noticed => Penumbra - Apart;

    /// <summary>Above 0 while the core shadow touches it: there is a bite in the Moon.</summary>
    public double Bitten => Umbra + Moon - Apart;

    /// <summary>The share of the Moon's width that is in the core shadow, from 0 to 1.</summary>
    public double Covered => Math.Clamp(Bitten / (2 * Moon), 0, 1);

    /// <summary>Above 0 while all of the Moon is in the core shadow.</summary>
    public double Whole => Umbra - Moon - Apart;

    /// <summary>Both in kilometres from the centre of the Earth, as they are seen there.</summary>
    public static EarthShadow Of(Vector3D sun, Vector3D moon)
    {
        var apart = Math.Atan2(Vector3D.Cross(moon, sun).Length, -Vector3D.Dot(moon, sun));
        var earthFromMoon = (Air * Math.Asin(EarthEquatorRadiusKM / moon.Length)) + Math.Asin(EarthEquatorRadiusKM / sun.Length);
        var sunRadius = Math.Asin(SunRadiusKM / sun.Length);
        return new(apart, earthFromMoon + sunRadius, earthFromMoon - sunRadius, Math.Asin(MoonRimRadiusKM / moon.Length));
    }
}
