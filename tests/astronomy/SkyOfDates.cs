using Ostrel.Astronomy;

namespace Ostrel.Tests;

/// <summary>Sun, Moon and planets as the program asks for them: through caches that know their parents.</summary>
internal sealed class SkyOfDates
{
    private readonly Dictionary<string, (IBodyMath Body, OrbitCache Cache)> _bodies = [];

    public SkyOfDates()
    {
        IBodyMath sun = PrimaryPlanets.CreateSun();
        Add("Sun", sun);
        Add("Mercury", PrimaryPlanets.CreateMercury(sun));
        Add("Venus", PrimaryPlanets.CreateVenus(sun));
        Add("Earth", PrimaryPlanets.CreateEarth(sun));
        Add("Mars", PrimaryPlanets.CreateMars(sun));
        Add("Jupiter", PrimaryPlanets.CreateJupiter(sun));
        Add("Saturn", PrimaryPlanets.CreateSaturn(sun));
        Add("Uranus", PrimaryPlanets.CreateUranus(sun));
        Add("Neptune", PrimaryPlanets.CreateNeptune(sun));
        Add("Pluto", PrimaryPlanets.CreatePluto(sun));
        Add("Moon", PrimaryPlanets.CreateMoon(), this["Earth"].Cache);
    }

    public (IBodyMath Body, OrbitCache Cache) this[string name] => _bodies[name];

    /// <summary>The Julian date in TDB of a reading like "2012-06-06 01:23" in UTC.</summary>
    public static double Tdb(string utc)
    {
        DateTime date = DateTime.Parse(utc, System.Globalization.CultureInfo.InvariantCulture);
        return AstroDate.UTCtoTDB(date);
    }

    /// <summary>From the centre of the Earth, in radii of the Earth.</summary>
    public Vector3D FromEarth(string name, double jdTdb) =>
        this[name].Cache.GetRealPositionFromCache(jdTdb) - this["Earth"].Cache.GetRealPositionFromCache(jdTdb);

    /// <summary>Longitude (east) and latitude in degrees of the point of a globe that faces the Earth, as its light shows it.</summary>
    public (double Longitude, double Latitude) FacingEarth(string name, double jdTdb)
    {
        double sent = jdTdb;
        Vector3D earth = this["Earth"].Cache.GetRealPositionFromCache(jdTdb);
        Vector3D toEarth = default;
        for (int pass = 0; pass < 3; pass++)
        {
            toEarth = earth - this[name].Cache.GetRealPositionFromCache(sent);
            sent = jdTdb - toEarth.Length * AstroConstants.EarthRadiusKM / AstroConstants.SpeedOfLightPerDay;
        }

        // The same turn that puts a landing site in its place, backwards.
        IBodyMath body = this[name].Body;
        QuaternionD toGlobe = QuaternionD.Rh2Lh2(body.GetSpin(sent) * body.GetEquatorOrientation(sent));
        MathEx.DecartToLonLatDeg(toGlobe * toEarth, out double longitude, out double latitude);
        return (longitude, latitude);
    }

    private void Add(string name, IBodyMath body, OrbitCache? parent = null) => _bodies.Add(
        name, (body, new OrbitCache(name, body, parent == null ? null : parent.GetRealPositionFromCache, false, 0.1)));
}
