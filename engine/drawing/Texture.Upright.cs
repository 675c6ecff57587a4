using SkiaSharp;

namespace Ostrel;

// Cameras write their pictures as the sensor lay, and say beside them how to hold them.
public partial class Texture
{
    /// <summary>The picture turned or mirrored. It takes the place of this one, which ends: no picture changes its size.</summary>
    public Texture Turned(Turn turn) => Upright(turn switch
    {
        Turn.Clockwise => SKEncodedOrigin.RightTop,
        Turn.UpsideDown => SKEncodedOrigin.BottomRight,
        Turn.CounterClockwise => SKEncodedOrigin.LeftBottom,
        Turn.MirroredVertically => SKEncodedOrigin.BottomLeft,
        _ => SKEncodedOrigin.TopRight,
    });

    /// <summary>The picture as it is meant to be seen. This one ends.</summary>
    /// <param name="corner">Where the file's first pixel belongs. Where the side is named first, the file's rows are columns.</param>
    private Texture Upright(SKEncodedOrigin corner)
    {
        var isOnSide = corner >= SKEncodedOrigin.LeftTop;
        var (width, height) = isOnSide ? (Height, Width) : (Width, Height);
        var upright = new Texture(width, height, Format, Levels > 1) { Name = Name, Wrap = Wrap, Filter = Filter, IsData = IsData };
        var isFromRight = corner is SKEncodedOrigin.TopRight or SKEncodedOrigin.BottomRight or SKEncodedOrigin.RightTop or SKEncodedOrigin.RightBottom;
        var isFromBottom = corner is SKEncodedOrigin.BottomRight or SKEncodedOrigin.BottomLeft or SKEncodedOrigin.RightBottom or SKEncodedOrigin.LeftBottom;
        var from = Pixels();
        var to = upright.Pixels();
        var step = from.Length / (Width * Height);
        for (var y = 0; y < height; y++)
        {
            // Files count from the top.
            var down = isFromBottom ? y : height - 1 - y;
            for (var x = 0; x < width; x++)
            {
                var right = isFromRight ? width - 1 - x : x;
                var (column, line) = isOnSide ? (down, right) : (right, down);
                from.Slice((((Height - 1 - line) * Width) + column) * step, step).CopyTo(to[(((y * width) + x) * step)..]);
            }
        }

        Dispose();
        return upright;
    }
}
