using Ostrel.Sky.SkyCalculator;

namespace Ostrel.Content;

/// <summary>Where the Moon is up during the parts of its eclipse.</summary>
internal static class LunarZones
{
    /// <summary>Outer zones first. Dates are TDB.</summary>
    public static IEnumerable<Zone> Of(double begin, double end, CalendarEventType type)
    {
        var (ground, sky) = (new GroundSky(begin, end), new Geocentre());
        var whole = (From: 0.0, To: (double)ground.Steps);
        yield return new("LunarEclipse_2", ZoneLook.Area,
            [[(-Contours.Overlap, 0), (1 + Contours.Overlap, 0), (1 + Contours.Overlap, 1), (-Contours.Overlap, 1)]], HoldsNext: true);
        if (Steps(static shadow => shadow.Noticed) is not { } noticed)
            yield break;
        if (type == CalendarEventType.PenumbralLunarEclipse)
        {
            yield return Some("LunarEclipse_4", noticed);
            yield break;
        }
        var core = Steps(static shadow => shadow.Bitten) ?? whole;
        yield return Some("LunarEclipse_3", noticed);
        yield return Some("LunarEclipse_4", core);
        if (type == CalendarEventType.PartialLunarEclipse)
        {
            yield return All("LunarEclipse_5", core);
            yield break;
        }
        var totality = Steps(static shadow => shadow.Whole) ?? core;
        yield return Some("LunarEclipse_5", totality);
        yield return All("LunarEclipse_6", totality);
        yield return All("LunarEclipse_7", whole);

        (double From, double To)? Steps(Func<EarthShadow, double> depth) =>
            Eclipses.InShadow(sky, begin, end, depth) is { } span ? (ground.StepOf(span.Begin), ground.StepOf(span.End)) : null;
        Zone Some(string color, (double From, double To) span) =>
            new(color, ZoneLook.Area, new Contours((x, y) => Highest(ground, x, y, span, 1)).Find(), HoldsNext: true);
        Zone All(string color, (double From, double To) span) =>
            new(color, ZoneLook.Area, new Contours((x, y) => -Highest(ground, x, y, span, -1)).Find(), HoldsNext: true);
    }

    /// <summary>On the map, from west to east: where the Moon stands highest in the middle of its eclipse.</summary>
    public static double Middle(double begin, double end)
    {
        var ground = new GroundSky(begin, end);
        MathEx.DecartToLonLatDeg(ground.Moon(ground.Steps / 2.0), out var longitude, out _);
        return Mercator.X(longitude);
    }

    /// <summary>How high the Moon comes in a span, or with the sign turned how low.</summary>
    public static double Highest(GroundSky sky, double x, double y, (double From, double To) span, int sign)
    {
        var spot = GroundSky.SpotAt(x, y);
        // Within a quarter of a day it turns once at most.
        return Math.Max(Math.Max(Height(span.From), Height(span.To)), Height(MomentSearch.Greatest(span.From, span.To, Height, GroundSky.Accuracy)));

        double Height(double step) => sign * GroundSky.Height(spot, sky.Moon(step));
    }
}
