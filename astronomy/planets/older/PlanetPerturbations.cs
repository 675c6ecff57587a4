using System.Globalization;

namespace Ostrel.Astronomy.Planets.Theories;

/// <summary>How the other planets disturb the ellipse of one: the rows of its name in the table, summed up for a date.</summary>
internal sealed class PlanetPerturbations(PlanetRow planet)
{
    /// <summary>The quantities in the order of the sums.</summary>
    public const int MeanLongitude = 0, Perihelion = 1, Eccentricity = 2, Axis = 3, Longitude = 4, Latitude = 5, Distance = 6, Count = 7;

    private static readonly string[] _quantities =
        ["mean-longitude", "perihelion", "eccentricity", "axis", "longitude", "latitude", "distance"];

    // What the letters of the table stand for is set in Sum. The last one takes the numbers that have no letter.
    private const string Letters = "mveajPQSGVWT1";

    private static readonly ILookup<string, Term> _table =
        TheoryTable.Rows("older-perturbations.txt").Select(Read).ToLookup(term => term.Planet);

    private readonly Term[] _terms = [.. _table[planet.ToString().ToLowerInvariant()]];

    /// <summary>Fills <paramref name="sums"/> in the units of the table, <paramref name="t"/> centuries after 1900.</summary>
    public void Sum(double t, Span<double> sums)
    {
        sums.Clear();
        if (_terms.Length == 0)
        {
            return;
        }

        Orbit.AuxJSun(t, out double slow, out double jupiter, out double saturn, out double uranus, out double v, out double w);
        ReadOnlySpan<double> angles =
        [
            PlanetElements.At(t, PlanetRow.Mercury).MeanAnomaly,
            PlanetElements.At(t, PlanetRow.Venus).MeanAnomaly,
            Orbit.MeanAnomalySun(t),
            PlanetElements.At(t, PlanetRow.Mars).MeanAnomaly,
            PlanetElements.At(t, PlanetRow.Jupiter).MeanAnomaly,
            jupiter,
            saturn,
            uranus,
            Orbit.Pfmod(1.46205 + 3.81337 * t, 2 * Math.PI),
            v,
            w,
            t,
            1,
        ];
        foreach (Term term in _terms)
        {
            double value = term.Constant + (term.Linear + term.Square * slow) * slow;
            foreach (Wave wave in term.Waves)
            {
                double angle = 0;
                foreach ((int letter, double multiple) in wave.Parts)
                {
                    angle += multiple * angles[letter];
                }

                value *= wave.IsSine ? Math.Sin(angle) : Math.Cos(angle);
            }

            sums[term.Quantity] += value;
        }
    }

    private static Term Read(string line)
    {
        var row = new TableRow(line);
        string planet = row.Word().ToString();
        int quantity = Array.IndexOf(_quantities, row.Word().ToString());
        (double constant, double linear, double square) = (row.Number(), row.Number(), row.Number());
        var waves = new List<Wave>();
        while (row.HasMore)
        {
            waves.Add(new Wave(row.Word() is "sin", ReadAngle(row.Word())));
        }

        return new Term(planet, quantity, constant, linear, square, [.. waves]);
    }

    /// <summary>Reads a sum like "5v-2m+0.2".</summary>
    private static (int Letter, double Multiple)[] ReadAngle(ReadOnlySpan<char> text)
    {
        var parts = new List<(int, double)>();
        while (!text.IsEmpty)
        {
            int end = text[1..].IndexOfAny('+', '-') + 1;
            ReadOnlySpan<char> part = end == 0 ? text : text[..end];
            text = text[part.Length..];

            int letter = Letters.Length - 1;
            if (char.IsLetter(part[^1]))
            {
                letter = Letters.IndexOf(part[^1]);
                part = part[..^1];
            }

            double multiple = part is "" or "+" ? 1 : part is "-" ? -1 : double.Parse(part, NumberStyles.Float, CultureInfo.InvariantCulture);
            parts.Add((letter, multiple));
        }

        return [.. parts];
    }

    private sealed record Term(string Planet, int Quantity, double Constant, double Linear, double Square, Wave[] Waves);

    private readonly record struct Wave(bool IsSine, (int Letter, double Multiple)[] Parts);
}
