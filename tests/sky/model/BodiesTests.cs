using System.Globalization;
using Ostrel.NoctovaPro.Core;
using Ostrel.Sky;
using Ostrel.Sky.Data;
using Xunit;

namespace Ostrel.Tests;

/// <summary>Light and shadow, memory and defaults of the solar system's bodies.</summary>
public sealed class BodiesTests : IDisposable
{
    private readonly Stage _stage = new(draw: false);
    private readonly Objects _objects = new();
    private readonly Navigator _navigator;
    private bool _light = true;

    public BodiesTests()
    {
        SkyCoreBase.GetSimulateLightSpeed = () => _light;
        SkyCoreBase.GetNavigator = () => _navigator;
        _objects.Initialize();
        _navigator = new Navigator(new Observer(_objects.Earth!, new Location(45, 0, 0)));
    }

    private SolarObject Moon => _objects.Moon!;

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void The_observer_stands_on_a_flattened_Earth()
    {
        var jd = Jd("2024-01-01");
        Assert.Equal(0.19, SkyUtils.Angle(_navigator.Position(jd), _navigator.Up(jd)), 0.005);
        Assert.Equal(6367.5, _navigator.Position(jd).Length * 6371, 1);
    }

    /// <summary>14 March 2025: the middle of a total eclipse.</summary>
    [Fact]
    public void The_Moon_passes_through_the_Earths_shadow()
    {
        var (middle, dayBefore) = (Jd("2025-03-14 06:59"), Jd("2025-03-13 06:59"));
        Assert.True(Moon.CheckInEarthShadow(middle, _objects.Earth!));
        Assert.False(Moon.CheckInEarthShadow(dayBefore, _objects.Earth!));
        Assert.InRange(Moon.GetMagnitude(_objects.Sun!, middle, _navigator), -3, 3);
        Assert.InRange(Moon.GetMagnitude(_objects.Sun!, dayBefore, _navigator), -13, -12);

        // Its light goes and comes without a jump at the borders of umbra and penumbra.
        var before = SolarMagnitude.NewMoonShadowFactor(Moon, _objects.Sun!, middle - 0.2, _navigator);
        Assert.Equal(1, before);
        for (var jd = middle - 0.2; jd < middle + 0.2; jd += 10 / 86400.0)
        {
            var factor = SolarMagnitude.NewMoonShadowFactor(Moon, _objects.Sun!, jd, _navigator);
            Assert.InRange(factor - before, -0.02, 0.02);
            before = factor;
        }
    }

    /// <summary>
    /// Eye estimates of 1893 differ from today's figures by half a magnitude at most; the plain model of the Moon is too bright at the quarters.
    /// </summary>
    [Fact]
    public void Older_formulas_tell_much_the_same_brightness()
    {
        var (jd, middle, sun) = (Jd("2025-01-21"), Jd("2025-03-14 06:59"), _objects.Sun!);
        foreach (var id in (int[])[1, 2, 4, 5, 6, 7, 8, 91])
        {
            var planet = _objects.SkyObject<PlanetSolarObject>(SkyObjectType.Planet, id)!;
            var older = SolarMagnitude.Mueller1893ApparentMagnitude(planet, sun, jd, _navigator)!.Value;
            Assert.InRange(older - SolarMagnitude.PlanetApparentMagnitude(planet, sun, jd, _navigator)!.Value, -0.5, 0.5);
        }
        Assert.Null(SolarMagnitude.Mueller1893ApparentMagnitude(_objects.Earth!, sun, jd, _navigator));
        foreach (var moment in (double[])[jd, middle - 1, middle])
            Assert.InRange(SolarMagnitude.MoonApparentMagnitude(Moon, sun, moment, _navigator) - Moon.GetMagnitude(sun, moment, _navigator), -1, 0.7);

        // The shadow as an angle and as a cone.
        var (umbra, penumbra) = SolarMagnitude.EarthShadowRadiiAtLunarDistance(Moon, sun, middle, _navigator);
        Assert.Equal(1, umbra.Y / umbra.Z, 0.05);
        Assert.Equal(1, penumbra.Y / penumbra.Z, 0.05);
        Assert.Equal(2 * 959.6 * 1.02, penumbra.X - umbra.X, 30.0);
    }

