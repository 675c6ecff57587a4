using System.Buffers.Binary;
using System.Numerics;

namespace Ostrel.Content;

/// <summary>The surface of a body as it was made for the sky.</summary>
internal sealed class GlobeMap : IDisposable
{
    private const int HeadBytes = 128, WidthAt = 16;

    private readonly Texture _picture;

    /// <param name="file">One level of detail.</param>
    public GlobeMap(string file)
    {
        var bytes = File.ReadAllBytes(file).AsSpan();
        var width = BinaryPrimitives.ReadInt32LittleEndian(bytes[WidthAt..]);
        _picture = new Texture(width, width, PixelFormat.Bc1) { Wrap = Wrap.Repeat };
        var pixels = _picture.Pixels();
        bytes.Slice(HeadBytes, pixels.Length).CopyTo(pixels);
    }

    /// <param name="direction">From the middle: x to longitude 90, y to the north pole, z to longitude 0.</param>
    public Vector3 At(Vector3 direction)
    {
        var place = new Vector2((MathF.Atan2(direction.X, direction.Z) / MathF.Tau) + 0.5f, (MathF.Asin(Math.Clamp(direction.Y, -1, 1)) / MathF.PI) + 0.5f);
        var colour = _picture.Sample(place);
        return new(colour.R, colour.G, colour.B);
    }

    public void Dispose() => _picture.Dispose();
}
