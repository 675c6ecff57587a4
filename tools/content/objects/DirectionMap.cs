using System.Numerics;

namespace Ostrel.Content;

/// <summary>Keeps what is costly to work out for each direction: measured once on the sides of a cube, and smooth in between.</summary>
internal sealed class DirectionMap
{
    // Spans on each side of the cube: closer together than the pixels of a picture that shows one half.
    private const int Spans = 384;
    private const int Row = Spans + 1;

    private readonly float[] _values = new float[6 * Row * Row];

    public DirectionMap(Func<Vector3, float> value) => Parallel.For(0, 6 * Row, row =>
    {
        for (var column = 0; column < Row; column++)
            _values[(row * Row) + column] = value(Direction(row / Row, (2f * column / Spans) - 1, (2f * (row % Row) / Spans) - 1));
    });

    /// <param name="way">Of any length but 0.</param>
    public float At(Vector3 way)
    {
        var size = Vector3.Abs(way);
        var axis = size.X >= size.Y && size.X >= size.Z ? 0 : size.Y >= size.Z ? 1 : 2;
        var depth = size[axis];
        var (x, y) = (((way[(axis + 1) % 3] / depth) + 1) * (Spans / 2f), ((way[(axis + 2) % 3] / depth) + 1) * (Spans / 2f));
        var (column, row) = (Math.Min((int)x, Spans - 1), Math.Min((int)y, Spans - 1));
        var i = ((((way[axis] < 0 ? axis + 3 : axis) * Row) + row) * Row) + column;
        return float.Lerp(float.Lerp(_values[i], _values[i + 1], x - column), float.Lerp(_values[i + Row], _values[i + Row + 1], x - column), y - row);
    }

    private static Vector3 Direction(int side, float x, float y)
    {
        var way = Vector3.Zero;
        (way[side % 3], way[(side + 1) % 3], way[(side + 2) % 3]) = (side < 3 ? 1 : -1, x, y);
        return Vector3.Normalize(way);
    }
}
