using System.Numerics;
using SkiaSharp;

namespace Ostrel.Content;

/// <summary>A square picture with a clear ground. Places run from -1 to 1, y upwards; colours are those of the screen, 0 to 1.</summary>
internal sealed class Painting(int size)
{
    private const int FinePicture = 500;

    // Premultiplied, bottom row first.
    private readonly Vector4[] _pixels = new Vector4[size * size];

    public int Size => size;

    /// <summary>Width of a pixel.</summary>
    public float Pixel => 2f / size;

    /// <summary>How much of a pixel lies inside an edge that is so far away; inside is negative.</summary>
    public float Inside(float distance) => Math.Clamp(0.5f - (distance / Pixel), 0, 1);

    /// <summary>Lays colours over what is there.</summary>
    /// <param name="colour">With its opacity.</param>
    /// <param name="samples">Across a pixel, for what has sharp edges.</param>
    public Painting Lay(Func<Vector2, Vector4> colour, int samples = 1)
    {
        // The finer the picture, the less is seen of its edges.
        if (size > FinePicture)
            samples = Math.Min(samples, 2);
        Parallel.For(0, size, row =>
        {
            for (var column = 0; column < size; column++)
            {
                var sum = Vector4.Zero;
                for (var i = 0; i < samples * samples; i++)
                {
                    var c = colour(new Vector2(column + (((i % samples) + 0.5f) / samples), row + (((i / samples) + 0.5f) / samples)) * Pixel - Vector2.One);
                    var opacity = Math.Clamp(c.W, 0, 1);
                    sum += new Vector4(Vector3.Clamp(new(c.X, c.Y, c.Z), Vector3.Zero, Vector3.One) * opacity, opacity);
                }
                sum /= samples * samples;
                ref var pixel = ref _pixels[(row * size) + column];
                pixel = sum + (pixel * (1 - sum.W));
            }
        });
        return this;
    }

    /// <summary>Lets light shine: it is as opaque as it is bright.</summary>
    public Painting Shine(Func<Vector2, Vector3> light) => Lay(place =>
    {
        // What is too bright turns white instead of flat; the square has no edge that could be seen.
        var edge = Math.Clamp((1 - Math.Max(Math.Abs(place.X), Math.Abs(place.Y))) * 8, 0, 1);
        var shown = light(place) * edge;
        shown = new(Soft(shown.X), Soft(shown.Y), Soft(shown.Z));
        var opacity = Math.Max(shown.X, Math.Max(shown.Y, shown.Z));
        return opacity < 0.002f ? default : new(shown / opacity, opacity);
    });

    /// <summary>For laying it over something else.</summary>
    public SKBitmap ToBitmap()
    {
        var bitmap = new SKBitmap(size, size, SKColorType.Rgba8888, SKAlphaType.Premul);
        var pixels = bitmap.GetPixelSpan();
        for (var i = 0; i < _pixels.Length; i++)
        {
            // Its highest row comes first.
            var to = ((size - 1 - (i / size)) * bitmap.RowBytes) + (i % size * 4);
            for (var channel = 0; channel < 4; channel++)
                pixels[to + channel] = (byte)MathF.Round(255 * _pixels[i][channel]);
        }
        return bitmap;
    }

    public byte[] Encode()
    {
        using var picture = new Texture(size, size, PixelFormat.Rgba8);
        var pixels = picture.Pixels();
        for (var i = 0; i < _pixels.Length; i++)
            for (var channel = 0; channel < 4; channel++)
                pixels[(4 * i) + channel] = (byte)MathF.Round(255 * _pixels[i][channel]);
        return picture.Encode(PictureFormat.Png);
    }

    private static float Soft(float light) => 1 - MathF.Exp(-Math.Max(light, 0));
}
