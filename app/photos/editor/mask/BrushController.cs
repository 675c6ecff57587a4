using System.Numerics;

namespace Ostrel.NoctovaPro.PhotoEditor;

/// <summary>Follows the pointer over a mask with a round, soft brush or eraser.</summary>
public sealed class BrushController
{
    /// <summary>Its width, as a share of the mask's shorter side.</summary>
    private const float BrushSizeCoeff = 1 / 12f;

    /// <summary>So much of its radius is solid; from there on it fades.</summary>
    private const float Core = 0.6f;

    private Vector2? _lastPos;

    public PaintTool Tool { get; set; } = PaintTool.Brush;

    public void BeginDrawing() => _lastPos = null;

    /// <summary>Paints the way from the last place to this one.</summary>
    /// <param name="mask">One byte a pixel, from the lower left corner: 255 hides the sky.</param>
    /// <param name="pos">In its pixels.</param>
    public void Draw(Span<byte> mask, int width, int height, Vector2 pos)
    {
        var (from, radius) = (_lastPos ?? pos, BrushSizeCoeff * Math.Min(width, height) / 2);
        _lastPos = pos;
        var (low, high) = (Vector2.Min(from, pos) - new Vector2(radius), Vector2.Max(from, pos) + new Vector2(radius));
        var (left, right) = (Math.Max(0, (int)low.X), Math.Min(width - 1, (int)high.X));
        for (var y = Math.Max(0, (int)low.Y); y <= Math.Min(height - 1, (int)high.Y); y++)
        {
            for (var x = left; x <= right; x++)
            {
                var distance = Distance(new(x + 0.5f, y + 0.5f), from, pos) / radius;
                var strength = (byte)(255 * Math.Clamp((1 - distance) / (1 - Core), 0, 1));
                ref var pixel = ref mask[(y * width) + x];
                pixel = Tool == PaintTool.Brush ? Math.Max(pixel, strength) : Math.Min(pixel, (byte)(255 - strength));
            }
        }
    }

    /// <summary>From a point to the nearest one of a line.</summary>
    private static float Distance(Vector2 point, Vector2 from, Vector2 to)
    {
        var way = to - from;
        var share = way == Vector2.Zero ? 0 : Math.Clamp(Vector2.Dot(point - from, way) / way.LengthSquared(), 0, 1);
        return Vector2.Distance(point, from + (share * way));
    }
}
