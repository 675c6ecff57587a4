namespace Ostrel.Astronomy.Planets.Theories;

/// <summary>The Moon about the Earth after the whole theory ELP 2000-82B, in the ecliptic and equinox of J2000.</summary>
/// <remarks>
/// One evaluation adds up some 37,000 terms, so all orbits share what is asked for again. Between evaluations an hour apart the
/// orbit runs straight, within a quarter of an arcsecond, so a clock that moves costs no more than one evaluation for each hour it passes.
/// </remarks>
public sealed partial class LunarElp82Orbit : LunarOrbit
{
    // The plane of the ecliptic of date on that of J2000: coefficients of t, t^2 and so on.
    private const double p1 = 1.0180391e-5, p2 = 4.7020439e-7, p3 = -5.417367e-10, p4 = -2.507948e-12, p5 = 4.63486e-15;
    private const double q1 = -1.13469002e-4, q2 = 1.2372674e-7, q3 = 1.265417e-9, q4 = -1.371808e-12, q5 = -3.20334e-15;

    /// <summary>Reads the theory's tables, which takes a moment, before the Moon is first asked for. Any thread.</summary>
    public static void Prepare() => _ = LunarTermProgram.Shared;

    // The window: longitude, latitude (radians) and distance (au) at three times in centuries.
    private double t_0 = Empty, t_1 = Empty, t_2 = Empty;
    private readonly double[] r_0 = new double[3], r_1 = new double[3], r_2 = new double[3], r = new double[3];

    public override Vector3D computePosition(double jd)
    {
        double t = JulianTime.CenturiesSinceJ2000(jd);
        CalcInterpolatedElements(
            t, r, 3, EvaluateOnce, ref t_0, r_0, ref t_1, r_1, ref t_2, r_2);

        (double sinLongitude, double cosLongitude) = Math.SinCos(r[0]);
        (double sinLatitude, double cosLatitude) = Math.SinCos(r[1]);
        double distance = r[2] * AstroConstants.KmPerAu;
        double x = distance * cosLatitude * cosLongitude;
        double y = distance * cosLatitude * sinLongitude;
        double z = distance * sinLatitude;

        double P = t * (p1 + t * (p2 + t * (p3 + t * (p4 + t * p5))));
        double Q = t * (q1 + t * (q2 + t * (q3 + t * (q4 + t * q5))));
        double s = 2 * Math.Sqrt(Math.Max(0, 1 - P * P - Q * Q));
        double eclipticX = (1 - 2 * P * P) * x + 2 * P * Q * y + P * s * z;
        double eclipticY = 2 * P * Q * x + (1 - 2 * Q * Q) * y - Q * s * z;
        double eclipticZ = -P * s * x + Q * s * y + (1 - 2 * P * P - 2 * Q * Q) * z;
        return new Vector3D(eclipticX, eclipticZ, -eclipticY);
    }
}
