namespace Ostrel.Astronomy.Planets.Theories.Rotation;

/// <summary>The Moon with all its wobbles.</summary>
public sealed class IAULunarRotationModel() : IAURotationModel(27.321661714242335)
{
    // Degrees: an argument at J2000 and its rate a day, then its share in the pole's right ascension (sine),
    // in the pole's declination (cosine) and in the meridian (sine).
    private static readonly double[][] _terms =
    [
        [125.045, -0.0529921, -3.8787, 1.5419, 3.561],
        [250.089, -0.1059842, -0.1204, 0.0239, 0.1208],
        [260.008, 13.0120009, 0.07, -0.0278, -0.0642],
        [176.625, 13.3407154, -0.0172, 0.0068, 0.0158],
        [357.529, 0.9856003, 0, 0, 0.0252],
        [311.589, 26.4057084, 0.0072, -0.0029, -0.0066],
        [134.963, 13.064993, 0, 0.0009, -0.0047],
        [276.617, 0.3287146, 0, 0, -0.0046],
        [34.226, 1.7484877, 0, 0, 0.0028],
        [15.134, -0.1589763, -0.0052, 0.0008, 0.0052],
        [119.743, 0.0036096, 0, 0, 0.004],
        [239.961, 0.1643573, 0, 0, 0.0019],
        [25.053, 12.9590088, 0.0043, -0.0009, -0.0044],
    ];

    public override void Pole(double d, out double ra, out double dec)
    {
        double centuries = d / JulianTime.DaysPerCentury;
        ClampCenturies(ref centuries);
        ra = 269.9949 + 0.0031 * centuries;
        dec = 66.5392 + 0.013 * centuries;
        foreach (double[] term in _terms)
        {
            (double sin, double cos) = Math.SinCos(double.DegreesToRadians(term[0] + term[1] * d));
            ra += term[2] * sin;
            dec += term[3] * cos;
        }
    }

    public override double Meridian(double d)
    {
        double degrees = 38.3213 + d * (13.17635815 - 1.4e-12 * d);
        foreach (double[] term in _terms)
        {
            degrees += term[4] * Math.Sin(double.DegreesToRadians(term[0] + term[1] * d));
        }

        return degrees;
    }
}
