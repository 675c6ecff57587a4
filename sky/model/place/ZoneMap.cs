namespace Ostrel.Sky;

/// <summary>A quadtree of the world: a cell is two characters, a zone or the way to its four parts.</summary>
public sealed class ZoneMap(string tree, string[] zones)
{
    private const int Columns = 48;
    private const int Rows = 24;
    private const int Base = 56;
    private const int Offset = 1995;

    /// <summary>An IANA name.</summary>
    public string Find(double latitude, double longitude)
    {
        // Just below the last column and row.
        var (x, y) = ((180 + Math.Clamp(longitude, -180, 180)) / 360 * Columns * (1 - 1e-15), (90 - Math.Clamp(latitude, -90, 90)) / 180 * Rows * (1 - 1e-15));
        var value = Read(((int)y * Columns) + (int)x);
        var group = -1;
        while (value + zones.Length < Base * Base)
        {
            group += value + 1;
            (x, y) = (x % 1 * 2, y % 1 * 2);
            value = Read((Columns * Rows) + (4 * group) + (2 * (int)y) + (int)x);
        }
        return zones[value + zones.Length - (Base * Base)];
    }

    private int Read(int cell) => (tree[2 * cell] * Base) + tree[(2 * cell) + 1] - Offset;
}
