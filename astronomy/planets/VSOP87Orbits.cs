namespace Ostrel.Astronomy.Planets.Theories;

/// <summary>The planets from Mercury to Neptune about the Sun after the theory VSOP87, and the Sun about the centre of mass.</summary>
/// <remarks>Positions are in the ecliptic and equinox of J2000. The tables are read when a planet is first asked for and then shared.</remarks>
public static partial class VSOP87Orbits
{
    private const double DaysPerMillennium = 365250;

    // 1 January of the years -4000, 4000 and 6000.
    private const double FirstJd = 260057.5;
    private const double LastJd = 3182029.5;
    private const double LastJdOfSun = 3912514.5;

    private static readonly Theory[] _theories =
    [
        new("vsop87-mercury", "vsop87b-mercury.txt", 87.9522, 6e7),
        new("vsop87-venus", "vsop87b-venus.txt", 224.7018, 1e8),
        new("vsop87-earth", "vsop87b-earth.txt", 365.25, 1.6e8),
        new("vsop87-mars", "vsop87b-mars.txt", 686.998725, 2.4e8),
        new("vsop87-jupiter", "vsop87b-jupiter.txt", 4331.865, 8e8),
        new("vsop87-saturn", "vsop87b-saturn.txt", 10759.424925, 1.5e9),
        new("vsop87-uranus", "vsop87b-uranus.txt", 30686.076975, 3e9),
        new("vsop87-neptune", "vsop87b-neptune.txt", 60190.64325, 4.7e9),
        new("vsop87-sun", "vsop87e-sun.txt", 0, 2e6),
    ];

    /// <summary>A new orbit for a name like "vsop87-earth"; null for any other name. Before and after its years a fitted ellipse takes over.</summary>
    public static Orbit? CreateVSOP87Orbit(string name)
    {
        foreach (Theory theory in _theories)
        {
            if (theory.Name == name)
            {
                VSOPSeries[][] series = theory.Series.Value;
                return theory.Period == 0
                    ? new MixedOrbit(
                        new VSOP87OrbitRect(series[0], series[1], series[2], theory.Period, theory.BoundingRadiusKm),
                        FirstJd,
                        LastJdOfSun,
                        AstroConstants.SolarMass)
                    : new MixedOrbit(
                        new VSOP87Orbit(series[0], series[1], series[2], theory.Period, theory.BoundingRadiusKm),
                        FirstJd,
                        LastJd,
                        AstroConstants.SolarMass);
            }
        }

        return null;
    }

    /// <summary>The sum of one series, <paramref name="t"/> Julian millennia after J2000.</summary>
    public static double SumSeries(double[] series, double t)
    {
        double sum = 0;
        for (int i = 2; i < series.Length; i += 3)
        {
            sum += series[i - 2] * Math.Cos(series[i - 1] + series[i] * t);
        }

        return sum;
    }

    /// <summary>One coordinate: its series, each multiplied by the power of time that is its index.</summary>
    private static double SumCoordinate(VSOPSeries[] powers, double t)
    {
        double sum = 0, power = 1;
        foreach (VSOPSeries series in powers)
        {
            sum += power * SumSeries(series.Terms, t);
            power *= t;
        }

        return sum;
    }

    /// <summary>Reads the three coordinates of a table, in the order in which they stand there.</summary>
    private static VSOPSeries[][] Read(string tableName)
    {
        var coordinates = new List<List<List<double>>>();
        char coordinate = ' ';
        foreach (string line in TheoryTable.Rows(tableName))
        {
            // "L2": coordinate L, to be multiplied by the square of time.
            var row = new TableRow(line);
            ReadOnlySpan<char> series = row.Word();
            if (series[0] != coordinate)
            {
                coordinate = series[0];
                coordinates.Add([]);
            }

            int power = series[1] - '0';
            List<List<double>> powers = coordinates[^1];
            while (powers.Count <= power)
            {
                powers.Add([]);
            }

            powers[power].Add(row.Number());
            powers[power].Add(row.Number());
            powers[power].Add(row.Number());
        }

        return [.. coordinates.Select(powers => powers.Select(terms => new VSOPSeries([.. terms])).ToArray())];
    }

    private sealed record Theory(string Name, string TableName, double Period, double BoundingRadiusKm)
    {
        public Lazy<VSOPSeries[][]> Series { get; } = new(() => Read(TableName));
    }
}
