/*
 * Turns a function of elevation over time into passes. CalcPassData samples it and gathers the
 * samples into edges, runs that only rise or only sink, each starting at the point where the one
 * before ended. Process then looks for the exact crossing on every edge that meets the horizon,
 * Pair joins the crossings in order of time, and FindMax adds the highest point from the same
 * edges. The elevation function is called many times and not in order of time, so it must give the
 * same answer for the same time.
 */
namespace Ostrel.Astronomy.Satellites;

/// <summary>Finds the passes of a satellite: it samples the elevation finely near the horizon only, and refines what it finds.</summary>
/// <remarks>Times are minutes after the epoch of the elements, elevations radians. Keeps nothing between calls.</remarks>
public static class Track
{
    private const double Second = 1 / 60.0;
    private const double Degree = Math.PI / 180;
    /// <summary>
    /// Half a minute of arc: a crossing counts as found when the elevation is nearer to zero than
    /// this.
    /// </summary>
    private const double CrossingAccuracy = Degree / 120;
    private const double LongPeriodDays = 225 / 24.0;

    /// <summary>Degrees above which a step serves, and the step in minutes.</summary>
    private static readonly (double Above, double Step)[] _stepsBelow = [(-5, 0.25), (-10, 1),
        (-20, 2.5), (-30, 5), (-45, 10), (-60, 15), (-75, 20), (double.NegativeInfinity, 30)];
    private static readonly (double Above, double Step)[] _stepsAbove = [(75, 3.5), (60, 3),
        (45, 2.5), (30, 2), (15, 1.5), (10, 1), (5, 0.5), (double.NegativeInfinity, 0.25)];

    /// <summary>The passes between two times, in their order.</summary>
    /// <param name="altitude">Elevation at a time.</param>
    /// <param name="orbit">The satellite's.</param>
    /// <param name="t1">From here.</param>
    /// <param name="t2">To here.</param>
    /// <param name="single">Stop at the first complete pass.</param>
    /// <param name="lost">After when a crossing of the horizon couldn't be found exactly. Then there are no passes at all.</param>
    public static List<PassData> CalcPassData(Func<double, double> altitude, SatelliteOrbit orbit, double t1, double t2, bool single, out double? lost)
    {
        lost = null;
        if (t1 >= t2)
            throw new ArgumentException("Start time must be prior to Stop time");
        var edges = new List<TrackEdge>();
        TrackEdge? current = null;
        for (var t = t1; ;)
        {
            var e = altitude(t);
            // Must come before the slope test below: the added turn becomes the last point of the
            // edge, so that the sample then starts a new one.
            if (current != null && Math.Abs(e) < 5 * Degree)
                AddTurn(current, altitude, orbit, t, e);
            if (current == null)
                current = new((t, e));
            else if (current.IsSameSlope(e))
                current.Points.Add((t, e));
            else
            {
                edges.Add(current);
                // The last sample belongs to both edges, or a crossing between it and the new one
                // would be in neither.
                current = new(current.Last, (t, e));
                // HasGoodEdges looks at samples only and so spares the costly search until a rise
                // and a later set are there. What is returned may also hold an earlier pass
                // without its rise.
                if (single && HasGoodEdges(edges) && Process(altitude, orbit, t1, t2, edges, out lost) is var found
                    && found.Exists(pass => pass is { Aos: not null, Los: not null }))
                    return found;
            }
            if (t >= t2)
                break;
            // Cut to t2, so the last sample lies exactly at the end of the span.
            t = Math.Min(t + DeltaTime(e), t2);
        }
        edges.Add(current);
        return Process(altitude, orbit, t1, t2, edges, out lost);
    }

    /// <summary>
    /// Minutes to the next sample. At -7 degrees the bound -5 fails and -10 fits, which gives 1; at
    /// exactly -5 it is 1 as well, since a bound itself doesn't fit.
    /// </summary>
    internal static double DeltaTime(double elevation)
    {
        var degrees = elevation / Degree;
        foreach (var (above, step) in degrees < 0 ? _stepsBelow : _stepsAbove)
            if (degrees > above)
                return step;
        // Reached by NaN, which fits no bound; the sampling still moves on.
        return 30;
    }

    /// <summary>A low pass may rise and set again between two samples: the slope betrays it.</summary>
    private static void AddTurn(TrackEdge edge, Func<double, double> altitude, SatelliteOrbit orbit, double t, double e)
    {
        // The slope is taken over the last 0.2 seconds. If an edge rose to -0.5 degrees and the
        // sample is -0.3 but already sinking, the top lies between them; without it the sample
        // would merely prolong the rise and the pass would be lost.
        var slope = e - altitude(t - (0.2 * Second));
        if (slope < 0 ? !edge.IsRising : slope == 0 || !edge.IsFalling)
            return;
        var turn = FindLocalMinMax(orbit, altitude, edge.Last.Time, t, findMax: slope < 0);
        edge.Points.Add((turn, altitude(turn)));
    }

    private static bool HasGoodEdges(List<TrackEdge> edges)
    {
        var hasRisen = false;
        foreach (var edge in edges)
        {
            if (!edge.CrossesHorizon)
                continue;
            if (hasRisen && edge.IsFalling)
                return true;
            hasRisen |= edge.IsRising;
        }
        return false;
    }

