using Ostrel.Astronomy.Planets.Theories;
using Xunit;

namespace Ostrel.Tests;

public class OrbitTests
{
    private const double GaussDegreesPerDay = 0.01720209895 * 180 / Math.PI;

    // The published table of near-parabolic motion; the last rows only hold if the three branches meet.
    [Theory]
    [InlineData(0.123456, 0.99997, -30.47, 0.965053)]
    [InlineData(0.921326, 1, 138.4783, 2.364192)]
    [InlineData(3.363943, 1.05731, 1237.1, 10.668551)]
    [InlineData(0.921326, 1 + 1e-7, 138.4783, 2.364192)]
    [InlineData(0.921326, 1 - 1e-7, 138.4783, 2.364192)]
    public void A_comet_is_as_far_from_the_Sun_as_published(double perihelion, double eccentricity, double days, double distance)
    {
        CometOrbit orbit = Comet(perihelion, eccentricity);

        Assert.Equal(distance, orbit.PositionAtTime(2450000 + days).Length / AstroConstants.KmPerAu, 2e-6);
    }

    [Fact]
    public void A_comet_in_perihelion_lies_where_its_angles_say()
    {
        Vector3D place = Comet(2, 1.3).PositionAtTime(2450000) / AstroConstants.KmPerAu;

        // Inclination 90, node 90, argument 30 degrees: ecliptic X, Y, Z = 0, 2 cos 30, 2 sin 30.
        Assert.Equal(0, place.X, 1e-12);
        Assert.Equal(1, place.Y, 1e-12);
        Assert.Equal(-Math.Sqrt(3), place.Z, 1e-12);
    }

    [Fact]
    public void A_comet_with_an_impossible_element_is_refused()
    {
        Assert.Throws<ArgumentException>(() => new CometOrbit(1, double.NaN, 0, 0, 0, 2450000, 1));
        Assert.Throws<ArgumentException>(() => new CometOrbit(1, 0.5, 0, 0, 0, double.PositiveInfinity, 1));
    }

    [Theory]
    [InlineData(1e-300, 1e300, 1e300)]
    [InlineData(-1, 50, -1e9)]
    [InlineData(0, 1.0000000001, 1e300)]
    [InlineData(1, 0.9999999999, 1e300)]
    public void No_element_keeps_a_comet_from_answering(double perihelion, double eccentricity, double motion)
    {
        var orbit = new CometOrbit(perihelion, eccentricity, 0, 0, 0, 2450000, motion);

        orbit.PositionAtTime(2460000);
        orbit.PositionAtTime(double.NaN);
    }

    // Each eccentricity has its own way to solve Kepler's equation: the answer must satisfy the equation.
    [Theory]
    [InlineData(0)]
    [InlineData(0.1)]
    [InlineData(0.3)]
    [InlineData(0.75)]
    [InlineData(0.95)]
    [InlineData(1.2)]
    public void The_eccentric_anomaly_solves_Keplers_equation(double e)
    {
        var orbit = new EllipticalOrbit(1000, e, 10, 20, 30, 0, 100, 2450000);

        foreach (double meanAnomaly in new[] { -2.5, -0.4, 0.01, 1, 3 })
        {
            double eccentricAnomaly = orbit.EccentricAnomaly(meanAnomaly);
            double found = e < 1 ? eccentricAnomaly - e * Math.Sin(eccentricAnomaly) : e * Math.Sinh(eccentricAnomaly) - eccentricAnomaly;
            Assert.Equal(meanAnomaly, found, 1e-5);
        }
    }

    [Theory]
    [InlineData(0.4)]
    [InlineData(1.2)]
    public void The_velocity_is_the_change_of_the_place(double e)
    {
        var orbit = new EllipticalOrbit(1000, e, 10, 20, 30, 40, 100, 2450000);

        Vector3D measured = (orbit.PositionAtTime(2450007.001) - orbit.PositionAtTime(2450006.999)) / 0.002;

        Assert.True(Vector3D.Distance(measured, orbit.VelocityAtTime(2450007)) < 1e-3);
    }

    [Fact]
    public void A_state_becomes_the_ellipse_that_it_came_from()
    {
        var orbit = new EllipticalOrbit(1.3904e8, 0.39, 1.85, 49.5, 286.5, 19.4, 686.97, 2451545);
        const double SolarMass = 1.989e30;

        EllipticalOrbit found = MixedOrbit.StateVectorToOrbit(
            orbit.PositionAtTime(2452000), orbit.VelocityAtTime(2452000) / 86400, SolarMass, 2452000);

        Assert.Equal(1.85, found.Inclination, 1e-9);
        Assert.Equal(49.5, found.AscendingNode, 1e-9);
        Assert.Equal(0, Vector3D.Distance(orbit.PositionAtTime(2452000), found.PositionAtTime(2452000)), 0.001);
    }

    [Fact]
    public void A_theory_runs_once_for_each_date()
    {
        var orbit = new CountingOrbit();

        Vector3D first = orbit.PositionAtTime(100);
        Vector3D second = orbit.PositionAtTime(100);
        Assert.Equal(1, orbit.Calls);
        Assert.Equal(first, second);

        Assert.Equal(new Vector3D(1, 0, 0), orbit.VelocityAtTime(200));
        Assert.Equal(3, orbit.Calls);
        Assert.Equal(200, orbit.PositionAtTime(200).X);
    }

    [Theory]
    [InlineData(-360, 360)]
    [InlineData(370, 10)]
    [InlineData(-10, 350)]
    public void Remainders_of_a_circle_are_not_negative(double degrees, double remainder) =>
        Assert.Equal(remainder, Orbit.Pfmod(degrees, 360));

    private static CometOrbit Comet(double perihelion, double eccentricity)
    {
        double motion = eccentricity == 1
            ? 3 * GaussDegreesPerDay / (2 * Math.Sqrt(2) * Math.Pow(perihelion, 1.5))
            : GaussDegreesPerDay / Math.Pow(perihelion / Math.Abs(1 - eccentricity), 1.5);
        return new CometOrbit(perihelion, eccentricity, 90, 90, 30, 2450000, motion);
    }

    private sealed class CountingOrbit : CachingOrbit
    {
        public int Calls { get; private set; }

        public override Vector3D ComputePosition(double jd)
        {
            Calls++;
            return new Vector3D(jd, 0, 0);
        }

        public override double GetPeriod() => 0;

        public override double GetBoundingRadius() => 0;
    }
}
