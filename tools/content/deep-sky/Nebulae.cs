using System.Numerics;

namespace Ostrel.Content;

/// <summary>Paints clouds of gas and dust that glow or are lit.</summary>
internal static class Nebulae
{
    private static readonly Vector3 Red = new(1, 0.32f, 0.38f), Rose = new(1, 0.62f, 0.66f), Blue = new(0.42f, 0.62f, 1), Teal = new(0.35f, 0.95f, 0.88f);

    /// <summary>The bright stars of the Pleiades: right ascension and declination from the middle, degrees, and their light.</summary>
    private static readonly (float East, float North, float Light)[] Sisters =
    [
        (0, 0, 1), (0.385f, -0.052f, 0.55f), (-0.593f, 0.008f, 0.6f), (-0.376f, 0.263f, 0.85f), (-0.262f, -0.157f, 1.1f), (-0.517f, 0.362f, 0.45f), (0.391f, 0.032f, 0.2f), (-0.61f, 0.184f, 0.25f),
    ];

    public static void Cloud(ObjectPicture picture, int seed, bool isReflecting)
    {
        var noise = new Noise(seed);
        var (outer, inner) = isReflecting ? (Blue, new Vector3(0.75f, 0.86f, 1)) : (Red, Rose);
        picture.Add(place =>
        {
            var own = picture.Own(place);
            var edge = Edge(own.Length() + (0.22f * (1 + noise.Fractal(new(own * 2.3f, 11), 5))));
            if (edge <= 0) return default;
            var body = Math.Max(0.55f + (1.1f * noise.Fractal(new(own * 1.9f, 5), 6, 0.55f)), 0);
            var threads = noise.Ridges(new(own * 2.4f, 8), 5);
            var dark = Math.Clamp(noise.Fractal(new(own * 2.7f, 1), 5) * 1.8f, 0, 0.8f);
            var light = body * (0.25f + (1.1f * threads)) * (1 - dark) * edge;
            return Vector3.Lerp(outer, inner, Math.Clamp(light * 0.9f, 0, 1)) * (1.2f * light);
        });
    }

    /// <summary>What a star has thrown off: torn threads in a shell.</summary>
    public static void Remnant(ObjectPicture picture, int seed)
    {
        var noise = new Noise(seed);
        picture.Add(place =>
        {
            var own = picture.Own(place);
            var threads = MathF.Pow(noise.Ridges(new(own * 2.6f, 2), 6), 2.2f);
            var shell = 0.4f + (0.9f * MathF.Exp(-MathF.Pow((own.Length() - 0.68f) / 0.2f, 2)));
            return ((Vector3.Lerp(Red, Teal, Math.Clamp(0.5f + noise.At(new(own * 3, 7)), 0, 1)) * threads * 1.6f) + (Blue * 0.12f)) * (shell * Edge(own.Length()));
        });
    }

    public static void Ring(ObjectPicture picture, int seed)
    {
        var noise = new Noise(seed);
        var (radius, breadth) = (0.58f + (0.01f * (seed % 6)), 0.14f + (0.01f * (seed % 5)));
        picture.Add(place =>
        {
            var own = picture.Own(place);
            var r = own.Length() + (0.05f * noise.Fractal(new(own * 3, 6), 4));
            var ring = MathF.Exp(-MathF.Pow((r - radius) / breadth, 2)) * (1 + (0.35f * noise.Fractal(new(own * 7, 3), 4)));
            var hollow = 0.32f * MathF.Exp(-MathF.Pow(r / radius, 4));

            // Oxygen shines inside, hydrogen and nitrogen outside.
            var light = Vector3.Lerp(Teal, new(1, 0.45f, 0.25f), Math.Clamp((r - radius + (0.7f * breadth)) / (1.8f * breadth), 0, 1));
            return ((light * (1.5f * ring)) + (new Vector3(0.35f, 0.75f, 0.95f) * hollow)) * Edge(own.Length());
        });
        picture.AddStar(default, 1.1f, new Vector3(0.8f, 0.9f, 1) * 0.6f);
    }

    /// <summary>Two broad wings round four young stars, with a dark bay in the north-east.</summary>
    public static void Orion(ObjectPicture picture)
    {
        var noise = new Noise(42);
        picture.Add(place =>
        {
            var swirl = new Vector2(noise.Fractal(new(place * 2.2f, 1), 4), noise.Fractal(new(place * 2.2f, 7), 4)) * 0.1f;
            var p = place - new Vector2(0.02f, 0.12f) + swirl;
            var r = p.Length();
            var turn = MathF.Atan2(p.X, -p.Y);

            // The wings reach south and bend round a darker middle.
            var wings = MathF.Exp(-MathF.Pow((r - 0.42f) / 0.2f, 2)) * MathF.Pow(Math.Max(MathF.Cos(turn / 2), 0), 0.8f);
            var body = 0.9f * MathF.Exp(-r * r / 0.085f);
            var bay = Math.Clamp(1.3f * MathF.Exp(-((p - new Vector2(-0.15f, 0.17f)).LengthSquared() / 0.017f)), 0, 0.88f);
            var threads = 0.45f + (1.1f * noise.Ridges(new(place * 2.8f, 3), 6));
            var veil = Math.Clamp((0.9f - (place + (0.9f * swirl)).Length()) * 1.5f, 0, 1);
            var light = ((0.75f * wings) + (1.3f * body) + (0.25f * MathF.Exp(-r * r / 0.3f))) * threads * (1 - bay) * veil * veil;
            var heart = 1.9f * MathF.Exp(-r * r / 0.011f) * (1 - (0.6f * bay));
            return (Vector3.Lerp(new(0.86f, 0.33f, 0.52f), new(1, 0.74f, 0.72f), Math.Clamp(light, 0, 1)) * light) + (new Vector3(0.86f, 1, 0.92f) * heart);
        });

        // The small round neighbour in the north.
        picture.Add(place => Rose * (0.55f * MathF.Exp(-(place - new Vector2(-0.07f, 0.56f)).LengthSquared() / 0.006f) * (1 + (0.5f * noise.Fractal(new(place * 8, 2), 4)))));
    }

    /// <summary>Blue dust round the stars of the Pleiades, combed in one direction. The stars themselves stand in the sky.</summary>
    public static void Pleiades(ObjectPicture picture, float widthDegrees)
    {
        var noise = new Noise(45);
        picture.Add(place =>
        {
            var combed = new Vector2((place.X * 0.94f) + (place.Y * 0.34f), (place.Y * 0.94f) - (place.X * 0.34f)) * new Vector2(2.2f, 9);
            var threads = 0.35f + (1.2f * noise.Ridges(new(combed, 4), 4));
            var light = 0f;
            foreach (var (east, north, strength) in Sisters)
            {
                var away = (place - (new Vector2(-east, north) * 2 / widthDegrees)).Length();
                light += strength * ((1.1f * MathF.Exp(-away / 0.05f)) + (0.42f * MathF.Exp(-away / 0.14f)));
            }
            return new Vector3(0.4f, 0.6f, 1) * (light * threads * Edge(place.Length()));
        });
    }

    private static float Edge(float r) => Math.Clamp((1 - r) * 2.6f, 0, 1) is var edge ? edge * edge * (3 - (2 * edge)) : 0;
}
