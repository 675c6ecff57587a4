using System.Numerics;

namespace Ostrel.Content;

/// <summary>Paints a figure as light: its drawing as fine bright lines, its body as a glow that is strongest at the edge.</summary>
/// <param name="size">Pixels of a side.</param>
/// <param name="fineness">Above 1 for a picture that is spread over much of the sky.</param>
internal sealed class FigurePainter(int size, float fineness)
{
    // Distances change so evenly that a coarse grid of them is enough.
    private const int GridStep = 2;

    // In units of the picture, whose half side is 1.
    private readonly float _lineWidth = 0.0028f / fineness;
    private readonly float _rimWidth = 0.05f / fineness;
    private readonly float _haloWidth = 0.02f / fineness;

    private readonly float[] _lines = new float[size * size];
    private readonly float[] _body = new float[size * size];

    public ReadOnlySpan<float> Lines => _lines;
    public ReadOnlySpan<float> Body => _body;

    public void Add(FigureDrawing.Part part)
    {
        if (!part.Body.IsEmpty)
            Fill(part.Body);
        foreach (var line in part.Lines)
            Draw(line);
    }

    /// <summary>What lies behind the body is hidden.</summary>
    private void Fill(Silhouette shape)
    {
        var cells = (size / GridStep) + 1;
        var grid = new float[cells * cells];
        for (var i = 0; i < grid.Length; i++)
            grid[i] = shape.Distance(Place(i % cells * GridStep, i / cells * GridStep));
        var pixel = 2f / size;
        for (var y = 0; y < size; y++)
            for (var x = 0; x < size; x++)
            {
                var distance = Between(grid, cells, x, y);
                var inside = Math.Clamp(0.5f - (distance / pixel), 0, 1);
                var i = (y * size) + x;
                var rim = distance < 0 ? 0.2f + (0.6f * MathF.Exp(distance / _rimWidth)) : 0.8f * MathF.Exp(-distance / _haloWidth);
                _body[i] = distance < 0 ? rim : MathF.Max(_body[i], rim);
                _lines[i] = MathF.Max(_lines[i] * (1 - inside), Stroke(MathF.Abs(distance), 1));
            }
    }

    /// <summary>A line that is finer at its ends.</summary>
    private void Draw(Vector3[] line)
    {
        var reach = 4 * _lineWidth;
        var (low, high) = (line.Aggregate(Vector3.Min), line.Aggregate(Vector3.Max));
        var (x0, y0) = (Pixel(low.X - reach), Pixel(low.Y - reach));
        var (x1, y1) = (Pixel(high.X + reach), Pixel(high.Y + reach));
        for (var y = y0; y <= y1; y++)
            for (var x = x0; x <= x1; x++)
            {
                var (nearest, at) = (float.PositiveInfinity, 0);
                for (var k = 1; k < line.Length; k++)
                {
                    var distance = Silhouette.ToPiece(Place(x, y), line[k - 1], line[k]);
                    if (distance < nearest)
                        (nearest, at) = (distance, k);
                }
                var fromEnd = (float)Math.Min(at, line.Length - at) / line.Length;
                var i = (y * size) + x;
                _lines[i] = MathF.Max(_lines[i], Stroke(nearest, 0.5f + Math.Min(fromEnd * 2, 0.4f)));
            }
    }

    private float Stroke(float distance, float strength)
    {
        var width = _lineWidth * strength;
        return strength * Math.Clamp(1.5f - (distance / width), 0, 1);
    }

    private float Between(float[] grid, int cells, int x, int y)
    {
        var (column, row) = (x / GridStep, y / GridStep);
        var (right, up) = ((float)(x % GridStep) / GridStep, (float)(y % GridStep) / GridStep);
        var i = (row * cells) + column;
        return float.Lerp(float.Lerp(grid[i], grid[i + 1], right), float.Lerp(grid[i + cells], grid[i + cells + 1], right), up);
    }

    private Vector2 Place(int x, int y) => new((((x + 0.5f) / size) * 2) - 1, (((y + 0.5f) / size) * 2) - 1);
    private int Pixel(float place) => Math.Clamp((int)((place + 1) / 2 * size), 0, size - 1);
}
