using System.Numerics;

namespace Ostrel.Content;

/// <summary>The slopes of a whole face at one level, bottom row first, from which tiles are cut as from a <see cref="FacePicture"/>.</summary>
internal sealed class FaceSlopes(int level) : IFacePicture
{
    private readonly int _size = FacePicture.SizeOf(level);

    /// <summary>To the east and to the north.</summary>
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

    public byte[] Encode(int column, int row)
    {
        const int Side = FacePicture.TileSize;
        var tile = new GlobePicture(Side);
        for (var i = 0; i < Side * Side; i++)
            tile.Pixels[i] = new(Values[(((row * (Side - 1)) + (i / Side)) * _size) + (column * (Side - 1)) + (i % Side)], 0);
        return LevelFiles.EncodeSlopes(tile);
    }

    /// <summary>At a place on the face, -1 to 1.</summary>
    public Vector2 At(float x, float y)
    {
        var (column, row) = ((x + 1) / 2 * (_size - 1), (y + 1) / 2 * (_size - 1));
        var (left, low) = (Math.Min((int)column, _size - 2), Math.Min((int)row, _size - 2));
        var i = (low * _size) + left;
        return Vector2.Lerp(Vector2.Lerp(Values[i], Values[i + 1], column - left), Vector2.Lerp(Values[i + _size], Values[i + _size + 1], column - left), row - low);
    }
}
