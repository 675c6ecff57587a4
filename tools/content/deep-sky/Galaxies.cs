using System.Numerics;

namespace Ostrel.Content;

/// <summary>Paints galaxies: discs with arms and dust, smooth balls of old stars, and shapeless clouds.</summary>
internal static class Galaxies
{
    private static readonly Vector3 _old = new(1, 0.86f, 0.66f), _young = new(0.62f, 0.76f, 1), _hydrogen = new(1, 0.33f, 0.42f);

    public static Dictionary<string, Galaxy> Read(string path) =>
        new Sheet(path).Rows().ToDictionary(row => row["name"], row => new Galaxy(row["type"], row.Number("tilt_deg")));

    public static void Paint(ObjectPicture picture, string name, Galaxy galaxy, int seed, float axisRatio)
    {
        switch (name, galaxy.Type)
        {
            case ("NGC5194", _):
                Whirlpool(picture, seed);
                break;
            case ("NGC4038", _):
                Antennae(picture, seed);
                break;
            case ("NGC5128", _):
                Centaurus(picture, seed);
                break;
            case ("NGC3034", _):
                Cigar(picture, seed);
                break;
            case ("NGC0224", var type):
                Disc(picture, Andromeda(GalaxyKind.Of(type)), seed, galaxy.Tilt(axisRatio));
                break;
            case ("NGC0598", var type):
                Disc(picture, GalaxyKind.Of(type) with { Bulge = 0.3f, Order = 0.15f, Young = 1.6f }, seed, galaxy.Tilt(axisRatio));
                break;
            case ("NGC4594", var type):
                Disc(picture, GalaxyKind.Of(type) with { Ring = 1.7f, Bulge = 4 }, seed, -galaxy.Tilt(axisRatio));
                break;
            case ("ESO056-115", _):
                Irregular(picture, seed, _magellanicBar);
                break;
            case (_, "I" or "IB"):
                Irregular(picture, seed);
                break;
            case (_, "E"):
                Elliptical(picture);
                break;
            case var (_, type):
                Disc(picture, GalaxyKind.Of(type), seed, galaxy.Tilt(axisRatio));
                break;
        }
    }

    /// <summary>A large ball of old stars, and round it a smooth disc with tightly wound lanes of dust.</summary>
    private static GalaxyKind Andromeda(GalaxyKind usual) =>
        usual with { Bulge = 6, BulgeSize = 0.042f, Pitch = 0.17f, Young = 0.4f, Order = 0.5f, Dust = 1.3f };

    /// <param name="picture">Of the galaxy.</param>
    /// <param name="kind">How its disc is built.</param>
    /// <param name="seed">Of its arms.</param>
    /// <param name="tilt">Radians; 0 shows the disc from above, below 0 its other side is the near one.</param>
    private static void Disc(ObjectPicture picture, GalaxyKind kind, int seed, float tilt)
    {
        var disc = new GalaxyDisc(kind, seed, picture.Size);
        var (sin, cos) = MathF.SinCos(tilt);

        // A disc on its edge is a longer way through stars.
        var exposure = 1.5f * MathF.Pow(Math.Max(cos, 0.06f), 0.45f);
        picture.Add(place => Edge(place.Length()) is > 0 and var edge ? disc.Seen(picture.Along(place) * 1.04f, sin, cos) * (exposure * edge) : default);
    }

    private static void Elliptical(ObjectPicture picture) => picture.Add(place => Haze(picture.Own(place).Length()) * Edge(place.Length()));

    // In the Large Cloud from the east-south-east to the west-north-west (position angle 120), while its faint outer parts are longest from north to south.
    private static readonly Vector2 _magellanicBar = new(0.87f, 0.5f);

