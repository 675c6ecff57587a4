namespace Ostrel.Astronomy.Planets.Theories;

/// <summary>What pulls at a small body: the Sun, the eight planets and, near the Earth, the Moon apart from it.</summary>
/// <remarks>Belongs to one thread and serves all bodies: the planets' places are worked out once. Astronomical units and days.</remarks>
public sealed class Pulls
{
    // Suns in the Earth's mass, and Earths in the Moon's.
    private const double EarthAlone = 332946.0487, Moon = 1 / 81.30057;

    /// <summary>From here on the Earth and the Moon pull like one body, and up to half of it like two. A sudden change would spoil steps.</summary>
    private const double MoonApart = 0.08;
    private const double SpeedOfLight = AstroConstants.SpeedOfLightPerDay / AstroConstants.KmPerAu;
    private const int Earth = 2;

    /// <summary>How many of it make the Sun's mass, and a polynomial of how many terms follows it for how many days.</summary>
    private static readonly (string Name, double Suns, double Days, int Terms)[] _planets =
    [
        ("mercury", 6023600, 22, 10), ("venus", 408523.719, 56, 10), ("earth", EarthAlone / (1 + Moon), 16, 10), ("mars", 3098703.59, 120, 10),
        ("jupiter", 1047.348644, 400, 10), ("saturn", 3497.9018, 800, 10), ("uranus", 22902.98, 1600, 10), ("neptune", 19412.26, 1600, 10),
    ];

    private readonly PlaceTable[] _places = Array.ConvertAll(_planets, static planet =>
        new PlaceTable(InAu(VSOP87Orbits.CreateVSOP87Orbit("vsop87-" + planet.Name)!), planet.Days, planet.Terms));

    private readonly PlaceTable _moon = new(InAu(new LunarElp82Orbit()), 8, 12);
    private readonly Vector3D[] _now = new Vector3D[_planets.Length];

    /// <summary>From the Sun.</summary>
    public Vector3D PlaceOfEarth(double date) => _places[Earth].At(date);

    /// <summary>From the common centre of the Sun and the planets.</summary>
    public Vector3D PlaceOfSun(double date)
    {
        var (sum, mass) = (Vector3D.Zero, 1.0);
        for (var i = 0; i < _places.Length; i++)
        {
            _now[i] = _places[i].At(date);
            sum -= _now[i] / _planets[i].Suns;
            mass += 1 / _planets[i].Suns;
        }

        return sum / mass;
    }

    /// <summary>How a body is drawn.</summary>
    /// <param name="date">Julian date, TDB.</param>
    /// <param name="place">From the common centre. Seen from the Sun, which even Mercury swings, each way would tremble and need short steps.</param>
    /// <param name="sweep">The square of twice the area that the body sweeps over in a day: the relativistic turn of its orbit depends on it.</param>
    public Vector3D Acceleration(double date, Vector3D place, double sweep)
    {
        place -= PlaceOfSun(date);
        var sum = Pull(place, Waypoint.Sun * (1 + (3 * sweep / (SpeedOfLight * SpeedOfLight * place.LengthSquared))));
        for (var i = 0; i < _places.Length; i++)
        {
            var (way, mass) = (place - _now[i], Waypoint.Sun / _planets[i].Suns);
            if (i == Earth && way.LengthSquared < MoonApart * MoonApart)
            {
                var share = Math.Min(1, 2 * (1 - (way.Length / MoonApart)));
                mass = Waypoint.Sun / EarthAlone;
                sum += Pull(way - (_moon.At(date) * (share * share * (3 - (2 * share)))), mass * Moon);
            }

            sum += Pull(way, mass);
        }

        return sum;
    }

    /// <summary>Towards a mass, on what stands at a place from it.</summary>
    private static Vector3D Pull(Vector3D place, double mass)
    {
        var square = place.LengthSquared;
        return place * (-mass / (square * Math.Sqrt(square)));
    }

    private static Func<double, Vector3D> InAu(Orbit orbit) => date => orbit.PositionAtTime(date) / AstroConstants.KmPerAu;
}
