namespace Ostrel.Astronomy.Planets.Theories;

/// <summary>The pole of the ecliptic of date on the ecliptic of J2000, in arcseconds.</summary>
/// <param name="PA">sin(pi) sin(Pi), pi being the inclination and Pi the node of the ecliptic of date.</param>
/// <param name="QA">sin(pi) cos(Pi).</param>
public readonly record struct EclipticPole(double PA, double QA)
{
    // Cosine amplitudes of PA and QA, their sine amplitudes (arcseconds), period in centuries.
    private static readonly double[][] _eclipticPrecessionTerms =
    [
        [486.230527, 2559.065245, -2578.462809, 485.116645, 2308.98],
        [-963.825784, 247.582718, -237.405076, -971.375498, 1831.25],
        [-1868.737098, -957.399054, 1007.59309, -1930.464338, 687.52],
        [-1589.172175, 493.021354, -423.035168, -1634.905683, 729.97],
        [429.442489, -328.301413, 337.266785, 429.594383, 492.21],
        [-2244.742029, -339.969833, 221.240093, -2131.745072, 708.13],
    ];

    /// <summary>The pole <paramref name="centuries"/> Julian centuries after J2000.</summary>
    public static EclipticPole EclipticPrecession_P03LP(double centuries)
    {
        double pA = 5750.804069 + centuries * (0.1948311 + centuries * (-0.00016739 - centuries * 4.8e-8));
        double qA = -1673.999018 + centuries * (0.3474459 + centuries * (0.00011243 - centuries * 6.4e-8));
        foreach (double[] term in _eclipticPrecessionTerms)
        {
            (double sin, double cos) = Math.SinCos(2 * Math.PI * centuries / term[4]);
            pA += term[0] * cos + term[2] * sin;
            qA += term[1] * cos + term[3] * sin;
        }

        return new EclipticPole(pA, qA);
    }
}
