using System.Numerics;

namespace Ostrel.Content;

/// <summary>Paints clusters from their faint stars: the bright ones stand in the sky anyway.</summary>
internal static class Clusters
{
    private static readonly Vector3 Warm = new(1, 0.84f, 0.62f), White = new(1, 0.97f, 0.92f), Blue = new(0.68f, 0.8f, 1);

    public static void Globular(ObjectPicture picture, int seed)
    {
        var random = new Random(seed);
        picture.Add(place => new Vector3(1, 0.92f, 0.78f) * ((0.75f * MathF.Exp(-place.LengthSquared() / 0.022f)) + (0.3f * MathF.Exp(-place.Length() / 0.17f) * Math.Clamp((1 - place.Length()) * 2, 0, 1))));
        for (var i = 0; i < 1500; i++)
        {
            // Ever denser towards the middle.
            var r = 0.96f * MathF.Pow(random.NextSingle(), 2.3f);
            picture.AddStar(Turned(random, r), 0.7f + (0.35f * random.NextSingle()), Star(random, Warm) * (0.1f + (0.85f * MathF.Pow(random.NextSingle(), 4))));
        }
    }

    public static void Open(ObjectPicture picture, int seed, int stars = 110)
    {
        var random = new Random(seed);
        picture.Add(place => Blue * (0.1f * MathF.Exp(-place.LengthSquared() / 0.16f) * Math.Clamp((1 - place.Length()) * 2, 0, 1)));
        for (var i = 0; i < stars; i++)
            picture.AddStar(Turned(random, 0.94f * MathF.Pow(random.NextSingle(), 0.85f)), 0.7f + (0.6f * random.NextSingle()), Star(random, Blue) * (0.12f + (0.8f * MathF.Pow(random.NextSingle(), 3))));
    }

    private static Vector3 Star(Random random, Vector3 other) => Vector3.Lerp(White, other, random.NextSingle());

    private static Vector2 Turned(Random random, float r)
    {
        var (sin, cos) = MathF.SinCos(2 * MathF.PI * random.NextSingle());
        return new(r * cos, r * sin);
    }
}
