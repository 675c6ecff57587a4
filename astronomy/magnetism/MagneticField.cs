using System.Globalization;

namespace Ostrel.Astronomy;

/// <summary>Where the compass needle points: the World Magnetic Model, a sum of spherical harmonics whose weights drift from year to year.</summary>
/// <param name="epoch">The year for which the weights are given.</param>
/// <param name="terms">For each degree n and order m: g and h in nanotesla, and their change in a year.</param>
public sealed class MagneticField(double epoch, IReadOnlyList<(int N, int M, double G, double H, double GRate, double HRate)> terms)
{
    // Kilometres. The harmonics are those of a sphere, places those of the flattened Earth.
    private const double SphereRadius = 6371.2;
    private const double EquatorRadius = 6378.137;
    private const double Eccentricity2 = 0.00669437999014;

    // Years after the epoch for which the model was made.
    private const double Validity = 5;

    /// <summary>The first line is the epoch, each other one a term.</summary>
    public static MagneticField Read(IEnumerable<string> lines)
    {
        var rows = lines.Select(static line => Array.ConvertAll(line.Split(' '), static word => double.Parse(word, CultureInfo.InvariantCulture))).ToList();
        return new(rows[0][0], [.. rows.Skip(1).Select(static row => ((int)row[0], (int)row[1], row[2], row[3], row[4], row[5]))]);
    }

    /// <summary>Degrees from true to magnetic north, east positive.</summary>
    /// <param name="longitude">Degrees, east positive.</param>
    /// <param name="latitude">Degrees.</param>
    /// <param name="altitude">Kilometres above the ellipsoid.</param>
    /// <param name="year">With its fraction. Beyond the model's years its last one counts.</param>
    public double Declination(double longitude, double latitude, double altitude, double year)
    {
        var (sin, cos) = Math.SinCos(double.DegreesToRadians(latitude));
        var curvature = EquatorRadius / Math.Sqrt(1 - (Eccentricity2 * sin * sin));
        var (fromAxis, fromPlane) = ((curvature + altitude) * cos, ((curvature * (1 - Eccentricity2)) + altitude) * sin);
        var radius = Math.Sqrt((fromAxis * fromAxis) + (fromPlane * fromPlane));
        var colatitude = Math.Max(Math.Acos(fromPlane / radius), 1e-9);
        var (north, east, down) = Components(colatitude, double.DegreesToRadians(longitude), SphereRadius / radius, Math.Clamp(year - epoch, 0, Validity));
        var tilt = (Math.PI / 2) - colatitude - double.DegreesToRadians(latitude);
        return double.RadiansToDegrees(Math.Atan2(east, (north * Math.Cos(tilt)) - (down * Math.Sin(tilt))));
    }

    private (double North, double East, double Down) Components(double colatitude, double longitude, double ratio, double years)
    {
        var (north, east, down) = (0.0, 0.0, 0.0);
        var (values, slopes) = Legendre(terms[^1].N, colatitude);
        foreach (var (n, m, g0, h0, gRate, hRate) in terms)
        {
            var (g, h) = (g0 + (gRate * years), h0 + (hRate * years));
            var (sin, cos) = Math.SinCos(m * longitude);
            var (weight, along) = (Math.Pow(ratio, n + 2), (g * cos) + (h * sin));
            north += weight * along * slopes[n, m];
            east += weight * m * ((g * sin) - (h * cos)) * values[n, m] / Math.Sin(colatitude);
            down -= weight * (n + 1) * along * values[n, m];
        }

        return (north, east, down);
    }

    /// <summary>The associated functions in Schmidt's normalisation, and their slopes along the colatitude.</summary>
    private static (double[,] Values, double[,] Slopes) Legendre(int degree, double colatitude)
    {
        var (p, d) = (new double[degree + 1, degree + 1], new double[degree + 1, degree + 1]);
        var (sin, cos) = Math.SinCos(colatitude);
        p[0, 0] = 1;
        for (var n = 1; n <= degree; n++)
        {
            var diagonal = n == 1 ? 1 : Math.Sqrt((2 * n - 1.0) / (2 * n));
            (p[n, n], d[n, n]) = (diagonal * sin * p[n - 1, n - 1], diagonal * ((sin * d[n - 1, n - 1]) + (cos * p[n - 1, n - 1])));
            for (var m = 0; m < n; m++)
            {
                var (before, norm) = (Math.Sqrt(((n - 1.0) * (n - 1)) - (m * m)), Math.Sqrt(((double)n * n) - (m * m)));
                var (p2, d2) = n > 1 ? (p[n - 2, m], d[n - 2, m]) : (0, 0);
                p[n, m] = (((2 * n - 1) * cos * p[n - 1, m]) - (before * p2)) / norm;
                d[n, m] = (((2 * n - 1) * ((cos * d[n - 1, m]) - (sin * p[n - 1, m]))) - (before * d2)) / norm;
            }
        }

        return (p, d);
    }
}
