using System.Globalization;
using Ostrel.NoctovaPro.Core;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>Eclipses, transits and places of the last two thousand years, against the figures that observatories and chronicles give.</summary>
public sealed class PublishedEventsTests : IDisposable
{
    private const int Sun = 0, Mercury = 1, Venus = 2, Jupiter = 5, Moon = 31, Miranda = 75, Triton = 81, Pluto = 91, Charon = 92;
    private const double Minute = 1 / 1440.0, Second = Minute / 60;

    /// <summary>Longitude of the Great Red Spot on our map of Jupiter.</summary>
    private const double SpotOnMap = -48.515625;

    private readonly Stage _stage = new(draw: false);
    private readonly Objects _objects = new();
    private readonly Observer _observer;
    private readonly Navigator _navigator;

    public PublishedEventsTests()
    {
        SkyCoreBase.GetSimulateLightSpeed = () => true;
        SkyCoreBase.GetNavigator = () => _navigator;
        _objects.Initialize();
        _observer = new Observer(_objects.Earth!, new Location(51.48, 0, 0));
        _navigator = new Navigator(_observer);
    }

    public void Dispose() => _stage.Dispose();

    [Theory]
    [InlineData(Mercury, "1960-11-07 14:34", "1960-11-07 19:12")]
    [InlineData(Venus, "1882-12-06 13:57", "1882-12-06 20:15")]
    public void A_planet_crosses_the_Sun_on_time_for_the_centre_of_the_Earth(int id, string begin, string end)
    {
        var (first, last) = (Jd(begin), Jd(end));
        Assert.Equal(0, (Contact(jd => Gap(Body(id), jd, fromGround: false, 1), first - 0.05, first + 0.05) - first) / Minute, 1.0);
        Assert.Equal(0, (Contact(jd => Gap(Body(id), jd, fromGround: false, 1), last - 0.05, last + 0.05) - last) / Minute, 1.0);
    }

    [Fact]
    public void Wadesboro_saw_the_Sun_total_in_May_1900()
    {
        _observer.CurrentLocation = new Location(34.97, -80.08, 0);
        var (first, last) = (Jd("1900-05-28 13:45:10"), Jd("1900-05-28 13:46:50"));
        var middle = (first + last) / 2;
        Assert.Equal(0, (Contact(Total, first - (5 * Minute), middle) - first) / Second, 15.0);
        Assert.Equal(0, (Contact(Total, middle, last + (5 * Minute)) - last) / Second, 15.0);
    }

    /// <summary>Clay tablets tell of the day that became night for a moment.</summary>
    [Fact]
    public void Babylon_saw_the_Sun_total_in_136_BC()
    {
        _observer.CurrentLocation = new Location(32.54, 44.42, 0);
        var morning = AstroDate.CalculateJd(-135, 4, 15, 5, 25, 0, 0, AstronomyTimeZoneInfo.Utc);
        var total = Enumerable.Range(-900, 1800).Select(i => morning + (i * Second * 2)).Where(jd => Total(jd) < 0).ToList();
        Assert.InRange(total.Count * 2, 30, 200);
        Assert.InRange((total[0] - morning) / Minute, -15, 15);
    }

    [Theory]
    [InlineData("2022-11-15 06:14")]
    [InlineData("2022-11-15 16:09")]
    public void The_Great_Red_Spot_stands_in_the_middle_of_the_disc(string date)
    {
        var jupiter = Body(Jupiter);
        var jd = Contact(time => Math.IEEERemainder(Facing(jupiter, time, default).Longitude - SpotOnMap, 360), Jd(date) - 0.05, Jd(date) + 0.05);
        Assert.Equal(0, (jd - Jd(date)) / Minute, 10.0);
    }

    [Theory]
    [InlineData(Triton, "1989-08-25")]
    [InlineData(Miranda, "1986-01-24")]
    public void The_south_of_these_moons_was_turned_to_the_passing_spacecraft(int id, string date) =>
        Assert.InRange(Facing(Body(id), Jd(date), default).Latitude, -90, -30);

    /// <summary>Widest open in October 2017, and edge-on in March 2025.</summary>
    [Theory]
    [InlineData("2017-10-16", 26.98)]
    [InlineData("2025-03-23 16:30", 0)]
    public void The_rings_of_Saturn_are_open_as_published(string date, double latitude) =>
        Assert.Equal(latitude, Facing(Body(6), Jd(date), default).Latitude, 0.03);

