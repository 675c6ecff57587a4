using SkiaSharp;

namespace Ostrel;

/// <summary>Draws one glyph at a time into memory: how much of each pixel it covers.</summary>
internal sealed class GlyphRaster
{
    private readonly SKFont _font = new() { Edging = SKFontEdging.Antialias, Hinting = SKFontHinting.None, Subpixel = true, LinearMetrics = true };
    private readonly SKPaint _paint = new() { Color = SKColors.White, IsAntialias = true };
    private SKBitmap _bitmap = new(new SKImageInfo(64, 64, SKColorType.Alpha8, SKAlphaType.Premul));

    /// <summary>The box of the glyph with an empty pixel on each side, y down from the baseline. Empty for a space.</summary>
    public SKRectI Measure(Typeface face, ushort id, float size, float shift)
    {
        _font.Typeface = face.Picture;
        _font.Size = size;
        Span<float> widths = stackalloc float[1];
        Span<SKRect> boxes = stackalloc SKRect[1];
        _font.GetGlyphWidths([id], widths, boxes);
        var box = boxes[0];
        return box.Width <= 0 || box.Height <= 0 ? default
            : new SKRectI((int)MathF.Floor(box.Left + shift) - 1, (int)MathF.Floor(box.Top) - 1,
                (int)MathF.Ceiling(box.Right + shift) + 1, (int)MathF.Ceiling(box.Bottom) + 1);
    }

    /// <summary>Draws what was measured last. The rows come from the top.</summary>
    public ReadOnlySpan<byte> Draw(ushort id, float shift, SKRectI box, out int rowBytes)
    {
        if (_bitmap.Width < box.Width || _bitmap.Height < box.Height)
        {
            _bitmap.Dispose();
            _bitmap = new SKBitmap(new SKImageInfo(Math.Max(box.Width, 64), Math.Max(box.Height, 64), SKColorType.Alpha8, SKAlphaType.Premul));
        }
        _bitmap.Erase(SKColors.Transparent);
        using var canvas = new SKCanvas(_bitmap);
        using var builder = new SKTextBlobBuilder();
        builder.AddRun([id], _font, default);
        using var blob = builder.Build();
        canvas.DrawText(blob, shift - box.Left, -box.Top, _paint);
        rowBytes = _bitmap.RowBytes;
        return _bitmap.GetPixelSpan();
    }
}
