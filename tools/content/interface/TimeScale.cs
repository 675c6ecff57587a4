using System.Globalization;
using SkiaSharp;

namespace Ostrel.Content;

/// <summary>Draws the time machine's scale, one unit of it, which repeats, and the fading of its ends.</summary>
internal static class TimeScale
{
    private const string Folder = "Textures/Interface";

    // Design pixels, as everything here. Above and below the ticks the picture is clear.
    private const int UnitWidth = 60;
    private const int Height = 16;
    private const int Top = 2;
    private const int TickDistance = 12;
    private const float TickWidth = 2;

    private const int FadeWidth = 256;
    private const int FadeHeight = 4;
    private const float FadedShare = 0.14f;

    private static readonly float[] _densities = [1, 1.5f, 2, 2.5f, 3, 4];

    [Step("time-scale", Writes = [Folder])]
    private static void Make(StepFiles files)
    {
        foreach (var density in _densities)
        {
            using var bitmap = new SKBitmap((int)(UnitWidth * density), (int)(Height * density), SKColorType.Rgba8888, SKAlphaType.Premul);
            using var canvas = new SKCanvas(bitmap);
            canvas.Scale(density);
            using var paint = new SKPaint();

            // The long one stands where the unit begins, one half of it at either end.
            for (var x = 0; x <= UnitWidth; x += TickDistance)
            {
                var isLong = x % UnitWidth == 0;
                paint.ColorF = new SKColorF(1, 1, 1, isLong ? 0.8f : 0.35f);
                canvas.DrawRect(x - (TickWidth / 2), Top, TickWidth, isLong ? 12 : 6, paint);
            }

            Write(files, bitmap, "time-scale", density);
        }

        using var fade = new SKBitmap(FadeWidth, FadeHeight, SKColorType.Rgba8888, SKAlphaType.Premul);
        for (var x = 0; x < FadeWidth; x++)
        {
            var share = Math.Min(1, Math.Min(x, FadeWidth - 1 - x) / (FadedShare * FadeWidth));
            var alpha = share * share * (3 - (2 * share));
            for (var y = 0; y < FadeHeight; y++)
                fade.SetPixel(x, y, SKColors.White.WithAlpha((byte)MathF.Round(255 * alpha)));
        }

        Write(files, fade, "time-fade", 1);
    }

    private static void Write(StepFiles files, SKBitmap bitmap, string name, float density)
    {
        using var png = bitmap.Encode(SKEncodedImageFormat.Png, 100);
        files.Write(string.Create(CultureInfo.InvariantCulture, $"{Folder}/{name}@{density}.png"), png.AsSpan());
    }
}
