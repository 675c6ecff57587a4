using System.Text.Json;

namespace Ostrel.Content;

/// <summary>How bright the Milky Way's lines of equal brightness make a place, in steps.</summary>
internal sealed class BrightnessContours
{
    private const int PerDegree = 10;
    private const int Columns = 360 * PerDegree;
    private const int Rows = 180 * PerDegree;

    private readonly float[] _light = new float[Columns * Rows];

    /// <param name="path">The file of all lines, the faintest first.</param>
    /// <param name="steps">How much brighter it is inside of each than outside.</param>
    public BrightnessContours(string path, ReadOnlySpan<float> steps)
    {
        using var file = JsonDocument.Parse(File.ReadAllBytes(path));
        var contours = file.RootElement.GetProperty("features");
        for (var i = 0; i < steps.Length; i++)
            Add(contours[i].GetProperty("geometry").GetProperty("coordinates"), steps[i]);
    }

    /// <summary>Degrees.</summary>
    public float At(double ra, double dec)
    {
        var (x, y) = ((((ra + 360) % 360) * PerDegree) - 0.5, ((dec + 90) * PerDegree) - 0.5);
        var (column, row) = ((int)Math.Floor(x), Math.Clamp((int)Math.Floor(y), 0, Rows - 2));
        var (a, b) = ((float)(x - column), (float)(y - row));
        return float.Lerp(float.Lerp(Cell(column, row), Cell(column + 1, row), a), float.Lerp(Cell(column, row + 1), Cell(column + 1, row + 1), a), b);
    }

    private float Cell(int column, int row) => _light[(row * Columns) + ((column + Columns) % Columns)];

    // Some lines run round the whole sky, so that only the way down from the pole tells what is inside: every line crossed changes it.
    private void Add(JsonElement polygons, float step)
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
                    _light[(row * Columns) + column] += step;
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
}
