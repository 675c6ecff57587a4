/*
 * Decodes a map and shrinks or stretches it to a square GlobePicture, width and height each by its
 * own factor. The averaging is done on amounts of light, not on bytes, which would make mixed
 * pixels too dark. Row 0 of the map becomes row 0 of the picture, without a flip.
 */
using System.Numerics;

namespace Ostrel.Content;

/// <summary>Reads photographed maps of globes.</summary>
internal static class Maps
{
    /// <summary>The Moon's map has 66 million.</summary>
    public const long MostPixels = 100_000_000;

    private const string EarthPackage = "three-globe";
    private const int EarthSize = 2048;

    [Step("earth", Writes = ["Planets/Main"], Packages = [EarthPackage])]
    private static void Earth(StepFiles files) =>
        LevelFiles.Write(files, "Planets/Main/Earth", Read(Path.Combine(files.Package(EarthPackage), "example/img/earth-blue-marble.jpg"), EarthSize));

    /// <summary>The map made square. Each pixel is the mean of what it covers.</summary>
    public static GlobePicture Read(string path, int size)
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
                // The second limit keeps a top edge that was rounded up from reading past the map.
                for (var row = (int)bottom; row < top && row < height; row++)
                {
                    for (var column = (int)left; column < right && column < width; column++)
                    {
                        // The area of the map's pixel that lies inside this one. From 5 columns to
                        // 2, the first covers 0 to 2.5: columns 0 and 1 count fully, column 2
                        // half.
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
