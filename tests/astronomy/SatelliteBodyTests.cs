using Ostrel.Astronomy;
using Ostrel.Astronomy.Satellites;
using Xunit;

namespace Ostrel.Tests;

public class SatelliteBodyTests
{
    private const double EarthRadiusKm = 6371;

    private static readonly SatelliteOrbit _station = new(
        ElementSet.Parse("ISS", "1 25544U 98067A   26327.20353680  .00007096  00000+0  13418-3 0  9998",
            "2 25544  51.6320 233.1644 0007425  56.0849 304.0845 15.49560282596402"), EarthModel.Wgs84);

    private static readonly double _start = Math.Ceiling(_station.EpochJdUtc - 3);

    private readonly IBodyMath _earth = PrimaryPlanets.CreateEarth(PrimaryPlanets.CreateSun());
    private readonly SatelliteBodyMath _body = new(_station, _start, _start + 8);

    [Fact]
    public void The_satellite_stands_over_the_same_point_of_the_turning_globe_as_its_elements_say()
    {
        for (var jd = _start; jd < _start + 8; jd += 0.37)
        {
            var tdb = AstroDate.JDtoTDB(jd);
            var globe = QuaternionD.Rh2Lh2(QuaternionD.Conjugate(_earth.GetSpin(tdb) * _earth.GetEquatorOrientation(tdb)));
            MathEx.DecartToLonLatDeg(QuaternionD.Conjugate(globe) * _body.GetPosition(jd), out var longitude, out var latitude);

            var point = _body.GetCoordGeo(jd);

            Assert.Equal(0, Math.IEEERemainder(longitude - point.LongitudeDegrees, 360), 0.01);
            // One latitude is seen from the centre, the other stands upright on the ellipsoid.
            Assert.Equal(point.LatitudeDegrees, latitude, 0.2);
            Assert.InRange(point.AltitudeKm, 400, 450);
        }
    }

    [Fact]
    public void Outside_its_window_the_satellite_goes_on_without_a_jump()
    {
        var period = _body.OrbitPeriod(_start);
        const double Second = 1.0 / 86400;
        foreach (var end in new[] { _body.MinValidDate, _body.MaxValidDate })
        {
            Assert.Equal(_body.Position(end), _body.GetPosition(end));
            var before = _body.GetPosition(end) - _body.GetPosition(end - Second);
            var after = _body.GetPosition(end + Second) - _body.GetPosition(end);
            Assert.InRange((after - before).Length * EarthRadiusKm, 0, 0.02);
        }

        foreach (var turns in new[] { -5000.3, -7.7, 137.2, 50_000.9 })
        {
            var jd = (turns < 0 ? _body.MinValidDate : _body.MaxValidDate) + turns * period;
            Assert.False(_body.Validate(jd));
            Assert.True(double.IsFinite(_body.GetPosition(jd).Length));
        }
        // One revolution before the window: the first place, less the drift of one revolution.
        var drift = _body.Position(_start + period) - _body.Position(_start);
        Assert.Equal(drift.Length, (_body.GetPosition(_start - period) - _body.GetPosition(_start)).Length, 1e-6);
        Assert.Equal(_body.GetCoordGeo(_start + 8), _body.GetCoordGeo(_start + 300));
    }

    [Fact]
    public void A_satellite_that_comes_down_leaves_its_error_and_throws_nothing()
    {
        var falling = ElementSet.Parse("MINOTAUR R/B",
            "1 28872U 05037B   05333.02012661  .25992681  00000-0  24476-3 0  1534", "2 28872  96.4736 157.9986 0303955 244.0492 110.6523 16.46015938 10708");
        var body = new SatelliteBodyMath(new(falling, EarthModel.Wgs84), falling.EpochJdUtc, falling.EpochJdUtc + 0.01) { Error = null };
        Assert.NotEqual(Vector3D.Zero, body.GetPosition(falling.EpochJdUtc));
        Assert.Null(body.Error);

        Assert.Equal(Vector3D.Zero, body.Position(falling.EpochJdUtc + 1));

        Assert.Equal(PropagationError.SatelliteInsideEarth, body.Error?.Error);
        Assert.Equal(falling.EpochJdUtc + 1, body.Error!.Value.JdUtc, 1e-9);
    }

    [Fact]
    public void Of_several_element_sets_the_last_one_before_the_date_counts()
    {
        SatelliteOrbit Later(double days) => new(_station.Elements with { EpochJdUtc = _station.EpochJdUtc + days }, EarthModel.Wgs84);
        var (first, second, third) = (Later(0), Later(1), Later(2));

        _body.AddTles([third, first, second]);

        Assert.Equal(first.EpochJdUtc, _body.MinValidDate);
        Assert.Same(first, _body.Orbit(first.EpochJdUtc - 5));
        Assert.Same(first, _body.Orbit(second.EpochJdUtc));
        Assert.Same(second, _body.Orbit(second.EpochJdUtc + 0.1));
        Assert.Same(third, _body.Orbit(third.EpochJdUtc + 100));
    }

    // The same triple as the published directions of the axes: x away from the equinox, y to the pole of the ecliptic.
    [Fact]
    public void A_place_on_the_ground_turns_with_the_Earth()
    {
        var greenwich = new StationaryBodyMath(_earth, 0, 0, 1);

        Assert.InRange((greenwich.GetPosition(2451545.0) - new Vector3D(-0.1770, 0.3915, 0.9030)).Length, 0, 1e-4);
        var local = QuaternionD.Rh2Lh2(QuaternionD.Conjugate(greenwich.GetSpin(2451545.0) * greenwich.GetEquatorOrientation(2451545.0)));
        Assert.InRange((local * Vector3D.Up - greenwich.GetPosition(2451545.0)).Length, 0, 1e-9);
        Assert.Equal(_earth.RotationPeriod, greenwich.OrbitPeriod(0));
    }
}
