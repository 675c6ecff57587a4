using Ostrel.Astronomy;
using Xunit;

namespace Ostrel.Tests;

public class PlanetMoonTests
{
    private const double EarthRadiusKm = 6371;
    private const double LightKmPerDay = 299792.458 * 86400;

    // Models of our own: the shared ones belong to one thread, and test classes run side by side.
    private static readonly IBodyMath _sun = PrimaryPlanets.CreateSun();
    private static readonly IBodyMath _earth = PrimaryPlanets.CreateEarth(_sun);
    private static readonly IBodyMath _mars = PrimaryPlanets.CreateMars(_sun);
    private static readonly IBodyMath _jupiter = PrimaryPlanets.CreateJupiter(_sun);
    private static readonly IBodyMath _saturn = PrimaryPlanets.CreateSaturn(_sun);
    private static readonly IBodyMath _uranus = PrimaryPlanets.CreateUranus(_sun);
    private static readonly IBodyMath _neptune = PrimaryPlanets.CreateNeptune(_sun);

    private static readonly Dictionary<string, (IBodyMath Moon, IBodyMath Planet)> _moons = new()
    {
        ["Phobos"] = (MarsMoons.CreatePhobos(_mars), _mars),
        ["Deimos"] = (MarsMoons.CreateDeimos(_mars), _mars),
        ["Io"] = (JupiterMoons.CreateIo(_jupiter), _jupiter),
        ["Europa"] = (JupiterMoons.CreateEuropa(_jupiter), _jupiter),
        ["Ganymede"] = (JupiterMoons.CreateGanymede(_jupiter), _jupiter),
        ["Callisto"] = (JupiterMoons.CreateCallisto(_jupiter), _jupiter),
        ["Mimas"] = (SaturnMoons.CreateMimas(_saturn), _saturn),
        ["Enceladus"] = (SaturnMoons.CreateEnceladus(_saturn), _saturn),
        ["Tethys"] = (SaturnMoons.CreateTethys(_saturn), _saturn),
        ["Dione"] = (SaturnMoons.CreateDione(_saturn), _saturn),
        ["Rhea"] = (SaturnMoons.CreateRhea(_saturn), _saturn),
        ["Titan"] = (SaturnMoons.CreateTitan(_saturn), _saturn),
        ["Hyperion"] = (SaturnMoons.CreateHyperion(_saturn), _saturn),
        ["Iapetus"] = (SaturnMoons.CreateIapetus(_saturn), _saturn),
        ["Miranda"] = (UranusMoons.CreateMiranda(_uranus), _uranus),
        ["Ariel"] = (UranusMoons.CreateAriel(_uranus), _uranus),
        ["Umbriel"] = (UranusMoons.CreateUmbriel(_uranus), _uranus),
        ["Titania"] = (UranusMoons.CreateTitania(_uranus), _uranus),
        ["Oberon"] = (UranusMoons.CreateOberon(_uranus), _uranus),
        ["Triton"] = (NeptuneMoons.CreateTriton(_neptune), _neptune),
        ["Larissa"] = (NeptuneMoons.CreateLarissa(_neptune), _neptune),
        ["Proteus"] = (NeptuneMoons.CreateProteus(_neptune), _neptune),
    };

    public static TheoryData<string> MoonsThatFaceTheirPlanet => new(_moons.Keys.Where(name => name != "Hyperion"));

    /// <summary>The place as the program asks for it: through a cache that interpolates.</summary>
    private static Vector3D Cached(IBodyMath body, double jd) => new OrbitCache("", body, null, false, 0.1).GetPositionFromCache(jd);

    /// <summary>Right-handed X, Y, Z of the J2000 ecliptic in kilometres.</summary>
    private static Vector3D Ecliptic(Vector3D place) => new Vector3D(-place.X, -place.Z, place.Y) * EarthRadiusKm;

    /// <summary>Right ascension and declination of J2000, radians.</summary>
    private static (double Ra, double Dec) Sky(Vector3D ecliptic)
    {
        var (sin, cos) = Math.SinCos(0.4090928022894658);
        var (y, z) = (ecliptic.Y * cos - ecliptic.Z * sin, ecliptic.Y * sin + ecliptic.Z * cos);
        return (Math.Atan2(y, ecliptic.X), Math.Atan2(z, Math.Sqrt(ecliptic.X * ecliptic.X + y * y)));
    }

