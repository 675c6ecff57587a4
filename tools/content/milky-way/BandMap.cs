using System.Numerics;

namespace Ostrel.Content;

/// <summary>A map along the plane of the Milky Way, as fine as its picture and reaching farther, so that what stands beside that can shine into it.</summary>
/// <remarks>The galactic centre is in the middle, longitude grows to the left, latitude upwards.</remarks>
internal sealed class BandMap
{
    public const int Width = 4096, Height = 768;
    public const double PerDegree = Width / 360.0;
    private const int Rounds = 3;

    private readonly float[] _cells = new float[Width * Height];

    public BandMap(Func<int, int, float> cell) => Parallel.For(0, Height, y =>
    {
        for (var x = 0; x < Width; x++)
            _cells[(y * Width) + x] = cell(x, y);
    });

    private BandMap()
    {
    }

    public float this[int x, int y] => _cells[(y * Width) + x];

    /// <summary>Degrees, in the middle of the cell.</summary>
    public static double Longitude(int x) => 180 - ((x + 0.5) / PerDegree);
    public static double Latitude(int y) => (y + 0.5 - (Height / 2)) / PerDegree;

    /// <summary>Between the cells, too.</summary>
    public float At(Vector2 cell)
    {
        var (column, row) = ((int)MathF.Floor(cell.X), Math.Clamp((int)MathF.Floor(cell.Y), 0, Height - 2));
        var (a, b, next) = (cell.X - column, Math.Clamp(cell.Y - row, 0, 1), (column + 1) & (Width - 1));
        column &= Width - 1;
        return float.Lerp(float.Lerp(this[column, row], this[next, row], a), float.Lerp(this[column, row + 1], this[next, row + 1], a), b);
    }

    /// <summary>The same, blurred.</summary>
    /// <param name="degrees">The standard deviation of the brush.</param>
    public BandMap Soft(double degrees)
    {
        // Means over a square; three of them look like a round brush.
        var reach = (int)Math.Round(Math.Sqrt(Math.Pow(degrees * PerDegree, 2) + 0.25) - 0.5);
        var (soft, across) = (new BandMap(), new float[_cells.Length]);
        var from = _cells;
        for (var round = 0; round < Rounds; round++)
        {
            Parallel.For(0, Height, y => SoftenRow(from.AsSpan(y * Width, Width), across.AsSpan(y * Width, Width), reach));
            SoftenColumns(across, soft._cells, reach);
            from = soft._cells;
        }
        return soft;
    }

    /// <summary>From each mean to the next only one cell comes and one goes.</summary>
    private static void SoftenRow(ReadOnlySpan<float> from, Span<float> to, int reach)
    {
        var sum = 0.0;
        for (var x = -reach; x < reach; x++)
            sum += from[x & (Width - 1)];
        for (var x = 0; x < Width; x++)
        {
            sum += from[(x + reach) & (Width - 1)];
            to[x] = (float)(sum / ((2 * reach) + 1));
            sum -= from[(x - reach) & (Width - 1)];
        }
    }

    // Many columns side by side, in the order in which the memory has them.
    private static void SoftenColumns(float[] from, float[] to, int reach)
    {
        const int Together = 128;
        Parallel.For(0, Width / Together, part =>
        {
            Span<double> sums = stackalloc double[Together];
            sums.Clear();
            for (var y = -reach; y < reach; y++)
                Add(sums, Row(y), 1);
            for (var y = 0; y < Height; y++)
            {
                Add(sums, Row(y + reach), 1);
                for (var i = 0; i < Together; i++)
                    to[(y * Width) + (part * Together) + i] = (float)(sums[i] / ((2 * reach) + 1));
                Add(sums, Row(y - reach), -1);
            }

            ReadOnlySpan<float> Row(int y) => from.AsSpan((Math.Clamp(y, 0, Height - 1) * Width) + (part * Together), Together);
        });

        static void Add(Span<double> sums, ReadOnlySpan<float> row, int sign)
        {
            for (var i = 0; i < row.Length; i++)
                sums[i] += sign * row[i];
        }
    }
}
