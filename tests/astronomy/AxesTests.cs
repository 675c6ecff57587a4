using Ostrel.Astronomy;
using Ostrel.Astronomy.Planets.Theories;
using Ostrel.Astronomy.Planets.Theories.Rotation;
using Xunit;

namespace Ostrel.Tests;

/// <summary>How the bodies are turned.</summary>
public class AxesTests
{
    private readonly SkyOfDates _sky = new();

    // Longitudes are east. Saturn's longitude is that of no solid ground.
    [Theory]
    [InlineData("2020-10-13 23:00", "Mars", -157.1, -20.5)]
    [InlineData("2025-01-12 20:20", "Mars", 71.0, 10.8)]
    [InlineData("2024-12-15 21:00", "Moon", 4.9, -6.5)]
    [InlineData("2017-10-16 00:00", "Saturn", double.NaN, 27.0)]
    [InlineData("2025-03-23 00:00", "Saturn", double.NaN, 0.0)]
    public void This_point_of_the_globe_faces_the_Earth(string utc, string body, double longitude, double latitude)
    {
        (double Longitude, double Latitude) found = _sky.FacingEarth(body, SkyOfDates.Tdb(utc));

        Assert.Equal(latitude, found.Latitude, 0.1);
        if (!double.IsNaN(longitude))
        {
            Assert.Equal(longitude, found.Longitude, 0.1);
        }
    }

    [Fact]
    public void A_place_on_the_Earth_lies_under_its_stars()
    {
        double jd = SkyOfDates.Tdb("2024-01-01 07:12");

        Vector3D place = OnSky(_sky["Earth"].Body, jd, MathEx.LonLatDegToDecart(100, 40));

        Vector3D equatorial = QuaternionD.XRotation(0.4090928022894658) * new Vector3D(-place.X, place.Y, place.Z);
        Assert.Equal(308.23, MathEx.Remainder(double.RadiansToDegrees(Math.Atan2(-equatorial.Z, equatorial.X)), 360), 0.01);
        Assert.Equal(39.92, double.RadiansToDegrees(Math.Asin(equatorial.Y)), 0.01);
    }

    // In the axes of the sky, at J2000.
    [Theory]
    [InlineData("Earth", 0, 0.9175, -0.3978)]
    [InlineData("Mars", -0.4462, 0.8932, 0.0555)]
    [InlineData("Saturn", -0.0855, 0.8825, -0.4624)]
    public void North_poles_point_where_they_should(string body, double x, double y, double z) =>
        Assert.InRange(
            Vector3D.Distance(new Vector3D(x, y, z), OnSky(_sky[body].Body, AstroConstants.J2000, Vector3D.Up)), 0, 2e-4);

    [Fact]
    public void Greenwich_lies_where_it_should_at_J2000() =>
        Assert.InRange(
            Vector3D.Distance(
                new Vector3D(-0.1770, 0.3915, 0.9030),
                OnSky(_sky["Earth"].Body, AstroConstants.J2000, MathEx.LonLatDegToDecart(0, 0))),
            0,
            1e-4);

    [Fact]
    public void The_Great_Red_Spot_comes_round_in_less_than_ten_hours()
    {
        IBodyMath jupiter = _sky["Jupiter"].Body;

        // Measured from 2021 to 2025; some years before it took a second less.
        double turn = new TimeSpan(9, 55, 43).TotalDays;

        // A hundred turns: half a second too much for each would show as 0.5 degrees.
        Assert.InRange(QuaternionD.Angle(jupiter.GetSpin(2460000), jupiter.GetSpin(2460000 + 100 * turn)), 0, double.DegreesToRadians(0.5));
    }

    [Theory]
    [InlineData("Venus", 243.01848398589195)]
    [InlineData("Mars", 1.02595675596)]
    [InlineData("Earth", 0.9972695583333334)]
    public void Periods_are_positive_whichever_way_a_body_turns(string body, double days) =>
        Assert.Equal(days, _sky[body].Body.RotationPeriod, 1e-9);

