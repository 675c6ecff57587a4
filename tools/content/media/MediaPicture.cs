using System.Globalization;
using System.Numerics;
using Ostrel.Sky;
using SkiaSharp;

namespace Ostrel.Content;

/// <summary>A picture for the cards of objects and events. Places count from its middle in halves of its height, y upwards.</summary>
internal sealed class MediaPicture : IDisposable
{
    public const string Folder = "media";
    public const int Width = 1280, Height = 720;

    private const int Quality = 80;
    private const float Half = Height / 2f;

    private static readonly int[] _widths = [320, 640, Width];
    private static readonly SKColor _ground = new(5, 8, 16);

    private readonly SKBitmap _bitmap = new(Width, Height, SKColorType.Rgba8888, SKAlphaType.Opaque);

    public MediaPicture()
    {
        Canvas = new(_bitmap);
        Canvas.Clear(_ground);
    }

    public SKCanvas Canvas { get; }

    public static SKPoint Pixel(Vector2 place) => new((Width / 2f) + (place.X * Half), Half - (place.Y * Half));

    /// <summary>Points of light in their colours.</summary>
    /// <param name="stars">With their places; those outside don't matter.</param>
    /// <param name="faintest">Magnitude of the smallest dots.</param>
    public MediaPicture AddStars(IEnumerable<(Vector2 Place, double Magnitude, double Colour)> stars, double faintest)
    {
        using var dot = new SKPaint { IsAntialias = true, BlendMode = SKBlendMode.Screen };
        foreach (var (place, magnitude, colour) in stars)
        {
            if (magnitude > faintest || Math.Abs(place.X) > 2 || Math.Abs(place.Y) > 1.1f)
                continue;
            var (at, shown) = (Pixel(place), SkyUtils.ColorFromBV((float)colour));
            var light = (float)(faintest - magnitude);
            var radius = 0.8f + (0.62f * light);
            var tint = new SKColor((byte)(255 * shown.R), (byte)(255 * shown.G), (byte)(255 * shown.B));
            dot.Color = tint.WithAlpha((byte)Math.Min(255, 90 + (60 * light)));
            Canvas.DrawCircle(at, radius, dot);
            if (light < 3)
                continue;
            using var halo = SKShader.CreateRadialGradient(at, radius * 4, [tint.WithAlpha(90), tint.WithAlpha(0)], SKShaderTileMode.Clamp);
            dot.Shader = halo;
            Canvas.DrawCircle(at, radius * 4, dot);
            dot.Shader = null;
        }
        return this;
    }

    /// <summary>Lays a square picture over what is there.</summary>
    /// <param name="at">Its middle.</param>
    /// <param name="side">1 is half the height.</param>
    public MediaPicture Add(SKBitmap square, Vector2 at, float side, SKBlendMode mode = SKBlendMode.SrcOver)
    {
        using var image = SKImage.FromBitmap(square);
        using var paint = new SKPaint { BlendMode = mode };
        var (middle, half) = (Pixel(at), side * Half / 2);
        Canvas.DrawImage(image, new SKRect(middle.X - half, middle.Y - half, middle.X + half, middle.Y + half),
            new SKSamplingOptions(SKFilterMode.Linear), paint);
        return this;
    }

    /// <summary>In all sizes. That ends it.</summary>
    public void Write(StepFiles files, string id)
    {
        foreach (var width in _widths)
        {
            using var smaller = width == Width ? null
                : _bitmap.Resize(new SKSizeI(width, width * Height / Width), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
            using var file = (smaller ?? _bitmap).Encode(SKEncodedImageFormat.Jpeg, Quality);
            files.Write(string.Create(CultureInfo.InvariantCulture, $"{Folder}/{id}-{width}.jpg"), file.AsSpan());
        }
        Dispose();
    }

    public void Dispose()
    {
        Canvas.Dispose();
        _bitmap.Dispose();
    }
}
