using Ostrel.Astronomy.Planets.Theories;

namespace Ostrel.Astronomy;

/// <summary>The slow turning of the Earth's equator, for whoever asks where something rises and sets.</summary>
public static class Precession
{
    /// <summary>Obliquity, chi, omega and psi in radians, at a Julian date in TDB; see <see cref="VondrakPrecessionAngles"/>.</summary>
    public static Vector4D PrecessionAnglesVondrak(double jde)
    {
        VondrakPrecessionAngles angles = VondrakPrecessionAngles.Calculate(jde);
        return new Vector4D(angles.Epsilon, angles.Chi, angles.Omega, angles.Psi);
    }
}
