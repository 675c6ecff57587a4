using static Ostrel.AstroConstants;

namespace Ostrel;

/// <remarks>
/// Before 1972 no clock knew leap seconds: a date then tells the turning of the Earth (UT1), which runs ever further from the even time of
/// the theories. The difference follows the polynomials of Espenak and Meeus (2006).
/// </remarks>
public readonly partial struct AstroDate
{
    /// <summary>1 January 1972, 0:00, when leap seconds began.</summary>
    private const double LeapSecondsBegin = 2441317.5;

    /// <summary>Years below which a row holds, the year from which it counts, how many years its unit has, and its coefficients from the constant on.</summary>
    private static readonly (double Below, double From, double Unit, double[] Coefficients)[] _earthClockRows =
    [
        (-500, 1820, 100, [-20, 0, 32]),
        (500, 0, 100, [10583.6, -1014.41, 33.78311, -5.952053, -0.1798452, 0.022174192, 0.0090316521]),
        (1600, 1000, 100, [1574.2, -556.01, 71.23472, 0.319781, -0.8503463, -0.005050998, 0.0083572073]),
        (1700, 1600, 1, [120, -0.9808, -0.01532, 1 / 7129.0]),
        (1800, 1700, 1, [8.83, 0.1603, -0.0059285, 0.00013336, -1 / 1174000.0]),
        (1860, 1800, 1, [13.72, -0.332447, 0.0068612, 0.0041116, -0.00037436, 0.0000121272, -0.0000001699, 0.000000000875]),
        (1900, 1860, 1, [7.62, 0.5737, -0.251754, 0.01680668, -0.0004473624, 1 / 233174.0]),
        (1920, 1900, 1, [-2.79, 1.494119, -0.0598939, 0.0061966, -0.000197]),
        (1941, 1920, 1, [21.2, 0.84493, -0.0761, 0.0020936]),
        (1961, 1950, 1, [29.07, 0.407, -1 / 233.0, 1 / 2547.0]),
        (double.PositiveInfinity, 1975, 1, [45.45, 1.067, -1 / 260.0, -1 / 718.0]),
    ];

    /// <summary>TT - UT1 in seconds, for a date before 1972.</summary>
    private static double EarthClockError(double jd)
    {
        var year = 2000 + ((jd - 2451544.5) / 365.2425);
        var row = 0;
        while (year >= _earthClockRows[row].Below)
            row++;
        var (_, from, unit, coefficients) = _earthClockRows[row];
        var x = (year - from) / unit;
        var seconds = 0.0;
        for (var i = coefficients.Length - 1; i >= 0; i--)
            seconds = (seconds * x) + coefficients[i];
        // The polynomials take the Moon's tidal acceleration as -26, our lunar theory as -23.9 arc seconds a century squared.
        return seconds - (0.00019159 * (year - 1955) * (year - 1955));
    }

    private static double EarthClockToTT(double jd) => jd + (EarthClockError(jd) / SecondsPerDay);

    private static double TTtoEarthClock(double tt)
    {
        // The difference changes by less than a second in a week.
        var jd = tt;
        for (var i = 0; i < 3; i++)
            jd = tt - (EarthClockError(jd) / SecondsPerDay);
        return jd;
    }
}
