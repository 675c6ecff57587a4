using System.Globalization;
using Ostrel.Astronomy.Planets.Theories;
using Xunit;

namespace Ostrel.Tests;

public class LunarTheoryTests
{
    // Rectangular coordinates in km in the ecliptic of J2000, from the whole theory.
    [Theory]
    [InlineData(1721772.83984063, 118200.01822487038, 361561.9372100408, 17418.315625763513)]
    [InlineData(3619260.95981344, 221882.55411546573, 309574.19079839834, -33537.95879934101)]
    [InlineData(5470298.87033604, 362673.42930983007, -45595.211149299554, -10864.785609113835)]
    public void The_Moon_stands_where_the_theory_says(double jd, double x, double y, double z) =>
        Assert.InRange(ErrorKm(jd, x, y, z), 0, 0.001);

    [Fact]
    public void All_published_places_hold_within_a_metre()
    {
        int places = 0;
        foreach (string line in ReferenceData.ReadLines("elp/moon-positions.tsv"))
        {
            if (char.IsAsciiDigit(line[0]))
            {
                double[] row = [.. line.Split('\t').Select(field => double.Parse(field, CultureInfo.InvariantCulture))];
                Assert.InRange(ErrorKm(row[0], row[1], row[2], row[3]), 0, 0.001);
                places++;
            }
        }

        Assert.Equal(1004, places);
    }

    [Fact]
    public void At_J2000_longitude_latitude_and_distance_are_the_known_ones()
    {
        double[] place = new double[3];
        LunarElp82Orbit.GetElp82bSphericalCoor(0, place);

        Assert.Equal(223.31896, Orbit.Pfmod(double.RadiansToDegrees(place[0]), 360), 1e-5);
        Assert.Equal(5.17087, double.RadiansToDegrees(place[1]), 1e-5);
        Assert.Equal(402448.67, place[2] * AstroConstants.KmPerAu, 0.01);
    }

    /// <summary>Whoever asks for a night asks for the same days again and again, and then gets a polynomial's answer.</summary>
    [Fact]
    public void Asked_often_the_Moon_stays_where_the_theory_says()
    {
        // Nobody else asks for these days: the first answers are the theory's own.
        double[] days = [.. Enumerable.Range(0, 9).Select(i => 2579545.4 + 0.8 * i)];
        Vector3D[] Ask() => [.. days.Select(jd => new LunarElp82Orbit().PositionAtTime(jd))];

        Vector3D[] exact = Ask();
        Ask();
        Vector3D[] asked = Ask();

        Assert.NotEqual(exact, asked);
        Assert.All(exact.Zip(asked), pair => Assert.InRange(Vector3D.Distance(pair.First, pair.Second), 0, 0.00005));
    }

    [Fact]
    public void Between_exact_values_an_hour_apart_the_Moon_runs_straight()
    {
        const double Hour = 1.0 / 876600;
        var asked = new List<double>();
        var window = new Window(t =>
        {
            asked.Add(t);
            return t * t;
        });

        Assert.Equal(1, window.At(1));
        double next = 1 + Hour;
        Assert.Equal((1 + next * next) / 2, window.At(1 + Hour / 2), 1e-15);
        Assert.Equal(2, asked.Count);

        // On and on: one value for each hour, also backwards.
        for (int quarter = 3; quarter <= 40; quarter++)
        {
            window.At(1 + quarter * Hour / 4);
        }

        Assert.InRange(asked.Count, 10, 12);
        for (int quarter = 40; quarter >= 0; quarter--)
        {
            window.At(1 + quarter * Hour / 4);
        }

        Assert.InRange(asked.Count, 18, 24);

        // A jump is exact again.
        Assert.Equal(4, window.At(2));
    }

    private static double ErrorKm(double jd, double x, double y, double z) =>
        Vector3D.Distance(new LunarElp82Orbit().PositionAtTime(jd), new Vector3D(x, z, -y));

    private sealed class Window(Func<double, double> function)
    {
        private readonly double[] _e0 = new double[1], _e1 = new double[1], _e2 = new double[1], _result = new double[1];
        private double _t0 = -1e100, _t1 = -1e100, _t2 = -1e100;

        public double At(double t)
        {
            LunarElp82Orbit.CalcInterpolatedElements(
                t, _result, 1, (time, values) => values[0] = function(time), ref _t0, _e0, ref _t1, _e1, ref _t2, _e2);
            return _result[0];
        }
    }
}
