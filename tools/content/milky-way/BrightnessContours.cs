using System.Text.Json;

namespace Ostrel.Content;

/// <summary>How many of the Milky Way's lines of equal brightness lie round a place, softened.</summary>
internal sealed class BrightnessContours
{
    private const int PerDegree = 10;
    private const int Columns = 360 * PerDegree;
    private const int Rows = 180 * PerDegree;
    private const int SoftRounds = 3;

    private readonly int _softCells;
    private float[] _levels = new float[Columns * Rows];

    /// <param name="path">The file of all lines, the faintest first.</param>
    /// <param name="lines">Which of them count.</param>
    /// <param name="softDegrees">How far they blur.</param>
    public BrightnessContours(string path, Range lines, double softDegrees)
    {
        _softCells = (int)(softDegrees * PerDegree);
        using var file = JsonDocument.Parse(File.ReadAllBytes(path));
        foreach (var contour in file.RootElement.GetProperty("features").EnumerateArray().Take(lines))
            Add(contour.GetProperty("geometry").GetProperty("coordinates"));
        for (var round = 0; round < SoftRounds; round++)
            Soften();
    }

    /// <summary>Degrees.</summary>
    public float At(double ra, double dec)
    {
        var (x, y) = ((((ra + 360) % 360) * PerDegree) - 0.5, ((dec + 90) * PerDegree) - 0.5);
        var (column, row) = ((int)Math.Floor(x), Math.Clamp((int)Math.Floor(y), 0, Rows - 2));
        var (a, b) = ((float)(x - column), (float)(y - row));
        return float.Lerp(float.Lerp(Cell(column, row), Cell(column + 1, row), a), float.Lerp(Cell(column, row + 1), Cell(column + 1, row + 1), a), b);
    }

    private float Cell(int column, int row) => _levels[(row * Columns) + ((column + Columns) % Columns)];

    // Some lines run round the whole sky, so that only the way down from the pole tells what is inside: every line crossed changes it.
    private void Add(JsonElement polygons)
    {
        var crossings = new List<float>[Columns];
        for (var i = 0; i < Columns; i++)
            crossings[i] = [];
        foreach (var polygon in polygons.EnumerateArray())
            foreach (var ring in polygon.EnumerateArray())
            {
                var points = ring.EnumerateArray().Select(point => (X: point[0].GetDouble() * PerDegree, Y: point[1].GetDouble())).ToArray();
                for (var i = 0; i < points.Length; i++)
                    Cross(crossings, points[i], points[(i + 1) % points.Length]);
            }
        for (var column = 0; column < Columns; column++)
        {
            var found = crossings[column];
            found.Sort();
            for (var i = found.Count - 1; i > 0; i -= 2)
                for (var row = (int)((found[i - 1] + 90) * PerDegree); row < (found[i] + 90) * PerDegree; row++)
                    _levels[(row * Columns) + column]++;
        }
    }

    private static void Cross(List<float>[] crossings, (double X, double Y) from, (double X, double Y) to)
    {
        var way = Math.IEEERemainder(to.X - from.X, Columns);
        if (way == 0)
            return;
        var (left, right) = way > 0 ? (from.X, from.X + way) : (from.X + way, from.X);
        for (var column = (int)Math.Ceiling(left - 0.5); column + 0.5 < right; column++)
            crossings[((column % Columns) + Columns) % Columns].Add((float)double.Lerp(from.Y, to.Y, (column + 0.5 - from.X) / way));
    }

    /// <summary>From each mean to the next only one cell comes and one goes.</summary>
    private void Slide(int count, Func<int, float> cell, Action<int, float> write)
    {
        var sum = 0.0;
        for (var i = -_softCells; i < _softCells; i++)
            sum += cell(i);
        for (var i = 0; i < count; i++)
        {
            sum += cell(i + _softCells);
            write(i, (float)(sum / ((2 * _softCells) + 1)));
            sum -= cell(i - _softCells);
        }
    }

    // Means over a square; three of them look like a round brush.
    private void Soften()
    {
        var (across, both) = (new float[_levels.Length], new float[_levels.Length]);
        Parallel.For(0, Rows, row => Slide(Columns, i => Cell(i, row), (i, mean) => across[(row * Columns) + i] = mean));
        Parallel.For(0, Columns, column =>
            Slide(Rows, i => across[(Math.Clamp(i, 0, Rows - 1) * Columns) + column], (i, mean) => both[(i * Columns) + column] = mean));
        _levels = both;
    }
}
