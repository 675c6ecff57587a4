using System.Numerics;

namespace Ostrel.Content;

/// <summary>Paints stars: their colour tells the temperature, their size the class.</summary>
internal static class StarIcon
{
    /// <summary>By the letter of the spectral type.</summary>
    public static IReadOnlyList<(string Letter, Vector3 Colour)> Temperatures { get; } =
    [
        ("O", new(0.58f, 0.70f, 1)), ("B", new(0.66f, 0.77f, 1)), ("A", new(0.80f, 0.87f, 1)), ("F", new(0.96f, 0.96f, 1)), ("G", new(1, 0.94f, 0.78f)),
        ("K", new(1, 0.80f, 0.53f)), ("M", new(1, 0.63f, 0.36f)), ("C", new(1, 0.42f, 0.20f)),
        ("S", new(1, 0.55f, 0.30f)), ("W", new(0.55f, 0.80f, 1)), ("D", new(0.88f, 0.93f, 1)),
    ];

    /// <summary>By the class of luminosity, the radius of the disc.</summary>
    public static IReadOnlyList<(string Class, float Radius)> Sizes { get; } =
        [("Ia+", 0.74f), ("I", 0.66f), ("II", 0.59f), ("III", 0.52f), ("IV", 0.46f), ("V", 0.4f), ("VI", 0.32f)];

    public static Painting Star(this Painting painting, Vector3 colour, float radius, int seed)
    {
        var noise = new Noise(seed);
        var glow = 0.06f + (0.2f * (1 - radius));
        painting.Shine(place =>
        {
            // A halo with faint uneven rays.
            var away = Math.Max(0, place.Length() - (radius * 0.96f));
            var direction = place / Math.Max(place.Length(), 1e-4f);
            var rays = 1 + (0.35f * noise.Fractal(new Vector3(direction * 2.6f, seed), 3));
            return colour * (1.25f * rays * MathF.Exp(-away / glow) * Math.Clamp((1 - place.Length()) * 2.4f, 0, 1));
        });
        return painting.Lay(place =>
        {
            var across = place.Length() / radius;
            if (across > 1.02f)
                return default;
            var depth = MathF.Sqrt(Math.Max(0, 1 - (across * across)));

            // Large stars boil in large cells.
            var cells = noise.Fractal(new Vector3(place / radius, depth) * (1.6f + (1.2f * (1 - radius))), 4) * 0.2f * radius;
            var face = Vector3.Lerp(colour * 0.9f, Vector3.One, Math.Clamp((0.5f * depth) + cells, 0, 0.85f));
            return new(face * (0.8f + (0.2f * depth) + (cells * 0.5f)), painting.Inside(place.Length() - radius));
        });
    }
}
