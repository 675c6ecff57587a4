using System.Numerics;
using SkiaSharp;

namespace Ostrel.Content;

/// <summary>The slopes of a whole face at one level, bottom row first, from which tiles are cut as from a <see cref="FacePicture"/>.</summary>
internal sealed class FaceSlopes(int level) : IFacePicture
{
    // Packed harder it would be hardly smaller.
    private static readonly SKPngEncoderOptions _quick = new(SKPngEncoderFilterFlags.Sub, 3);

    private readonly int _size = FacePicture.SizeOf(level);

    /// <summary>In km.</summary>
    public float[] Heights { get; } = new float[FacePicture.SizeOf(level) * FacePicture.SizeOf(level)];

    /// <summary>How far the ground leans to the east and to the north.</summary>
    public Vector2[] Values { get; } = new Vector2[FacePicture.SizeOf(level) * FacePicture.SizeOf(level)];

    public int Tiles => 1 << level;

    /// <summary>What lies on the edge of the face looks along it only, as the face beyond does.</summary>
    public IFacePicture Half()
    {
        var half = new FaceSlopes(level - 1);
        var to = half._size;
        Parallel.For(0, to, y =>
        {
            var up = y == 0 || y == to - 1 ? 0 : _size;
            for (var x = 0; x < to; x++)
            {
                var right = x == 0 || x == to - 1 ? 0 : 1;
                var i = (y * 2 * _size) + (x * 2);
                half.Values[(y * to) + x] = (Three(i - up, right) + (2 * Three(i, right)) + Three(i + up, right)) / 16;
            }
        });
        return half;

        Vector2 Three(int i, int right) => Values[i - right] + (2 * Values[i]) + Values[i + right];
    }

    /// <remarks>Numbers, which stay exact: where neighbours differ by one of 255, a terminator shows a seam.</remarks>
    public unsafe byte[] Encode(int column, int row)
    {
        const int Side = FacePicture.TileSize;
        var pixels = new byte[Side * Side * 4];
        for (var i = 0; i < Side * Side; i++)
        {
            var slope = Values[(((row * (Side - 1)) + (Side - 1 - (i / Side))) * _size) + (column * (Side - 1)) + (i % Side)];
            (pixels[i * 4], pixels[(i * 4) + 1], pixels[(i * 4) + 2], pixels[(i * 4) + 3]) = (Byte(slope.X), Byte(slope.Y), 128, 255);
        }

        fixed (byte* p = pixels)
        {
            using var map = new SKPixmap(new SKImageInfo(Side, Side, SKColorType.Rgba8888, SKAlphaType.Opaque), (nint)p);
            using var file = map.Encode(_quick) ?? throw new StepException("a tile can't be packed");
            return file.ToArray();
        }

        static byte Byte(float slope) => (byte)(LevelFiles.Stored(slope) + 0.5f);
    }

    /// <summary>Slopes and height at a place on the face, -1 to 1.</summary>
    public Vector3 At(float x, float y)
    {
        var (column, row) = ((x + 1) / 2 * (_size - 1), (y + 1) / 2 * (_size - 1));
        var (left, low) = (Math.Min((int)column, _size - 2), Math.Min((int)row, _size - 2));
        var i = (low * _size) + left;
        return Vector3.Lerp(Vector3.Lerp(Ground(i), Ground(i + 1), column - left), Vector3.Lerp(Ground(i + _size), Ground(i + _size + 1), column - left),
            row - low);

        Vector3 Ground(int at) => new(Values[at], Heights[at]);
    }
}
