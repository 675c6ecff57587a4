using System.Numerics;

namespace Ostrel.Content;

/// <summary>Paints galaxies: discs with arms and dust, smooth balls of old stars, and shapeless clouds.</summary>
internal static class Galaxies
{
    private static readonly Vector3 Old = new(1, 0.86f, 0.66f), Young = new(0.62f, 0.76f, 1), Hydrogen = new(1, 0.35f, 0.45f);

    public static Dictionary<string, Galaxy> Read(string path) =>
        new Sheet(path).Rows().ToDictionary(row => row["name"], row => new Galaxy(row["type"], row.Number("tilt_deg")));

    public static void Paint(ObjectPicture picture, Galaxy galaxy, int seed, float axisRatio)
    {
        const double Thickness = 0.12;
        if (galaxy.Type is "I" or "IB") Irregular(picture, seed);
        else if (galaxy.Type == "E") Elliptical(picture);
        else
        {
            var tilt = galaxy.TiltDegrees is { } known ? double.DegreesToRadians(known) : Math.Acos(Math.Sqrt(Math.Max((axisRatio * axisRatio) - (Thickness * Thickness), 0) / (1 - (Thickness * Thickness))));
            Disc(picture, GalaxyKind.Of(galaxy.Type), seed, (float)tilt);
        }
    }

    /// <param name="picture">Of the galaxy.</param>
    /// <param name="kind">How its disc is built.</param>
    /// <param name="seed">Of its arms.</param>
    /// <param name="tilt">Radians; 0 shows the disc from above.</param>
    public static void Disc(ObjectPicture picture, GalaxyKind kind, int seed, float tilt)
    {
        var disc = new GalaxyDisc(kind, seed);
        var (sin, cos) = MathF.SinCos(tilt);

        // A disc on its edge is a longer way through stars.
        var exposure = 1.5f * MathF.Pow(Math.Max(cos, 0.06f), 0.45f);
        picture.Add(place => disc.Seen(picture.Along(place) * 1.04f, sin, cos) * (exposure * Edge(place.Length())));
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

    /// <summary>All light ends inside the object's size.</summary>
    private static float Edge(float r) => Math.Clamp((1 - r) * 2.2f, 0, 1) is var edge ? edge * edge * (3 - (2 * edge)) : 0;
}
