namespace Ostrel.Astronomy.Planets.Theories;

/// <summary>The mean ellipse of a planet at one date, by the ecliptic and equinox of that date: angles in degrees, the axis in au.</summary>
internal readonly record struct PlanetElements(
    double MeanLongitude, double Perihelion, double Eccentricity, double Inclination, double Node, double Axis)
{
    private static readonly double[][] _rows = [.. TheoryTable.Rows("older-elements.txt").Select(Read)];

    /// <summary>Radians.</summary>
    public double MeanAnomaly => double.DegreesToRadians(MeanLongitude - Perihelion);

    /// <summary>The ellipse <paramref name="t"/> centuries after 1900.</summary>
    public static PlanetElements At(double t, PlanetRow planet)
    {
        double[] row = _rows[(int)planet];
        return new PlanetElements(
            Orbit.Pfmod(row[0] + 360 * (row[1] * t % 1) + (row[2] + row[3] * t) * t * t, 360),
            Cubic(row, 4, t),
            Cubic(row, 8, t),
            Cubic(row, 12, t),
            Cubic(row, 16, t),
            row[20]);
    }

    private static double Cubic(double[] row, int first, double t) =>
        row[first] + (row[first + 1] + (row[first + 2] + row[first + 3] * t) * t) * t;

    private static double[] Read(string line)
    {
        var row = new TableRow(line);
        row.Word();
        var numbers = new List<double>();
        while (row.HasMore)
        {
            numbers.Add(row.Number());
        }

        return [.. numbers];
    }
}
