using SkiaSharp;

namespace Ostrel.Content;

/// <summary>Draws the dial of the compass: a tick every five degrees, and long ones for the winds. Their letters are texts.</summary>
internal static class CompassDial
{
    private const int Side = 1024;
    private const float Middle = Side / 2f;

    [Step("compass-dial", Writes = ["Textures/Interface"])]
    private static void Make(StepFiles files)
    {
        using var bitmap = new SKBitmap(Side, Side, SKColorType.Rgba8888, SKAlphaType.Premul);
        using var canvas = new SKCanvas(bitmap);
        using var paint = new SKPaint { IsAntialias = true, Color = SKColors.White, StrokeCap = SKStrokeCap.Round };
        for (var degrees = 0; degrees < 360; degrees += 5)
        {
            var (length, width, alpha) = degrees % 45 == 0 ? (44, 8, 1f) : degrees % 15 == 0 ? (32, 5, 0.6f) : (20, 4, 0.35f);
            (paint.StrokeWidth, paint.ColorF) = (width, new SKColorF(1, 1, 1, alpha));
            canvas.DrawLine(Middle, 8, Middle, 8 + length, paint);
            canvas.RotateDegrees(5, Middle, Middle);
        }

        using var png = bitmap.Encode(SKEncodedImageFormat.Png, 100);
        files.Write("Textures/Interface/compass-dial@1.png", png.AsSpan());
    }
}
