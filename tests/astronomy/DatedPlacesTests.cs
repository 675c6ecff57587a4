using System.Globalization;
using Ostrel.Astronomy.Planets.Theories;
using Xunit;

namespace Ostrel.Tests;

/// <summary>Events that people have watched, and the published values of the theories.</summary>
public class DatedPlacesTests
{
    private const double Arcseconds = 180 / Math.PI * 3600;
    private const double Minute = 1.0 / 1440;
    private readonly SkyOfDates _sky = new();

    [Theory]
    [InlineData("2012-06-06 01:23", "Venus", "Sun", 557)]
    [InlineData("2019-11-11 15:13", "Mercury", "Sun", 75)]
    [InlineData("2020-12-21 18:12", "Jupiter", "Saturn", 366)]
    public void Two_bodies_met(string utc, string one, string other, double arcseconds)
    {
        (double jd, double least) = Least(
            SkyOfDates.Tdb(utc), t => Vector3D.Angle(_sky.FromEarth(one, t), _sky.FromEarth(other, t)) * Arcseconds);

        Assert.Equal(arcseconds, least, 3.0);
        Assert.Equal(SkyOfDates.Tdb(utc), jd, 5 * Minute);
    }

    [Fact]
    public void Mars_was_near_in_2003()
    {
        (double jd, double least) = Least(SkyOfDates.Tdb("2003-08-27 09:52"), t => _sky.FromEarth("Mars", t).Length);

        Assert.Equal(0.37272, least / AstroConstants.AU, 0.00003);
        Assert.Equal(SkyOfDates.Tdb("2003-08-27 09:52"), jd, 5 * Minute);
    }

    [Fact]
    public void The_shadow_of_the_Moon_fell_on_Mexico_in_2024()
    {
        (double jd, double least) = Least(SkyOfDates.Tdb("2024-04-08 18:18"), t =>
        {
            Vector3D moon = _sky.FromEarth("Moon", t);
            Vector3D axis = (moon - _sky.FromEarth("Sun", t)).Normalized;
            return Vector3D.Cross(moon, axis).Length * AstroConstants.EarthRadiusKM;
        });

        Assert.Equal(2192, least, 10.0);
        Assert.Equal(SkyOfDates.Tdb("2024-04-08 18:18"), jd, 5 * Minute);
    }

    // Longitude and latitude in radians and distance in au, from the authors of the theory.
    [Theory]
    [InlineData("earth", 2451545.0, 1.7519238637, -0.0000039656, 0.9833276823)]
    [InlineData("mercury", 2122820.0, 5.2319689071, -0.1160635432, 0.4352063235)]
    [InlineData("mars", 2122820.0, 2.9557712523, 0.0298285524, 1.6571002362)]
    [InlineData("saturn", 2122820.0, 3.7760794190, 0.0422300831, 9.8669939127)]
    public void Planets_stand_where_the_theory_says(string planet, double jd, double l, double b, double r) =>
        AssertPlace(planet, jd, l, b, r);

    [Fact]
    public void The_check_values_of_the_theory_hold_from_1099_to_2000()
    {
        int places = 0;
        string[] lines = ReferenceData.ReadLines("vsop/vsop87.chk");
        for (int i = 0; i + 1 < lines.Length; i++)
        {
            string[] title = lines[i].Split(' ', StringSplitOptions.RemoveEmptyEntries);
            if (title is ["VSOP87B", var planet, var date, ..])
            {
                double[] values = [.. lines[i + 1].Split(' ', StringSplitOptions.RemoveEmptyEntries)
                    .Select(field => double.TryParse(field, CultureInfo.InvariantCulture, out double value) ? value : double.NaN)
                    .Where(double.IsFinite)];
                AssertPlace(planet.ToLowerInvariant(), double.Parse(date[2..], CultureInfo.InvariantCulture), values[0], values[1], values[2]);
                places++;
            }
        }

        Assert.Equal(80, places);
    }

    [Theory]
    [InlineData("mercury")]
    [InlineData("venus")]
    [InlineData("earth")]
    [InlineData("mars")]
    [InlineData("jupiter")]
    [InlineData("saturn")]
    [InlineData("uranus")]
    [InlineData("neptune")]
    public void No_planet_jumps_where_the_theories_end(string planet)
    {
        const double Second = 1.0 / 86400;
        Orbit orbit = VSOP87Orbits.CreateVSOP87Orbit("vsop87-" + planet)!;
        foreach (double end in new[] { 260057.5, 3182029.5 })
        {
            Vector3D at = orbit.PositionAtTime(end);
            Vector3D before = at - orbit.PositionAtTime(end - Second);
            Vector3D after = orbit.PositionAtTime(end + Second) - at;

            // In kilometres: less than the way of two seconds.
            Assert.InRange(Vector3D.Distance(before, after), 0, 50);
        }
    }

    [Fact]
    public void The_Sun_moves_about_the_centre_of_mass()
    {
        Orbit sun = VSOP87Orbits.CreateVSOP87Orbit("vsop87-sun")!;

        Vector3D place = sun.PositionAtTime(2451545) / AstroConstants.KmPerAu;

        Assert.InRange(Vector3D.Distance(new Vector3D(-0.0071415279, 0.0002061418, 0.0027881715), place), 0, 1e-6);
        Assert.Equal(0, sun.GetPeriod());
    }

    [Fact]
    public void Only_the_known_theories_have_a_name()
    {
        Assert.Null(VSOP87Orbits.CreateVSOP87Orbit("VSOP87-EARTH"));
        Assert.Null(VSOP87Orbits.CreateVSOP87Orbit("vsop87-pluto"));
        Assert.Equal(4.7e9, VSOP87Orbits.CreateVSOP87Orbit("vsop87-neptune")!.GetBoundingRadius());
    }

    private static void AssertPlace(string planet, double jd, double l, double b, double r)
    {
        Vector3D place = VSOP87Orbits.CreateVSOP87Orbit("vsop87-" + planet)!.PositionAtTime(jd) / AstroConstants.KmPerAu;
        var published = new Vector3D(Math.Cos(b) * Math.Cos(l), Math.Sin(b), -Math.Cos(b) * Math.Sin(l));

        Assert.InRange(Vector3D.Angle(published, place) * Arcseconds, 0, 2);
        Assert.Equal(1, place.Length / r, 1e-5);
    }

    /// <summary>Finds the least value of a smooth function within three hours of a date, and when it comes.</summary>
    private static (double Jd, double Value) Least(double jd, Func<double, double> function)
    {
        double from = jd - 0.125, to = jd + 0.125;
        while (to - from > 0.1 * Minute)
        {
            double third = (to - from) / 3;
            if (function(from + third) < function(to - third))
            {
                to -= third;
            }
            else
            {
                from += third;
            }
        }

        return ((from + to) / 2, function((from + to) / 2));
    }
}
