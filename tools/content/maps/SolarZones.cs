using Ostrel.Sky.SkyCalculator;

namespace Ostrel.Content;

/// <summary>Where an eclipse of the Sun can be seen, and how much of its diameter is covered there at most.</summary>
internal static class SolarZones
{
    /// <summary>So fast the altitude outweighs what is covered: only near the horizon does it count.</summary>
    private const double Steepness = 10;

    /// <summary>Covered where the Sun stays down.</summary>
    private const double Never = -1;

    /// <summary>By which share more than this is covered. The last zone is the central path.</summary>
    private static readonly (string Color, double Covered)[] _zones =
        [("SolarEclipse_2", SunDiscs.LeastNoticed), ("SolarEclipse_3", 0.2), ("SolarEclipse_4", 0.4), ("SolarEclipse_5", 0.6), ("SolarEclipse_6", 0.8)];

    /// <summary>Outer zones first. Dates are TDB.</summary>
    public static IEnumerable<Zone> Of(double begin, double end, bool isCentral)
    {
        var sky = new GroundSky(begin, end);
        var covered = new Contours((x, y) => Covered(sky, x, y));
        foreach (var (color, least) in _zones)
            yield return new(color, ZoneLook.Area, covered.Find(least), HoldsNext: true);
        if (!isCentral)
            yield break;

        // Where the axis misses the Earth there is only a wide spot near a pole.
        var path = new CentralPath(sky).Find();
        yield return new("SolarEclipse_7", ZoneLook.Area, path.Count > 0 ? path : new Contours((x, y) => Inside(sky, x, y, 0, sky.Steps)).Find());
    }

    /// <summary>The largest share of the Sun's diameter that is covered while it is up.</summary>
    public static double Covered(GroundSky sky, double x, double y)
    {
        var spot = GroundSky.SpotAt(x, y);

        // The Moon comes nearer, and goes away again: when the Sun is down in between, the nearest moment with the Sun up shows most.
        var middle = MomentSearch.Greatest(0, sky.Steps, At, GroundSky.Accuracy);
        return Height(middle) > 0 ? At(middle) : Math.Max(Nearest(-1), Nearest(1));

        double At(double step) => SunDiscs.Of(sky.Sun(step) - spot.Place, sky.Moon(step) - spot.Place).Covered;
        double Height(double step) => GroundSky.Height(spot, sky.Sun(step));
        double Nearest(int way)
        {
            const int Stride = 4;
            var (down, last) = (middle, way < 0 ? 0 : sky.Steps);
            while (down != last)
            {
                var next = way < 0 ? Math.Max(down - Stride, 0) : Math.Min(down + Stride, last);
                if (Height(next) > 0)
                    return At(GroundSight.Edge(next, down, Height));
                down = next;
            }
            return Never;
        }
    }

    /// <summary>Above 0 where the smaller disc comes to lie wholly in the larger one between two steps.</summary>
    public static double Inside(GroundSky sky, double x, double y, double from, double to)
    {
        var spot = GroundSky.SpotAt(x, y);
        return GroundSight.Greatest(from, to, step =>
        {
            var sun = sky.Sun(step);
            return Math.Min(SunDiscs.Of(sun - spot.Place, sky.Moon(step) - spot.Place).Inside, Steepness * GroundSky.Height(spot, sun));
        }).Value;
    }
}
