using System.Numerics;

namespace Ostrel.Sky.HiRes;

/// <summary>The picture of a tile, shared with the smaller tiles that have none of their own yet. The last one to let go frees it.</summary>
public sealed class Texture2DWithCounter(Texture texture, SimpleTile tile)
{
    private int _counter = 1;

    public Texture Tex => texture;

    /// <summary>Of the tile for which it was loaded.</summary>
    public int Level => tile.Level;

    /// <summary>From the whole face into this picture.</summary>
    public Vector2 Scale => new(1 << tile.Level);
    public Vector2 Offset => new(-tile.X, -tile.Y);

    public Texture2DWithCounter AddReference()
    {
        _counter++;
        return this;
    }

    public void RemoveReference()
    {
        if (--_counter == 0)
            texture.Dispose();
    }
}