    /// <summary>Clouds of young stars without an order, with a bar and glowing gas in between.</summary>
    /// <param name="picture">Of the galaxy.</param>
    /// <param name="seed">Of its clouds.</param>
    /// <param name="barAxis">Where the bar doesn't lie along the galaxy.</param>
    private static void Irregular(ObjectPicture picture, int seed, Vector2? barAxis = null)
    {
        var (noise, random) = (new Noise(seed), new Random(seed));
        picture.Add(place =>
        {
            var own = picture.Own(place);
            var inBar = barAxis is { } axis ? new Vector2(Vector2.Dot(place, axis), Vector2.Dot(place, new(axis.Y, -axis.X))) : own;
            var bar = MathF.Exp(-(inBar.X * inBar.X / 0.2f) - (inBar.Y * inBar.Y / 0.03f));
            var light = ((0.4f * MathF.Exp(-own.LengthSquared() / 0.3f)) + (0.5f * bar)) * MathF.Exp(1.6f * noise.Fractal(new(place * 3, 4), 7, 0.6f));
            return Vector3.Lerp(_young, _old, 0.3f + (0.6f * bar)) * (light * Edge(own.Length()));
        });
        for (var i = 0; i < 1400; i++)
        {
            var (turn, r) = (2 * MathF.PI * random.NextSingle(), 0.85f * MathF.Pow(random.NextSingle(), 0.7f));
            var own = new Vector2(r * MathF.Cos(turn), 0.8f * r * MathF.Sin(turn));
            var crowd = 0.5f + noise.Fractal(new(own * 2.2f, 9), 4);
            if (random.NextSingle() > crowd * crowd)
                continue;
            var bright = MathF.Pow(random.NextSingle(), 7);
            picture.AddStar(own, 0.9f + (4 * bright), (random.NextSingle() < 0.2f + (0.4f * bright) ? _hydrogen : _young) * (0.15f + (0.7f * bright)));
        }
    }

    /// <summary>Of the whirlpool: 1.2 arc minutes east and 4.3 north, in a picture of 13.7.</summary>
    public const string Companion = "NGC5195";

    private static readonly Vector2 _companion = new(-0.17f, 0.62f);

    /// <summary>The neighbour that hangs on an arm of the whirlpool, north of it.</summary>
    private static void Whirlpool(ObjectPicture picture, int seed)
    {
        const float Share = 0.66f;
        var disc = new GalaxyDisc(GalaxyKind.Of("Sbc") with { Order = 1, Pitch = 0.36f, Young = 1.5f }, seed);
        var (sin, cos) = MathF.SinCos(0.38f);
        var noise = new Noise(seed);
        picture.Add(place =>
        {
            if (place.LengthSquared() >= 1)
                return default;
            var away = (place - _companion) * new Vector2(1, 0.85f);
            var dust = Math.Clamp(noise.Ridges(new(place * 7, 2), 5) * MathF.Exp(-MathF.Pow((away.X + 0.05f) / 0.05f, 2)), 0, 0.45f);
            var bridge = MathF.Exp(-MathF.Pow((place.X + 0.33f - (0.3f * place.Y)) / 0.05f, 2) - MathF.Pow((place.Y - 0.5f) / 0.13f, 2));
            return ((disc.Seen(picture.Along(place) / Share, sin, cos) * 1.5f)
                + (Haze(away.Length() * 2.1f) * (1.3f * (1 - dust))) + (_young * (0.16f * bridge))) * Edge(place.Length());
        });
    }

    /// <summary>One arc minute south of its twin, whose picture shows both.</summary>
    public const string SouthernAntenna = "NGC4039";

    /// <summary>Two galaxies that tear each other apart: two torn loops of young stars round two hearts.</summary>
    private static void Antennae(ObjectPicture picture, int seed)
    {
        var noise = new Noise(seed);
        picture.Add(place =>
        {
            var torn = place + (0.09f * new Vector2(noise.Fractal(new(place * 4, 1), 5), noise.Fractal(new(place * 4, 7), 5)));
            var (north, south) = (torn - new Vector2(0.1f, 0.08f), torn - new Vector2(0.04f, -0.36f));
            var loops = Loop(north, 0.3f, new(0.8f, 0.6f)) + (0.8f * Loop(south, 0.2f, new(-0.9f, -0.4f)));
            var clouds = MathF.Exp(2.2f * noise.Fractal(new(place * 7, 3), 6, 0.62f));
            var knots = MathF.Pow(Math.Max(noise.Fractal(new(place * 13, 5), 3), 0), 1.5f) * loops;
            var hearts = Haze((torn - new Vector2(-0.02f, 0)).Length() * 1.9f) + Haze((torn - new Vector2(-0.04f, -0.41f)).Length() * 2.1f);
            return ((hearts * 0.8f) + (Vector3.Lerp(_young, _old, 0.35f) * (0.75f * loops * clouds)) + (_hydrogen * (2.2f * knots))) * Edge(place.Length());
        });

        static float Loop(Vector2 away, float radius, Vector2 brightest) =>
            MathF.Exp(-MathF.Pow((away.Length() - radius) / 0.11f, 2)) * (0.55f + (0.45f * Vector2.Dot(Vector2.Normalize(away), brightest)));
    }

