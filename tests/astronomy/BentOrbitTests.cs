using Ostrel.Astronomy.Planets.Theories;
using Xunit;

namespace Ostrel.Tests;

/// <summary>Small bodies under the pull of the Sun and the planets. Whether they get where observatories say is tested with the shipped catalogue.</summary>
public sealed class BentOrbitTests
{
    private const double Radians = Math.PI / 180, MinuteOfArc = Radians / 60, First = 2415020.5, Last = 2488434.5;

    private static readonly Pulls _pulls = new();

    // Iris, a comet near the Sun, and Apophis, which the Earth will throw on another orbit.
    private static readonly Waypoint _iris = Waypoint.Perihelion(2460769.609, 1.8371182833643, 0.2302133, 5.51881, 259.49459, 145.48204);
    private static readonly Waypoint _encke = Waypoint.Perihelion(2461446.7579, 0.33906, 0.847143, 11.3448, 334.0151, 187.2792);
    private static readonly Waypoint _apophis = Waypoint.Perihelion(2461366.4713, 0.745998569621048, 0.19118357, 3.34109, 203.892633, 126.684095);

    [Theory]
    [InlineData(0.3, 0.6)]
    [InlineData(0.3, 1)]
    [InlineData(0.3, 1.7)]
    public void Without_planets_a_body_runs_on_its_conic(double perihelion, double eccentricity)
    {
        var start = Waypoint.Perihelion(Last, perihelion, eccentricity, 30, 40, 50);
        var motion = eccentricity == 1 ? 3 * Math.Sqrt(Waypoint.Sun) / (2 * Math.Sqrt(2) * Math.Pow(perihelion, 1.5))
            : Math.Sqrt(Waypoint.Sun / Math.Pow(Math.Abs(perihelion / (1 - eccentricity)), 3));
        var orbit = new CometOrbit(perihelion, eccentricity, 30, 40, 50, Last, motion / Radians);
        foreach (var days in (ReadOnlySpan<double>)[-4000, -30, -0.01, 0, 3, 700])
            Assert.Equal(0, (start.Coast(Last + days).Place - (orbit.PositionAtTime(Last + days) / AstroConstants.KmPerAu)).Length, 1e-8);
    }

    /// <summary>Each time that Apophis comes by, the Earth multiplies the smallest error, that of its elements too: here the last eighty years count.</summary>
    [Fact]
    public void Wider_steps_lead_to_the_same_places()
    {
        foreach (var start in (ReadOnlySpan<Waypoint>)[_iris, _encke, _apophis])
        {
            var (begin, end) = start == _apophis ? (2433282.5, 2462240.5) : (First, Last);
            var (usual, wider) = (Orbit(new OrbitCarrier(_pulls).Carry(start, begin, end)), Orbit(new OrbitCarrier(_pulls, 1e-11).Carry(start, begin, end)));
            for (var jd = begin; jd <= end; jd += 777)
            {
                var (place, earth) = (usual.PositionAtTime(jd) / AstroConstants.KmPerAu, _pulls.PlaceOfEarth(jd));
                var miss = (place - (wider.PositionAtTime(jd) / AstroConstants.KmPerAu)).Length;
                Assert.InRange(miss / (place - earth).Length / MinuteOfArc, 0, 0.1);
            }
        }
    }

    /// <summary>Whoever looks closely would see a jump or a corner. Before and after all waypoints the last orbits go on.</summary>
    [Fact]
    public void The_way_has_neither_gaps_nor_corners()
    {
        const double Moment = 1e-4;
        var way = new OrbitCarrier(_pulls).Carry(_apophis, 2460000.5, 2463000.5);
        var orbit = Orbit(way);
        Assert.Equal((2460000.5, 2463000.5), (way[0].Date, way[^1].Date));
        foreach (var waypoint in way)
        {
            Assert.Equal(0, (orbit.PositionAtTime(waypoint.Date) - (waypoint.Place * AstroConstants.KmPerAu)).Length, 0.1);
            var (before, after) = (orbit.PositionAtTime(waypoint.Date - Moment), orbit.PositionAtTime(waypoint.Date + Moment));
            Assert.Equal(0, (((after - before) / (2 * Moment)) - (waypoint.Velocity * AstroConstants.KmPerAu)).Length / 86400, 0.001);
        }

        Assert.Equal(way[^1].Coast(2500000.5).Place.Length, orbit.PositionAtTime(2500000.5).Length / AstroConstants.KmPerAu, 1e-9);
        Assert.Equal(way[0].Coast(2400000.5).Place.Length, orbit.PositionAtTime(2400000.5).Length / AstroConstants.KmPerAu, 1e-9);
    }

    [Fact]
    public void A_return_takes_place_when_it_was_seen()
    {
        const double Seen = 2460240.02, Later = 2461446.7;
        var way = Returns.Move(new OrbitCarrier(_pulls).Carry(_encke, 2459000.5, 2462000.5), [Seen + 5]);
        Assert.Equal(way.OrderBy(static point => point.Date), way);
        Assert.Equal(Seen + 5, Perihelion(Seen), 0.05);
        Assert.Equal(Later, Perihelion(Later), 0.1);

        double Perihelion(double near)
        {
            var orbit = Orbit(way);
            return Enumerable.Range(-2000, 4000).Select(i => near + (i * 0.01)).MinBy(jd => orbit.PositionAtTime(jd).Length);
        }
    }

    /// <summary>What a server sends may be anything.</summary>
    [Fact]
    public void What_falls_into_the_Sun_ends_the_calculation()
    {
        var way = new OrbitCarrier(_pulls).Carry(new Waypoint(2460000.5, new Vector3D(1, 0, 0), default), 2459000.5, 2461000.5);
        Assert.InRange(way.Length, 1, 20_001);
    }

    private static BentOrbit Orbit(Waypoint[] way) => new(way, new SunOrbit());
}
