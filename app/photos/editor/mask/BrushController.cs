using System.Numerics;

namespace Ostrel.NoctovaPro.PhotoEditor;

/// <summary>Turns the way of the pointer into soft round stamps on a mask.</summary>
public sealed class BrushController
{
    /// <summary>Between two stamps, as a share of their size.</summary>
    private const float DistanceCoeff = 0.25f;

    /// <summary>Of a stamp, as a share of the mask's shorter side.</summary>
    private const float BrushSizeCoeff = 1 / 12f;

    /// <summary>So much of a stamp is solid, as a share of its radius.</summary>
    private const float Core = 0.6f;

    private Vector2? _lastPos;

    public PaintTool Tool { get; set; } = PaintTool.Brush;

    public void BeginDrawing() => _lastPos = null;

    /// <summary>Stamps the way from the last stamp to this one; a short way waits until it is longer.</summary>
    /// <param name="mask">One byte a pixel, from the lower left corner.</param>
    /// <param name="pos">In its pixels.</param>
    /// <returns>Something was painted.</returns>
    public bool Draw(Span<byte> mask, int width, int height, Vector2 pos)
    {
        var size = BrushSizeCoeff * Math.Min(width, height);
        var (from, count) = (_lastPos ?? pos, _lastPos is { } last ? CountStamps(last, pos, DistanceCoeff * size) : 1);
        for (var i = 1; i <= count; i++)
            Stamp(mask, width, height, Vector2.Lerp(from, pos, (float)i / count), size / 2);
        if (count > 0)
            _lastPos = pos;
        return count > 0;
    }

    /// <summary>So many stamps stand evenly on a way, the last at its end.</summary>
    internal static int CountStamps(Vector2 from, Vector2 to, float step) => (int)(Vector2.Distance(from, to) / step);

    private void Stamp(Span<byte> mask, int width, int height, Vector2 middle, float radius)
    {
        var (left, right) = (Math.Max(0, (int)(middle.X - radius)), Math.Min(width - 1, (int)(middle.X + radius)));
        var (bottom, top) = (Math.Max(0, (int)(middle.Y - radius)), Math.Min(height - 1, (int)(middle.Y + radius)));
        var target = Tool == PaintTool.Brush ? byte.MaxValue : byte.MinValue;
        for (var y = bottom; y <= top; y++)
        {
            for (var x = left; x <= right; x++)
            {
                var outside = Vector2.Distance(new(x + 0.5f, y + 0.5f), middle) / radius;
                var strength = Math.Clamp((1 - outside) / (1 - Core), 0, 1);
                ref var pixel = ref mask[(y * width) + x];
                pixel = (byte)MathF.Round(float.Lerp(pixel, target, strength));
            }
        }
    }
}
