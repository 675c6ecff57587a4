using Ostrel.Astronomy;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.Content;

/// <summary>What somebody on the ground sees of two bodies, and how high the Sun stands, in the hours of an event.</summary>
/// <remarks>
/// Looks at the span from one date to another, both TDB. Times count in steps from the first look on; in between the places are
/// interpolated. Lengths are in Earth radii of the models, in axes that turn with the Earth. After it is made, any thread may ask.
/// </remarks>
internal sealed class GroundSky
{
    /// <summary>In steps: more exactly no map tells when most is seen.</summary>
    public const double Accuracy = 0.1;

    private const double StepDays = GroundSight.StepDays;
    private const double Flattening = 1 / 298.257;

    private readonly Vector3D[] _sun, _moon, _other;

    /// <param name="planet">By its number in the catalogue: what the Moon hides, or the Sun.</param>
    public GroundSky(double from, double to, int planet = 0)
    {
        var (sky, earth) = (new Geocentre(), PrimaryPlanets.CreateEarth(PrimaryPlanets.CreateSun()));
        Steps = (int)Math.Ceiling((to - from) / StepDays);
        (_sun, _moon, _other) = (new Vector3D[Steps + 3], new Vector3D[Steps + 3], new Vector3D[Steps + 3]);
        Start = from;
        for (var i = 0; i < _sun.Length; i++)
        {
            var time = from + ((i - 1) * StepDays);
            var turn = QuaternionD.Conjugate(QuaternionD.Rh2Lh2(QuaternionD.Conjugate(earth.GetSpin(time) * earth.GetEquatorOrientation(time))));
            (_sun[i], _moon[i], _other[i]) = (turn * InModel(sky.OfSun(time)), turn * InModel(sky.OfMoon(time)), turn * InModel(sky.Of(planet, time)));
        }
    }

    /// <summary>Times run from 0 to here.</summary>
    public int Steps { get; }

    private double Start { get; }

    /// <summary>A place on the ground, and the direction to its zenith.</summary>
    public readonly record struct Spot(Vector3D Place, Vector3D Up);

    /// <param name="x">On the map; beyond its edge it goes on at the other one.</param>
    /// <param name="y">On the map.</param>
    public static Spot SpotAt(double x, double y)
    {
        var up = MathEx.LonLatDegToDecart(Mercator.Longitude(x), Mercator.Latitude(y));
        var squareness = Flattening * (2 - Flattening);
        var curvature = AstroConstants.EarthEquatorRadiusKM / AstroConstants.EarthRadiusKM / Math.Sqrt(1 - (squareness * up.Y * up.Y));
        return new(new(up.X * curvature, up.Y * curvature * (1 - squareness), up.Z * curvature), up);
    }

    public double StepOf(double time) => Math.Clamp((time - Start) / StepDays, 0, Steps);

    public Vector3D Sun(double step) => At(_sun, step);
    public Vector3D Moon(double step) => At(_moon, step);
    public Vector3D Other(double step) => At(_other, step);

    /// <summary>Where on the map the line through the centres of Sun and Moon meets the ground; null when it misses the Earth.</summary>
    public (double X, double Y)? UnderAxis(double step)
    {
        // Stretched along its axis the flat Earth is a sphere.
        const double Equator = AstroConstants.EarthEquatorRadiusKM / AstroConstants.EarthRadiusKM;
        var (moon, sun) = (Stretched(Moon(step)), Stretched(Sun(step)));
        var way = (moon - sun).Normalized;
        var along = Vector3D.Dot(moon, way);
        if ((along * along) - moon.LengthSquared + (Equator * Equator) is not (> 0 and var inside))
            return null;
        MathEx.DecartToLonLatDeg(Stretched(moon - (way * (along + Math.Sqrt(inside)))), out var longitude, out var latitude);
        return (Mercator.X(longitude), Mercator.Y(latitude));

        static Vector3D Stretched(Vector3D place) => new(place.X, place.Y / (1 - Flattening), place.Z);
    }

    /// <summary>Sine of a body's altitude, above 0 when it is up.</summary>
    public static double Height(in Spot spot, Vector3D body) => GroundSight.Height(body - spot.Place, spot.Up);

    private static Vector3D At(Vector3D[] places, double step)
    {
        var first = Math.Clamp((int)step, 0, places.Length - 4);
        var t = step - first;
        if (t == 0)
            return places[first + 1];
        // The curve through four places, of which the second has the number of the step.
        var (a, b, c, d) = (t + 1, t, t - 1, t - 2);
        return (places[first] * (b * c * d / -6)) + (places[first + 1] * (a * c * d / 2))
            + (places[first + 2] * (a * b * d / -2)) + (places[first + 3] * (a * b * c / 6));
    }

    /// <summary>Models count in Earth radii and keep (x, y, z) as (-x, z, -y).</summary>
    private static Vector3D InModel(Vector3D kilometres) => new Vector3D(-kilometres.X, kilometres.Z, -kilometres.Y) / AstroConstants.EarthRadiusKM;
}
