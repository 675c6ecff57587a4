using System.Numerics;

namespace Ostrel.Sky;

/// <summary>Where the stars of a figure stand in its shallow space, and in which step of the reveal each one lights up.</summary>
/// <remarks>Plain data and no services, so that it can be computed on any thread. Directions are those of the astronomical frame.</remarks>
public sealed class StarGraphLayout
{
    // Scene units to the nearest star of a figure without size.
    private const float Nearest = 40;

    // However many stars there are, the light needs about this many steps to reach the last one.
    private const int UsualSteps = 8;

    private readonly double _nearCoef;
    private readonly double _farCoef;
    private readonly float _scale;

    /// <param name="graph">Stars and lines.</param>
    /// <param name="directions">Of the stars, in the order of the vertices.</param>
    /// <param name="center">The direction of the whole figure.</param>
    /// <param name="scale">Of its picture.</param>
    /// <param name="longestReveal">Seconds.</param>
    /// <param name="longestStep">Seconds.</param>
    public StarGraphLayout(Graph<Star> graph, IReadOnlyList<Vector3> directions, Vector3 center, float scale, float longestReveal, float longestStep)
    {
        _scale = scale;
        var distances = graph.Vertices.ConvertAll(star => (double)star.Distance);
        distances.Sort();
        (MinDistance, MedianDistance, MaxDistance) = (distances[0], distances[distances.Count / 2], distances[^1]);
        MinMagnitude = graph.Vertices.Min(star => -star.Magnitude);
        MaxMagnitude = graph.Vertices.Max(star => -star.Magnitude);
        _nearCoef = 20 * scale / Divisor(MedianDistance - MinDistance);
        _farCoef = 20 * scale / Divisor(MaxDistance - MedianDistance);

        for (var i = 0; i < graph.Vertices.Count; i++)
            Positions[graph.Vertices[i]] = directions[i] * (float)FakeDistance(graph.Vertices[i].Distance);
        var (near, far) = (FakeDistance(MinDistance), FakeDistance(MaxDistance));
        Center = center * (float)((near + far) / 2);
        if (graph.Vertices.Count > 1)
            SetSteps(graph, directions, center);
        StepTime = Math.Min(longestStep, longestReveal / (Depth + 1));
    }

    public Dictionary<Star, Vector3> Positions { get; } = [];

    /// <summary>The step in which each star lights up; empty for a single star.</summary>
    public Dictionary<Star, int> Steps { get; } = [];

    /// <summary>The last step.</summary>
    public int Depth { get; private set; }
    public float StepTime { get; }
    public Vector3 Center { get; }

    /// <summary>Parsecs.</summary>
    public double MinDistance { get; }
    public double MedianDistance { get; }
    public double MaxDistance { get; }

    /// <summary>With the sign turned, so that larger is brighter.</summary>
    public float MinMagnitude { get; }
    public float MaxMagnitude { get; }

    /// <summary>Scene units for parsecs: half of the depth for the nearer half of the stars.</summary>
    public double FakeDistance(double distance)
    {
        var nearer = Math.Min(distance, MedianDistance);
        return ((distance - nearer) * _farCoef) + ((nearer - MinDistance) * _nearCoef) + (((_scale * 0.25) + 1) * Nearest);
    }

    /// <summary>When the star's light arrives, in seconds.</summary>
    public float RevealTime(Star star) => StepTime * (Steps[star] + 1);

    /// <summary>A line in the direction in which the light runs.</summary>
    public (Star From, Star To) Oriented((Star, Star) arc) => Steps[arc.Item1] <= Steps[arc.Item2] ? arc : (arc.Item2, arc.Item1);

    private static double Divisor(double difference) => difference > 0 ? difference : 1;

    /// <summary>From the star nearest to the middle along the lines; stars on one level follow one another if there are many.</summary>
    private void SetSteps(Graph<Star> graph, IReadOnlyList<Vector3> directions, Vector3 center)
    {
        var root = Enumerable.Range(0, directions.Count).MinBy(i => Vector3.DistanceSquared(directions[i], center));
        Dictionary<Star, int> levels = new() { [graph.Vertices[root]] = 0 };
        for (var level = 1; levels.Count < graph.Vertices.Count; level++)
        {
            var before = levels.Count;
            foreach (var (first, second) in graph.Arcs)
            {
                if (IsReached(first) && !levels.ContainsKey(second))
                    levels[second] = level;
                else if (IsReached(second) && !levels.ContainsKey(first))
                    levels[first] = level;
            }

            // A part of the figure that no line joins to the rest.
            if (levels.Count == before)
                levels[graph.Vertices.First(star => !levels.ContainsKey(star))] = level;

            bool IsReached(Star star) => levels.TryGetValue(star, out var reached) && reached < level;
        }

        var last = graph.Vertices.Count - 1;
        var (step, previous, k) = (0, 0, 0);
        foreach (var (star, level) in levels.OrderBy(entry => entry.Value))
        {
            if (level > previous || k * Math.Min(UsualSteps, last) / last > step)
                step++;
            (Steps[star], previous) = (step, level);
            k++;
        }
        Depth = step;
    }
}
