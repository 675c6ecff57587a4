using System.Numerics;

namespace Ostrel.Content;

/// <summary>Paints clusters from their faint stars: the bright ones stand in the sky anyway.</summary>
internal static class Clusters
{
    private static readonly Vector3 _giant = new(1, 0.66f, 0.36f), _white = new(1, 0.96f, 0.9f), _blue = new(0.62f, 0.76f, 1), _haze = new(1, 0.9f, 0.74f);

    /// <summary>Up to a million old stars, ever denser towards the middle: a few orange giants, and the others a haze.</summary>
    public static void Globular(ObjectPicture picture, int seed)
    {
        var random = new Random(seed);
        var core = 0.07f + (0.012f * (seed % 6));
        picture.Add(place =>
        {
            var r = place.LengthSquared() / (core * core);
            return _haze * (0.9f / (1 + r) * Edge(place.Length()));
        });
        for (var i = 0; i < 12000; i++)
        {
            // The radius that holds this share of the stars in a cluster with such a core.
            var share = random.NextSingle() * 0.94f;
            var r = core * 1.5f * MathF.Sqrt(share) / MathF.Sqrt(1 - share) * MathF.Sqrt(1 + (2 * share));
            if (r > 0.97f)
                continue;
            var bright = MathF.Pow(random.NextSingle(), 9);
            var color = random.NextSingle() < 0.25f + (0.3f * bright) ? _giant : random.NextSingle() < 0.12f ? _blue : _white;
            picture.AddStar(Turned(random, r), 0.9f + (1 * bright), color * ((0.16f + (1.9f * bright)) * Edge(r)));
        }
    }

    /// <summary>
    /// Young stars, the bright ones blue and now and then one red. In a rich cluster they crowd to a glow, which is what is left of it from afar.
    /// </summary>
    /// <param name="picture">Of the cluster.</param>
    /// <param name="seed">Of its stars.</param>
    /// <param name="richness">0 for a few scattered stars, 1 for the richest.</param>
    /// <param name="stars">How many, of an average one.</param>
    /// <param name="glitter">1 where the bright ones stand out as in the Double Cluster.</param>
    public static void Open(ObjectPicture picture, int seed, float richness, int stars = 420, float glitter = 0)
    {
        var random = new Random(seed);
        var dense = 0.55f + (0.05f * (seed % 6)) + (0.35f * richness);
        picture.Add(place =>
        {
            var r = place.LengthSquared() * 14;
            return _haze * (0.24f * richness / (1 + r) * Edge(place.Length()));
        });
        for (var i = 0; i < stars * (1 + (2 * richness)); i++)
        {
            var r = 0.95f * MathF.Pow(random.NextSingle(), dense);
            var bright = MathF.Pow(random.NextSingle(), 4);
            var color = bright > 0.2f && random.NextSingle() < 0.12f ? _giant : Vector3.Lerp(_white, _blue, random.NextSingle());
            picture.AddStar(Turned(random, r), 0.9f + ((1.6f + (3 * glitter)) * bright), color * ((0.22f + (1.8f * bright)) * Edge(r)));
        }
    }

    private static Vector2 Turned(Random random, float r)
    {
        var (sin, cos) = MathF.SinCos(2 * MathF.PI * random.NextSingle());
        return new(r * cos, r * sin);
    }

    private static float Edge(float r) => Math.Clamp((1 - r) * 3, 0, 1);
}
