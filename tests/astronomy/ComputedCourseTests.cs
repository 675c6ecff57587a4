using Ostrel.Astronomy;
using Ostrel.Astronomy.Planets.Theories;
using Xunit;

namespace Ostrel.Tests;

/// <summary>Courses that come from figures alone: nodes, ellipses, pairs of points.</summary>
public class ComputedCourseTests
{
    [Fact]
    public void A_stored_course_is_read_in_the_axes_of_the_sky_and_bends_to_its_neighbours()
    {
        // Date, period, then the factors of the third to the zeroth power; after two nodes the angle and the size.
        double[] numbers = [100, 7, 0, 0, 0, 0, 0, 0, 10, 0, 0, 1, 2, 3, 110, 9, 0, 0, 0, 0, 0, 0, 0, 0, 0, 101, 2, 3, Math.PI, 120];
        byte[] bytes = [.. numbers.SelectMany(BitConverter.GetBytes)];
        var course = new SplineBodyMath(bytes);
        course.Cache = new OrbitCache("craft", course, _ => new Vector3D(1000, 0, 0), false, 0.1);

        Assert.Equal(new Vector3D(-51, 3, -2), course.GetPosition(105));
        Assert.Equal((8, 120, 100), (course.OrbitPeriod(105), course.OrbitSize(105), course.MinValidDate));
        Assert.InRange(Vector3D.Distance(new Vector3D(949, 3, -2), course.Cache.GetRealPositionFromCache(105)), 0, 0.1);

        // Each is corrected twice: the second time counts from the course itself.
        var (start, finish) = (new Vector3D(1000, 50, 0), new Vector3D(900, 70, 0));
        for (int pass = 0; pass < 2; pass++)
        {
            course.StartCorrection(start, 100, 4);
            course.FinishCorrection(finish, 110, 4);
        }

        Assert.Equal(start, course.GetPosition(100) + new Vector3D(1000, 0, 0));
        Assert.Equal(finish, course.GetPosition(110) + new Vector3D(1000, 0, 0));
        Assert.Equal(new Vector3D(-51, 3, -2), course.GetPosition(105));
        Assert.InRange(Vector3D.Distance(start, course.Cache.GetRealPositionFromCache(100)), 0, 0.1);

        Assert.Equal(Vector3D.Zero, new SplineBodyMath(bytes.AsSpan(0, 13 * 8)).GetPosition(100));
    }

    [Fact]
    public void A_course_through_nodes_passes_them_and_goes_on_straight()
    {
        Vector3D[] places = [new(1, 0, 0), new(0, 0, 2), new(-3, 1, 0)], speeds = [new(0, 0, 1), new(-1, 0, 0), new(0, 0, -1)];

        var course = new SplineBodyMath(places, speeds, [10, 12, 15]);

        Vector3D[] passed = [course.GetPosition(10), course.GetPosition(12 - 1e-9), course.GetPosition(15 - 1e-9)];
        Assert.Equal(places, passed);
        Assert.Equal(places[2] + speeds[2] * 4, course.GetPosition(19));
    }

    [Fact]
    public void Ellipses_of_a_list_flow_into_each_other()
    {
        string Line(double epoch, double eccentricity, double node, double anomaly)
        {
            char[] line = new string(' ', 340).ToCharArray();
            foreach ((int column, double value) in new[]
                { (0, epoch), (51, eccentricity), (99, 5), (123, node), (147, 30), (219, anomaly), (267, 1.5), (315, 671) })
            {
                FormattableString.Invariant($"{value}").CopyTo(0, line, column, FormattableString.Invariant($"{value}").Length);
            }

            return new string(line);
        }

        var course = new MultiEllipseBodyMath([Line(2461000.5, 0.1, 20, 0), Line(2461100.5, 0.2, 24, 55)]);

        var first = new EllipticalOrbit(1.35 * AstroConstants.KmPerAu, 0.1, 5, 20, 30, 0, 671, 2461000.5);
        Vector3D start = first.PositionAtTime(2461000.5) / AstroConstants.EarthRadiusKM;
        Assert.Equal(0, Vector3D.Distance(new Vector3D(-start.X, start.Y, start.Z), course.GetPosition(2461000.5)), 1e-6);
        Assert.Equal(0, Vector3D.Distance(course.GetPosition(2461100.5 - 1e-7), course.GetPosition(2461100.5)), 0.1);
        Assert.Equal((0.1, 0.2, 0.2), (course.Eccentricity(2461050), course.Eccentricity(2461200), course.MaxEccentricity));
        Assert.Throws<FormatException>(() => new MultiEllipseBodyMath(["2461000.5"]));
    }

    [Fact]
    public void A_changing_ellipse_keeps_its_own_revolutions()
    {
        var orbit = new EllipticalOrbit(7000, 0, 30, 40, 0, 0, 0.1, 2461000);
        var course = new DynamicEllipseBodyMath(orbit, BodyMath.EclipticFrame) { GetPericenter = jd => 7000 * Math.Pow(4, (jd - 2461000) / 3) };

        double last = course.CalculateDynamicPeriods(2461000, 2461003);

        // Four times as far takes eight times as long; each revolution begins in the pericentre.
        Assert.Equal(0.1, course.OrbitPeriod(2461000), 1e-9);
        Assert.InRange(course.OrbitPeriod(last), 0.5, 0.8);
        Assert.InRange(last, 2461002.5, 2461003.4);
        Vector3D pericentre = course.GetPosition(2461000).Normalized;
        Assert.All(course.Epoches, epoch => Assert.Equal(0, Vector3D.Angle(pericentre, course.GetPosition(epoch)), 1e-6));
        Assert.Equal(4 * 7000 / AstroConstants.EarthRadiusKM, course.GetPosition(2461003).Length, 1e-6);
    }

    [Theory]
    [InlineData(100, 130)]
    [InlineData(100, 70)]
    public void Paths_through_two_points_pass_both_of_them(double one, double other)
    {
        var (apsis, point) = (new Vector3D(2, 0.3, 0), new Vector3D(-1, 0.1, 2.5));
        var ellipse = new TwoPointEllipseBodyMath(apsis, point, one, other);
        Assert.Equal(0, Vector3D.Distance(apsis, ellipse.GetPosition(one)), 1e-9);
        Assert.Equal(0, Vector3D.Distance(point, ellipse.GetPosition(other)), 1e-9);
        Assert.True(Vector3D.Cross(apsis, ellipse.GetPosition(one + 0.1)).Y < 0, "not eastwards");
    }

    [Fact]
    public void A_path_round_the_pole_keeps_its_speeds()
    {
        // Eastwards, and a little outwards and up.
        var (start, finish, speed) = (new Vector3D(2, 0.3, 0), new Vector3D(-1, 0.1, 2.5), new Vector3D(0.1, 0.01, 0.3));

        var circle = new TwoPointCircleBodyMath(start, finish, speed, new Vector3D(-0.2, 0, -0.1), 100, 130);

        Assert.Equal(0, Vector3D.Distance(start, circle.GetPosition(100)), 1e-9);
        Assert.Equal(0, Vector3D.Distance(finish, circle.GetPosition(130)), 1e-9);
        Assert.InRange(Vector3D.Distance(speed, (circle.GetPosition(100 + 1e-5) - start) / 1e-5), 0, 1e-3);
    }
}
