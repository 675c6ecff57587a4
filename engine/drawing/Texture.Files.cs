using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Ostrel;

public partial class Texture
{
    private const int SmallestForAllSizes = 256;

    /// <summary>Reads a PNG or JPEG picture; none if it is damaged or too large. Any thread.</summary>
    /// <param name="isData">Masks, normals and lookups stay as they are in the file.</param>
    /// <param name="mostPixels">A picture that says it has more isn't read: it would fill the memory.</param>
    /// <param name="isWhite">The values of a grey picture are the alpha of a white one.</param>
    public static unsafe Texture? Decode(ReadOnlySpan<byte> file, bool isData = false, long mostPixels = 64_000_000, bool isWhite = false)
    {
        using var data = SKData.CreateCopy(file);
        using var codec = SKCodec.Create(data);
        if (codec == null || codec.Info.Width <= 0 || codec.Info.Height <= 0)
            return null;
        if ((long)codec.Info.Width * codec.Info.Height > mostPixels)
        {
            Log.Warning($"A picture of {codec.Info.Width} x {codec.Info.Height} pixels is too large, and isn't read");
            return null;
        }

        // Without a colour space nothing is converted: colours reach the screen as they are. Grey data stay as small as they are.
        var isGrey = (isData || isWhite) && codec.Info.ColorType == SKColorType.Gray8;
        var info = new SKImageInfo(codec.Info.Width, codec.Info.Height, isGrey ? SKColorType.Gray8 : SKColorType.Rgba8888,
            isGrey ? SKAlphaType.Opaque : isData ? SKAlphaType.Unpremul : SKAlphaType.Premul);

        // Large square pictures in colour are drawn in all sizes: without smaller copies they flicker when they are small.
        var isForAllSizes = !isData && !isGrey && info.Width == info.Height && info.Width >= SmallestForAllSizes && BitOperations.IsPow2(info.Width);
        var format = !isGrey ? PixelFormat.Rgba8 : isWhite ? PixelFormat.White8 : PixelFormat.R8;
        var texture = new Texture(info.Width, info.Height, format, isForAllSizes) { IsData = isData };
        var pixels = texture.Pixels();
        fixed (byte* p = pixels)
        {
            if (codec.GetPixels(info, (nint)p) != SKCodecResult.Success)
            {
                texture.Dispose();
                return null;
            }
        }

        TurnOver(pixels, info.RowBytes);
        if (!isData && codec.EncodedOrigin != SKEncodedOrigin.TopLeft)
            texture = texture.Upright(codec.EncodedOrigin);
        if (isForAllSizes)
            texture.FillSmaller();
        return texture;
    }

    /// <summary>The size that a picture file says it has; none if it is no picture. Any thread.</summary>
    public static (int Width, int Height)? Measure(ReadOnlySpan<byte> file)
    {
        using var data = SKData.CreateCopy(file);
        using var codec = SKCodec.Create(data);
        return codec == null ? null : (codec.Info.Width, codec.Info.Height);
    }

    /// <summary>Whether the smaller levels can be made here; the driver needs up to 60 ms for its first ones.</summary>
    private bool CanHalve => Format is PixelFormat.Rgba8 or PixelFormat.Rgb8 or PixelFormat.R8 or PixelFormat.White8;

    private void FillSmaller()
    {
        var isEven = Format == PixelFormat.Rgba8 && Width == Height && BitOperations.IsPow2(Width);
        for (var level = 1; level < Levels; level++)
        {
            var (width, height) = (Math.Max(1, Width >> level), Math.Max(1, Height >> level));
            var small = _levels[level] = PixelMemory.Take(_layout.Bytes(width, height));
            if (isEven)
                Halve(_levels[level - 1], small, width);
            else
                Halve(_levels[level - 1], Math.Max(1, Width >> (level - 1)), small, width, _layout.BytesPerBlock);
        }
    }

    /// <summary>For all other shapes: of an odd side the last row or column is left out, and a side of 1 stays.</summary>
    [MethodImpl(EarlyCode.Whole)]
    private static void Halve(ReadOnlySpan<byte> large, int largeWidth, Span<byte> small, int width, int channels)
    {
        var largeHeight = large.Length / channels / largeWidth;
        var right = largeWidth > 1 ? channels : 0;
        var up = largeHeight > 1 ? largeWidth * channels : 0;
        for (var i = 0; i < small.Length; i++)
        {
            var (pixel, channel) = Math.DivRem(i, channels);
            var (y, x) = Math.DivRem(pixel, width);
            var from = (((2 * y * largeWidth) + (2 * x)) * channels) + channel;
            small[i] = (byte)((large[from] + large[from + right] + large[from + up] + large[from + up + right] + 2) >> 2);
        }
    }

    [MethodImpl(EarlyCode.Whole)]
    private static void Halve(ReadOnlySpan<byte> large, Span<byte> small, int width)
    {
        var from = MemoryMarshal.Cast<byte, uint>(large);
        var to = MemoryMarshal.Cast<byte, uint>(small);
        for (var row = 0; row < width; row++)
        {
            var below = from.Slice(4 * row * width, 2 * width);
            var above = from.Slice((4 * row * width) + (2 * width), 2 * width);
            for (var i = 0; i < width; i++)
            {
                var (a, b, c, d) = (below[2 * i], below[(2 * i) + 1], above[2 * i], above[(2 * i) + 1]);
                to[(row * width) + i] = Mean(a, b, c, d) | (Mean(a >> 8, b >> 8, c >> 8, d >> 8) << 8);
            }
        }

        // Of the first and third channel, which leave each other room for their sums.
        static uint Mean(uint a, uint b, uint c, uint d)
        {
            const uint Both = 0x00ff00ff, Half = 0x00020002;
            return (((a & Both) + (b & Both) + (c & Both) + (d & Both) + Half) >> 2) & Both;
        }
    }

