using static Ostrel.AstroConstants;

namespace Ostrel.Astronomy.Satellites;

/// <summary>The Earth's rotation in the form that belongs to element sets.</summary>
internal static class SiderealTime
{
    /// <summary>Mean sidereal time of Greenwich in radians from 0 to 2π (IAU 1982), with UTC in place of UT1.</summary>
    public static double Greenwich(double jdUtc)
    {
        var t = (jdUtc - 2451545) / 36525;
        var seconds = 67310.54841 + t * (876600 * 3600.0 + 8640184.812866 + t * (0.093104 - t * 6.2e-6));
        var turns = seconds / SecondsPerDay;
        return (turns - Math.Floor(turns)) * 2 * Math.PI;
    }
}
