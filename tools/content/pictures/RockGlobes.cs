using System.Numerics;
using static Ostrel.MathEx;

namespace Ostrel.Content;

/// <summary>Paints the bodies with a ground, and the Sun.</summary>
internal static class RockGlobes
{
    private const float MercuryRadiusKm = 2439.7f;
    private const float MarsRadiusKm = 3389.5f;

    /// <summary>Young craters with bright streaks: latitude, longitude, diameter of the crater and reach of the rays in degrees, strength.</summary>
    private static readonly (float, float, float, float, float)[] _mercuryRays =
    [
        (57.8f, 16.7f, 2.7f, 75, 1), (-34, 12.5f, 1.9f, 42, 0.9f), (-11.3f, -31.3f, 1.5f, 22, 1),
        (37.1f, -127.3f, 1.3f, 26, 0.8f), (-72.1f, -146.4f, 1.2f, 24, 0.7f),
        (-0.2f, -124.7f, 0.5f, 16, 0.9f), (-9.2f, -83.2f, 0.6f, 14, 0.8f),
        (10.6f, 123.8f, 0.7f, 20, 0.9f), (-26.5f, 117.8f, 2.5f, 20, 0.6f), (-4.3f, 164.4f, 0.5f, 15, 0.8f),
        (1.3f, -36.5f, 0.6f, 11, 0.9f), (-32.4f, -170.5f, 1.8f, 15, 0.8f),
        (45.6f, 177.9f, 0.6f, 13, 0.7f), (38.5f, 175.5f, 0.9f, 14, 0.7f), (32.8f, 95.5f, 0.7f, 18, 0.8f),
        (-12.4f, -56, 0.9f, 14, 0.7f), (-9, -105.5f, 0.5f, 13, 0.8f), (7.7f, 33.2f, 1.5f, 12, 0.6f),
        (72.5f, 67.6f, 2.3f, 18, 0.5f), (30.4f, 157.1f, 0.9f, 12, 0.7f),
    ];

    /// <summary>The great canyon, from west to east.</summary>
    private static readonly Vector2[] _canyon = [new(-102, -6), new(-92, -7), new(-84, -7.2f),
        new(-74, -9.5f), new(-67, -12), new(-58, -13.6f), new(-50, -14.2f), new(-42, -12), new(-37, -8)];

    private static readonly Vector2[] _secondCanyon = [new(-88, -4.6f), new(-80, -5), new(-72, -5.4f), new(-66, -6.6f)];

    /// <summary>Longitude, latitude and radius in degrees.</summary>
    private static readonly (float, float, float)[] _volcanoes = [(-133.8f, 18.6f, 5.2f),
        (-104.1f, 11.9f, 3.4f), (-113, 1.5f, 3), (-120.1f, -8.3f, 3.7f), (147.2f, 25, 3.4f)];

    public static void Mercury(GlobePicture picture, CellColours cells, string craterTable)
    {
        var (patches, grain) = (new Noise(61), new Noise(62));
        var craters = NamedCraters(picture.Size, 63, craterTable, "Mercury", MercuryRadiusKm);
        craters.Scatter(30000, 0.17f, 3.5f, 64);
        foreach (var (latitude, longitude, diameter, reach, strength) in _mercuryRays)
            craters.AddRays(latitude, longitude, diameter / 2, reach, strength);
        PaintGround(picture, craters, 0.9f, (spot, x, y) =>
        {
            var light = cells.At(Strayed(spot, patches, 3, 9))
                * (1 + (0.26f * patches.Fractal(spot.Direction * 14, 6, 0.72f)) + (0.2f * grain.Fractal(spot.Direction * 80, 4, 0.75f)));
            return Vector3.Lerp(light, new Vector3(0.66f), 0.6f * craters.Rays(x, y));
        });
    }

