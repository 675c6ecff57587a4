namespace Ostrel.Sky.HiRes;

/// <summary>The address of a tile in its layer: a face, a level that halves the tiles of the one before, and a column and row in it.</summary>
public readonly record struct SimpleTile(int objIndex, int x, int y, int level)
{
    /// <summary>The tile of which this one is a quarter. Level 0 stays as it is.</summary>
    public SimpleTile LevelUp => level > 0 ? new SimpleTile(objIndex, x >> 1, y >> 1, level - 1) : this;

    public SimpleTile Child(int right, int up) => new(objIndex, (2 * x) + right, (2 * y) + up, level + 1);

    // As a record does it by itself, each question would cost several calls.
    public bool Equals(SimpleTile other) => x == other.x && y == other.y && level == other.level && objIndex == other.objIndex;

    public override int GetHashCode() => (objIndex * 100000) + (level * 10000) + (x * 100) + y;
}
