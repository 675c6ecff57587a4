using Ostrel.Astronomy;
using Ostrel.Astronomy.Planets.Theories;
using Xunit;

namespace Ostrel.Tests;

public class OrbitCacheTests
{
    [Fact]
    public void A_year_of_the_Moon_is_right_to_a_second_of_arc_and_costs_few_evaluations()
    {
        var moon = new CountingBody(PrimaryPlanets.CreateMoon().GetPosition, 27.3);
        var cache = new OrbitCache("Moon", moon, null, false, 0.1);
        double worst = 0;
        for (double jd = 2460000; jd < 2460365; jd += 0.25)
        {
            // A new model answers exactly, an old one from its hourly window.
            Vector3D exact = PrimaryPlanets.CreateMoon().GetPosition(jd);
            worst = Math.Max(worst, Vector3D.Angle(exact, cache.GetPositionFromCache(jd)));
        }

        Assert.InRange(double.RadiansToDegrees(worst) * 3600, 0, 1);
        Assert.InRange(moon.Calls, 1, 4000);
    }

    [Fact]
    public void A_date_is_asked_for_once()
    {
        var body = new CountingBody(jd => new Vector3D(jd + 7, 1, 0), 0.5);
        var cache = new OrbitCache("", body, null, false, accuracy: 0);

        // Julian date 0 is a date like any other.
        Assert.Equal(7, cache.GetPositionFromCache(0).X);
        Assert.Equal(7, cache.GetPositionFromCache(0).X);
        Assert.Equal(1, body.Calls);

        cache.ResetCache();
        cache.GetPositionFromCache(0);
        cache.GetPositionFromCache(1);
        Assert.Equal(3, body.Calls);
    }

    [Fact]
    public void Places_add_up_along_the_parents()
    {
        var planet = new OrbitCache("", new CountingBody(_ => new Vector3D(100, 0, 0), 10), null, false, 0.1);
        var moon = new OrbitCache("", new CountingBody(_ => new Vector3D(0, 5, 0), 10), planet.GetRealPositionFromCache, false, 0.1);

        Assert.Equal(new Vector3D(100, 5, 0), moon.GetRealPositionFromCache(2460000));
        Assert.Equal(new Vector3D(0, 5, 0), moon.GetPositionFromCache(2460000));
    }

    [Fact]
    public void Another_model_takes_over_at_once()
    {
        var cache = new OrbitCache("", new CountingBody(_ => new Vector3D(1, 0, 0), 10), null, false, 0.1);
        cache.GetPositionFromCache(2460000);

        cache.SetBodyMath(new CountingBody(_ => new Vector3D(2, 0, 0), 10));

        Assert.Equal(2, cache.GetPositionFromCache(2460000).X);
    }

    [Fact]
    public void A_body_without_a_rotation_says_so()
    {
        var body = new BodyMath(new SunOrbit(), null, null, BodyMath.EclipticFrame);

        Assert.False(body.HasRotation());
        Assert.Equal(double.PositiveInfinity, body.RotationPeriod);
        Assert.True(body.Validate(1e9));
        Assert.Equal(0, QuaternionD.Angle(QuaternionD.Identity, body.GetEquatorOrientation(2460000)));
    }

    private sealed class CountingBody : BaseBodyMath
    {
        private readonly Func<double, Vector3D> _place;

        public CountingBody(Func<double, Vector3D> place, double periodDays)
        {
            _place = place;
            FixedOrbitPeriod = periodDays;
        }

        public int Calls { get; private set; }

        public override Vector3D GetPosition(double jd)
        {
            Calls++;
            return _place(jd);
        }
    }
}
