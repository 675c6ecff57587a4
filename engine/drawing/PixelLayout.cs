/*
 * Maps each PixelFormat to its block size and OpenGL names, and computes from them how many bytes
 * a picture takes.
 */
using Silk.NET.OpenGL;

namespace Ostrel;

/// <summary>How the pixels of a format lie in memory, and what the driver calls it.</summary>
/// <param name="BlockSide">4 for compressed formats, whose unit is a block of 4 x 4 pixels; else 1.</param>
internal readonly record struct PixelLayout(int BytesPerBlock, int BlockSide, InternalFormat Internal, Silk.NET.OpenGL.PixelFormat Channels, PixelType Type)
{
    /// <summary>
    /// Indexed by the number of the PixelFormat, so the rows must stay in the order of that enum.
    /// Compressed rows leave Channels and Type at their defaults; RenderTarget.Read refuses such
    /// formats before it would use them.
    /// </summary>
    private static readonly PixelLayout[] _all =
    [
        new(4, 1, InternalFormat.Rgba8, Silk.NET.OpenGL.PixelFormat.Rgba, PixelType.UnsignedByte),
        new(3, 1, InternalFormat.Rgb8, Silk.NET.OpenGL.PixelFormat.Rgb, PixelType.UnsignedByte),
        new(1, 1, InternalFormat.R8, Silk.NET.OpenGL.PixelFormat.Red, PixelType.UnsignedByte),
        new(1, 1, InternalFormat.R8, Silk.NET.OpenGL.PixelFormat.Red, PixelType.UnsignedByte),
        new(8, 1, InternalFormat.Rgba16f, Silk.NET.OpenGL.PixelFormat.Rgba, PixelType.HalfFloat),
        new(16, 1, InternalFormat.Rgba32f, Silk.NET.OpenGL.PixelFormat.Rgba, PixelType.Float),
        new(4, 1, InternalFormat.R32f, Silk.NET.OpenGL.PixelFormat.Red, PixelType.Float),
        new(8, 4, InternalFormat.CompressedRgbaS3TCDxt1Ext, default, default),
        new(16, 4, InternalFormat.CompressedRgbaS3TCDxt5Ext, default, default),
        new(8, 4, InternalFormat.CompressedRedRgtc1, default, default),
        new(16, 4, InternalFormat.CompressedRGRgtc2, default, default),
        new(16, 4, InternalFormat.CompressedRgbaBptcUnorm, default, default),
    ];

    public bool IsCompressed => BlockSide > 1;

    public static PixelLayout Of(PixelFormat format) => _all[(int)format];

    /// <summary>
    /// Rows follow each other without padding. A Bc1 picture of 10 x 6 has 3 x 2 blocks of 8 bytes:
    /// 48.
    /// </summary>
    public int Bytes(int width, int height) => Blocks(width) * Blocks(height) * BytesPerBlock;

    /// <summary>
    /// Rounds up, as a partly filled block still takes its full size; with a side of 1 it gives the
    /// pixels themselves.
    /// </summary>
    private int Blocks(int pixels) => (pixels + BlockSide - 1) / BlockSide;
}