    /// <summary>
    /// Halves the span by the sign of the slope in its middle. It expects one turn of the wanted
    /// kind between ta and tb, and stops when half the span is below 1/480 minute, an eighth of a
    /// second, or the slope is almost flat.
    /// </summary>
    private static double FindLocalMinMax(SatelliteOrbit orbit, Func<double, double> altitude, double ta, double tb, bool findMax)
    {
        var probe = Math.Min((tb - ta) / 10, (orbit.PeriodDays > LongPeriodDays ? 10 : 0.5) * Second);
        var middle = (ta + tb) / 2;
        while (tb - middle >= 1 / 480.0)
        {
            var way = altitude(middle + probe) - altitude(middle - probe);
            if (Math.Abs(way) < 1e-6)
                break;
            // Sinking in the middle means that a maximum lies before it, but a minimum after it.
            if (way < 0 == findMax)
                tb = middle;
            else
                ta = middle;
            middle = (ta + tb) / 2;
        }
        return middle;
    }

    private static List<PassData> Process(Func<double, double> altitude, SatelliteOrbit orbit,
        double start, double stop, List<TrackEdge> edges, out double? lost)
    {
        lost = null;
        var (rises, sets) = (new Queue<PassPoint>(), new Queue<PassPoint>());
        foreach (var edge in edges)
        {
            if (!edge.CrossesHorizon)
                continue;
            if (FindTransit(altitude, edge) is not { } crossing)
            {
                // One crossing that isn't found voids the whole result: Pair goes by order, and a
                // gap would join a rise to the set of another pass.
                lost = edge.First.Time;
                return [];
            }
            (edge.IsRising ? rises : sets).Enqueue(crossing);
        }
        var passes = Pair(rises, sets, start, stop);
        // Without crossings the satellite is either up for the whole span, which gives one pass
        // with only a highest point, or never seen above the horizon, which gives an empty list.
        if (passes.Count == 0)
            return FindMax(orbit, altitude, start, stop, edges) is { } top ? [new(null, null, top)] : [];
        return passes.ConvertAll(pass => pass with { Max = Highest(pass) });

        PassPoint? Highest(PassData pass)
        {
            var (from, to) = (pass.Aos?.Minutes ?? start, pass.Los?.Minutes ?? stop);
            var middle = (from + to) / 2;
            // So short a pass may have no sample inside, so its middle serves as the top, never
            // below zero.
            return to - from <= 0.5 ? new(Math.Max(altitude(middle), 0), middle) : FindMax(orbit, altitude, from, to, edges);
        }
    }

    private static List<PassData> Pair(Queue<PassPoint> rises, Queue<PassPoint> sets, double start, double stop)
    {
        var passes = new List<PassData>();
        while (rises.Count + sets.Count > 0)
        {
            // A set that comes before the next rise ends a pass already under way. Rises at 20 and
            // sets at 5 and 30 give a pass with only a set at 5, then one from 20 to 30.
            PassPoint? rise = rises.Count > 0 && (sets.Count == 0 || sets.Peek().Minutes >= rises.Peek().Minutes) ? rises.Dequeue() : null;
            PassPoint? set = sets.Count > 0 ? sets.Dequeue() : null;
            (rise, set) = (InRange(rise), InRange(set));
            if (rise != null || set != null)
                passes.Add(new(rise, set));
        }
        return passes;

        // The search for a crossing may step a little outside the span; such a point becomes null,
        // as null itself does.
        PassPoint? InRange(PassPoint? point) => point?.Minutes >= start && point?.Minutes <= stop ? point : null;
    }

    /// <summary>Follows the slope to the horizon.</summary>
    private static PassPoint? FindTransit(Func<double, double> altitude, TrackEdge edge)
    {
        const int Corrections = 5;
        var estimate = edge.EstZero();
        if (double.IsNaN(estimate))
            return null;
        var (t, step) = (estimate, 0.1);
        // Newton's method with a measured slope: the estimate and up to five corrections. At 0.02
        // radians with a slope of 0.01 a minute, t goes back by 2 minutes.
        for (var i = 0; i <= Corrections; i++)
        {
            var here = altitude(t);
            if (Math.Abs(here) < CrossingAccuracy)
                return new(here, t);
            // Near an end of the edge the slope is measured to the other side, away from the turn.
            if (t + step < edge.First.Time || t + step > edge.Last.Time)
                step = -step;
            var there = altitude(t + step);
            if (Math.Abs(there) < CrossingAccuracy)
                return new(there, t + step);
            var slope = (there - here) / step;
            // A slope against the direction of the edge means that t has left it, and a further
            // step could end at another crossing.
            if (Math.Sign(slope) != (edge.IsRising ? 1 : -1))
                return null;
            t -= here / slope;
            if (Math.Abs(t - estimate) > 30)
                return null;
        }
        return null;
    }

    /// <summary>
    /// Takes the highest top of the edges between from and to, then refines it between the
    /// neighbouring samples. A top at 100 with a width of 3.5 is searched from 96.5 to 103.5, cut
    /// to the pass.
    /// </summary>
    private static PassPoint? FindMax(SatelliteOrbit orbit, Func<double, double> altitude, double from, double to, List<TrackEdge> edges)
    {
        var (best, width) = ((Time: 0.0, Elevation: double.NegativeInfinity), 12.0);
        foreach (var edge in edges)
        {
            if (edge.Top.Time < from || edge.Top.Time > to || edge.Top.Elevation <= best.Elevation)
                continue;
            (best, width) = (edge.Top, edge.WidthAtTop ?? width);
        }
        // Also true when no top lies between the two times, as best is still negative infinity.
        if (best.Elevation <= 0)
            return null;
        width = Math.Clamp(width, 0.5, 12);
        var t = FindLocalMinMax(orbit, altitude, Math.Max(from, best.Time - width), Math.Min(to, best.Time + width), findMax: true);
        return new(altitude(t), t);
    }
}
