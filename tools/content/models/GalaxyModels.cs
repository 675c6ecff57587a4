using System.Numerics;

namespace Ostrel.Content;

/// <summary>Makes a cloud of points for each type of galaxy. Discs lie in the plane of x and z.</summary>
internal static class GalaxyModels
{
    /// <summary>Knots of the net over a disc, stars that stand out, and dust.</summary>
    private const int Knots = 56, Stars = 13_000, DustPoints = 4000;

    // Of the model, whose scale is the mean of the long and the short axis of what is seen.
    private const float DiscRadius = 0.62f, StarHeight = 0.014f, DustHeight = 0.004f;

    /// <summary>Pixels.</summary>
    private const float CloudSize = 29, StarSize = 4.5f, DustSize = 10;

    /// <summary>Of the light.</summary>
    private const float ShareOfStars = 0.13f;

    /// <summary>What the drawing leaves of the light of a disc that is seen from above, and of a ball.</summary>
    private const float DiscShare = 0.5f, BallShare = 0.25f;

    private static readonly Vector3 _old = new(1, 0.83f, 0.6f), _young = new(0.62f, 0.76f, 1), _hydrogen = new(1, 0.33f, 0.42f);

    [Step("galaxy-models", Writes = ["DSO/Mesh"],
        Code = ["tools/content/deep-sky/GalaxyDisc.cs", "tools/content/deep-sky/GalaxyKind.cs", "tools/content/older/GalaxyTypes.cs",
            "tools/content/pictures/Noise.cs", "engine/drawing/Mesh.Files.cs"])]
    private static void Make(StepFiles files) => Parallel.ForEach(GalaxyTypes.All.Index(), type =>
    {
        var (cloud, random) = (new PointCloud(), new Random(type.Index));
        if (type.Item.StartsWith('E'))
        {
            var thickness = 1 - ((type.Item[1] - '0') / 10f);
            Ball(cloud, random, 0.25f, 0.04f, 0.6f / BallShare, thickness);
            Ball(cloud, random, 0.75f, 0.13f, 0.6f / BallShare, thickness);
        }
        else if (type.Item == "Irr")
            Irregular(cloud, random);
        else
            Disc(cloud, random, type.Item, 2 * (type.Index + 11));
        cloud.Write(files, "DSO/Mesh/Galaxy_" + type.Item);
    });

    /// <summary>Half of the stars lie behind the dust, from wherever one looks.</summary>
    private static void Disc(PointCloud cloud, Random random, string type, int seed)
    {
        var kind = GalaxyKind.Of(type) with { Bulge = 0 };
        var (clear, dusty) = (new GalaxyDisc(kind with { Dust = 0 }, seed), new GalaxyDisc(kind, seed));
        var light = new LightMap(place => clear.Seen(place, 0, 1));


        // Photographs are exposed for the arms.
        var exposure = 0.9f / light.Around(0.35f);
        var stars = new LightMap(place => Soft(light[place] * (exposure * Math.Max(1.25f - (1.2f * place.Length()), 0))));
        var dust = new LightMap(place => light[place].Z < 0.02f ? default : Vector3.One * MathF.Max(0, 1 - (dusty.Seen(place, 0, 1).Z / light[place].Z)));
        var (bulgeSize, bulgeLight) = type.TrimStart('S', 'B') switch
        {
            "0" => (0.085f, 0.9f),
            "a" => (0.07f, 0.9f),
            "b" => (0.062f, 1.4f),
            _ => (0.022f, 0.8f),
        };
        var bulgeShare = Math.Min(3 * bulgeSize, 0.2f);
        for (var half = 0; half < 2; half++)
        {
            var first = cloud.Count;
            Add(cloud, stars, half, (1 - bulgeShare) / 2, StarHeight, random);

            // A tilted disc is dimmed for the stars that lie behind each other, and its bulge with it.
            Ball(cloud, random, bulgeShare / 2, bulgeSize, 1.5f * bulgeLight / (2 * DiscShare), 0.75f);
            cloud.Shuffle(random, first);
            if (half == 0)
                dust.Scatter(DustPoints, 1, random, (place, _, _) =>
                    cloud.Add(new Vector3(place.X, Height(random, DustHeight), place.Y) * DiscRadius, default, 0, DustSize));
        }
    }

