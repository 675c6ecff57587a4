using System.Numerics;

namespace Ostrel.Content;

/// <summary>
/// Paints the pictures of single stars: the glare of a point of light, in each size anew, so that small ones stay sharp and large ones get a halo.
/// </summary>
internal static class StarPictures
{
    // Pixels of one star in the smallest picture, and how many pictures there are, each twice as large as the one before.
    private const int Smallest = 4;
    private const int Sizes = 6;

    /// <summary>From the bluest to the reddest, stronger than the eye sees them: on a screen a true colour drowns in the glare.</summary>
    private static readonly Vector3[] _colors =
    [
        new(0.58f, 0.75f, 1), new(0.83f, 0.90f, 1), new(1, 0.94f, 0.80f), new(1, 0.70f, 0.38f),
        new(1, 0.56f, 0.26f), new(1, 0.46f, 0.20f), new(1, 0.40f, 0.15f), new(1, 0.35f, 0.12f),
    ];

    [Step("star-pictures", Writes = ["Textures/Stars"])]
    private static void Paint(StepFiles files)
    {
        for (var i = 0; i < Sizes; i++)
        {
            Write(files, $"Textures/Stars/Main/{i}.png", Smallest << i, 2, 4, (column, row) => _colors[(column * 4) + 3 - row]);
            Write(files, $"Textures/Stars/Second/{i}.png", Smallest << i, 1, 1, (_, _) => Vector3.One);
        }
    }

    private static void Write(StepFiles files, string path, int size, int columns, int rows, Func<int, int, Vector3> color)
    {
        using var picture = new Texture(size * columns, size * rows, PixelFormat.Rgba8) { IsData = true };
        var pixels = picture.Pixels();
        for (var y = 0; y < picture.Height; y++)
            for (var x = 0; x < picture.Width; x++)
            {
                var fromCenter = new Vector2((x % size) + 0.5f, (y % size) + 0.5f) - new Vector2(size / 2f);
                var light = Light(fromCenter.Length(), size / 2f) * color(x / size, y / size);
                var i = 4 * ((y * picture.Width) + x);
                for (var channel = 0; channel < 3; channel++)
                    // What is brighter than the screen turns white.
                    pixels[i + channel] = (byte)MathF.Round(255 * (1 - MathF.Exp(-light[channel])));
                pixels[i + 3] = 255;
            }
        files.Write(path, picture.Encode(PictureFormat.Png));
    }

    /// <summary>A sharp core and a wide glow that ends at the edge; lengths in pixels.</summary>
    private static float Light(float distance, float radius)
    {
        // The brighter the star, the larger its disc within the glare.
        var core = MathF.Max(0.75f, radius * MathF.Min(0.22f, 0.09f + (0.0024f * radius)));
        var rest = Math.Clamp(1 - (distance / radius), 0, 1);
        var glow = 0.8f * rest * rest * rest / (1 + (distance * distance / (6 * core * core)));
        return (6 * MathF.Exp(-distance * distance / (1.5f * core * core)) * MathF.Min(1, rest * 4)) + glow;
    }
}
