using System.Numerics;
using SkiaSharp;

namespace Ostrel.Content;

/// <summary>The picture of a whole face at one level, bottom row first, from which its tiles are cut.</summary>
/// <remarks>
/// The outermost pixels of a tile lie exactly on its edges, and neighbours have the same ones there: so no seam shows between them.
/// </remarks>
internal sealed class FacePicture(int level) : IFacePicture
{
    public const int TileSize = 256;
    private static readonly SKJpegEncoderOptions _photo = new(88, SKJpegEncoderDownsample.Downsample420, SKJpegEncoderAlphaOption.Ignore);

    /// <summary>Red, green, blue and 255.</summary>
    private readonly byte[] _pixels = new byte[SizeOf(level) * SizeOf(level) * 4];

    public int Size => SizeOf(level);

    public int Tiles => 1 << level;

    public static int SizeOf(int level) => ((TileSize - 1) << level) + 1;

    /// <param name="colour">0 to 255 for each direction and pixel.</param>
    public static FacePicture Paint(CubeFace face, int level, Func<Vector3, int, Vector3> colour)
    {
        var picture = new FacePicture(level);
        var size = picture.Size;
        Parallel.For(0, size, y =>
        {
            var row = picture._pixels.AsSpan(y * size * 4, size * 4);
            for (var x = 0; x < size; x++)
            {
                var c = colour(face.Direction((2f * x / (size - 1)) - 1, (2f * y / (size - 1)) - 1), (y * size) + x);
                (row[x * 4], row[(x * 4) + 1], row[(x * 4) + 2], row[(x * 4) + 3]) = (Byte(c.X), Byte(c.Y), Byte(c.Z), 255);
            }
        });
        return picture;
    }

    /// <summary>The next coarser level. What lies on the edge of the face looks along it only, as the face beyond does.</summary>
    public IFacePicture Half()
    {
        var half = new FacePicture(level - 1);
        var (from, to) = (Size, half.Size);
        Parallel.For(0, to, y =>
        {
            var up = y == 0 || y == to - 1 ? 0 : from * 4;
            for (var x = 0; x < to; x++)
            {
                var right = x == 0 || x == to - 1 ? 0 : 4;
                for (var i = ((y * 2 * from) + (x * 2)) * 4; i % 4 < 3; i++)
                {
                    var sum = Three(i - up, right) + (2 * Three(i, right)) + Three(i + up, right);
                    half._pixels[(((y * to) + x) * 4) + (i % 4)] = (byte)((sum + 8) / 16);
                }

                half._pixels[(((y * to) + x) * 4) + 3] = 255;
            }
        });
        return half;

        int Three(int i, int right) => _pixels[i - right] + (2 * _pixels[i]) + _pixels[i + right];
    }

    public byte[] Encode(int column, int row) => Encode(column, row, isData: false);

    /// <param name="isData">Numbers, which stay exact: where neighbours differ by one of 255, a terminator shows a seam.</param>
    public unsafe byte[] Encode(int column, int row, bool isData)
    {
        var rows = new byte[TileSize * TileSize * 4];
        for (var y = 0; y < TileSize; y++)
        {
            var from = ((((row * (TileSize - 1)) + y) * Size) + (column * (TileSize - 1))) * 4;
            _pixels.AsSpan(from, TileSize * 4).CopyTo(rows.AsSpan((TileSize - 1 - y) * TileSize * 4));
        }

        fixed (byte* p = rows)
        {
            using var pixels = new SKPixmap(new SKImageInfo(TileSize, TileSize, SKColorType.Rgba8888, SKAlphaType.Opaque), (nint)p);
            using var file = (isData ? pixels.Encode(SKEncodedImageFormat.Png, 100) : pixels.Encode(_photo))
                ?? throw new StepException("a tile can't be packed");
            return file.ToArray();
        }
    }

    private static byte Byte(float value) => (byte)Math.Clamp(value + 0.5f, 0, 255);
}