    // Jupiter's from the observatories, Triton's from the Astronomical Almanac; the others from the whole theories TASS 1.7 and GUST86, of which ours
    // are short forms.
    [Theory]
    [InlineData("Io", -70_900, -416_900, -15_700, 2000)]
    [InlineData("Callisto", -1_789_600, 622_300, -4_200, 2000)]
    [InlineData("Tethys", 211_600, 170_000, -114_700, 600)]
    [InlineData("Rhea", 308_800, -388_400, 176_600, 1000)]
    [InlineData("Titan", 923_600, 639_000, -421_600, 4000)]
    [InlineData("Hyperion", 789_700, 1_183_000, -665_300, 8000)]
    [InlineData("Iapetus", 2_701_500, 1_937_200, -992_200, 10000)]
    [InlineData("Miranda", 12_800, 23_300, 127_100, 400)]
    [InlineData("Umbriel", -117_500, -8_000, -239_200, 800)]
    [InlineData("Oberon", -554_200, 138_500, 124_600, 800)]
    [InlineData("Triton", 148_600, -164_700, -276_900, 6000)]
    public void Moons_stand_where_they_are_published(string name, double x, double y, double z, double toleranceKm)
    {
        var place = Ecliptic(Cached(_moons[name].Moon, 2460310.5));

        Assert.InRange((place - new Vector3D(x, y, z)).Length, 0, toleranceKm);
    }

    [Theory]
    [InlineData("Titan", 2451545.0, 197, 11)]
    [InlineData("Deimos", 2455197.5 + 66.184 / 86400, -37, -5)]
    public void Beside_the_planet_as_seen_from_the_Earth(string name, double jdTdb, double eastArcseconds, double northArcseconds)
    {
        var (moon, planet) = _moons[name];
        var earth = Cached(_earth, jdTdb);
        var sent = jdTdb;
        for (var pass = 0; pass < 3; pass++)
        {
            sent = jdTdb - (Cached(planet, sent) - earth).Length * EarthRadiusKm / LightKmPerDay;
        }
        var toPlanet = Cached(planet, sent) - earth;
        var (planetRa, planetDec) = Sky(Ecliptic(toPlanet));
        var (moonRa, moonDec) = Sky(Ecliptic(toPlanet + Cached(moon, sent)));

        Assert.Equal(eastArcseconds, double.RadiansToDegrees((moonRa - planetRa) * Math.Cos(planetDec)) * 3600, 1.0);
        Assert.Equal(northArcseconds, double.RadiansToDegrees(moonDec - planetDec) * 3600, 1.0);
    }

    // Distances from the planet's centre that the theories allow, in km.
    [Theory]
    [InlineData("Io", 419_866, 423_443)]
    [InlineData("Europa", 664_055, 677_738)]
    [InlineData("Ganymede", 1_066_788, 1_073_485)]
    [InlineData("Callisto", 1_867_500, 1_896_992)]
    [InlineData("Mimas", 181_679, 188_736)]
    [InlineData("Tethys", 294_470.6, 294_470.62)]
    [InlineData("Oberon", 581_500, 585_700)]
    public void Distances_stay_within_bounds(string name, double least, double most)
    {
        for (var jd = 2460000.5; jd < 2460365.5; jd += 0.37)
        {
            Assert.InRange(_moons[name].Moon.GetPosition(jd).Length * EarthRadiusKm, least, most);
        }
    }

    [Theory]
    [MemberData(nameof(MoonsThatFaceTheirPlanet))]
    public void Longitude_zero_faces_the_planet_from_1800_to_2200(string name)
    {
        var moon = _moons[name].Moon;
        for (var jd = 2378496.5; jd < 2524593.5; jd += 73.3)
        {
            var local = QuaternionD.Rh2Lh2(QuaternionD.Conjugate(moon.GetSpin(jd) * moon.GetEquatorOrientation(jd)));
            MathEx.DecartToLonLatDeg(QuaternionD.Conjugate(local) * -moon.GetPosition(jd), out var longitude, out var latitude);
            Assert.InRange(longitude, -7, 7);
            Assert.InRange(latitude, -2, 2);
        }
    }
}
