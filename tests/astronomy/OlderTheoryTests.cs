using Ostrel.Astronomy.Planets.Theories;
using Xunit;

namespace Ostrel.Tests;

/// <summary>The older theories of the planets, which count from the equinox of date.</summary>
public class OlderTheoryTests
{
    private static readonly Dictionary<string, Func<Orbit>> _orbits = new()
    {
        ["mercury"] = () => new MercuryOrbit(),
        ["venus"] = () => new VenusOrbit(),
        ["earth"] = () => new EarthOrbit(),
        ["mars"] = () => new MarsOrbit(),
        ["jupiter"] = () => new JupiterOrbit(),
        ["saturn"] = () => new SaturnOrbit(),
        ["uranus"] = () => new UranusOrbit(),
        ["neptune"] = () => new NeptuneOrbit(),
    };

    // Seconds of arc in longitude, in latitude, and parts of the distance.
    [Theory]
    [InlineData("mercury", 20, 10, 1e-4)]
    [InlineData("venus", 20, 10, 1e-4)]
    [InlineData("earth", 20, 3, 1e-4)]
    [InlineData("mars", 20, 10, 1e-4)]
    [InlineData("jupiter", 40, 10, 3e-4)]
    [InlineData("saturn", 110, 20, 6e-4)]
    [InlineData("uranus", 40, 10, 3e-4)]
    [InlineData("neptune", 100, 10, 3e-4)]
    public void Older_and_newer_theory_agree(string planet, double longitude, double latitude, double distance)
    {
        Orbit older = _orbits[planet](), newer = VSOP87Orbits.CreateVSOP87Orbit("vsop87-" + planet)!;
        Vector3D worst = default;

        // 1800 to 2050, in steps that fall on ever new places of all the orbits.
        for (double jd = 2378496.5; jd < 2469807.5; jd += 173.3)
        {
            Vector3D found = Spherical(older.PositionAtTime(jd)), right = OfDate(Spherical(newer.PositionAtTime(jd)), jd);
            worst = new Vector3D(
                Math.Max(worst.X, Math.Abs(MathEx.ToPI(found.X - right.X)) * Arcseconds),
                Math.Max(worst.Y, Math.Abs(found.Y - right.Y) * Arcseconds),
                Math.Max(worst.Z, Math.Abs(found.Z / right.Z - 1)));
        }

        Assert.True(worst.X <= longitude && worst.Y <= latitude && worst.Z <= distance, $"{worst.X:F1}\" {worst.Y:F1}\" {worst.Z:E1}");
    }

    [Fact]
    public void Mars_stands_here_at_the_beginning_of_2027()
    {
        Vector3D mars = Spherical(new MarsOrbit().PositionAtTime(2461406.5));

        Assert.Equal(128.868, double.RadiansToDegrees(mars.X), 0.001);
        Assert.Equal(1.816, double.RadiansToDegrees(mars.Y), 0.001);
        Assert.Equal(1.6467, mars.Z / AstroConstants.KmPerAu, 0.0001);
    }

    [Fact]
    public void Pluto_comes_to_its_perihelion_in_1989()
    {
        var pluto = new PlutoOrbit();

        Assert.Equal(29.656, pluto.PositionAtTime(2447774).Length / AstroConstants.KmPerAu, 0.01);
        Assert.InRange(pluto.PositionAtTime(2447774 + pluto.GetPeriod() / 2).Length, 7.4e9, pluto.GetBoundingRadius());
    }

    [Fact]
    public void Threads_do_not_disturb_each_other()
    {
        double[] dates = [.. Enumerable.Range(0, 2000).Select(day => 2451545.0 + day)];
        var alone = new SaturnOrbit();
        Vector3D[] expected = [.. dates.Select(alone.ComputePosition)];

        Vector3D[] found = new Vector3D[dates.Length];
        Parallel.For(0, dates.Length, i => found[i] = (i % 2 == 0 ? new SaturnOrbit() : alone).ComputePosition(dates[i]));

        Assert.Equal(expected, found);
    }

    private const double Arcseconds = 180 / Math.PI * 3600;

    /// <summary>Longitude, latitude and distance.</summary>
    private static Vector3D Spherical(Vector3D place) =>
        new(Math.Atan2(-place.Z, place.X), Math.Asin(place.Y / place.Length), place.Length);

    /// <summary>From the ecliptic and equinox of J2000 to those of a date, with the angles of the IAU of 1976.</summary>
    private static Vector3D OfDate(Vector3D place, double jd)
    {
        double t = (jd - AstroConstants.J2000) / 36525;
        double tilt = (47.0029 - 0.03302 * t) * t / Arcseconds;
        double node = double.DegreesToRadians(174.876384) - (869.8089 - 0.03536 * t) * t / Arcseconds;
        double precession = (5029.0966 + 1.11113 * t) * t / Arcseconds;
        (double sinB, double cosB) = Math.SinCos(place.Y);
        (double sin, double cos) = Math.SinCos(node - place.X);
        double a = Math.Cos(tilt) * cosB * sin - Math.Sin(tilt) * sinB;
        return new Vector3D(
            precession + node - Math.Atan2(a, cosB * cos),
            Math.Asin(Math.Cos(tilt) * sinB + Math.Sin(tilt) * cosB * sin),
            place.Z);
    }
}
