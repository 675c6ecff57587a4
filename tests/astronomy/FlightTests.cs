using Ostrel.Astronomy;
using Ostrel.Astronomy.Planets.Theories;
using Ostrel.Astronomy.Satellites;
using Xunit;

namespace Ostrel.Tests;

/// <summary>Courses of spacecraft, from the launch pad to the landing.</summary>
public class FlightTests
{
    private const double Second = 1.0 / 86400;
    private const double MoonRadius = 1737.4 / AstroConstants.EarthRadiusKM;
    private readonly SkyOfDates _sky = new();

    public FlightTests()
    {
        foreach (string name in new[] { "Sun", "Earth", "Moon" })
        {
            _sky[name].Body.Cache = _sky[name].Cache;
        }
    }

    [Fact]
    public void Apollo_11_flies_from_its_pad_to_the_Sea_of_Tranquillity()
    {
        IBodyMath earth = _sky["Earth"].Body, moon = _sky["Moon"].Body;
        double liftOff = SkyOfDates.Tdb("1969-07-16 13:32:00"), orbit = SkyOfDates.Tdb("1969-07-16 13:43:49");
        double burn = SkyOfDates.Tdb("1969-07-16 16:22:13"), arrival = SkyOfDates.Tdb("1969-07-19 17:21:50");
        double descent = SkyOfDates.Tdb("1969-07-20 20:05:05"), touchdown = SkyOfDates.Tdb("1969-07-20 20:17:40");
        var pad = new Vector3D(-80.604, 28.608, 1);
        var site = new Vector3D(23.473, 0.674, MoonRadius);

        // Circles that pass over pad and site: eastwards round the Earth, westwards round the Moon.
        IBodyMath parking = Circle(earth, pad, liftOff, 72, orbit, 24, 185, AstroConstants.EarthMass);
        IBodyMath lunar = Circle(moon, site, touchdown, 270, descent, -19, 110, AstroConstants.LunarMass);
        var launch = new LaunchBodyMath(earth, parking, liftOff, orbit, pad, 32.5);
        var way = new ApolloTwoPointBodyMath(earth, parking, lunar, burn, arrival, 1);
        var landing = new LandingBodyMath(moon, lunar, site, descent, touchdown);

        Vector3D FromEarth(double jd) =>
            jd < orbit ? launch.GetPosition(jd)
            : jd < burn ? parking.GetPosition(jd)
            : jd < arrival ? way.GetPosition(jd)
            : _sky.FromEarth("Moon", jd) + (jd < descent ? lunar : landing).GetPosition(jd);

        Assert.Equal(0, Vector3D.Distance(Ground(earth, pad, liftOff), FromEarth(liftOff)), 1e-9);
        Assert.Equal(0, Vector3D.Distance(Ground(moon, site, touchdown), landing.GetPosition(touchdown)), 1e-9);
        foreach (double change in new[] { orbit, burn, arrival, descent })
        {
            Vector3D before = FromEarth(change - Second), at = FromEarth(change), after = FromEarth(change + Second);
            double kilometresASecond = ((after - at) - (at - before)).Length * AstroConstants.EarthRadiusKM;
            Assert.True(kilometresASecond < 0.05, $"{kilometresASecond} km/s at {change - liftOff}");
        }

        // On the whole way the speed changes by no more than two g, and nobody flies through the ground.
        (Vector3D last, Vector3D lastStep) = (FromEarth(liftOff), default);
        for (double jd = liftOff + 10 * Second; jd < touchdown; jd += 10 * Second)
        {
            Vector3D place = FromEarth(jd), step = place - last;
            double change = (step - lastStep).Length * AstroConstants.EarthRadiusKM / 10;
            Assert.True(change < 0.2 || lastStep.LengthSquared == 0, $"{change} km/s at {jd - liftOff}");
            Assert.True(place.Length > 1 && Vector3D.Distance(place, _sky.FromEarth("Moon", jd)) > MoonRadius);
            (last, lastStep) = (place, step);
        }
    }

