namespace Ostrel.Content;

/// <summary>How high a crater of the Moon is above the plain around it, by the distance from its middle. Published measures of fresh craters, in km.</summary>
/// <remarks>
/// The photographed relief has the broad forms of all larger craters already, but neither their rims nor their walls: what is added to it is
/// the whole crater less what that relief would show of it.
/// </remarks>
internal sealed class CraterProfile : LandformProfile
{
    // Kilometres of diameter. The relief shows nothing of smaller craters, and all of them from the second one on.
    private const float LargestSimple = 15, SmallestPeak = 35, LargestPeak = 150, Unseen = 8, Seen = 14;

    private static readonly float[] _halfTurn = [.. Enumerable.Range(0, 12).Select(static i => MathF.Cos((i + 0.5f) * MathF.PI / 12))];

    /// <param name="diameter">In km.</param>
    /// <param name="depth">What is left of it: lava, dust and later craters have filled the rest.</param>
    /// <param name="wear">How far the edges have grown round, in radii.</param>
    /// <param name="blur">Of the photographed relief, in km.</param>
    public CraterProfile(float diameter, float depth, float wear, float blur)
    {
        var sharp = Smooth([.. Distances().Select(r => Height(diameter, depth, r))], wear);
        Blurred = new float[Samples + 2];
        if (diameter > Unseen)
            Blurred = Spread(sharp, blur / (diameter / 2));
        var share = MathEx.Smooth(Unseen, Seen, diameter);
        for (var i = 0; i <= Samples; i++)
            Heights[i] = (sharp[i] - (share * MoonRelief.Rougher * Blurred[i])) * (1 - MathEx.Smooth(Reach - 0.6f, Reach, i * Reach / Samples));
    }

    /// <summary>What the photographed relief shows of it.</summary>
    private float[] Blurred { get; }

    /// <summary>From floor to rim, as the photographed relief shows it.</summary>
    public float DepthSeen => Blurred[(int)(Samples / Reach)] - Blurred[(int)(0.25f * Samples / Reach)];

    private static IEnumerable<float> Distances() => Enumerable.Range(0, Samples + 2).Select(static i => i * Reach / Samples);

    private static float Height(float diameter, float share, float r)
    {
        var isSimple = diameter <= LargestSimple;
        var depth = isSimple ? 0.196f * MathF.Pow(diameter, 1.01f) : 1.044f * MathF.Pow(diameter, 0.3f);
        var rim = isSimple ? 0.036f * MathF.Pow(diameter, 1.01f) : 0.236f * MathF.Pow(diameter, 0.4f);
        if (r >= 1)
            return rim * (0.4f + (0.6f * share)) / (r * r * r);
        var inside = isSimple ? r * r : Wall(diameter, r);
        var height = rim - (depth * (1 - inside));
        if (diameter is > SmallestPeak and < LargestPeak)
            height += 0.018f * MathF.Pow(diameter, 0.9f) * MathF.Exp(-MathEx.Square(r / 0.12f));
        return Math.Max(height, rim - (depth * share)) - (rim * 0.6f * (1 - share));
    }

    /// <summary>A flat floor, and terraces up to the rim, 0 to 1.</summary>
    private static float Wall(float diameter, float r)
    {
        var floor = Math.Min(0.187f * MathF.Pow(diameter, 0.249f), 0.7f);
        var up = Math.Clamp((r - floor) / (1 - floor), 0, 1);
        var steps = Math.Clamp(MathF.Round(diameter / 25), 1, 4);
        var (step, on) = (MathF.Floor(up * steps), (up * steps) - MathF.Floor(up * steps));
        return (0.78f * MathF.Pow(up, 1.3f)) + (0.22f * (step + MathEx.Smooth(0.3f, 1, on)) / steps);
    }

    private static float[] Smooth(float[] heights, float width)
    {
        var smooth = new float[heights.Length];
        var reach = (int)MathF.Ceiling(2.5f * width * Samples / Reach);
        for (var i = 0; i < heights.Length; i++)
        {
            var (sum, weights) = (0f, 0f);
            for (var k = -reach; k <= reach; k++)
            {
                var weight = MathF.Exp(-0.5f * MathEx.Square(k * Reach / Samples / width));
                (sum, weights) = (sum + (weight * heights[Math.Min(Math.Abs(i + k), heights.Length - 1)]), weights + weight);
            }

            smooth[i] = sum / weights;
        }

        return smooth;
    }

    /// <summary>As a picture of the crater looks when each point of it is spread over its surroundings.</summary>
    private static float[] Spread(float[] heights, float width)
    {
        // What comes of it is smooth, so a few points tell the rest.
        const int Stride = 3;
        const float Step = Reach / Samples, Narrowest = 0.08f;
        var spread = new float[heights.Length];
        var narrow = 1 / (2 * MathEx.Square(Math.Max(width, Narrowest)));
        for (var i = 0; i < heights.Length; i += Stride)
        {
            var (sum, weights) = (0f, 0f);
            for (var k = 1; k < heights.Length; k += Stride)
            {
                // Over a ring, whose points lie at all distances from this one.
                var (a, b) = (i * Step, k * Step);
                foreach (var cos in _halfTurn)
                {
                    var weight = b * MathF.Exp(((2 * a * b * cos) - (a * a) - (b * b)) * narrow);
                    (sum, weights) = (sum + (weight * heights[k]), weights + weight);
                }
            }

            spread[i] = sum / weights;
            for (var between = 1; between < Stride && i > 0; between++)
                spread[i - between] = float.Lerp(spread[i], spread[i - Stride], between / (float)Stride);
        }

        return spread;
    }
}
