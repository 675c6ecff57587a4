using System.Buffers.Binary;
using System.Numerics;

namespace Ostrel.Content;

/// <summary>The surface of a body as it was made for the sky.</summary>
internal sealed class GlobeMap
{
    private const int HeadBytes = 128, WidthAt = 16;

    private readonly int _width;

    // Unpacked once: each place of a picture asks for four of them.
    private readonly Vector3[] _pixels;

    /// <param name="file">One level of detail.</param>
    public GlobeMap(string file)
    {
        var bytes = File.ReadAllBytes(file);
        _width = BinaryPrimitives.ReadInt32LittleEndian(bytes.AsSpan(WidthAt));
        _pixels = new Vector3[_width * _width];
        using var picture = new Texture(_width, _width, PixelFormat.Bc1) { Filter = Filter.Nearest };
        var blocks = picture.Pixels();
        bytes.AsSpan(HeadBytes, blocks.Length).CopyTo(blocks);
        Parallel.For(0, _width, row =>
        {
            for (var column = 0; column < _width; column++)
            {
                var colour = picture.Sample(new Vector2(column + 0.5f, row + 0.5f) / _width);
                _pixels[(row * _width) + column] = new(colour.R, colour.G, colour.B);
            }
        });
    }

    /// <param name="direction">From the middle: x to longitude 90, y to the north pole, z to longitude 0.</param>
    public Vector3 At(Vector3 direction)
    {
        var x = (((MathF.Atan2(direction.X, direction.Z) / MathF.Tau) + 0.5f) * _width) - 0.5f;
        var y = Math.Clamp((((MathF.Asin(Math.Clamp(direction.Y, -1, 1)) / MathF.PI) + 0.5f) * _width) - 0.5f, 0, _width - 1);
        var (column, row) = ((int)MathF.Floor(x), Math.Min((int)y, _width - 2));
        var (left, right, from) = ((column + _width) % _width, (column + 1) % _width, row * _width);
        return Vector3.Lerp(Vector3.Lerp(_pixels[from + left], _pixels[from + right], x - column),
            Vector3.Lerp(_pixels[from + _width + left], _pixels[from + _width + right], x - column), y - row);
    }
}
