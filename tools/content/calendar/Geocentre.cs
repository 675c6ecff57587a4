using Ostrel.Astronomy;
using Ostrel.Sky;

namespace Ostrel.Content;

/// <summary>
/// Where Sun, Moon and planets appear from the centre of the Earth: kilometres, right-handed, in the ecliptic and equinox of J2000. Times are TDB.
/// </summary>
/// <remarks>Belongs to one thread. The light's way is taken into account, which also stands for aberration.</remarks>
internal sealed class Geocentre
{
    // A whole lunar theory for each look would take long:
    // between exact places six hours apart a curve through six of them is good to a hundredth of a second of arc.
    private const double NodeDays = 0.25;
    private const int NodesOfCurve = 6;

    /// <summary>Of the equator of J2000, in radians.</summary>
    private const double Tilt = 23.4392911 * Math.PI / 180;

    private readonly IBodyMath _earth;
    private readonly IBodyMath _moon = PrimaryPlanets.CreateMoon();
    private readonly Dictionary<int, IBodyMath> _planets;
    private readonly Dictionary<long, Vector3D> _moonNodes = [];

    public Geocentre()
    {
        var sun = PrimaryPlanets.CreateSun();
        _earth = PrimaryPlanets.CreateEarth(sun);
        _planets = new()
        {
            [BodyId.Mercury] = PrimaryPlanets.CreateMercury(sun),
            [BodyId.Venus] = PrimaryPlanets.CreateVenus(sun),
            [BodyId.Mars] = PrimaryPlanets.CreateMars(sun),
            [BodyId.Jupiter] = PrimaryPlanets.CreateJupiter(sun),
            [BodyId.Saturn] = PrimaryPlanets.CreateSaturn(sun),
            [BodyId.Uranus] = PrimaryPlanets.CreateUranus(sun),
            [BodyId.Neptune] = PrimaryPlanets.CreateNeptune(sun),
        };
    }

    public Vector3D OfSun(double tdb) => Of(0, tdb);
    public Vector3D OfMoon(double tdb) => Of(BodyId.Moon, tdb);

    /// <summary>By the numbers of the catalogue.</summary>
    public Vector3D Of(int body, double tdb)
    {
        var place = AtOnce(body, tdb);
        return AtOnce(body, tdb - (place.Length / AstroConstants.SpeedOfLightPerDay));
    }

    /// <summary>Kilometres to the centre of the Sun.</summary>
    public double DistanceOfSun(double tdb) => AtOnce(0, tdb).Length;

    /// <summary>Degrees from 0 to 360.</summary>
    public static double Longitude(Vector3D place) => (double.RadiansToDegrees(Math.Atan2(place.Y, place.X)) + 360) % 360;

    /// <summary>The same along the equator of J2000.</summary>
    public static double RightAscension(Vector3D place) =>
        Longitude(new(place.X, (place.Y * Math.Cos(Tilt)) - (place.Z * Math.Sin(Tilt)), place.Z));

    private Vector3D AtOnce(int body, double tdb) => body switch
    {
        BodyId.Sun => -Kilometres(_earth.GetPosition(tdb)),
        BodyId.Moon => MoonAtOnce(tdb),
        _ => Kilometres(_planets[body].GetPosition(tdb) - _earth.GetPosition(tdb)),
    };

    private Vector3D MoonAtOnce(double tdb)
    {
        var first = (long)Math.Floor(tdb / NodeDays) - (NodesOfCurve / 2) + 1;
        var along = (tdb / NodeDays) - first;
        var place = Vector3D.Zero;
        for (var i = 0; i < NodesOfCurve; i++)
        {
            var weight = 1.0;
            for (var j = 0; j < NodesOfCurve; j++)
                if (j != i)
                    weight *= (along - j) / (i - j);
            if (!_moonNodes.TryGetValue(first + i, out var node))
                _moonNodes.Add(first + i, node = Kilometres(_moon.GetPosition((first + i) * NodeDays)));
            place += node * weight;
        }
        return place;
    }

    /// <summary>Models count in Earth radii and keep (x, y, z) as (-x, z, -y).</summary>
    private static Vector3D Kilometres(Vector3D model) => new Vector3D(-model.X, -model.Z, model.Y) * AstroConstants.EarthRadiusKM;
}
