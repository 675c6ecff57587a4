namespace Ostrel.Content;

/// <summary>Finds the lines on the map along which a function has some value. It is higher in the area that they enclose.</summary>
/// <remarks>
/// It is looked at on a coarse grid, and closely only along the lines. The map reaches a little beyond its eastern and western edges, so that drawings
/// overlap there.
/// </remarks>
internal sealed class Contours(Func<double, double, double> value)
{
    /// <summary>How far beyond the edges, as a share of the width.</summary>
    public const double Overlap = 0.0008;

    // Cells on a side.
    private const int Fine = 512;
    private const int Coarse = 64;

    private const double Width = 1 + (2 * Overlap);

    /// <summary>How often an edge is looked at for the place of the line, and the value that is near enough to 0.</summary>
    private const int Looks = 6;
    private const double Exact = 1e-4;

    private readonly Dictionary<(int X, int Y), double> _values = [];

    /// <summary>By the edge of the grid on which it ends, in the direction in which the area lies on the left.</summary>
    private readonly Dictionary<Edge, Edge> _next = [];
    private readonly Queue<(int X, int Y)> _cells = [];
    private readonly HashSet<(int X, int Y)> _seen = [];

    /// <summary>From a corner to the right, or upwards.</summary>
    private readonly record struct Edge(int X, int Y, bool IsUpright);

    private double _level;

    /// <summary>Closed lines, each without its first point at the end.</summary>
    public List<List<(double X, double Y)>> Find(double level = 0)
    {
        const int Step = Fine / Coarse;
        _level = level;
        _seen.Clear();
        for (var y = -Step; y <= Fine; y += Step)
            for (var x = -Step; x <= Fine; x += Step)
            {
                Seek(Math.Max(x, -1), Math.Max(y, -1), Math.Min(x + Step, Fine + 1), Math.Max(y, -1));
                Seek(Math.Max(x, -1), Math.Max(y, -1), Math.Max(x, -1), Math.Min(y + Step, Fine + 1));
            }
        while (_cells.TryDequeue(out var cell))
            Follow(cell.X, cell.Y);
        return Join();
    }

    /// <summary>Finds a cell that the line passes between two corners in a row or column.</summary>
    private void Seek(int x, int y, int toX, int toY)
    {
        if (Value(x, y) > 0 == Value(toX, toY) > 0)
            return;
        while (toX - x + toY - y > 1)
        {
            var (middleX, middleY) = ((x + toX) / 2, (y + toY) / 2);
            if (Value(middleX, middleY) > 0 == Value(x, y) > 0)
                (x, y) = (middleX, middleY);
            else
                (toX, toY) = (middleX, middleY);
        }
        Add(x, y);
    }

    private void Add(int x, int y)
    {
        if (x >= -1 && y >= -1 && x <= Fine && y <= Fine && _seen.Add((x, y)))
            _cells.Enqueue((x, y));
    }

    private void Follow(int x, int y)
    {
        Span<Edge> edges = [new(x, y, false), new(x + 1, y, true), new(x, y + 1, false), new(x, y, true)];
        Span<bool> corners = [Value(x, y) > 0, Value(x + 1, y) > 0, Value(x + 1, y + 1) > 0, Value(x, y + 1) > 0];
        Span<int> crossed = stackalloc int[4];
        var count = 0;
        for (var i = 0; i < 4; i++)
            if (corners[i] != corners[(i + 1) % 4])
                crossed[count++] = i;
        if (count == 0)
            return;

        // Round the cell the area is entered and left in turn. Where two pieces of line pass it, its middle tells which ends belong together.
        var isJoined = count == 4 && (Value(x, y) + Value(x + 1, y) + Value(x + 1, y + 1) + Value(x, y + 1)) > 0;
        for (var i = 0; i < count; i++)
        {
            var from = crossed[i];
            if (!corners[from])
                continue;
            // The area ends on this edge; the line comes in here and leaves where the area begins.
            var to = crossed[isJoined ? (i + 1) % count : (i + count - 1) % count];
            _next[edges[from]] = edges[to];
        }
        foreach (var i in crossed[..count])
            _ = i switch { 0 => Neighbour(x, y - 1), 1 => Neighbour(x + 1, y), 2 => Neighbour(x, y + 1), _ => Neighbour(x - 1, y) };

        // At the other edge of the map the line goes on, if only for an end so short that nobody would look for it.
        if (x is <= 0 or >= Fine - 1)
            for (var row = y - 1; row <= y + 1; row++)
                for (var column = 0; column < 2; column++)
                    Add(x <= 0 ? Fine - 1 - column : column, row);

        bool Neighbour(int column, int row)
        {
            Add(column, row);
            return true;
        }
    }

    private List<List<(double X, double Y)>> Join()
    {
        var lines = new List<List<(double X, double Y)>>();
        while (_next.Count > 0)
        {
            var line = new List<(double X, double Y)>();
            var edge = _next.First().Key;
            while (_next.Remove(edge, out var next))
            {
                line.Add(Cross(edge));
                edge = next;
            }
            if (line.Count > 2)
                lines.Add(line);
        }
        return lines;
    }

    /// <summary>Where on the edge the function is 0.</summary>
    private (double X, double Y) Cross(Edge edge)
    {
        var (endX, endY) = edge.IsUpright ? (edge.X, edge.Y + 1) : (edge.X + 1, edge.Y);
        var (low, high) = (Place(edge.X, edge.Y), Place(endX, endY));
        var (a, b) = (Value(edge.X, edge.Y), Value(endX, endY));
        if (low == high)
            return low;

        // Where a straight course would be 0, looked at again from there. An end that stays is trusted less and less.
        var share = 0.5;
        for (var (i, from, to, last) = (0, 0.0, 1.0, 0); i < Looks; i++)
        {
            share = from + ((to - from) * a / (a - b));
            var here = value(low.X + ((high.X - low.X) * share), low.Y + ((high.Y - low.Y) * share)) - _level;
            if (Math.Abs(here) < Exact)
                break;
            if (here > 0 == a > 0)
                (from, a, b, last) = (share, here, last == 1 ? b / 2 : b, 1);
            else
                (to, b, a, last) = (share, here, last == 2 ? a / 2 : a, 2);
        }
        return (low.X + ((high.X - low.X) * share), low.Y + ((high.Y - low.Y) * share));
    }

    /// <summary>Corners beyond the map lie on its edge: so all lines close there.</summary>
    private static (double X, double Y) Place(int x, int y) =>
        ((Math.Clamp(x, 0, Fine) / (double)Fine * Width) - Overlap, Math.Clamp(y, 0, Fine) / (double)Fine);

    /// <summary>Above the level; beyond the map below it.</summary>
    private double Value(int x, int y)
    {
        if (x < 0 || y < 0 || x > Fine || y > Fine)
            return -1;
        if (!_values.TryGetValue((x, y), out var found))
            _values.Add((x, y), found = value((x / (double)Fine * Width) - Overlap, y / (double)Fine));
        return found - _level;
    }
}
