using System.Globalization;
using SkiaSharp;

namespace Ostrel.Content;

/// <summary>
/// Draws the drum that is spun to change a value: from left to right four strips blurred by motion, the sharp one, and the body behind them.
/// "drum-flat" is the same drum on its side, with the strips from top to bottom.
/// </summary>
internal static class Drum
{
    private const int StripWidth = 48;
    private const int Height = 640;

    // The strip looks the same again after so many design pixels, which the spinner relies on.
    private const int Period = 80;
    private const int TicksInPeriod = 8;

    // How far a tick moves in a frame, fast and slow, backwards and forwards.
    private static readonly float[] _blurs = [22, 8, 22, 8, 0];

    private static readonly float[] _densities = [1, 1.5f, 2, 2.5f, 3, 4];

    [Step("drum", Writes = ["Textures/Interface"])]
    private static void Make(StepFiles files)
    {
        foreach (var density in _densities)
        {
            Draw(files, "drum", density, isFlat: false);
            Draw(files, "drum-flat", density, isFlat: true);
        }
    }

    private static void Draw(StepFiles files, string name, float density, bool isFlat)
    {
        var (across, along) = ((int)((_blurs.Length + 1) * StripWidth * density), (int)(Height * density));
        using var bitmap = new SKBitmap(isFlat ? along : across, isFlat ? across : along, SKColorType.Rgba8888, SKAlphaType.Premul);
        using var canvas = new SKCanvas(bitmap);
        if (isFlat)
            canvas.Concat(new SKMatrix(0, 1, 0, 1, 0, 0, 0, 0, 1));
        canvas.Scale(density);
        for (var strip = 0; strip < _blurs.Length; strip++)
            DrawStrip(canvas, strip * StripWidth, _blurs[strip]);
        DrawBody(canvas, _blurs.Length * StripWidth);
        using var png = bitmap.Encode(SKEncodedImageFormat.Png, 100);
        files.Write(string.Create(CultureInfo.InvariantCulture, $"Textures/Interface/{name}@{density}.png"), png.AsSpan());
    }

    private static void DrawStrip(SKCanvas canvas, float left, float blur)
    {
        // A moving tick is the sum of many faint ones along its way.
        var copies = (int)(2 * blur) + 1;
        using var paint = new SKPaint { IsAntialias = true, StrokeCap = SKStrokeCap.Round, BlendMode = SKBlendMode.Plus };
        canvas.Save();
        canvas.ClipRect(new SKRect(left, 0, left + StripWidth, Height));
        const int Step = Period / TicksInPeriod;
        for (var y = -Period; y <= Height + Period; y += Step)
        {
            var isMajor = y % Period == 0;
            var half = isMajor ? 15 : 8;
            paint.StrokeWidth = isMajor ? 2.5f : 1.5f;
            paint.ColorF = new SKColorF(1, 1, 1, (isMajor ? 1 : 0.55f) / copies);
            for (var copy = 0; copy < copies; copy++)
            {
                var at = y + (copy / 2f) - (blur / 2);
                canvas.DrawLine(left + (StripWidth / 2f) - half, at, left + (StripWidth / 2f) + half, at, paint);
            }
        }

        canvas.Restore();
    }

    /// <summary>Round: bright where it faces the user, dark where it turns away.</summary>
    private static void DrawBody(SKCanvas canvas, float left)
    {
        SKColor[] colors = [.. Enumerable.Range(0, 9).Select(i => SKColors.White.WithAlpha((byte)(52 * MathF.Sin(i * MathF.PI / 8))))];
        using var shading = SKShader.CreateLinearGradient(new(0, 0), new(0, Height), colors, SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = shading };
        canvas.DrawRect(left, 0, StripWidth, Height, paint);
    }
}
