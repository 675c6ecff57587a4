using SkiaSharp;

namespace Ostrel.Content;

/// <summary>Draws parts of the world map in the colours of the interface.</summary>
internal sealed class MapPainter(StyleColors colors, WorldShapes shapes)
{
    private readonly SKColor _sea = colors["MapSeaColor"], _land = colors["MapLandColor"], _line = colors["MapLineColor"];

    /// <param name="canvas">Where to draw.</param>
    /// <param name="worldPixels">Width of the whole world.</param>
    /// <param name="left">Pixels from the date line.</param>
    /// <param name="top">Pixels from the northern edge.</param>
    /// <param name="lineWidth">Pixels.</param>
    public void Draw(SKCanvas canvas, float worldPixels, float left, float top, float lineWidth = 1)
    {
        canvas.Clear(_sea);
        canvas.Save();
        canvas.Translate(-left, -top);
        canvas.Scale(worldPixels);
        using var land = new SKPaint { Color = _land, IsAntialias = true };
        canvas.DrawPath(shapes.Land, land);
        using var lines = new SKPaint { Color = _line, IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = lineWidth / worldPixels };
        canvas.DrawPath(shapes.Coasts, lines);
        lines.Color = _line.WithAlpha((byte)(_line.Alpha / 2));
        canvas.DrawPath(shapes.Borders, lines);
        canvas.Restore();
    }
}