    public static void Mars(GlobePicture picture, CellColours cells, string craterTable)
    {
        var (edges, fine, dust) = (new Noise(71), new Noise(72), new Noise(73));
        var craters = NamedCraters(picture.Size, 74, craterTable, "Mars", MarsRadiusKm);

        // The old south is full of craters, the northern plains are young.
        craters.Scatter(9000, 0.14f, 1.6f, 75, OldGroundOfMars);
        var (ice, rock, sand) = (Light.Of("#F7F1EA"), Light.Of("#4A332C"), Light.Of("#D07650"));
        PaintGround(picture, craters, 0.55f, (spot, _, _) =>
        {
            var light = cells.At(Strayed(spot, edges, 2.6f, 7));
            var rough = edges.Fractal(spot.Direction * 11, 8, 0.68f);
            var grain = fine.Fractal(spot.Direction * 55, 5, 0.7f);
            if (MathF.Abs(spot.Latitude) < 78)
                light = Vector3.Lerp(light, TwoTone(light, rock, sand, 0.12f * edges.Fractal(spot.Direction * 11, 6, 0.52f)), 0.6f);
            else if (light.Z > 0.12f)
                light = Vector3.Lerp(sand * 0.7f, ice, Smooth(0.2f, 0.45f, light.Z + (0.12f * rough)));

            // Wind draws the dust out to the south-west.
            var wind = dust.Fractal(new Vector3(spot.Direction.X + spot.Direction.Z, spot.Direction.Y, spot.Direction.Z - spot.Direction.X)
                * new Vector3(34, 34, 9), 4, 0.6f);
            light *= 1 + (0.1f * grain) + (0.07f * wind) + (0.08f * rough);

            // The walls of the canyon are gnawed by landslides.
            var gnawed = Strayed(spot, fine, 1.5f, 24);
            var depth = Math.Max(Near(gnawed, _canyon, 1.8f + (0.9f * rough)), 0.85f * Near(gnawed, _secondCanyon, 0.8f + (0.5f * rough)));
            light *= Vector3.Lerp(Vector3.One, new(0.36f, 0.27f, 0.26f), depth * Math.Clamp(0.75f + (0.7f * grain), 0.2f, 1));
            foreach (var (longitude, latitude, radius) in _volcanoes)
            {
                var d = spot.In(latitude, longitude, radius * 2, radius * 2) + (0.1f * rough);
                if (d < 1.4f)
                    light *= 1 + (0.16f * MathF.Exp(-Square((d - 0.95f) / 0.16f))) - (0.3f * MathF.Exp(-Square(d / 0.17f)));
            }

            return light;
        });
    }

    public static void Pluto(GlobePicture picture, CellColours cells)
    {
        var (edges, fine) = (new Noise(81), new Noise(82));
        var craters = new Craters(picture.Size, 83);

        // The great ice plain renews itself and has no craters.
        craters.Scatter(5000, 0.25f, 3.5f, 84, OldGroundOfPluto);
        var (ice, tar, frost) = (Light.Of("#DCCDBD"), Light.Of("#32130D"), Light.Of("#B8A097"));
        PaintGround(picture, craters, 0.8f, (spot, _, _) =>
        {
            var rough = edges.Fractal(spot.Direction * 9, 8, 0.68f);
            var light = TwoTone(cells.At(Strayed(spot, edges, 3.5f, 6)), tar, frost, 0.34f * rough);
            light *= 1 + (0.24f * fine.Fractal(spot.Direction * 30, 6, 0.7f));

            // Cells of slowly boiling nitrogen, with darker seams.
            var plain = ice * (0.96f + (0.05f * rough) - (0.1f * fine.Ridges(spot.Direction * 26, 1)));
            return Vector3.Lerp(light, plain, 1 - Smooth(0.9f, 1.05f, InHeart(spot) + (0.13f * rough)));
        });
    }

    /// <summary>For moons without a picture of their own; their colour is laid over it.</summary>
    public static void Default(GlobePicture picture)
    {
        var (patches, grain) = (new Noise(91), new Noise(92));
        var craters = new Craters(picture.Size, 93);
        craters.Scatter(14000, 0.22f, 9, 94);
        PaintGround(picture, craters, 0.8f, (spot, x, y) =>
            new Vector3(0.56f * (1 + (0.24f * patches.Fractal(spot.Direction * 4, 8, 0.65f))
                + (0.12f * grain.Fractal(spot.Direction * 70, 4, 0.7f)) + (0.4f * craters.Rays(x, y)))));
    }