    /// <summary>Data of one channel become a grey picture, all others a coloured one.</summary>
    /// <param name="isQuick">Somebody waits for it: written fast rather than small.</param>
    public byte[] Encode(PictureFormat format, bool isQuick = false)
    {
        if (IsData && Format == PixelFormat.R8 && format == PictureFormat.Png)
            return Encode(Pixels(), 1, new(Width, Height, SKColorType.Gray8, SKAlphaType.Opaque), SKEncodedImageFormat.Png);
        if (Format == PixelFormat.Rgba8 && IsOpaque(Pixels()))
            return Encode(Pixels(), 4, Opaque, Kind(format), isQuick);
        var plain = PixelMemory.Take(Width * Height * 4);
        try
        {
            if (Format != PixelFormat.Rgb8)
                return EncodeThin(plain, format, isQuick);

            // For this one, read from the screen, somebody always waits.
            WithAlpha(Pixels(), plain, Width);
            return Write(plain, Opaque, Kind(format), isQuick: true);
        }
        finally
        {
            PixelMemory.Return(plain);
        }
    }

    private SKImageInfo Opaque => new(Width, Height, SKColorType.Rgba8888, SKAlphaType.Opaque);

    private byte[] EncodeThin(Span<byte> plain, PictureFormat format, bool isQuick)
    {
        for (var i = 0; i < Width * Height; i++)
        {
            var c = Pixel(i % Width, i / Width);

            // A JPEG has no alpha: there the picture stands on black.
            var scale = !IsData && format == PictureFormat.Png && c.W > 0 ? 255 / c.W : 255;
            var alpha = format == PictureFormat.Png ? c.W : 1;
            (plain[i * 4], plain[(i * 4) + 1], plain[(i * 4) + 2], plain[(i * 4) + 3]) =
                (Byte(c.X * scale), Byte(c.Y * scale), Byte(c.Z * scale), Byte(alpha * 255));
        }

        var info = new SKImageInfo(Width, Height, SKColorType.Rgba8888, format == PictureFormat.Png ? SKAlphaType.Unpremul : SKAlphaType.Opaque);
        return Encode(plain, 4, info, Kind(format), isQuick);
    }

    private static bool IsOpaque(ReadOnlySpan<byte> pixels)
    {
        const uint Alpha = 0xff000000;
        foreach (var pixel in MemoryMarshal.Cast<byte, uint>(pixels))
            if (pixel < Alpha)
                return false;
        return true;
    }

    private static SKEncodedImageFormat Kind(PictureFormat format) => format == PictureFormat.Png ? SKEncodedImageFormat.Png : SKEncodedImageFormat.Jpeg;

    private static byte[] Encode(ReadOnlySpan<byte> plain, int pixelBytes, SKImageInfo info, SKEncodedImageFormat format, bool isQuick = false)
    {
        var rows = PixelMemory.Take(plain.Length);
        TurnOver(plain, rows, info.Width * pixelBytes);
        var file = Write(rows, info, format, isQuick);
        PixelMemory.Return(rows);
        return file;
    }

    /// <param name="rows">The highest first.</param>
    private static unsafe byte[] Write(ReadOnlySpan<byte> rows, SKImageInfo info, SKEncodedImageFormat format, bool isQuick)
    {
        fixed (byte* p = rows)
        {
            using var pixels = new SKPixmap(info, (nint)p);
            using var data = (isQuick && format == SKEncodedImageFormat.Png
                ? pixels.Encode(new SKPngEncoderOptions(SKPngEncoderFilterFlags.Sub, 1))
                : pixels.Encode(format, 95)) ?? throw new InvalidOperationException($"A picture of {info.Width} x {info.Height} pixels can't be written.");
            return data.ToArray();
        }
    }

    /// <summary>Turned over as well: in the order of files.</summary>
    private static void WithAlpha(ReadOnlySpan<byte> pixels, Span<byte> rows, int width)
    {
        for (int to = 0, row = (pixels.Length / 3 / width) - 1; row >= 0; row--)
        {
            for (var from = row * width * 3; from < (row + 1) * width * 3; from += 3, to += 4)
            {
                pixels.Slice(from, 3).CopyTo(rows[to..]);
                rows[to + 3] = 255;
            }
        }
    }

    private static byte Byte(float value) => (byte)Math.Clamp(value + 0.5f, 0, 255);

    /// <summary>Files begin with the highest row, textures with the lowest.</summary>
    private static void TurnOver(Span<byte> rows, int rowBytes)
    {
        var kept = new byte[rowBytes];
        for (int low = 0, high = rows.Length - rowBytes; low < high; low += rowBytes, high -= rowBytes)
        {
            var one = rows.Slice(low, rowBytes);
            var other = rows.Slice(high, rowBytes);
            one.CopyTo(kept);
            other.CopyTo(one);
            kept.CopyTo(other);
        }
    }

    private static void TurnOver(ReadOnlySpan<byte> rows, Span<byte> into, int rowBytes)
    {
        for (int from = 0, to = rows.Length - rowBytes; to >= 0; from += rowBytes, to -= rowBytes)
        {
            rows.Slice(from, rowBytes).CopyTo(into[to..]);
        }
    }
}
