namespace Ostrel.Astronomy.Planets.Theories;

/// <summary>How the equator and the ecliptic of the Earth have moved since J2000, in radians; good for 200,000 years each way.</summary>
/// <remarks>
/// J. Vondrak, N. Capitaine and P. Wallace 2011, New precession expressions, valid for long time intervals, Astronomy and
/// Astrophysics 534, A22.
/// </remarks>
public struct VondrakPrecessionAngles
{
    private const double ArcSec2Rad = 4.84813681109536e-06;

    /// <summary>The obliquity of the ecliptic of date.</summary>
    public double Epsilon;

    /// <summary>Planetary precession along the equator.</summary>
    public double Chi;

    /// <summary>The inclination of the equator of date to the ecliptic of J2000.</summary>
    public double Omega;

    /// <summary>Precession of the equator in longitude along the ecliptic of J2000.</summary>
    public double Psi;

    // Frequency in turns a century, cosine amplitudes of psi, omega and chi, their sine amplitudes; arcseconds.
    private static readonly double[][] _precVals =
    [
        [1 / 402.90, -22206.325946, 1267.727824, -13765.924050, -3243.236469, -8571.476251, -2206.967126],
        [1 / 256.75, 12236.649447, 1702.324248, 13511.858383, -3969.723769, 5309.796459, -4186.752711],
        [1 / 292.00, -1589.008343, -2970.553839, -1455.229106, 7099.207893, -610.393953, 6737.949677],
        [1 / 537.22, 2482.103195, 693.790312, 1054.394467, -1903.696711, 923.201931, -856.922846],
        [1 / 241.45, 150.322920, -14.724451, 0, 146.435014, 3.759055, 0],
        [1 / 375.22, -13.632066, -516.649401, -112.300144, 1300.630106, -40.691114, 957.149088],
        [1 / 157.87, 389.437420, -356.794454, 202.769908, 1727.498039, 80.437484, 1709.440735],
        [1 / 274.20, 2031.433792, -129.552058, 1936.050095, 299.854055, 807.300668, 154.425505],
        [1 / 203.00, 363.748303, 256.129314, 0, -1217.125982, 83.712326, 0],
        [1 / 440.00, -896.747562, 190.266114, -655.484214, -471.367487, -368.654854, -243.520976],
        [1 / 170.72, -926.995700, 95.103991, -891.898637, -441.682145, -191.881064, -406.539008],
        [1 / 713.37, 37.070667, -332.907067, 0, -86.169171, -4.263770, 0],
        [1 / 313.00, -597.682468, 131.337633, 0, -308.320429, -270.353691, 0],
        [1 / 128.38, 66.282812, 82.731919, -333.322021, -422.815629, 11.602861, -446.656435],
        [1 / 202.00, 0, 0, 327.517465, 0, 0, -1049.071786],
        [1 / 315.00, 0, 0, -494.780332, 0, 0, -301.504189],
        [1 / 136.32, 0, 0, 585.492621, 0, 0, 41.348740],
        [1 / 490.00, 0, 0, 110.512834, 0, 0, 142.525186],
    ];

    // Frequency, cosine and sine amplitude of epsilon.
    private static readonly double[][] _pEpsVals =
    [
        [1 / 409.90, 753.872780, -1704.720302],
        [1 / 396.15, -247.805823, -862.308358],
        [1 / 537.22, 379.471484, 447.832178],
        [1 / 402.90, -53.880558, -889.571909],
        [1 / 417.15, -90.109153, 190.402846],
        [1 / 288.92, -353.600190, -56.564991],
        [1 / 4043.00, -63.115353, -296.222622],
        [1 / 306.00, -28.248187, -75.859952],
        [1 / 277.00, 17.703387, 67.473503],
        [1 / 203.00, 38.911307, 3.014055],
    ];

    /// <summary>The angles at a Julian date in TDB; nothing is clamped.</summary>
    public static VondrakPrecessionAngles Calculate(double tdb)
    {
        double centuries = JulianTime.CenturiesSinceJ2000(tdb);
        double epsilon = 84028.206305 + centuries * (0.3624445 + centuries * (-0.00004039 - centuries * 1.1e-7));
        double chi = -19.65727 + centuries * (0.0790159 + centuries * (0.00001472 - centuries * 6.1e-8));
        double omega = 84283.175915 + centuries * (-0.4436568 + centuries * (0.00000146 + centuries * 1.51e-7));
        double psi = 8473.343527 + centuries * (5042.7980307 + centuries * (-0.00740913 + centuries * 2.89e-7));

        foreach (double[] row in _precVals)
        {
            (double sin, double cos) = Math.SinCos(2 * Math.PI * centuries * row[0]);
            psi += row[1] * cos + row[4] * sin;
            omega += row[2] * cos + row[5] * sin;
            chi += row[3] * cos + row[6] * sin;
        }

        foreach (double[] row in _pEpsVals)
        {
            (double sin, double cos) = Math.SinCos(2 * Math.PI * centuries * row[0]);
            epsilon += row[1] * cos + row[2] * sin;
        }

        return new VondrakPrecessionAngles
        {
            Epsilon = epsilon * ArcSec2Rad,
            Chi = chi * ArcSec2Rad,
            Omega = omega * ArcSec2Rad,
            Psi = psi * ArcSec2Rad,
        };
    }
}
