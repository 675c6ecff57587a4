using System.Buffers.Binary;
using SkiaSharp;

namespace Ostrel;

/// <summary>A picture as the clipboard offers it: as a PNG file, and as the older BMP, which is all that some systems take.</summary>
public sealed class ClipboardPicture
{
    private const int HeaderBytes = 54, PixelBytes = 3;

    private ClipboardPicture(byte[] png, byte[] bmp) => (Png, Bmp) = (png, bmp);

    public byte[] Png { get; }
    public byte[] Bmp { get; }

    /// <summary>Null for what is no picture. It takes some time; any thread may do it.</summary>
    public static ClipboardPicture? Of(byte[] png)
    {
        var size = SKBitmap.DecodeBounds(png);
        using var picture = size.IsEmpty ? null : SKBitmap.Decode(png, new SKImageInfo(size.Width, size.Height, SKColorType.Bgra8888, SKAlphaType.Premul));
        return picture == null ? null : new(png, ToBmp(picture.GetPixelSpan(), picture.Width, picture.Height));
    }

    /// <summary>Rows begin with the lowest and end on whole words.</summary>
    private static byte[] ToBmp(ReadOnlySpan<byte> pixels, int width, int height)
    {
        var row = (width * PixelBytes + 3) & ~3;
        var file = new byte[HeaderBytes + (row * height)];
        "BM"u8.CopyTo(file);
        foreach (var (place, value) in (ReadOnlySpan<(int, int)>)[(2, file.Length), (10, HeaderBytes), (14, 40), (18, width), (22, height), (34, row * height)])
            BinaryPrimitives.WriteInt32LittleEndian(file.AsSpan(place), value);
        (file[26], file[28]) = (1, 8 * PixelBytes);
        for (var y = 0; y < height; y++)
        {
            var from = pixels[((height - 1 - y) * width * 4)..];
            var to = file.AsSpan(HeaderBytes + (y * row));
            for (var x = 0; x < width; x++)
                from.Slice(x * 4, PixelBytes).CopyTo(to[(x * PixelBytes)..]);
        }

        return file;
    }
}