    public static void Sun(GlobePicture picture, CellColours cells)
    {
        var (regions, flames, granules) = (new Noise(101), new Noise(102), new Noise(103));
        picture.Paint(spot =>
        {
            // Boiling clumps, drawn out where the ground is restless, and between them the finest grains.
            var drift = new Vector3(regions.At(spot.Direction * 12),
                regions.At((spot.Direction * 12) + new Vector3(9)), regions.At((spot.Direction * 12) - new Vector3(9)));
            var clumps = flames.Fractal((spot.Direction * 32) + (drift * 0.6f), 4, 0.55f);
            var grains = granules.Ridges(spot.Direction * 90, 2);
            var light = cells.At(Strayed(spot, regions, 3, 8)) * MathF.Exp((1.05f * clumps) + (0.35f * (grains - 0.5f)));

            // Where it shines brighter it is yellow and white, where less deep red.
            var glow = Light.Brightness(light);
            return light * new Vector3(1, 0.72f + (0.75f * glow), 0.35f + (1.5f * glow));
        });
    }

    /// <summary>How many of its craters a place has kept, 0 to 1.</summary>
    public static float OldGroundOfMars(Spot spot) => Smooth(35, -5, spot.Latitude + (15 * MathF.Sin((spot.Longitude + 60) * MathF.PI / 180)));

    public static float OldGroundOfPluto(Spot spot) => InHeart(spot) < 1.15f ? 0 : 0.8f;

    private static Craters NamedCraters(int size, int seed, string table, string body, float radiusKm)
    {
        var craters = new Craters(size, seed);
        var chance = new Random(seed);
        foreach (var crater in new Sheet(table).Rows().Where(crater => crater["body"] == body))
            craters.Add((float)crater.NeededNumber("latitude_deg"), (float)crater.NeededNumber("longitude_deg"),
                (float)crater.NeededNumber("diameter_km") / 2 / radiusKm * 180 / MathF.PI, chance.NextSingle() * 0.6f);
        return craters;
    }

    public static void PaintGround(GlobePicture picture, Craters craters, float relief, Func<Spot, int, int, Vector3> colour)
    {
        craters.Dig();
        picture.Paint(spot =>
        {
            var (x, y) = ((int)((spot.Longitude + 180) / 360 * picture.Size), (int)((spot.Latitude + 90) / 180 * picture.Size));
            return colour(spot, x, y) * craters.Brightness(x, y, relief);
        });
    }

    /// <summary>A place nearby, so that soft borders become ragged.</summary>
    public static Spot Strayed(Spot spot, Noise noise, float degrees, float scale)
    {
        var p = spot.Direction * scale;
        var shift = new Vector3(noise.Fractal(p, 5, 0.6f), noise.Fractal(p + new Vector3(31), 5, 0.6f), noise.Fractal(p + new Vector3(-57), 5, 0.6f));
        var d = Vector3.Normalize(spot.Direction + (shift * (degrees * MathF.PI / 180)));
        return new Spot(MathF.Asin(Math.Clamp(d.Z, -1, 1)) * 180 / MathF.PI, MathF.Atan2(d.Y, d.X) * 180 / MathF.PI, d);
    }

    /// <summary>The mean of a region is mostly a mixture of dark and bright ground with sharp edges.</summary>
    public static Vector3 TwoTone(Vector3 mean, Vector3 dark, Vector3 bright, float rough)
    {
        var (low, high) = (Light.Brightness(dark), Light.Brightness(bright));
        var share = Math.Clamp((Light.Brightness(mean) - low) / (high - low), 0, 1);
        var sharp = Smooth(0.28f, 0.72f, share + rough);
        return Vector3.Lerp(mean, Vector3.Lerp(dark, bright, sharp), 0.62f);
    }

    /// <summary>The left half of the heart; its edge is at 1.</summary>
    private static float InHeart(Spot spot) => spot.In(23, 176, 27 + (0.28f * (spot.Latitude - 20)), 50);

    /// <summary>1 in the middle of a line, 0 beyond its width.</summary>
    private static float Near(Spot spot, Vector2[] line, float halfWidth)
    {
        var p = new Vector2(spot.Longitude, spot.Latitude);
        if (p.Y is < -22 or > 4 || p.X is < -110 or > -28)
            return 0;
        var nearest = float.MaxValue;
        for (var i = 1; i < line.Length; i++)
        {
            var along = line[i] - line[i - 1];
            var t = Math.Clamp(Vector2.Dot(p - line[i - 1], along) / along.LengthSquared(), 0, 1);
            nearest = Math.Min(nearest, Vector2.Distance(p, line[i - 1] + (along * t)));
        }

        return 1 - Smooth(halfWidth * 0.55f, halfWidth, nearest);
    }
}
