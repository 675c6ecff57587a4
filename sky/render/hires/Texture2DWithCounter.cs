using System.Numerics;

namespace Ostrel.Sky.HiRes;

/// <summary>The picture of a tile, shared with the smaller tiles that have none of their own yet. The last one to let go frees it.</summary>
public sealed class Texture2DWithCounter(Texture texture, SimpleTile tile)
{
    private int counter = 1;

    public Texture tex => texture;

    /// <summary>Of the tile for which it was loaded.</summary>
    public int level => tile.level;

    /// <summary>From the whole face into this picture.</summary>
    public Vector2 Scale => new(1 << tile.level);
    public Vector2 Offset => new(-tile.x, -tile.y);

    public Texture2DWithCounter AddReference()
    {
        counter++;
        return this;
    }

    public void RemoveReference()
    {
        if (--counter == 0)
            texture.Dispose();
    }
}
