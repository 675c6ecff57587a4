namespace Ostrel.Sky.HiRes;

/// <summary>The address of a tile in its layer: a face, a level that halves the tiles of the one before, and a column and row in it.</summary>
public readonly record struct SimpleTile(int ObjIndex, int X, int Y, int Level)
{
    /// <summary>The tile of which this one is a quarter. Level 0 stays as it is.</summary>
    public SimpleTile LevelUp => Level > 0 ? new SimpleTile(ObjIndex, X >> 1, Y >> 1, Level - 1) : this;

    public SimpleTile Child(int right, int up) => new(ObjIndex, (2 * X) + right, (2 * Y) + up, Level + 1);

    // As a record does it by itself, each question would cost several calls.
    public bool Equals(SimpleTile other) => X == other.X && Y == other.Y && Level == other.Level && ObjIndex == other.ObjIndex;

    public override int GetHashCode() => (ObjIndex * 100000) + (Level * 10000) + (X * 100) + Y;
}
