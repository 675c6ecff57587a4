using System.Numerics;
using Ostrel.Sky;

namespace Ostrel.Content;

/// <summary>Paints clusters from their faint stars: the bright ones stand in the sky anyway.</summary>
internal static class Clusters
{
    private static readonly Vector3 _giant = new(1, 0.66f, 0.36f), _white = new(1, 0.96f, 0.9f), _blue = new(0.62f, 0.76f, 1), _haze = new(1, 0.9f, 0.74f);

    // By Shapley and Sawyer: a cluster of each class by its number in the NGC.
    private static readonly string[] _classes =
    [
        "6864 7006", "7089 6093 2419 1851 1261", "6715 6541 362 104", "7078 6626 6266 6341", "5904 6205 7099 5024 6637 6681 1904 5286", "5272 6752",
        "6254 5694 6656", "6333 6402 6273 6934 5139 4833", "6121 6218 6981 6397", "6779 4590 6171 3201 6101", "6809 6838 6352", "4372",
    ];

    /// <summary>How dense its middle is, from 1 to 12; 6 where that isn't known.</summary>
    public static int Concentration(string name) =>
        Array.FindIndex(_classes, numbers => numbers.Split(' ').Contains(name[3..].TrimStart('0'))) is >= 0 and var at ? at + 1 : 6;

    /// <summary>Up to a million old stars, ever denser towards the middle: a few orange giants, and the others a haze.</summary>
    /// <param name="picture">Of the cluster.</param>
    /// <param name="seed">Of its stars.</param>
    /// <param name="concentration">From 1, the densest, to 12.</param>
    public static void Globular(ObjectPicture picture, int seed, int concentration)
    {
        var random = new Random(seed);
        var core = 0.045f + (0.011f * concentration);
        picture.Add(place =>
        {
            var r = place.LengthSquared() / (core * core);
            return _haze * (0.9f / (1 + r) * Edge(place.Length()));
        });

        // So many and so small that a near view doesn't turn them into balls.
        for (var i = 0; i < 48000; i++)
        {
            // The radius that holds this share of the stars in a cluster with such a core.
            var share = random.NextSingle() * 0.985f;
            var r = core * 1.5f * MathF.Sqrt(share) / MathF.Sqrt(1 - share) * MathF.Sqrt(1 + (2 * share));
            if (r > 0.97f)
                continue;
            var bright = MathF.Pow(random.NextSingle(), 9);
            var color = random.NextSingle() < 0.25f + (0.3f * bright) ? _giant : random.NextSingle() < 0.12f ? _blue : _white;
            picture.AddStar(Turned(random, r), 0.45f + (0.5f * bright), color * ((0.16f + (1.9f * bright)) * Edge(r)));
        }
    }

    /// <summary>The stars of an open cluster. In a rich one they crowd to a glow, which is what is left of it from afar.</summary>
    /// <param name="picture">Of the cluster.</param>
    /// <param name="seed">Of its stars.</param>
    /// <param name="stars">How many there are, and how bright.</param>
    /// <param name="from">The magnitude down to which the sky has them.</param>
    /// <param name="light">Share of their light that is left in the field that shows the whole cluster.</param>
    public static void Open(ObjectPicture picture, int seed, ClusterStars stars, double from = 0, float light = 1)
    {
        picture.Add(place =>
        {
            var r = place.LengthSquared() * 14;
            return _haze * (0.2f * stars.Richness / (1 + r) * Edge(place.Length()));
        });
        var brightest = (float)(from > 0 ? from - 2 : stars.Brightest);
        foreach (var (place, magnitude, bv) in stars.All(seed))
        {
            if (magnitude < from || place.Length() > 0.96f)
                continue;
            var (below, color) = (magnitude - brightest, SkyUtils.ColorFromBV(bv));

            // Beside those of the sky, which don't grow while one zooms in, large ones would look blurred.
            picture.AddStar(place, from > 0 ? 1.8f : 0.8f + (3.4f * MathF.Pow(10, -0.16f * below)),
                new Vector3(color.R, color.G, color.B) * (2.4f * light * MathF.Pow(10, -0.2f * below)));
        }
    }

    private static Vector2 Turned(Random random, float r)
    {
        var (sin, cos) = MathF.SinCos(2 * MathF.PI * random.NextSingle());
        return new(r * cos, r * sin);
    }

    private static float Edge(float r) => Math.Clamp((1 - r) * 3, 0, 1);
}
