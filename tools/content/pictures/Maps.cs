using System.Numerics;
using SkiaSharp;

namespace Ostrel.Content;

/// <summary>Converts the photographed maps of the Moon and the Earth.</summary>
internal static class Maps
{
    public const string MoonPackage = "globe.gl";
    public const string MoonMap = "lunar_surface.jpg";

    /// <summary>The Moon's map has 66 million.</summary>
    public const long MostPixels = 100_000_000;

    private const string EarthPackage = "three-globe";
    private const int MoonSize = 4096;
    private const int EarthSize = 2048;
    private const int ReliefSize = 2048;

    // Of the whole range of grey in the relief, as a share of the Moon's radius.
    private const float MoonHeights = 20 / 1737.4f;

    // True slopes would hardly be seen.
    private const float Steeper = 3;

    [Step("moon", Writes = ["Moons"], Packages = [MoonPackage])]
    private static void Moon(StepFiles files)
    {
        LevelFiles.Write(files, "Moons/Main/Moon", Read(Path.Combine(MoonFolder(files), MoonMap), MoonSize));
        LevelFiles.WriteSlopes(files, "Moons/Bump/Moon", MoonSlopes(files), largestLod: 4);
    }

    public static string MoonFolder(StepFiles files) => Path.Combine(files.Package(MoonPackage), "example/moon-landing-sites");

    /// <summary>To the east and to the north, -1 to 1.</summary>
    /// <remarks>
    /// A terminator shows every kink of the ground. So the heights are the knots of a smooth surface, which is finer than they are,
    /// and its slopes change without a step.
    /// </remarks>
    public static GlobePicture MoonSlopes(StepFiles files)
    {
        var path = Path.Combine(MoonFolder(files), "lunar_bumpmap.jpg");
        using var map = Texture.Decode(File.ReadAllBytes(path)) ?? throw new StepException($"{path} can't be read");
        var (width, height, heights) = (map.Width, map.Height, map.Pixels().ToArray());
        var slopes = new GlobePicture(ReliefSize);
        slopes.Paint(spot =>
        {
            var (x, y) = (((spot.Longitude + 180) / 360 * width) - 0.5f, ((spot.Latitude + 90) / 180 * height) - 0.5f);
            var (column, row) = ((int)MathF.Floor(x), (int)MathF.Floor(y));
            var ((across, rising), (up, climbing)) = (Spline(x - column), Spline(y - row));
            var (east, north) = (0f, 0f);
            for (var j = 0; j < 4; j++)
            {
                for (var i = 0; i < 4; i++)
                {
                    var at = (Math.Clamp(row + j - 1, 0, height - 1) * width) + ((column + i - 1 + width) % width);
                    east += heights[at * 4] / 255f * rising[i] * up[j];
                    north += heights[at * 4] / 255f * across[i] * climbing[j];
                }
            }

            east *= width / MathF.Tau / MathF.Max(0.05f, MathF.Cos(spot.Latitude * MathF.PI / 180));
            var slope = new Vector3(-east, -north * height / MathF.PI, 0) * (MoonHeights * Steeper);
            return slope / MathF.Sqrt(1 + slope.LengthSquared());
        });
        return slopes;
    }

    /// <summary>How much each of four neighbours counts between the middle two, and how fast that changes.</summary>
    private static (Vector4 Weights, Vector4 Changes) Spline(float t)
    {
        var (rest, t2, t3) = (1 - t, t * t, t * t * t);
        return (new Vector4(rest * rest * rest, (3 * t3) - (6 * t2) + 4, (-3 * t3) + (3 * t2) + (3 * t) + 1, t3) / 6,
            new Vector4(-rest * rest, (3 * t2) - (4 * t), (-3 * t2) + (2 * t) + 1, t2) / 2);
    }

    /// <summary>The near side as a flat picture, north up: small Moons of the interface are lit by their shader.</summary>
    [Step("moon-disc", Writes = ["Textures/Interface"], Packages = [MoonPackage])]
    private static void MoonDisc(StepFiles files)
    {
        const int Side = 128;
        var map = Read(Path.Combine(MoonFolder(files), MoonMap), Side * 4);
        using var bitmap = new SKBitmap(Side, Side, SKColorType.Rgba8888, SKAlphaType.Opaque);
        for (var row = 0; row < Side; row++)
        {
            for (var column = 0; column < Side; column++)
            {
                // What lies beyond the limb repeats it, so that smaller copies have no dark rim.
                var (x, y) = ((2 * (column + 0.5f) / Side) - 1, 1 - (2 * (row + 0.5f) / Side));
                var beyond = Math.Max(1, MathF.Sqrt((x * x) + (y * y)) / 0.995f);
                (x, y) = (x / beyond, y / beyond);
                var (latitude, longitude) = (MathF.Asin(y), MathF.Atan2(x, MathF.Sqrt(1 - (x * x) - (y * y))));
                var (u, v) = ((int)(((longitude / MathF.Tau) + 0.5f) * map.Size), (int)(((latitude / MathF.PI) + 0.5f) * map.Size));
                var colour = Light.ToColour(map.Pixels[(Math.Min(v, map.Size - 1) * map.Size) + u]);
                bitmap.SetPixel(column, row, new((byte)colour.X, (byte)colour.Y, (byte)colour.Z));
            }
        }

        using var png = bitmap.Encode(SKEncodedImageFormat.Png, 100);
        files.Write("Textures/Interface/moon-disc@1.png", png.AsSpan());
    }

    [Step("earth", Writes = ["Planets/Main"], Packages = [EarthPackage])]
    private static void Earth(StepFiles files) =>
        LevelFiles.Write(files, "Planets/Main/Earth", Read(Path.Combine(files.Package(EarthPackage), "example/img/earth-blue-marble.jpg"), EarthSize));

    /// <summary>The map made square. Each pixel is the mean of what it covers.</summary>
    private static GlobePicture Read(string path, int size)
    {
        using var map = Texture.Decode(File.ReadAllBytes(path), mostPixels: MostPixels) ?? throw new StepException($"{path} can't be read");
        var (width, height) = (map.Width, map.Height);
        var pixels = map.Pixels().ToArray();
        var picture = new GlobePicture(size);
        Parallel.For(0, size, y =>
        {
            var (bottom, top) = (y * (float)height / size, (y + 1) * (float)height / size);
            for (var x = 0; x < size; x++)
            {
                var (left, right) = (x * (float)width / size, (x + 1) * (float)width / size);
                var (sum, weights) = (Vector3.Zero, 0f);
                for (var row = (int)bottom; row < top && row < height; row++)
                {
                    for (var column = (int)left; column < right && column < width; column++)
                    {
                        var weight = (Math.Min(row + 1, top) - Math.Max(row, bottom)) * (Math.Min(column + 1, right) - Math.Max(column, left));
                        var i = ((row * width) + column) * 4;
                        sum += Light.Of(pixels[i], pixels[i + 1], pixels[i + 2]) * weight;
                        weights += weight;
                    }
                }

                picture.Pixels[(y * size) + x] = sum / weights;
            }
        });
        return picture;
    }
}
