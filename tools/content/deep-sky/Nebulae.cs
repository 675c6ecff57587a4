using System.Numerics;

namespace Ostrel.Content;

/// <summary>Paints clouds of gas and dust that glow or are lit.</summary>
internal static class Nebulae
{
    private static readonly Vector3 _rim = new(1, 0.32f, 0.36f), _gas = new(0.32f, 0.92f, 0.85f);

    /// <summary>The bright stars of the Pleiades: degrees east and north of the middle, and their light.</summary>
    private static readonly (float East, float North, float Light)[] _sisters =
    [
        (0, 0, 1), (0.385f, -0.052f, 0.55f), (-0.593f, 0.008f, 0.6f), (-0.376f, 0.263f, 0.85f),
        (-0.262f, -0.157f, 1.1f), (-0.517f, 0.362f, 0.45f), (0.391f, 0.032f, 0.2f), (-0.61f, 0.184f, 0.25f),
    ];

    // East is to the left.
    private static readonly Vector2 _mirrored = new(-1, 1);

    // Of the light before its clouds, which make it five times brighter at most.
    private const float Unseen = 0.0005f;

    /// <summary>Torn clouds with bright threads and dark lanes.</summary>
    public static void Cloud(ObjectPicture picture, NebulaShape shape, int seed) => Paint(picture, shape, seed, torn: 0.15f, threads: 0.75f, falloff: 0.7f);

    /// <summary>Gas that a dying star has blown off: even, with fine rays.</summary>
    public static void Planetary(ObjectPicture picture, NebulaShape shape, int seed) => Paint(picture, shape, seed, torn: 0.02f, threads: 0.3f, falloff: 0);

    /// <summary>What is left of a star that has burst: nothing but threads.</summary>
    public static void Remnant(ObjectPicture picture, NebulaShape shape, int seed) => Paint(picture, shape, seed, torn: 0.07f, threads: 1.7f, falloff: 0);

    /// <summary>The youngest remnant that everybody knows: a blue glow in a cage of red and golden threads.</summary>
    public static void Crab(ObjectPicture picture, int seed)
    {
        var (noise, glow) = (new Noise(seed), new Vector3(0.5f, 0.68f, 1));
        picture.Add(place =>
        {
            // Longer from the south-east to the north-west.
            var own = new Vector2((place.X * 0.82f) + (place.Y * 0.57f), ((place.Y * 0.82f) - (place.X * 0.57f)) / 0.68f);
            var away = 0.06f * new Vector2(noise.Fractal(new(place * 3, 1), 5), noise.Fractal(new(place * 3, 7), 5));
            var r = own.Length() + (0.16f * noise.Fractal(new(place * 2.5f, 4), 5));
            var inside = Math.Clamp((0.94f - r) * 7, 0, 1);
            var threads = MathF.Pow(noise.Ridges(new((place + away) * 3.1f, 2), 4), 3.2f)
                + (0.5f * MathF.Pow(noise.Ridges(new((place + away) * 5.5f, 9), 4), 3.5f));
            var color = Vector3.Lerp(new(1, 0.68f, 0.36f), _rim, Math.Clamp((r - 0.25f) * 1.7f, 0, 1));
            return ((glow * (0.75f * MathF.Exp(-r * r / 0.26f) * (1 + (0.5f * noise.Fractal(new(place * 5, 3), 5)))))
                + (color * (2.6f * threads * (0.45f + (0.7f * r))))) * inside;
        });
    }

    /// <summary>One of many: a green ball of gas with a red rim.</summary>
    public static NebulaShape Ball(int seed)
    {
        var (ratio, turn, hollow) = (0.7f + (0.03f * (seed % 9)), seed % 314 / 100f, 0.5f + (0.04f * (seed % 8)));
        return new([new(_gas, 1, default, new(0.75f, 0.75f * ratio), turn, hollow),
            new(_rim, 0.7f, default, new(0.88f, 0.88f * ratio), turn, 0.8f), new(Vector3.One, 1, default, new(0.025f), 0, 0)]);
    }

    /// <summary>Blue dust round the stars of the Pleiades, combed in one direction. The stars themselves stand in the sky.</summary>
    public static void Pleiades(ObjectPicture picture, float widthDegrees)
    {
        var noise = new Noise(45);
        picture.Add(place =>
        {
            var bent = place + (0.05f * new Vector2(noise.At(new(place * 3, 1)), noise.At(new(place * 3, 5))));
            var combed = new Vector2((bent.X * 0.94f) + (bent.Y * 0.34f), (bent.Y * 0.94f) - (bent.X * 0.34f)) * new Vector2(1.6f, 8);
            var threads = 0.45f + (0.9f * noise.Ridges(new(combed, 4), 5)) + (0.4f * noise.Fractal(new(place * 5, 3), 5));
            var light = 0f;
            foreach (var (east, north, strength) in _sisters)
            {
                var away = (bent - (new Vector2(-east, north) * 2 / widthDegrees)).Length();
                light += strength * ((0.9f * MathF.Exp(-away / 0.035f)) + (0.5f * MathF.Exp(-away / 0.11f)));
            }
            return new Vector3(0.36f, 0.58f, 1) * (light * threads * Edge(place.Length()));
        });
    }

    private static void Paint(ObjectPicture picture, NebulaShape shape, int seed, float torn, float threads, float falloff)
    {
        var noise = new Noise(seed);
        picture.Add(place =>
        {
            var edge = Edge(place.Length());
            if (edge <= 0)
                return default;
            var away = new Vector2(noise.Fractal(new(place * 2.4f, 1), 5), noise.Fractal(new(place * 2.4f, 7), 5)) * torn;
            var light = shape.Light(place * _mirrored, away * _mirrored);

            // Faint parts end sooner, or every cloud would be a ball.
            var strength = Math.Max(light.X, Math.Max(light.Y, light.Z));
            if (strength < Unseen)
                return default;
            var bright = noise.Ridges(new((place * 4.7f) + (4 * away), 3), 6) - 0.42f;
            var clouds = noise.Fractal(new((place * 4) - (3 * away), 11), 7, 0.62f);
            return light * (edge * MathF.Pow(Math.Min(strength, 1), falloff) * MathF.Exp(((1.3f * bright) + (1.5f * clouds)) * threads));
        });
    }

    private static float Edge(float r) => Math.Clamp((1 - r) * 4, 0, 1) is var edge ? edge * edge * (3 - (2 * edge)) : 0;
}
