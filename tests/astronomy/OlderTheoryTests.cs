using Ostrel.Astronomy.Planets.Theories;
using Xunit;

namespace Ostrel.Tests;

/// <summary>The older theories of the planets, which count from the equinox of date.</summary>
public class OlderTheoryTests
{
    private static readonly Dictionary<string, Func<Orbit>> Orbits = new()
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
        Orbit older = Orbits[planet](), newer = VSOP87Orbits.CreateVSOP87Orbit("vsop87-" + planet)!;
        Vector3D worst = default;

        // 1800 to 2050, in steps that fall on ever new places of all the orbits.
        for (double jd = 2378496.5; jd < 2469807.5; jd += 173.3)
        {
            Vector3D found = Spherical(older.positionAtTime(jd)), right = OfDate(Spherical(newer.positionAtTime(jd)), jd);
            worst = new Vector3D(
                Math.Max(worst.x, Math.Abs(MathEx.toPI(found.x - right.x)) * Arcseconds),
                Math.Max(worst.y, Math.Abs(found.y - right.y) * Arcseconds),
                Math.Max(worst.z, Math.Abs(found.z / right.z - 1)));
        }

        Assert.True(worst.x <= longitude && worst.y <= latitude && worst.z <= distance, $"{worst.x:F1}\" {worst.y:F1}\" {worst.z:E1}");
    }

    [Fact]
    public void Mars_stands_here_at_the_beginning_of_2027()
    {
        Vector3D mars = Spherical(new MarsOrbit().positionAtTime(2461406.5));

        Assert.Equal(128.868, double.RadiansToDegrees(mars.x), 0.001);
        Assert.Equal(1.816, double.RadiansToDegrees(mars.y), 0.001);
        Assert.Equal(1.6467, mars.z / AstroConstants.KmPerAu, 0.0001);
    }

    [Fact]
    public void Pluto_comes_to_its_perihelion_in_1989()
    {
        var pluto = new PlutoOrbit();

        Assert.Equal(29.656, pluto.positionAtTime(2447774).magnitude / AstroConstants.KmPerAu, 0.01);
        Assert.InRange(pluto.positionAtTime(2447774 + pluto.getPeriod() / 2).magnitude, 7.4e9, pluto.getBoundingRadius());
    }

    [Fact]
    public void Threads_do_not_disturb_each_other()
    {
        double[] dates = [.. Enumerable.Range(0, 2000).Select(day => 2451545.0 + day)];
        var alone = new SaturnOrbit();
        Vector3D[] expected = [.. dates.Select(alone.computePosition)];

        Vector3D[] found = new Vector3D[dates.Length];
        Parallel.For(0, dates.Length, i => found[i] = (i % 2 == 0 ? new SaturnOrbit() : alone).computePosition(dates[i]));

        Assert.Equal(expected, found);
    }

    private const double Arcseconds = 180 / Math.PI * 3600;

    /// <summary>Longitude, latitude and distance.</summary>
    private static Vector3D Spherical(Vector3D place) =>
        new(Math.Atan2(-place.z, place.x), Math.Asin(place.y / place.magnitude), place.magnitude);

    /// <summary>From the ecliptic and equinox of J2000 to those of a date, with the angles of the IAU of 1976.</summary>
    private static Vector3D OfDate(Vector3D place, double jd)
    {
        double t = (jd - AstroConstants.J2000) / 36525;
        double tilt = (47.0029 - 0.03302 * t) * t / Arcseconds;
        double node = double.DegreesToRadians(174.876384) - (869.8089 - 0.03536 * t) * t / Arcseconds;
        double precession = (5029.0966 + 1.11113 * t) * t / Arcseconds;
        (double sinB, double cosB) = Math.SinCos(place.y);
        (double sin, double cos) = Math.SinCos(node - place.x);
        double a = Math.Cos(tilt) * cosB * sin - Math.Sin(tilt) * sinB;
        return new Vector3D(
            precession + node - Math.Atan2(a, cosB * cos),
            Math.Asin(Math.Cos(tilt) * sinB + Math.Sin(tilt) * cosB * sin),
            place.z);
    }
}