    /// <summary>Against the published direction of its pole.</summary>
    [Fact]
    public void The_Moons_north_leans_as_one_sees_it()
    {
        const double Date = 2457102.5;
        _navigator.GetObserver.CurrentLocation = new(51.48, 0, 0);
        var (sight, pole) = (Moon.GetPosition(Date, _navigator).Normalized, ReferenceData.ReadLines("jpl/axis-moon.tsv")
            .Select(line => line.Split('\t')).First(row => row[0].StartsWith("2457102.5", StringComparison.Ordinal)));
        var north = SkyUtils.RaDecToWorld(double.Parse(pole[1], CultureInfo.InvariantCulture) / 15, double.Parse(pole[2], CultureInfo.InvariantCulture));
        // The parts across the line of sight, counted against the clock from the vertical.
        var (right, up) = (Vector3D.Cross(_navigator.Up(Date), sight).Normalized, Vector3D.Cross(sight, Vector3D.Cross(_navigator.Up(Date), sight)).Normalized);
        Assert.Equal(-Math.Atan2(Vector3D.Dot(north, right), Vector3D.Dot(north, up)), MoonObjectCalculator.Angle(Moon, Date, _navigator), 0.001);
    }

    [Fact]
    public void A_body_answers_from_memory_until_the_speed_of_light_counts_no_more()
    {
        var (jupiter, jd) = (_objects.SkyObject<SolarObject>(SkyObjectType.Planet, 5)!, Jd("2024-01-01"));
        Assert.Equal((jupiter.GetPosition(jd, Vector3D.Zero) - _navigator.Center(jd)).Length / 23481.065876628472 * 499.0048,
            jupiter.LightSpeedTimeCorrection(jd, _navigator) * 86400, 0.001);
        jupiter.UpdatePositions(jd, _navigator, null);
        var late = jupiter.Position;
        jupiter.Position = Vector3D.Up;
        Assert.Equal(Vector3D.Up, jupiter.GetPosition(jd, _navigator));
        _light = false;
        Assert.InRange(SkyUtils.Angle(late, jupiter.GetPosition(jd, _navigator)) * 3600, 5, 40);
    }

    [Fact]
    public void Missing_and_impossible_values_have_their_defaults()
    {
        var elements = ((Comet)new SkyObjectsDataProvider().Get<Ostrel.Sky.Data.SkyObject>(SkyObjectType.Comet)[0]).Ephemeris;
        T Make<T>(Ostrel.Sky.Data.SkyObject record) where T : SmallSolarObject => (T)SolarConstructor.CreateElliptical(record, _objects.Sun!)!;
        foreach (var (slope, taken) in ((double?, float)[])[(20, 20), (20.5, 4), (-1, 4), (null, 4)])
            Assert.Equal(taken, Make<CometSolarObject>(new Comet { Id = 1, Slope = slope, Ephemeris = elements }).Slope);
        Assert.Equal(0.25, Make<AsteroidSolarObject>(new Asteroid { Id = 1, Ephemeris = elements }).Albedo);
        Assert.Equal(0, Make<DwarfSolarObject>(new Dwarf { Id = 1, Ephemeris = elements }).Albedo);
    }

    [Fact]
    public void Fixed_objects_have_sizes_distances_and_axes()
    {
        Assert.Equal(5e11, new Ostrel.Sky.Star { Distance = 10000, Ra = 1 }.Position.Length, 1e5);
        Assert.Equal(1e12, new Ostrel.Sky.Star { Distance = 0, Ra = 1 }.Position.Length, 1e5);
        Assert.Equal(3.15f, new Ostrel.Sky.Star { Magnitude = 6 }.MagnitudeIndex, 0.01f);
        Assert.Equal(7 / 60f, new DeepSpaceObject { MajorSize = 10, MinorSize = 4 }.AngularDiameter, 1e-5f);
        Assert.Equal(1 / 60f, new DeepSpaceObject().AngularDiameter, 1e-5f);
        var up = new MilkyWayObject().PlaneRotationInEclipticSystem * Vector3D.Up;
        Assert.InRange(SkyUtils.Angle(up, SkyUtils.RaDecToWorld(12.857301, 27.128336)), 0, 0.05);
    }

    private static double Jd(string date) =>
        AstroDate.Convert(DateTime.Parse(date, CultureInfo.InvariantCulture, DateTimeStyles.AssumeUniversal | DateTimeStyles.AdjustToUniversal))!.Value.Jd;
}