    /// <summary>A bound moon always has its parent over the same point, which is the zero of its map.</summary>
    [Theory]
    [InlineData(Pluto, Charon, 5)]
    [InlineData(Charon, Pluto, 5)]
    [InlineData(71, 7, 5)]
    [InlineData(72, 7, 5)]
    [InlineData(73, 7, 5)]
    [InlineData(74, 7, 5)]
    [InlineData(Miranda, 7, 5)]
    [InlineData(Triton, 8, 15)]
    public void The_parent_stands_over_the_zero_of_the_map(int id, int parent, double tolerance)
    {
        for (var year = 1980; year <= 2050; year += 7)
        {
            var jd = AstroDate.CalculateJd(year, 3, 5, 7, 0, 0, 0, AstronomyTimeZoneInfo.Utc);
            var (longitude, latitude) = Facing(Body(id), jd, Body(parent).GetPosition(jd, Vector3D.Zero), light: false);
            Assert.InRange(Math.Max(Math.Abs(Math.IEEERemainder(longitude, 360)), Math.Abs(latitude)), 0, tolerance);
        }
    }

    [Fact]
    public void Antares_rises_and_sets_at_Helsinki()
    {
        _observer.CurrentLocation = new Location(60.17, 24.94, 0);
        var antares = _objects.SkyObject(SkyObjectType.Star, 80763)!;
        var noon = Jd("2026-06-15 12:00");
        Assert.Equal(0, (antares.GetCrossTime(_navigator, 0, 1, noon, noon + 0.5) - Jd("2026-06-15 19:06:30")) / Minute, 1.0);
        Assert.Equal(0, (antares.GetCrossTime(_navigator, 0, -1, noon, noon + 0.5) - Jd("2026-06-15 23:22:45")) / Minute, 1.0);
    }

    [Theory]
    [InlineData(SkyObjectType.Planet, "Pluto", "2015-07-14 12:00", 284.818, -20.757, 10)]
    [InlineData(SkyObjectType.Comet, "1P/Halley", "1986-04-16", 196.05, -40.55, 60)]
    public void Far_bodies_stand_where_they_were_seen(SkyObjectType type, string name, string date, double ra, double dec, double arcSeconds)
    {
        var body = _objects.SkyObjects<SolarObject>(type).First(one => one.Name == name);
        var jd = Jd(date);
        var (across, up) = (((15 * body.GetRa(jd, _navigator, false)) - ra) * Math.Cos(double.DegreesToRadians(dec)), body.GetDec(jd, _navigator, false) - dec);
        Assert.InRange(double.Hypot(across, up) * 3600, 0, arcSeconds);
    }

    private static double Jd(string date) =>
        AstroDate.Convert(DateTime.Parse(date, CultureInfo.InvariantCulture, DateTimeStyles.AssumeUniversal | DateTimeStyles.AdjustToUniversal))!.Value.Jd;

    private SolarObject Body(int id) => (SolarObject)_objects.SkyObject(SkyObjectType.Planet, id)!;

    private double Total(double jd) => Gap(Body(Moon), jd, fromGround: true, -1);

    /// <summary>Degrees between the limbs of the Sun and a body: the outer ones with sign 1, with -1 those that meet when the Sun is covered.</summary>
    private double Gap(SolarObject body, double jd, bool fromGround, int sign)
    {
        var eye = fromGround ? _navigator.Position(jd) : Vector3D.Zero;
        var (sun, other) = (Body(Sun).GetPosition(jd, _navigator) - eye, body.GetPosition(jd, _navigator) - eye);
        var (sunRadius, radius) = (Math.Asin(Body(Sun).Radius / sun.Length), Math.Asin(body.Radius / other.Length));
        return SkyUtils.Angle(sun, other) - double.RadiansToDegrees((sunRadius * sign) + radius);
    }

    /// <summary>When a value changes its sign.</summary>
    private static double Contact(Func<double, double> value, double from, double to)
    {
        var before = value(from) > 0;
        Assert.NotEqual(before, value(to) > 0);
        while (to - from > Second / 10)
        {
            var middle = (from + to) / 2;
            if (value(middle) > 0 == before)
                from = middle;
            else
                to = middle;
        }
        return (from + to) / 2;
    }

    /// <summary>Longitude and latitude of the point of a globe over which somebody stands: from the Sun's centre, or, without a place, the Earth.</summary>
    private (double Longitude, double Latitude) Facing(SolarObject body, double jd, Vector3D from, bool light = true)
    {
        var toBody = light ? body.GetPosition(jd, _navigator) : body.GetPosition(jd, Vector3D.Zero) - from;
        var local = (light ? body.LocalRotation(jd, _navigator) : body.LocalRotation(jd)).Inverse() * -toBody.Normalized;
        var zero = MathEx.LonLatDegToDecart(0, 0);
        var east = MathEx.LonLatDegToDecart(90, 0);
        return (double.RadiansToDegrees(Math.Atan2(Vector3D.Dot(local, east), Vector3D.Dot(local, zero))), double.RadiansToDegrees(Math.Asin(local.Y)));
    }
}
