using Ostrel.Sky.SkyCalculator;
using SkiaSharp;

namespace Ostrel.Content;

/// <summary>
/// The path on which the smaller disc comes to lie wholly in the larger one. It is sought from its middle line outwards, for it may be narrower than any grid
/// over the map, and vanish for a moment where a total eclipse becomes an annular one.
/// </summary>
internal sealed class CentralPath(GroundSky sky)
{
    /// <summary>Widths of the map: how far neighbouring points of the line may be from each other, and how far the limits can be from it.</summary>
    private const double LongestPart = 0.006, Farthest = 0.25;

    /// <summary>In steps: how soon before and after the shadow's middle its rim passes.</summary>
    private const double Around = 4;

    /// <summary>Rays that find how each end is rounded.</summary>
    private const int Rays = 12;

    /// <summary>Closed lines; none when the axis of the shadow misses the Earth.</summary>
    public List<List<(double X, double Y)>> Find()
    {
        if (Span() is not var (begin, end))
            return [];
        var middle = new List<(double Step, double X, double Y)> { At(begin, null) };
        Follow(middle, end, 0);
        var (left, right) = (new List<(double X, double Y)>(), new List<(double X, double Y)>());
        for (var i = 0; i < middle.Count; i++)
        {
            var (from, to) = (middle[Math.Max(i - 1, 0)], middle[Math.Min(i + 1, middle.Count - 1)]);
            var ahead = Math.Atan2(to.Y - from.Y, to.X - from.X);
            if (i == 0)
                left.AddRange(Enumerable.Range(1, Rays - 1).Select(ray => Limit(middle[0], ahead - (Math.PI / 2) - (Math.PI * ray / Rays))));
            left.Add(Limit(middle[i], ahead + (Math.PI / 2)));
            right.Add(Limit(middle[i], ahead - (Math.PI / 2)));
            if (i == middle.Count - 1)
                left.AddRange(Enumerable.Range(1, Rays - 1).Select(ray => Limit(middle[i], ahead + (Math.PI / 2) - (Math.PI * ray / Rays))));
        }
        right.Reverse();
        return OnMap([.. left, .. right]);
    }

    /// <summary>From when to when the axis meets the ground.</summary>
    private (double Begin, double End)? Span()
    {
        var first = Enumerable.Range(0, sky.Steps + 1).FirstOrDefault(step => sky.UnderAxis(step) != null, -1);
        if (first < 1)
            return null;
        var last = Enumerable.Range(first, sky.Steps - first).Last(step => sky.UnderAxis(step) != null);
        return (GroundSight.Edge(first, first - 1, Meets, 1e-6), GroundSight.Edge(last, last + 1, Meets, 1e-6));

        double Meets(double step) => sky.UnderAxis(step) == null ? -1 : 1;
    }

    private (double Step, double X, double Y) At(double step, double? near)
    {
        var (x, y) = sky.UnderAxis(step)!.Value;
        // Beyond the date line it goes on.
        return (step, near is { } its ? x + Math.Round(its - x) : x, y);
    }

    /// <summary>Adds the line up to a step. Where the Sun rises and sets the shadow runs fastest.</summary>
    private void Follow(List<(double Step, double X, double Y)> line, double end, int depth)
    {
        const int Deepest = 16;
        var (last, next) = (line[^1], At(end, line[^1].X));
        if (depth < Deepest && (end - last.Step > 1 || Math.Abs(next.X - last.X) + Math.Abs(next.Y - last.Y) > LongestPart))
        {
            Follow(line, (last.Step + end) / 2, depth + 1);
            Follow(line, end, depth + 1);
        }
        else
            line.Add(next);
    }

    /// <summary>Where a ray from the middle of the shadow leaves the path.</summary>
    private (double X, double Y) Limit((double Step, double X, double Y) middle, double angle)
    {
        var (sin, cos) = Math.SinCos(angle);
        var outside = 1e-5;
        while (outside < Farthest && Inside(outside) > 0)
            outside *= 2;
        var away = GroundSight.Edge(0, outside, Inside, outside / 500);
        return (middle.X + (cos * away), middle.Y + (sin * away));

        double Inside(double away)
        {
            var (first, last) = (Math.Max(middle.Step - Around, 0), Math.Min(middle.Step + Around, sky.Steps));
            return SolarZones.Inside(sky, middle.X + (cos * away), middle.Y + (sin * away), first, last);
        }
    }

    /// <summary>Without loops, and with what crosses the date line on both sides of the map.</summary>
    private static List<List<(double X, double Y)>> OnMap(List<(double X, double Y)> line)
    {
        const float Side = MapDrawing.Side, Overlap = (float)Contours.Overlap * Side;
        using var copies = new SKPathBuilder();
        foreach (var turn in (ReadOnlySpan<int>)[-1, 0, 1])
            copies.AddPoly([.. line.Select(it => new SKPoint((float)(it.X + turn) * Side, (float)it.Y * Side))]);
        using var whole = copies.Detach();
        using var edges = new SKPathBuilder();
        edges.AddRect(new(-Overlap, 0, Side + Overlap, Side));
        using var map = edges.Detach();
        using var shown = whole.Op(map, SKPathOp.Intersect);
        var lines = new List<List<(double X, double Y)>>();
        using var parts = shown.CreateRawIterator();
        Span<SKPoint> points = stackalloc SKPoint[4];
        for (var verb = parts.Next(points); verb != SKPathVerb.Done; verb = parts.Next(points))
        {
            if (verb == SKPathVerb.Move)
                lines.Add([(points[0].X / Side, points[0].Y / Side)]);
            else if (verb == SKPathVerb.Line)
                lines[^1].Add((points[1].X / Side, points[1].Y / Side));
        }
        return lines;
    }
}
