using System.Numerics;

namespace Ostrel.Content;

/// <summary>What lies on a painted globe below the pixels of its map.</summary>
/// <param name="Seed">Of its chances.</param>
/// <param name="Grain">How much brighter and darker the finest spots are, as a share.</param>
/// <param name="Stray">How far a border of two colours is ragged, in degrees.</param>
/// <param name="Clouds">Drawn out along the equator.</param>
/// <param name="Craters">How many there are on the whole globe, by the chance of each place.</param>
internal sealed record FineGround(int Seed, float Grain, float Stray, bool Clouds = false, int Craters = 0, Func<Spot, float>? Share = null)
{
    // Degrees. Larger ones are on the map.
    private const float SmallestCrater = 0.045f, LargestCrater = 0.16f;

    // Its slopes reach so far, in radii.
    private const float CraterReach = 1.7f;

    private readonly Noise _noise = new(Seed);

    /// <summary>Writes the archive of a globe.</summary>
    public void Write(StepFiles files, string name, GlobePicture map, int deepest)
    {
        var colours = new SmoothMap(map);
        using var archive = new TileArchive(files, $"Storage/{name}", deepest);
        for (var face = 0; face < CubeFace.All.Length; face++)
            archive.Add(face, TileArchive.Main, deepest, Paint(CubeFace.All[face], deepest, colours));
        archive.AddPlain(TileArchive.Relief, FacePicture.Paint(CubeFace.All[0], 0, static (_, _) => new Vector3(127.5f, 127.5f, 255)));
    }

    private FacePicture Paint(CubeFace face, int level, SmoothMap colours)
    {
        var slopes = Slopes(face, FacePicture.SizeOf(level));

        // Pixels of the middle for each radian: finer hills than two of them would be mere noise.
        var finest = FacePicture.SizeOf(level) / 4f;
        var stretch = Clouds ? new Vector3(0.12f, 0.12f, 1) : Vector3.One;
        return FacePicture.Paint(face, level, (direction, i) =>
        {
            var p = direction * stretch * finest;
            var (fine, middle, broad, broadest) = (_noise.At(p), _noise.At(p * 0.49f), _noise.At(p * 0.23f), _noise.At(p * 0.11f));
            var light = 1 + (Grain * ((0.7f * fine) + (0.9f * middle) + broad + (0.8f * broadest))) + slopes[i];
            var away = new Vector3(middle, broad, middle - broad) * (Stray * MathF.PI / 180);
            if (Clouds)
                away *= new Vector3(3, 3, 0.5f);

            // The colours are as files have them: light goes into them by its root.
            return colours.At(Vector3.Normalize(direction + away)) * MathF.Sqrt(Math.Clamp(light, 0.4f, 1.7f));
        });
    }

    /// <summary>How much more light the walls of craters catch; those of the whole globe that reach this face.</summary>
    private float[] Slopes(CubeFace face, int size)
    {
        var slopes = new float[size * size];
        var chance = new Random(Seed);
        for (var i = 0; i < Craters; i++)
        {
            var latitude = MathF.Asin((chance.NextSingle() * 2) - 1) * 180 / MathF.PI;
            var spot = Spot.Of(latitude, (chance.NextSingle() * 360) - 180);
            var radius = SmallestCrater / MathF.Sqrt(1 - (chance.NextSingle() * (1 - MathEx.Square(SmallestCrater / LargestCrater))));
            var strength = 0.1f + (0.2f * chance.NextSingle());
            if (chance.NextSingle() < (Share?.Invoke(spot) ?? 1))
                Dig(slopes, face, size, spot.Direction, radius * MathF.PI / 180, strength);
        }

        return slopes;
    }

    private static void Dig(float[] slopes, CubeFace face, int size, Vector3 middle, float radius, float strength)
    {
        var depth = Vector3.Dot(middle, face.Middle);
        if (depth < 0.5f)
            return;
        var (x, y) = (Vector3.Dot(middle, face.Across) / depth, Vector3.Dot(middle, face.Up) / depth);
        var reach = radius * CraterReach * (1 + (x * x) + (y * y));
        var east = Vector3.Normalize(Vector3.Cross(Vector3.UnitZ, middle));
        var (left, right, low, high) = (Pixel(x - reach), Pixel(x + reach) + 1, Pixel(y - reach), Pixel(y + reach) + 1);
        for (var row = Math.Max(low, 0); row <= Math.Min(high, size - 1); row++)
        {
            for (var column = Math.Max(left, 0); column <= Math.Min(right, size - 1); column++)
            {
                var away = (face.Direction((2f * column / (size - 1)) - 1, (2f * row / (size - 1)) - 1) - middle) / radius;
                var d = away.Length();
                if (d is 0 or > CraterReach)
                    continue;

                // Down from the floor's edge to the rim, and gently away from it.
                var slope = d < 1 ? MathEx.Smooth(0.35f, 0.8f, d) * (1 - MathEx.Smooth(0.9f, 1, d))
                    : -0.45f * (CraterReach - d) * MathEx.Smooth(1, 1.1f, d);
                slopes[(row * size) + column] += 2 * strength * slope * Vector3.Dot(away, east) / d;
            }
        }

        int Pixel(float place) => (int)MathF.Floor((place + 1) / 2 * (size - 1));
    }
}