    [Theory]
    [InlineData("2027-01-01 00:00", 1.47e6)]
    [InlineData("2027-07-04 00:00", 1.52e6)]
    public void A_telescope_circles_the_second_Lagrange_point_in_half_a_year(string utc, double kilometres)
    {
        IBodyMath earth = _sky["Earth"].Body;
        double jd = SkyOfDates.Tdb(utc), center = LagrangeBodyMath.PosCoef(LagrangeBodyMath.EarthToSunMassRatio, 2);
        HaloBodyMath Telescope(double phase) => new(earth, jd, center, 100, 182.625, phase);

        Vector3D middle = (Telescope(0).GetPosition(jd) + Telescope(Math.PI).GetPosition(jd)) / 2;
        Vector3D sunwards = -earth.GetPosition(jd);

        Assert.Equal(kilometres, middle.Length * AstroConstants.EarthRadiusKM, 5000.0);
        Assert.Equal(Math.PI, Vector3D.Angle(middle, sunwards), 1e-6);
        Assert.Equal(100, Vector3D.Distance(Telescope(1).GetPosition(jd), middle), 1e-6);

        // A quarter of the period later it is where a quarter turn brings it.
        double later = jd + 182.625 / 4;
        Vector3D there = new HaloBodyMath(earth, later, center, 100, 182.625, Math.PI / 2).GetPosition(later);
        Assert.Equal(0, Vector3D.Distance(there, Telescope(0).GetPosition(later)), 1e-6);

        var point = new LagrangeBodyMath(_sky["Sun"].Body, earth, LagrangeBodyMath.EarthToSunMassRatio, 1, 2);
        Assert.Equal(0, Vector3D.Distance(earth.GetPosition(jd) + middle, point.GetPosition(jd)), 2.0);
    }

    // Which of the ends are met with the speed of the other course too.
    [Theory]
    [InlineData("spline", true, true)]
    [InlineData("apollo", true, true)]
    [InlineData("apollo, even speed", true, true)]
    [InlineData("apollo, slow ends", true, true)]
    [InlineData("bezier", false, false)]
    [InlineData("launch", false, true)]
    [InlineData("short launch", false, false)]
    [InlineData("landing", true, false)]
    [InlineData("merge", true, true)]
    public void A_course_begins_and_ends_on_its_neighbours(string kind, bool startSpeed, bool finishSpeed)
    {
        IBodyMath earth = _sky["Earth"].Body;
        double start = 2461000, finish = start + (kind == "short launch" ? 0.004 : 0.3);
        IBodyMath low = Circle(earth, new Vector3D(10, 20, 1), start, 80, start, 5, 300, AstroConstants.EarthMass);
        IBodyMath high = Circle(earth, new Vector3D(-50, 30, 1), start, 70, finish, 10, 9000, AstroConstants.EarthMass);
        (Vector3D X, Vector3D S) from = TwoPointSplineBodyMath.SetStartXS(earth, low, start);
        (double slow, double fast) = (from.S.Length, TwoPointSplineBodyMath.SetFinishXS(earth, high, finish).S.Length);
        BaseBodyMath course = kind switch
        {
            "spline" => new TwoPointSplineBodyMath(earth, low, high, start, finish),
            "apollo" => new ApolloTwoPointBodyMath(earth, low, high, start, finish, 0.5),
            "apollo, even speed" => new ApolloTwoPointBodyMath(earth, from.X, from.S, high, start, finish, slow, fast),
            "apollo, slow ends" => new ApolloTwoPointBodyMath(earth, from.X, from.S, high, start, finish, slow / 0.5, fast / 0.5),
            "bezier" => new BezierBodyMath(earth, low, high, start, finish, 0.3, 0.3),
            "launch" or "short launch" => new LaunchBodyMath(earth, low, high, start, finish),
            "landing" => new LandingBodyMath(earth, low, high, start, finish),
            _ => new MergeEllipseBodyMath(earth, low, high, start, finish),
        };

        const double Moment = Second / 100;
        AssertMeets(low, start, Moment, startSpeed);
        AssertMeets(high, finish, -Moment, finishSpeed);

        void AssertMeets(IBodyMath neighbour, double jd, double inwards, bool withSpeed)
        {
            Vector3D place = course.GetPosition(jd + inwards);
            Assert.Equal(0, Vector3D.Distance(neighbour.GetPosition(jd), place), 1e-4);
            if (withSpeed)
            {
                Vector3D speed = (course.GetPosition(jd + 2 * inwards) - place) / inwards;
                Vector3D expected = (neighbour.GetPosition(jd + inwards) - neighbour.GetPosition(jd)) / inwards;
                Assert.InRange(Vector3D.Distance(expected, speed) / expected.Length, 0, 0.01);
            }
        }
    }

