using System.Numerics;

namespace Ostrel.Content;

/// <summary>Paints galaxies: discs with arms and dust, smooth balls of old stars, and shapeless clouds.</summary>
internal static class Galaxies
{
    private static readonly Vector3 Old = new(1, 0.86f, 0.66f), Young = new(0.62f, 0.76f, 1), Hydrogen = new(1, 0.35f, 0.45f);

    public static void Spiral(ObjectPicture picture, int seed, float axisRatio)
    {
        var noise = new Noise(seed);
        var (pitch, start) = (0.24f + (0.02f * (seed % 7)), seed % 628 / 100f);
        var side = seed % 2 == 0 ? 1 : -1;
        picture.Add(place =>
        {
            var own = picture.Own(place);
            var r = own.Length();
            var edge = Edge(r);
            if (edge <= 0) return default;
            var clouds = noise.Fractal(new(own * 5, 1), 5);
            var phase = (2 * side * MathF.Atan2(own.Y, own.X)) - (2 * MathF.Log(r + 0.02f) / pitch) + start + (0.7f * clouds);
            var arms = MathF.Pow(0.5f + (0.5f * MathF.Cos(phase)), 1.6f);

            // The dust lies on the inner side of the arms.
            var dust = MathF.Pow(0.5f + (0.5f * MathF.Cos(phase + 1.1f)), 5) * Math.Clamp((r - 0.08f) * 8, 0, 1) * (0.6f + (0.5f * clouds));
            var disc = MathF.Exp(-r / 0.34f) * (0.35f + (1.1f * arms * Math.Clamp(r * 6, 0, 1))) * (1 + (0.5f * clouds));

            // The bulge is a ball, whatever the disc's slant.
            var bulge = new Vector2(own.X, own.Y * axisRatio / Math.Clamp(axisRatio * 1.3f, 0.5f, 1)).Length();
            var knots = arms * MathF.Pow(Math.Max(noise.At(new(own * 17, 9)), 0), 3) * 2.2f * MathF.Exp(-r / 0.4f);
            var light = (Vector3.Lerp(Old, Young, Math.Clamp(r * 2.2f, 0, 1)) * disc) + (Hydrogen * knots);
            return ((light * (1 - Math.Clamp(0.75f * dust, 0, 0.8f))) + (Old * (1.5f * MathF.Exp(-bulge / 0.075f)))) * edge;
        });
    }

    public static void Elliptical(ObjectPicture picture) => picture.Add(place =>
    {
        var r = picture.Own(place).Length();
        return Old * (2.4f * MathF.Exp(-5.2f * MathF.Pow(r, 0.55f)) * 4 * Edge(r));
    });

    public static void Irregular(ObjectPicture picture, int seed)
    {
        var noise = new Noise(seed);
        picture.Add(place =>
        {
            var own = picture.Own(place);
            var clouds = noise.Fractal(new(own * 2.6f, 4), 6, 0.6f);
            var bar = MathF.Exp(-(own.X * own.X / 0.2f) - (own.Y * own.Y / 0.035f));
            var light = ((0.5f * MathF.Exp(-own.LengthSquared() / 0.22f)) + (0.6f * bar)) * Math.Max(1 + (1.3f * clouds), 0);
            var knots = MathF.Pow(Math.Max(noise.At(new(own * 9, 2)), 0), 3) * light * 5;
            return ((Vector3.Lerp(Young, Old, bar) * light) + (Hydrogen * knots)) * Edge(own.Length());
        });
    }

    /// <summary>The nearest large one, as everybody knows it: broad and slanted, with long dark lanes.</summary>
    public static void Andromeda(ObjectPicture picture, float axisRatio)
    {
        var noise = new Noise(31);
        picture.Add(place =>
        {
            var own = picture.Own(place);
            var r = own.Length();
            var clouds = noise.Fractal(new(own * 6, 3), 5);
            var turn = MathF.Atan2(own.Y, own.X);
            var wound = r + (0.035f * turn) + (0.02f * clouds);
            var lanes = 0f;
            foreach (var (radius, depth) in (ReadOnlySpan<(float, float)>)[(0.24f, 0.4f), (0.40f, 0.7f), (0.56f, 0.75f), (0.72f, 0.5f)])
                lanes += depth * MathF.Exp(-MathF.Pow((wound - radius) / 0.032f, 2));

            // Dust before the middle is seen best.
            lanes *= (0.75f + (0.25f * MathF.Sign(own.Y))) * (0.8f + (0.5f * clouds));
            var disc = 1.3f * MathF.Exp(-r / 0.45f) * (1 + (0.35f * clouds));
            var middle = new Vector2(own.X, own.Y * axisRatio / 0.55f).Length();
            var light = Vector3.Lerp(Old, Young, Math.Clamp((r - 0.15f) * 1.5f, 0, 1)) * disc * (1 - Math.Clamp(lanes, 0, 0.8f));
            return (light + (Old * ((2 * MathF.Exp(-middle / 0.06f)) + (0.9f * MathF.Exp(-middle / 0.17f))))) * Edge(r);
        });
    }

    /// <summary>All light ends inside the object's size.</summary>
    private static float Edge(float r) => Math.Clamp((1 - r) * 2.2f, 0, 1) is var edge ? edge * edge * (3 - (2 * edge)) : 0;
}
