using System.Numerics;

namespace Ostrel.Content;

/// <summary>Where a figure may shine when all are seen together: it gives way where the lines of a neighbour are nearer than its own.</summary>
internal static class FigureRealm
{
    public const int Size = 128;

    // What is left of it deep inside a neighbour.
    private const float Least = 0.2f;

    // Where it begins to give way and where it has, as the share of the distance to its own lines in both distances.
    private const float Begins = 0.45f, Ends = 0.65f;

    public static float[] Paint(string id, FigureFrame frame, Dictionary<string, List<(double Ra, double Dec)>> traces)
    {
        var own = Places(traces[id]);
        var others = traces.Where(trace => trace.Key != id).SelectMany(trace => Places(trace.Value)).ToArray();
        var light = new float[Size * Size];
        for (var i = 0; i < light.Length; i++)
        {
            var place = new Vector2((((i % Size) + 0.5f) * 2 / Size) - 1, (((i / Size) + 0.5f) * 2 / Size) - 1);
            var (near, far) = (Nearest(own, place), Nearest(others, place));
            var share = Math.Clamp(((near / Math.Max(near + far, 1e-6f)) - Begins) / (Ends - Begins), 0, 1);
            light[i] = float.Lerp(1, Least, share * share * (3 - (2 * share)));
        }
        return light;

        // What lies farther outside can't be the nearest.
        Vector2[] Places(List<(double Ra, double Dec)> trace) =>
            [.. trace.Select(point => frame.Place(point.Ra, point.Dec)).Where(place => place.Length() < 4)];
    }

    private static float Nearest(Vector2[] places, Vector2 to)
    {
        var best = 16f;
        foreach (var place in places)
            best = Math.Min(best, Vector2.DistanceSquared(place, to));
        return MathF.Sqrt(best);
    }
}