    /// <param name="cloud">To which they belong.</param>
    /// <param name="map">Seen from above.</param>
    /// <param name="half">Every second cloud; null for all.</param>
    /// <param name="share">Of the stars that stand out.</param>
    /// <param name="height">Of the disc.</param>
    /// <param name="random">Their heights.</param>
    private static void Add(PointCloud cloud, LightMap map, int? half, float share, float height, Random random)
    {
        const float Area = DiscRadius * DiscRadius / DiscShare;
        var knot = 0;
        map.Gather(Knots, (place, color, light) =>
        {
            if (half == null || knot++ % 2 == half)
                cloud.Add(new Vector3(place.X, 0, place.Y) * DiscRadius, color, light * Area * (1 - ShareOfStars), CloudSize);
        });
        map.Scatter((int)(Stars * share), 0.8f, random, (place, color, light) => cloud.Add(
            new Vector3(place.X, Height(random, height), place.Y) * DiscRadius, color, light * Area * ShareOfStars / (half == null ? 1 : 2), StarSize));
    }

    /// <summary>Old stars without any order, ever denser towards the middle.</summary>
    /// <param name="cloud">To which they belong.</param>
    /// <param name="random">Their directions.</param>
    /// <param name="share">Of the stars that stand out.</param>
    /// <param name="size">Within which the light falls to a third.</param>
    /// <param name="light">Near the middle, 1 for white.</param>
    /// <param name="thickness">Of the ball, against its width.</param>
    private static void Ball(PointCloud cloud, Random random, float share, float size, float light, float thickness)
    {
        // Clouds on shells, each a fifth larger than the one before; no larger than every device can draw a point.
        const float Smallest = 0.006f, Largest = 0.5f, Step = 0.2f, LargestCloud = 100 / PointCloud.Pixels;
        var all = light * 2 * MathF.PI * size * size * PointCloud.Pixels * PointCloud.Pixels;
        for (var r = Smallest; r < Math.Min(Largest, 4.5f * size); r *= 1 + Step)
        {
            var cloudSize = Math.Min(1.5f * r, LargestCloud);
            var count = Math.Max((int)(20 * r * r / (cloudSize * cloudSize)), 20);
            var turn = Quaternion.CreateFromYawPitchRoll(MathF.Tau * random.NextSingle(), MathF.PI * random.NextSingle(), 0);
            for (var i = 0; i < count; i++)
                Add(r, Vector3.Transform(Direction((i + 0.5f) / count, i * 0.618034f), turn), Step * (1 - ShareOfStars) / count, cloudSize * PointCloud.Pixels);
        }
        var stars = (int)(Stars * share);
        for (var i = 0; i < stars; i++)
            Add(Smallest * MathF.Pow(Largest / Smallest, random.NextSingle()), Direction(random.NextSingle(), random.NextSingle()),
                MathF.Log(Largest / Smallest) * ShareOfStars / stars, StarSize);

        // Between one radius and its double there is this much of the light.
        void Add(float r, Vector3 direction, float part, float pixels) => cloud.Add(
            direction * new Vector3(1, thickness, 1) * r, _old, all * part * (r / size) * (r / size) * MathF.Exp(-r / size), Math.Max(pixels, StarSize));
    }

    private static void Irregular(PointCloud cloud, Random random)
    {
        var noise = new Noise(7);
        var map = new LightMap(place =>
        {
            var r = place.LengthSquared();
            var bar = MathF.Exp(-(place.X * place.X / 0.16f) - (MathF.Pow(place.Y - (0.2f * place.X), 2) / 0.02f));
            var clouds = MathF.Exp(2.2f * noise.Fractal(new(place * 2.6f, 4), 6, 0.6f));
            var knots = MathF.Pow(Math.Max(noise.Fractal(new(place * 6, 9), 4), 0), 3);
            return Soft(((_young * (0.35f * clouds * MathF.Exp(-r / 0.22f))) + (_old * (0.7f * bar)) + (_hydrogen * (9 * knots * MathF.Exp(-r / 0.2f))))
                * Math.Clamp((1 - r) * 2, 0, 1));
        });
        Add(cloud, map, null, 1, 0.03f, random);
        cloud.Shuffle(random);
    }

    /// <summary>What is too bright turns white instead of flat, as on a photograph.</summary>
    private static Vector3 Soft(Vector3 light) => new(1 - MathF.Exp(-light.X), 1 - MathF.Exp(-light.Y), 1 - MathF.Exp(-light.Z));

    private static float Height(Random random, float scale) => scale * MathF.Log(random.NextSingle() + 1e-4f) * (random.Next(2) == 0 ? 1 : -1);

    /// <param name="a">0 to 1, as the next one.</param>
    /// <param name="b">Round the axis.</param>
    internal static Vector3 Direction(float a, float b)
    {
        var y = (2 * a) - 1;
        var (sin, cos) = MathF.SinCos(MathF.Tau * b);
        var r = MathF.Sqrt(1 - (y * y));
        return new(r * cos, y, r * sin);
    }
}