    [Fact]
    public void Venus_turns_backwards()
    {
        Assert.True(TurnAboutEclipticNorth("Earth") > 0);
        Assert.True(TurnAboutEclipticNorth("Mars") > 0);
        Assert.True(TurnAboutEclipticNorth("Venus") < 0);
    }

    [Fact]
    public void Precession_gives_the_published_angles()
    {
        // Arcseconds: now, a century later, and a hundred centuries ago, where nothing may be clamped.
        AssertAngles(0, 84381.406, 0, 84381.406, 0);
        AssertAngles(1, 84334.571055, 8.174070, 84381.423758, 5037.401230);
        AssertAngles(-100, 87227.830005, -10247.315319, 89609.697538, -503310.833914);

        static void AssertAngles(double centuries, double epsilon, double chi, double omega, double psi)
        {
            Vector4D angles = Precession.PrecessionAnglesVondrak(AstroConstants.J2000 + centuries * 36525) * (648000 / Math.PI);
            Assert.Equal(epsilon, angles.X, 1e-5);
            Assert.Equal(chi, angles.Y, 1e-5);
            Assert.Equal(omega, angles.Z, 1e-5);
            Assert.Equal(psi, angles.W, 1e-5);
        }
    }

    [Fact]
    public void The_older_precession_agrees_with_the_newer()
    {
        PrecessionAngles angles = PrecessionAngles.PrecObliquity_P03LP(1);
        Assert.Equal(5029.901769, angles.PA, 1e-5);
        Assert.Equal(84334.570402, angles.EpsA, 1e-5);
        EclipticPole pole = EclipticPole.EclipticPrecession_P03LP(1);
        Assert.Equal(4.392933, pole.PA, 1e-5);
        Assert.Equal(-46.759445, pole.QA, 1e-5);

        const double Jd = 2470000;
        Assert.InRange(
            QuaternionD.Angle(new EarthRotationModel().ComputeEquatorOrientation(Jd), new SEarthRotationModel().ComputeEquatorOrientation(Jd)),
            0,
            1e-4);
    }

    [Fact]
    public void The_precession_is_summed_once_a_day()
    {
        var earth = new SEarthRotationModel();

        VondrakPrecessionAngles first = earth.Precession(2460000);

        Assert.Equal(first, earth.Precession(2460001));
        Assert.NotEqual(first, earth.Precession(2460001.1));
    }

    [Fact]
    public void A_node_that_runs_round_comes_back()
    {
        var model = new PrecessingRotationModel(5, 0, AstroConstants.J2000, 61, 145, 7.0128);

        QuaternionD start = model.ComputeEquatorOrientation(AstroConstants.J2000);
        Assert.InRange(QuaternionD.Angle(start, model.ComputeEquatorOrientation(AstroConstants.J2000 + 7.0128)), 0, 1e-7);
        Assert.InRange(QuaternionD.Angle(start, model.ComputeEquatorOrientation(AstroConstants.J2000 + 3.5064)), 1, Math.PI);
    }

    /// <summary>Positive where the ground runs eastwards, as on the Earth.</summary>
    private double TurnAboutEclipticNorth(string body)
    {
        Vector3D ground = MathEx.LonLatDegToDecart(0, 0);
        Vector3D now = OnSky(_sky[body].Body, 2460000, ground), later = OnSky(_sky[body].Body, 2460000.1, ground);

        // The axes of the sky are left-handed.
        return -Vector3D.Cross(now, later).Y;
    }

    /// <summary>Where a point of the globe stands, from its centre, in the axes of the sky.</summary>
    private static Vector3D OnSky(IBodyMath body, double jd, Vector3D onGlobe) =>
        QuaternionD.Rh2Lh2(QuaternionD.Conjugate(body.GetSpin(jd) * body.GetEquatorOrientation(jd))) * onGlobe;
}