    [Fact]
    public void A_course_into_a_long_ellipse_meets_it_wherever_it_arrives()
    {
        IBodyMath earth = _sky["Earth"].Body;
        const double Start = 2461000;
        IBodyMath low = Circle(earth, new Vector3D(10, 20, 1), Start, 80, Start, 5, 300, AstroConstants.EarthMass);
        var elements = new ElementSet("Tank", "90000", Start, 50, 40, 0.0105, 30, 60, 14.5, 0);
        var satellite = new SatelliteBodyMath(new SatelliteOrbit(elements, EarthModel.Wgs84), Start - 5, Start + 5);
        satellite.Cache = new OrbitCache("satellite", satellite, earth.Cache!.GetRealPositionFromCache, false, 0);

        // All round the orbit: at its ends, the pull of the Earth's bulge takes the satellite beyond the ellipse of its elements.
        for (double finish = Start + 0.3; finish < Start + 0.37; finish += 0.001)
        {
            var course = new MergeEllipseBodyMath(earth, low, satellite, Start, finish);

            Assert.Equal(0, Vector3D.Distance(low.GetPosition(Start), course.GetPosition(Start + Second / 100)), 1e-4);
            Assert.Equal(0, Vector3D.Distance(satellite.GetPosition(finish), course.GetPosition(finish - Second / 100)), 1e-4);
        }
    }

    [Theory]
    [InlineData(1, 1.03, 0, 0.0082)]
    [InlineData(1, 1.03, 0, 0.004)]
    [InlineData(1, 1.5, 3, 0.3)]
    [InlineData(1, 1.01, 2, 0.02)]
    [InlineData(1.2, 1, 2, 0.02)]
    [InlineData(1, 1.5, -2, 0.02)]
    public void A_climb_ends_at_its_height(double from, double to, double speed, double days)
    {
        double Height(double t) => LaunchBodyMath.Height(from, to, 0, speed, days, t);

        Assert.Equal(from, Height(0), 1e-12);
        Assert.Equal(to, Height(days), 1e-12);
        Assert.Equal(to, Height(days * (1 - 1e-9)), 1e-6);
        Assert.Equal(to + speed, Height(days + 1), 1e-12);
    }

    [Theory]
    [InlineData(0, 1, 0)]
    [InlineData(0, 2 * Math.PI, 2 * Math.PI)]
    [InlineData(-90, 1, 1.5 * Math.PI)]
    [InlineData(90, 13, 4.5 * Math.PI)]
    public void As_many_turns_are_flown_as_the_speed_allows(double degrees, double swept, double angle)
    {
        Vector3D to = QuaternionD.AngleAxis(double.DegreesToRadians(degrees), Vector3D.Up) * Vector3D.Right;

        Assert.Equal(angle, LaunchBodyMath.GetAngle(Vector3D.Right, to, Vector3D.Up, swept / 2, 2), 1e-12);
    }

