using System.Numerics;

namespace Ostrel.Sky;

/// <summary>What a figure's stars and lines are drawn with.</summary>
internal static class StarGraphQuads
{
    // The faintest star of a figure is drawn at half the size, the brightest at one and a half.
    private const float SizeVariance = 0.5f;

    // Each time the view comes closer by half, the next row of dots fills the gaps.
    private static readonly int[] _dotLevels = [0, 2, 1, 2];
    private const int DeepestLevel = 2;

    /// <summary>The tangent carries a corner times the size, the time at which the star lights up, and its magnitude.</summary>
    public static QuadData Stars(Graph<Star> graph, StarGraphLayout layout)
    {
        var quads = new QuadData();
        if (layout.Steps.Count == 0)
            return quads;
        foreach (var star in graph.Vertices)
        {
            var size = SizeFactor(-star.Magnitude, layout.MinMagnitude, layout.MaxMagnitude);
            var time = layout.RevealTime(star);
            foreach (var corner in QuadData.Corners)
                quads.Add(layout.Positions[star], default, new(corner * size, time, star.Magnitude), ColorCell(star.Bv, (corner + Vector2.One) / 2));
        }
        return quads;
    }

    public static float SizeFactor(float brightness, float faintest, float brightest) =>
        faintest < brightest ? 1 - SizeVariance + (2 * SizeVariance * (brightness - faintest) / (brightest - faintest)) : 1;

    /// <summary>In the picture of star colours, which has two columns of four.</summary>
    public static Vector2 ColorCell(float bv, Vector2 corner)
    {
        var color = SkyUtils.ColorIndexFromBV(bv);
        var (column, row) = (color >> 6, (color >> 4) & 3);
        return new((corner.X + column) / 2, (corner.Y + 3 - row) / 4);
    }

    /// <summary>
    /// Rows of dots in the directions between the stars, those of the first level first. The tangent carries a corner, the dot's level and the time at which
    /// it lights up.
    /// </summary>
    /// <param name="graph">Whose arcs become lines.</param>
    /// <param name="layout">The graph's.</param>
    /// <param name="screenSize">Pixels.</param>
    /// <param name="pixelScale">Pixels for each point.</param>
    /// <param name="frequency">Dots of the first level for each point of a line.</param>
    public static QuadData Lines(Graph<Star> graph, StarGraphLayout layout, Vector2 screenSize, float pixelScale, float frequency)
    {
        var quads = new QuadData();
        if (layout.Steps.Count == 0)
            return quads;
        for (var level = 0; level <= DeepestLevel; level++)
            foreach (var arc in graph.Arcs)
            {
                var (first, second) = layout.Oriented(arc);
                var (from, to) = (layout.Positions[first].Unit(), layout.Positions[second].Unit());
                var count = DotSlots(LengthOnScreen(from, to, screenSize) / pixelScale, frequency);
                for (var j = 1; j < count; j++)
                {
                    if (_dotLevels[j % 4] != level)
                        continue;
                    var share = (float)j / count;
                    var time = float.Lerp(layout.RevealTime(first), layout.RevealTime(second), share);
                    foreach (var corner in QuadData.Corners)
                        quads.Add(Vector3.Lerp(from, to, share), new(corner, level, time));
                }
            }
        return quads;
    }

    /// <summary>How many of the dots are seen while the rows up to this level are drawn.</summary>
    public static int DotsUpTo(float level, ReadOnlySpan<Vector4> tangents)
    {
        // A row that is only beginning to show can wait for the next hundredth.
        const float Unseen = 0.01f;
        var (from, to) = (0, tangents.Length / 4);
        while (from < to)
        {
            var middle = (from + to) / 2;
            (from, to) = tangents[4 * middle].Z < level + 1 - Unseen ? (middle + 1, to) : (from, middle);
        }
        return from;
    }

    /// <summary>The stars themselves take one of the slots.</summary>
    public static int DotSlots(double lengthPoints, float frequency)
    {
        var dots = (lengthPoints * frequency) + 0.5;
        return double.IsFinite(dots) ? 4 * (int)Math.Floor(dots) : 0;
    }

    private static double LengthOnScreen(Vector3 from, Vector3 to, Vector2 screenSize)
    {
        var look = QuaternionD.LookRotation(((Vector3D)(from + to)).Normalized);
        var tan = screenSize.X > screenSize.Y ? NxProStarGraph.BaseTan * screenSize.Y / screenSize.X : NxProStarGraph.BaseTan;
        var a = MathEx.WorldToScreenCenteredPoint(from, look, tan, screenSize.Y);
        var b = MathEx.WorldToScreenCenteredPoint(to, look, tan, screenSize.Y);
        return Math.Sqrt(((a.X - b.X) * (a.X - b.X)) + ((a.Y - b.Y) * (a.Y - b.Y)));
    }
}
