namespace Ostrel.Astronomy.Planets.Theories;

/// <summary>The four great moons of Jupiter by Lieske's theory E5, in kilometres from Jupiter and in the frame of its equator.</summary>
public static class JupiterMoonsOrbit
{
    /// <summary>Leads from the equinox of the theory to the x axis of the equator's frame.</summary>
    private const double JupAscendingNode = 0.387515453820301;

    /// <summary>Longitude of the perihelion of Jupiter.</summary>
    private const double LPEJ = 0.23509484;

    private const double JupiterRadius = 71398.0;

    /// <summary>
    /// General precession from B1950, the equinox of the theory, to J2000, where the frame of the equator stands.
    /// It belongs to the two epochs: precessed to the date instead, the moons run away from their places by 12,000 km in 26 years.
    /// </summary>
    private static readonly double _precession = double.DegreesToRadians(0.69841);

    /// <summary>The angles that the periodic terms combine, by the names of the table: radians at Julian date 2443000.5 and radians a day.</summary>
    private static readonly (string Name, double Value, double Rate)[] _elements =
    [
        ("l1", 1.8513962, 3.551552269981), ("l2", 3.0670952, 1.769322724929), ("l3", 2.1041485, 0.87820795239), ("l4", 1.473836, 0.37648621522),
        ("p1", 1.69451, 0.0028167146), ("p2", 2.702927, 0.0008248962), ("p3", 3.28443, 0.000124396), ("p4", 5.851859, 0.0000321),
        ("w1", 5.451267, -0.0023176901), ("w2", 1.753028, -0.0005695121), ("w3", 2.080331, -0.000125263), ("w4", 5.630757, -0.0000307063),
        ("psi", 5.524285, -0.0000000363), ("phi", 3.485014, 0.003033241), ("G", 0.527745, 0.00145023893), ("Gp", 0.5581306, 0.000583982523),
        ("Pi", LPEJ, 0), ("sigma", 0, 0), ("L", 0, 0), ("deg", Math.PI / 180, 0),
    ];

    private static readonly int _jupiterAnomaly = IndexOf("G");
    private static readonly int _longitudeTerms = IndexOf("sigma");
    private static readonly int _trueLongitude = IndexOf("L");

    private static readonly ILookup<string, Term> _terms = TheoryTable.Rows("galilean-moons.txt").Select(row => row.Split(' '))
        .ToLookup(columns => $"{columns[0]} {columns[1]}", Term.Parse);

    /// <summary>Fills in the mean elements, in radians, <paramref name="t"/> days after Julian date 2443000.5.</summary>
    private static void ComputeGalileanElements(double t, Span<double> elements)
    {
        for (var i = 0; i < _elements.Length; i++)
        {
            elements[i] = _elements[i].Value + _elements[i].Rate * t;
        }
        // The great inequality that Saturn causes.
        elements[_jupiterAnomaly] += 0.0057653 * Math.Sin(2.85674 + 0.000018347 * t) + 0.0006002 * Math.Sin(0.60189 - 0.000282274 * t);
    }

    private static int IndexOf(string name) => Array.FindIndex(_elements, element => element.Name == name);

    public sealed class IoOrbit() : GalileanOrbit("io", 0, 1.769138, 507994.8, 5.90569);

    public sealed class EuropaOrbit() : GalileanOrbit("europa", 1, 3.5511810791, 813600, 9.39657);

    public sealed class GanymedeOrbit() : GalileanOrbit("ganymede", 2, 7.154553, 1284000, 14.98832);

    public sealed class CallistoOrbit() : GalileanOrbit("callisto", 3, 16.689018, 2268000, 26.36273);

    /// <summary>What the four moons share: only their terms and their mean distance differ.</summary>
    public abstract class GalileanOrbit : CachingOrbit
    {
        private readonly int _moon;
        private readonly double _period, _boundingRadius, _meanDistance;
        private readonly Term[] _longitude, _latitude, _radius;

        private protected GalileanOrbit(string name, int moon, double period, double boundingRadius, double radiusFactor)
        {
            (_moon, _period, _boundingRadius, _meanDistance) = (moon, period, boundingRadius, radiusFactor * JupiterRadius);
            _longitude = [.. _terms[name + " longitude"]];
            _latitude = [.. _terms[name + " latitude"]];
            _radius = [.. _terms[name + " radius"]];
        }

        public override double GetPeriod() => _period;

        public override double GetBoundingRadius() => _boundingRadius;

        public override Vector3D ComputePosition(double jd)
        {
            Span<double> elements = stackalloc double[_elements.Length];
            ComputeGalileanElements(jd - 2443000.5, elements);

            var sigma = 0.0;
            foreach (var term in _longitude)
            {
                sigma += term.Amplitude * Math.Sin(term.Argument(elements));
            }
            sigma = double.DegreesToRadians(sigma);
            elements[_longitudeTerms] = sigma;
            var longitude = elements[_trueLongitude] = elements[_moon] + sigma;

            var tangent = 0.0;
            foreach (var term in _latitude)
            {
                tangent += term.Amplitude * Math.Sin(term.Argument(elements));
            }
            var distance = 1.0;
            foreach (var term in _radius)
            {
                distance += term.Amplitude * Math.Cos(term.Argument(elements));
            }
            distance *= _meanDistance;

            var inPlane = distance / Math.Sqrt(1 + tangent * tangent);
            var (sin, cos) = Math.SinCos(longitude + _precession + JupAscendingNode);
            return new(inPlane * cos, inPlane * tangent, -inPlane * sin);
        }
    }

    /// <summary>One periodic term: an amplitude and the multiples of the elements that make its argument.</summary>
    private readonly record struct Term(double Amplitude, (double Factor, int Element)[] Parts)
    {
        public static Term Parse(string[] columns)
        {
            var parts = new (double, int)[(columns.Length - 3) / 2];
            for (var i = 0; i < parts.Length; i++)
            {
                parts[i] = (Number(columns[3 + 2 * i]), IndexOf(columns[4 + 2 * i]));
            }
            return new(Number(columns[2]), parts);
        }

        public double Argument(ReadOnlySpan<double> elements)
        {
            var sum = 0.0;
            foreach (var (factor, element) in Parts)
            {
                sum += factor * elements[element];
            }
            return sum;
        }

        private static double Number(string text) => double.Parse(text, System.Globalization.CultureInfo.InvariantCulture);
    }
}
