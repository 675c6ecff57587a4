namespace Ostrel.Astronomy.Planets.Theories;

/// <summary>The Moon about the Earth after the whole theory ELP 2000-82B, in the ecliptic and equinox of J2000.</summary>
/// <remarks>
/// One evaluation adds up some 37,000 terms, so all orbits share what is asked for again. Between evaluations an hour apart the
/// orbit runs straight, within a quarter of an arcsecond, so a clock that moves costs no more than one evaluation for each hour it passes.
/// </remarks>
public sealed partial class LunarElp82Orbit : LunarOrbit
{
    // The plane of the ecliptic of date on that of J2000: coefficients of t, t^2 and so on.
    private const double P1 = 1.0180391e-5, P2 = 4.7020439e-7, P3 = -5.417367e-10, P4 = -2.507948e-12, P5 = 4.63486e-15;
    private const double Q1 = -1.13469002e-4, Q2 = 1.2372674e-7, Q3 = 1.265417e-9, Q4 = -1.371808e-12, Q5 = -3.20334e-15;

    /// <summary>Reads the theory's tables, which takes a moment, before the Moon is first asked for. Any thread.</summary>
    public static void Prepare() => _ = LunarTermProgram.Shared;

    // The window: longitude, latitude (radians) and distance (au) at three times in centuries.
    private double _t0 = Empty, _t1 = Empty, _t2 = Empty;
    private readonly double[] _r0 = new double[3], _r1 = new double[3], _r2 = new double[3], _r = new double[3];

    public override Vector3D ComputePosition(double jd)
    {
        double t = JulianTime.CenturiesSinceJ2000(jd);
        CalcInterpolatedElements(
            t, _r, 3, _evaluateOnce, ref _t0, _r0, ref _t1, _r1, ref _t2, _r2);

        (double sinLongitude, double cosLongitude) = Math.SinCos(_r[0]);
        (double sinLatitude, double cosLatitude) = Math.SinCos(_r[1]);
        double distance = _r[2] * AstroConstants.KmPerAu;
        double x = distance * cosLatitude * cosLongitude;
        double y = distance * cosLatitude * sinLongitude;
        double z = distance * sinLatitude;

        double p = t * (P1 + t * (P2 + t * (P3 + t * (P4 + t * P5))));
        double q = t * (Q1 + t * (Q2 + t * (Q3 + t * (Q4 + t * Q5))));
        double s = 2 * Math.Sqrt(Math.Max(0, 1 - p * p - q * q));
        double eclipticX = (1 - 2 * p * p) * x + 2 * p * q * y + p * s * z;
        double eclipticY = 2 * p * q * x + (1 - 2 * q * q) * y - q * s * z;
        double eclipticZ = -p * s * x + q * s * y + (1 - 2 * p * p - 2 * q * q) * z;
        return new Vector3D(eclipticX, eclipticZ, -eclipticY);
    }
}
