using System.Globalization;
using Ostrel.NoctovaPro.Core;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>Moons in the shadows of their planets and behind them. Both are flattened: a moon far out may pass over a pole.</summary>
public sealed class MoonEclipseTests : IDisposable
{
    private readonly Stage _stage = new(draw: false);
    private readonly Objects _objects = new();
    private readonly Navigator _navigator;

    public MoonEclipseTests()
    {
        SkyCoreBase.GetSimulateLightSpeed = static () => true;
        SkyCoreBase.GetNavigator = () => _navigator;
        _objects.Initialize();
        _navigator = new(new Observer(_objects.Earth!, new Location(0, 0, 0)));
    }

    public void Dispose() => _stage.Dispose();

    /// <summary>For three years of six Callisto goes dark once in each of its months, and then for three years never.</summary>
    [Theory]
    [InlineData("2019-10-01", "2022-11-01", "2019-11-26", "2022-07-25")]
    [InlineData("2025-01-01", "2028-12-01", "2025-06-14", "2028-05-21")]
    [InlineData("2031-06-01", "2034-12-01", "2031-09-26", "2034-06-11")]
    public void Callisto_is_eclipsed_in_its_seasons(string from, string to, string first, string last)
    {
        var callisto = _objects.SolarObjects().First(static body => body.Name == "Callisto");
        var dark = new List<double>();
        for (var jd = Jd(from); jd < Jd(to); jd += 0.01)
            if (callisto.SunlightPastPlanet(jd, _navigator) <= 0)
                dark.Add(jd);
        Assert.Equal((first, last), (Day(dark[0]), Day(dark[^1])));
    }

    /// <summary>Seen from far over its equator, Jupiter is a fifteenth lower than wide, and so is his shadow.</summary>
    [Theory]
    [InlineData(0.97, 0, true)]
    [InlineData(1.03, 0, false)]
    [InlineData(0, 0.92, true)]
    [InlineData(0, 0.97, false)]
    [InlineData(0.68, 0.68, true)]
    [InlineData(0.7, 0.7, false)]
    public void A_planet_hides_what_its_outline_covers(double along, double up, bool isHidden)
    {
        var jd = Jd("2027-01-01");
        var jupiter = _objects.SkyObject<SolarObject>(SkyObjectType.Planet, 5)!;
        var moon = _objects.SolarObjects().First(static body => body.Name == "Callisto");
        var axis = jupiter.LocalRotation(jd, _navigator) * Vector3D.Up;
        var (middle, place) = (jupiter.GetPosition(jd, _navigator), moon.GetPosition(jd, _navigator));

        // From a place so that the line to the moon passes Jupiter's middle at the wanted distance, square to it.
        var side = Vector3D.Cross(axis, place - middle).Normalized;
        var past = middle + (((side * along) + (axis * up)) * jupiter.Radius);
        Assert.Equal(isHidden, moon.IsBehindParent(past + ((past - place) * 1000), jd, _navigator));
    }

    private static double Jd(string day) => DateTime.Parse(day, CultureInfo.InvariantCulture).ToOADate() + 2415018.5;
    private static string Day(double jd) => DateTime.FromOADate(jd - 2415018.5).ToString("yyyy-MM-dd", CultureInfo.InvariantCulture);
}
