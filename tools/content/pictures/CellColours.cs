using System.Numerics;

namespace Ostrel.Content;

/// <summary>Colours of a globe in cells of 5 degrees: what a painted picture has to come out at.</summary>
internal sealed class CellColours
{
    public const int Columns = 72;
    public const int Rows = 36;

    private readonly Vector3[] _cells;

    private CellColours(Vector3[] cells) => _cells = cells;

    /// <summary>From the south pole and 180 degrees west.</summary>
    public Vector3 this[int row, int column]
    {
        get => _cells[(row * Columns) + column];
        private set => _cells[(row * Columns) + column] = value;
    }

    public static CellColours Read(string table, string body)
    {
        var cells = new CellColours(new Vector3[Columns * Rows]);
        foreach (var line in new Sheet(table).Rows().Where(line => line["body"] == body))
        {
            var row = (int)((line.NeededNumber("latitude_deg") + 90) / 5);
            var column = 0;
            foreach (var colour in line["colours"].Split(' '))
                cells[row, column++] = Light.Of(colour);
        }

        return cells;
    }

    public CellColours In(Tone tone) => new([.. _cells.Select(tone.Of)]);

    /// <summary>Smooth between the middles of the cells, softer than they are.</summary>
    public Vector3 At(Spot spot)
    {
        Span<float> up = stackalloc float[4];
        var row = Weigh(spot.Latitude + 90, up);
        Span<float> across = stackalloc float[4];
        var column = Weigh(spot.Longitude + 180, across);
        var sum = Vector3.Zero;
        for (var j = 0; j < 4; j++)
        {
            for (var i = 0; i < 4; i++)
                sum += Cell(row + j, column + i) * (up[j] * across[i]);
        }

        return sum;
    }

    /// <summary>For each pixel of a row the first of four neighbours, and their shares.</summary>
    public static (int First, Vector4 Weights)[] Across(int size)
    {
        Span<float> weights = stackalloc float[4];
        var across = new (int, Vector4)[size];
        for (var x = 0; x < size; x++)
            across[x] = ((Weigh((x + 0.5f) * 360 / size, weights) + Columns) % Columns, new Vector4(weights));
        return across;
    }

    /// <summary>The same as <see cref="At"/> for a whole row of a picture.</summary>
    public void Read(float latitude, (int First, Vector4 Weights)[] across, Span<Vector3> row)
    {
        Span<float> weights = stackalloc float[4];
        var first = Weigh(latitude + 90, weights);
        // Those beyond the edge again, so that four neighbours always lie side by side.
        Span<Vector3> cells = stackalloc Vector3[Columns + 3];
        cells.Clear();
        for (var j = 0; j < 4; j++)
        {
            for (var column = 0; column < cells.Length; column++)
                cells[column] += Cell(first + j, column) * weights[j];
        }

        for (var x = 0; x < row.Length; x++)
        {
            var (column, shares) = across[x];
            row[x] = (cells[column] * shares.X) + (cells[column + 1] * shares.Y) + (cells[column + 2] * shares.Z) + (cells[column + 3] * shares.W);
        }
    }

    /// <summary>
    /// By how much each cell of a picture has to become brighter, and half as much again:
    /// what is smooth between the cells reaches their middles weakened.
    /// </summary>
    public CellColours Over(CellColours painted) => new([.. _cells.Select((wanted, i) =>
    {
        var factor = Vector3.Clamp((wanted + new Vector3(1e-4f)) / (painted._cells[i] + new Vector3(1e-4f)), new(0.3f), new(3));
        return factor * Vector3.SquareRoot(factor);
    })]);

    /// <summary>The means of a picture, bottom row first.</summary>
    public static CellColours Measure(Vector3[] pixels, int size)
    {
        var cells = new CellColours(new Vector3[Columns * Rows]);
        Parallel.For(0, Rows, row =>
        {
            Span<int> counts = stackalloc int[Columns];
            for (var y = (row * size / Rows) + 1; y < (row + 1) * size / Rows; y++)
            {
                for (var x = 0; x < size; x++)
                {
                    var column = x * Columns / size;
                    cells[row, column] += pixels[(y * size) + x];
                    counts[column]++;
                }
            }

            for (var column = 0; column < Columns; column++)
                cells[row, column] /= counts[column];
        });
        return cells;
    }

    /// <summary>The largest difference of a channel, of 255.</summary>
    public float Difference(CellColours other) =>
        _cells.Zip(other._cells, (a, b) => Vector3.Abs(Light.ToColour(a) - Light.ToColour(b))).Max(d => Math.Max(d.X, Math.Max(d.Y, d.Z)));

    /// <summary>Beyond a pole the other side begins.</summary>
    private Vector3 Cell(int row, int column)
    {
        if (row < 0 || row >= Rows)
            (row, column) = (row < 0 ? -1 - row : (2 * Rows) - 1 - row, column + (Columns / 2));
        return this[row, ((column % Columns) + Columns) % Columns];
    }

    /// <summary>The shares of four neighbours, and the first of them, for a distance from the edge in degrees.</summary>
    private static int Weigh(float degrees, Span<float> weights)
    {
        var place = (degrees / 5) - 0.5f;
        var cell = (int)MathF.Floor(place);
        var t = place - cell;
        var (t2, t3) = (t * t, t * t * t);
        weights[0] = (1 - (3 * t) + (3 * t2) - t3) / 6;
        weights[1] = (4 - (6 * t2) + (3 * t3)) / 6;
        weights[2] = (1 + (3 * t) + (3 * t2) - (3 * t3)) / 6;
        weights[3] = t3 / 6;
        return cell - 1;
    }
}
