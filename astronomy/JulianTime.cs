namespace Ostrel.Astronomy;

/// <summary>Time as the theories count it: from the epoch J2000, in days or centuries.</summary>
internal static class JulianTime
{
    public const double J2000 = AstroConstants.J2000;
    public const double DaysPerCentury = 36525.0;

    public static double CenturiesSinceJ2000(double jd) => (jd - J2000) / DaysPerCentury;
}