    /// <summary>A ball of old stars that has swallowed a disc: its dust lies across it.</summary>
    private static void Centaurus(ObjectPicture picture, int seed)
    {
        var noise = new Noise(seed);
        picture.Add(place =>
        {
            // The band runs from the south-east to the north-west.
            var (along, across) = ((place.X * 0.82f) + (place.Y * 0.57f), (place.Y * 0.82f) - (place.X * 0.57f));
            var torn = 0.07f * noise.Fractal(new(place * 4, 1), 6, 0.6f);
            var middle = (0.05f * MathF.Sin(along * 5)) + torn;
            var band = MathF.Exp(-MathF.Pow((across - middle) / (0.06f + (0.07f * Math.Abs(along))), 2)) * Math.Clamp((0.62f - Math.Abs(along)) * 5, 0, 1);
            var rim = MathF.Exp(-MathF.Pow((across - middle) / 0.03f, 2))
                * MathF.Pow(Math.Max(noise.Fractal(new(place * 14, 5), 3), 0), 1.5f) * Math.Clamp((0.5f - Math.Abs(along)) * 4, 0, 1);
            var left = Exp(new Vector3(1.6f, 2.4f, 3.4f) * (-band * (0.6f + noise.Ridges(new(place * 5, 3), 5))));
            return ((Haze(place.Length() * 0.9f) * 1.3f * left) + (_hydrogen * (0.8f * rim))) * Edge(place.Length());
        });
    }

    /// <summary>A slim disc full of dust, from whose heart red gas shoots up and down.</summary>
    private static void Cigar(ObjectPicture picture, int seed)
    {
        var noise = new Noise(seed);
        picture.Add(place =>
        {
            var own = picture.Along(place);
            var dust = noise.Fractal(new(own * new Vector2(6, 11), 1), 6, 0.65f);
            var disc = MathF.Exp(-MathF.Pow(Math.Abs(own.X) / 0.5f, 1.7f) - MathF.Pow(own.Y / (0.13f - (0.06f * Math.Abs(own.X))), 2)) * MathF.Exp(2.2f * dust);
            var reach = Math.Abs(own.Y);
            var threads = MathF.Pow(noise.Ridges(new(own.X * 9 / (0.5f + (2 * reach)), own.Y * 2, 7), 5), 2);
            var plume = MathF.Exp(-MathF.Pow(own.X / (0.1f + (0.45f * reach)), 2) - (reach / 0.2f)) * threads * 2.6f;
            return ((Vector3.Lerp(_young, _old, MathF.Exp(-Math.Abs(own.X) / 0.2f)) * disc * 1.1f) + (_hydrogen * plume)) * Edge(place.Length());
        });
    }

    /// <summary>A ball of old stars, without end but ever fainter.</summary>
    private static Vector3 Haze(float r) => _old * (11 * MathF.Exp(-6.4f * MathF.Pow(r, 0.45f)) * MathF.Pow(Math.Max(1 - (r * r), 0), 2));

    private static Vector3 Exp(Vector3 v) => new(MathF.Exp(v.X), MathF.Exp(v.Y), MathF.Exp(v.Z));

    /// <summary>All light ends inside the object's size.</summary>
    private static float Edge(float r) => Math.Clamp((1 - r) * 4, 0, 1) is var edge ? edge * edge * (3 - (2 * edge)) : 0;
}
