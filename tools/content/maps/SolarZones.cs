using Ostrel.Sky.SkyCalculator;

namespace Ostrel.Content;

/// <summary>Where an eclipse of the Sun can be seen, and how much of its diameter is covered there at most.</summary>
internal static class SolarZones
{
    /// <summary>So fast the altitude outweighs what is covered: only near the horizon does it count.</summary>
    private const double Steepness = 10;

    /// <summary>By which share more than this is covered. The last zone is the central path.</summary>
    private static readonly (string Color, double Covered)[] _zones =
        [("SolarEclipse_2", SunDiscs.LeastNoticed), ("SolarEclipse_3", 0.2), ("SolarEclipse_4", 0.4), ("SolarEclipse_5", 0.6), ("SolarEclipse_6", 0.8)];

    /// <summary>Outer zones first. Dates are TDB.</summary>
    public static IEnumerable<Zone> Of(double begin, double end, bool isCentral)
    {
        var sky = new GroundSky(begin, end);
        foreach (var (color, least) in _zones)
            yield return new(color, ZoneLook.Area, new Contours((x, y) => Covered(sky, x, y, least)).Find(), HoldsNext: true);
        if (isCentral)
            yield return new("SolarEclipse_7", ZoneLook.Area, new Contours((x, y) => Inside(sky, x, y)).Find(Path(sky)));
    }

    /// <summary>By how much the largest share of the Sun's diameter that is covered while it is up exceeds a wanted one.</summary>
    public static double Covered(GroundSky sky, double x, double y, double least = 0)
    {
        var spot = GroundSky.SpotAt(x, y);
        return GroundSight.Greatest(0, sky.Steps, step =>
        {
            var sun = sky.Sun(step);
            return Math.Min(SunDiscs.Of(sun - spot.Place, sky.Moon(step) - spot.Place).Covered - least, Steepness * GroundSky.Height(spot, sun));
        }).Value;
    }

    /// <summary>Above 0 where the smaller disc comes to lie wholly in the larger one.</summary>
    private static double Inside(GroundSky sky, double x, double y)
    {
        var spot = GroundSky.SpotAt(x, y);
        return GroundSight.Greatest(0, sky.Steps, step =>
        {
            var sun = sky.Sun(step);
            return Math.Min(SunDiscs.Of(sun - spot.Place, sky.Moon(step) - spot.Place).Inside, Steepness * GroundSky.Height(spot, sun));
        }).Value;
    }

    /// <summary>Where the line through both centres meets the ground.</summary>
    private static IEnumerable<(double X, double Y)> Path(GroundSky sky)
    {
        for (var step = 0; step <= sky.Steps; step++)
        {
            var moon = sky.Moon(step);
            var way = (moon - sky.Sun(step)).normalized;
            var along = Vector3D.Dot(moon, way);
            if ((along * along) - moon.sqrMagnitude + 1 is not (> 0 and var inside))
                continue;
            MathEx.DecartToLonLatDeg(moon - (way * (along + Math.Sqrt(inside))), out var longitude, out var latitude);
            yield return (Mercator.X(longitude), Mercator.Y(latitude));
        }
    }
}