    [Theory]
    [InlineData(0, 0)]
    [InlineData(28.6, 32.5)]
    [InlineData(28.6, 5)]
    [InlineData(-40, 98)]
    [InlineData(40, 170)]
    public void A_launch_without_a_further_course_circles_at_its_inclination(double latitude, double inclination)
    {
        IBodyMath earth = _sky["Earth"].Body;
        const double Start = 2461000, End = Start + 0.02;
        var launch = new LaunchBodyMath(earth, null, Start, End, new Vector3D(30, latitude, 1), inclination);

        Vector3D place = launch.GetPosition(End + 0.01), later = launch.GetPosition(End + 0.011);

        Vector3D pole = LaunchBodyMath.LocalRotation(earth, Start) * Vector3D.Up;
        double tilt = double.RadiansToDegrees(Vector3D.Angle(pole, Vector3D.Cross(later, place)));
        double flattest = Math.Abs(latitude);
        Assert.Equal(inclination > 90 ? Math.Min(inclination, 180 - flattest) : Math.Max(inclination, flattest), tilt, 1e-6);
        Assert.Equal(1.03, place.Length, 1e-12);
        Assert.Equal(0.10471975512, Vector3D.Angle(place, later), 1e-7);
    }

    [Fact]
    public void A_low_orbit_leads_in_the_direction_asked_for()
    {
        IBodyMath earth = _sky["Earth"].Body;
        const double Start = 2461000, Finish = Start + 0.1;
        var (ground, direction) = (new Vector3D(63, 46, 1), new Vector3D(0.6, 0, -0.8));

        var launch = new LaunchBodyMath(earth, ground, direction, Vector3D.Up, Start, Finish);
        var landing = new LandingBodyMath(earth, ground, direction, Start, Finish);

        Assert.Equal(0, Vector3D.Distance(Ground(earth, ground, Start), launch.GetPosition(Start)), 1e-9);
        Assert.Equal(0, Vector3D.Distance(Ground(earth, ground, Finish), landing.GetPosition(Finish)), 1e-9);
        Assert.Equal(0, Vector3D.Angle(direction, launch.GetPosition(Finish) - launch.GetPosition(Finish - Second)), 0.002);
        Assert.Equal(0, Vector3D.Angle(direction, landing.GetPosition(Start + Second) - landing.GetPosition(Start)), 0.002);

        // The same with another course to join.
        IBodyMath high = Circle(earth, ground, Start, 80, Finish, 10, 9000, AstroConstants.EarthMass);
        var joining = new LaunchBodyMath(earth, high, ground, Vector3D.Up, Start, Finish);
        Assert.Equal(0, Vector3D.Distance(high.GetPosition(Finish), joining.GetPosition(Finish - Second / 100)), 1e-4);
    }

    private static Vector3D Ground(IBodyMath body, Vector3D lonLatAlt, double jd) =>
        LaunchBodyMath.LocalRotation(body, jd) * MathEx.LonLatDegToDecart(lonLatAlt.X, lonLatAlt.Y) * lonLatAlt.Z;

    /// <summary>
    /// A nearly circular orbit that leads over a place on the ground with a heading (degrees from north over east), and on which the craft
    /// is some degrees past it at a date.
    /// </summary>
    private IBodyMath Circle(
        IBodyMath body, Vector3D place, double placeJd, double heading, double jd, double past, double heightKm, double mass)
    {
        Vector3D below = Ground(body, place, placeJd).Normalized;
        Vector3D pole = LaunchBodyMath.LocalRotation(body, placeJd) * Vector3D.Up;
        Vector3D north = (pole - below * Vector3D.Dot(pole, below)).Normalized, east = Vector3D.Cross(below, north);
        (double sin, double cos) = Math.SinCos(double.DegreesToRadians(heading));
        Vector3D ahead = north * cos + east * sin;
        (sin, cos) = Math.SinCos(double.DegreesToRadians(past));

        double radius = place.Z * AstroConstants.EarthRadiusKM + heightKm;
        double speed = Math.Sqrt(mass * 6.672e-20 / radius) * 1.0001;
        EllipticalOrbit orbit = MixedOrbit.StateVectorToOrbit(
            RightHanded(below * cos + ahead * sin) * radius, RightHanded(ahead * cos - below * sin) * speed, mass, jd);
        var circle = new BodyMath(orbit, null, null, BodyMath.EclipticFrame);
        circle.Cache = new OrbitCache("craft", circle, body.Cache!.GetRealPositionFromCache, false, 0);
        return circle;
    }

    private static Vector3D RightHanded(Vector3D place) => new(-place.X, place.Y, place.Z);
}
