using System.Buffers.Binary;
using System.Numerics;

namespace Ostrel;

// Reads single pixels of compressed pictures, so that they can be sampled without a window too.
public partial class Texture
{
    private Vector4 BlockPixel(int x, int y)
    {
        // Its many modes aren't worth a second reader: the driver has one.
        if (Format == PixelFormat.Bc7)
            return FromBytes(Unpacked(), 4, (y * Width) + x);
        var block = Pixels()[((((y / 4) * ((Width + 3) / 4)) + (x / 4)) * _layout.BytesPerBlock)..];
        var place = ((y % 4) * 4) + (x % 4);
        return Format switch
        {
            PixelFormat.Bc1 => BlockColor(block, place, canHaveHoles: true),
            PixelFormat.Bc3 => BlockColor(block[8..], place, canHaveHoles: false) with { W = BlockChannel(block, place) },
            PixelFormat.Bc4 => new(BlockChannel(block, place), 0, 0, 1),
            _ => new(BlockChannel(block, place), BlockChannel(block[8..], place), 0, 1),
        };
    }

    /// <summary>Two end colours of 5, 6 and 5 bits, then 2 bits for each pixel: an end, or a mixture of both.</summary>
    private static Vector4 BlockColor(ReadOnlySpan<byte> block, int place, bool canHaveHoles)
    {
        var (first, second) = (BinaryPrimitives.ReadUInt16LittleEndian(block), BinaryPrimitives.ReadUInt16LittleEndian(block[2..]));
        var (a, b) = (Widen(first), Widen(second));
        var index = (block[4 + (place / 4)] >> (place % 4 * 2)) & 3;
        var hasHoles = canHaveHoles && first <= second;
        return index switch
        {
            0 => a,
            1 => b,
            2 => hasHoles ? (a + b) / 2 : ((2 * a) + b) / 3,
            _ => hasHoles ? Vector4.Zero : (a + (2 * b)) / 3,
        };

        static Vector4 Widen(int color) => new((color >> 11) / 31f, ((color >> 5) & 63) / 63f, (color & 31) / 31f, 1);
    }

    /// <summary>Two end values of 8 bits, then 3 bits for each pixel.</summary>
    private static float BlockChannel(ReadOnlySpan<byte> block, int place)
    {
        var (a, b) = (block[0] / 255f, block[1] / 255f);
        var index = (int)(BinaryPrimitives.ReadUInt64LittleEndian(block) >> (16 + (place * 3))) & 7;
        return index switch
        {
            0 => a,
            1 => b,
            _ when block[0] > block[1] => (((8 - index) * a) + ((index - 1) * b)) / 7,
            6 => 0,
            7 => 1,
            _ => (((6 - index) * a) + ((index - 1) * b)) / 5,
        };
    }
}
