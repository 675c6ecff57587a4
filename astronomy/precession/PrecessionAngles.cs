namespace Ostrel.Astronomy.Planets.Theories;

/// <summary>Precession and obliquity in arcseconds.</summary>
/// <param name="PA">General precession in longitude.</param>
/// <param name="EpsA">Obliquity of the ecliptic of date.</param>
public readonly record struct PrecessionAngles(double PA, double EpsA)
{
    // Cosine amplitudes of precession and obliquity, their sine amplitudes (arcseconds), period in centuries.
    private static readonly double[][] _precessionTerms =
    [
        [-6180.0624, 807.904635, -2434.845716, -2056.455197, 409.9],
        [-2721.869299, -177.959383, 538.034071, -912.727303, 396.15],
        [1460.746498, 371.942696, -1245.689351, 447.71, 536.91],
        [-1838.488899, -176.029134, 529.220775, -611.297411, 402.9],
        [949.518077, -89.15403, 277.195375, 315.900626, 417.15],
        [32.70146, -336.048179, 945.97971, 12.390157, 288.92],
        [598.054819, -17.41573, -955.163661, -15.922155, 4042.97],
        [-293.145284, -28.084479, 93.894079, -102.870153, 304.9],
        [66.354942, 21.456146, 0.671968, 24.123484, 281.46],
        [18.894136, 30.917011, -184.663935, 2.512708, 204.38],
    ];

    /// <summary>The angles <paramref name="centuries"/> Julian centuries after J2000.</summary>
    public static PrecessionAngles PrecObliquity_P03LP(double centuries)
    {
        double pA = 7907.29595 + centuries * (5044.374034 + centuries * (-0.00713473 + centuries * 6e-9));
        double epsA = 83973.876448 + centuries * (-0.0425899 - centuries * 1.13e-6);
        foreach (double[] term in _precessionTerms)
        {
            (double sin, double cos) = Math.SinCos(2 * Math.PI * centuries / term[4]);
            pA += term[0] * cos + term[2] * sin;
            epsA += term[1] * cos + term[3] * sin;
        }

        return new PrecessionAngles(pA, epsA);
    }
}
