using SkiaSharp;

namespace Ostrel.Content;

/// <summary>Draws the piece that the round button takes out of the main bar while it grows: 16 steps in four rows of square cells.</summary>
internal static class BarCutout
{
    private const string Target = "Textures/Interface/bar-cutout.png";

    // Design pixels. A step stands at the bottom of its cell and is as high as the bar.
    private const int Cell = 64;
    private const int Columns = 4;
    private const int Steps = 16;

    // Of the grown button, with the gap around it; from the bar's lower edge.
    private const float Radius = 28;
    private const float Middle = 36;

    // For all screens: it has no fine lines.
    private const int Density = 2;

    [Step("bar-cutout", Writes = ["Textures/Interface"])]
    private static void Make(StepFiles files)
    {
        using var bitmap = new SKBitmap(Cell * Columns * Density, Cell * Steps / Columns * Density, SKColorType.Rgba8888, SKAlphaType.Premul);
        using var canvas = new SKCanvas(bitmap);
        canvas.Clear(SKColors.White);
        canvas.Scale(Density);
        using var hole = new SKPaint { IsAntialias = true, BlendMode = SKBlendMode.Clear };
        for (var step = 1; step < Steps; step++)
        {
            var (row, column) = Math.DivRem(step, Columns);
            canvas.Save();
            canvas.ClipRect(SKRect.Create(column * Cell, row * Cell, Cell, Cell));
            canvas.DrawCircle((column + 0.5f) * Cell, ((row + 1) * Cell) - Middle, Radius * step / (Steps - 1), hole);
            canvas.Restore();
        }

        using var png = bitmap.Encode(SKEncodedImageFormat.Png, 100);
        files.Write(Target, png.AsSpan());
    }
}
