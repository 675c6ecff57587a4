using System.Numerics;

namespace Ostrel.Content;

/// <summary>Paints a figure as light: its drawing as fine bright lines, its body as a glow that is strongest at the edge.</summary>
/// <param name="size">Pixels of a side.</param>
/// <param name="fineness">Above 1 for a picture that is spread over much of the sky.</param>
internal sealed class FigurePainter(int size, float fineness)
{
    // Distances change so evenly that a coarse grid of them is enough.
    private const int GridStep = 2;

    // And outside, so many pixels away from a body, a coarser one: each so many steps.
    private const float Near = 12;
    private const int Coarse = 4;

    // Where one part passes before another, the lines behind end so many line widths before its edge.
    private const float Gap = 2.5f;

    // The pen presses where a body turns away from the light, which comes from the upper left.
    private const float Pressure = 0.35f;
    private const float Shade = 0.3f;

    private static readonly Vector2 _awayFromLight = Vector2.Normalize(new(0.5f, -1));

    // In units of the picture, whose half side is 1.
    private readonly float _lineWidth = 0.0028f / fineness;
    private readonly float _rimWidth = 0.05f / fineness;
    private readonly float _haloWidth = 0.02f / fineness;

    // Beyond it nothing is left of a halo.
    private readonly float _farthest = 0.12f / fineness;

    private readonly float[] _lines = new float[size * size];
    private readonly float[] _body = new float[size * size];

    // Where a body already stands.
    private readonly bool[] _isCovered = new bool[size * size];

    public ReadOnlySpan<float> Lines => _lines;
    public ReadOnlySpan<float> Body => _body;

    public void Add(FigureDrawing.Part part)
    {
        if (!part.Body.IsEmpty)
            Fill(part);
        foreach (var line in part.Lines)
            Draw(line, part);
    }

    /// <summary>What lies behind the body is hidden, also where the body dissolves, until little of it is left.</summary>
    private void Fill(FigureDrawing.Part part)
    {
        var cells = ((size + (GridStep * Coarse) - 1) / (GridStep * Coarse) * Coarse) + 1;
        var grid = Measure(part.Body, cells);
        var pixel = 2f / size;
        for (var y = 0; y < size; y++)
            for (var x = 0; x < size; x++)
            {
                var distance = Between(grid, cells, x, y);
                if (distance > _farthest)
                    continue;
                var (presence, i) = (part.Presence(Place(x, y)), (y * size) + x);
                var hides = Math.Min(presence * 4, 1);
                var pressed = Vector2.Dot(Outwards(grid, cells, x, y), _awayFromLight);
                if (distance < 0)
                {
                    var rim = 0.2f + (0.6f * MathF.Exp(distance / _rimWidth) * (1 - (Shade * pressed)));
                    _body[i] = float.Lerp(_body[i], rim * presence, hides);
                    _isCovered[i] |= presence > 0.5f;
                }
                else
                {
                    // Over another body the glow would be a fog: there it is a shadow.
                    var halo = MathF.Exp(-distance / _haloWidth) * presence;
                    _body[i] = _isCovered[i] ? _body[i] * (1 - (0.6f * halo)) : MathF.Max(_body[i], 0.55f * halo);
                }
                var covers = Math.Clamp(0.5f - ((distance - (Gap * _lineWidth)) / pixel), 0, 1) * hides;
                _lines[i] = MathF.Max(_lines[i] * (1 - covers), Stroke(MathF.Abs(distance), 1, 1 + (Pressure * pressed)) * presence);
            }
    }

    /// <summary>The distances to a body's edge.</summary>
    private float[] Measure(Silhouette body, int cells)
    {
        var grid = new float[cells * cells];
        for (var row = 0; row < cells; row += Coarse)
            for (var column = 0; column < cells; column += Coarse)
                grid[(row * cells) + column] = At(column, row);
        for (var row = 0; row < cells - 1; row += Coarse)
            for (var column = 0; column < cells - 1; column += Coarse)
            {
                var i = (row * cells) + column;
                var (a, b, c, d) = (grid[i], grid[i + Coarse], grid[i + (Coarse * cells)], grid[i + (Coarse * cells) + Coarse]);
                var isNear = Math.Min(Math.Min(a, b), Math.Min(c, d)) < Near * 2 / size;
                for (var n = 1; n < (Coarse + 1) * (Coarse + 1); n++)
                {
                    var (x, y) = (n % (Coarse + 1), n / (Coarse + 1));
                    if (x % Coarse > 0 || y % Coarse > 0)
                        grid[i + (y * cells) + x] = isNear ? At(column + x, row + y)
                            : float.Lerp(float.Lerp(a, b, x / (float)Coarse), float.Lerp(c, d, x / (float)Coarse), y / (float)Coarse);
                }
            }
        return grid;

        float At(int column, int row) => body.Distance(Place(column * GridStep, row * GridStep));
    }

    /// <summary>A line that is finer at its ends.</summary>
    private void Draw(Vector3[] line, FigureDrawing.Part part)
    {
        var reach = 4 * _lineWidth;
        var (left, low, right, high) = Pixels(line, reach);
        var width = right - left + 1;
        var nearest = new (float Distance, int At)[width * (high - low + 1)];
        Array.Fill(nearest, (float.PositiveInfinity, 0));
        for (var k = 1; k < line.Length; k++)
        {
            var (x0, y0, x1, y1) = Pixels([line[k - 1], line[k]], reach);
            for (var y = y0; y <= y1; y++)
                for (var x = x0; x <= x1; x++)
                {
                    var distance = Silhouette.ToPiece(Place(x, y), line[k - 1], line[k]);
                    ref var known = ref nearest[((y - low) * width) + x - left];
                    if (distance < known.Distance)
                        known = (distance, k);
                }
        }
        for (var n = 0; n < nearest.Length; n++)
        {
            var (distance, at) = nearest[n];
            if (at == 0)
                continue;
            var (x, y) = (left + (n % width), low + (n / width));
            var fromEnd = (float)Math.Min(at, line.Length - at) / line.Length;
            var i = (y * size) + x;
            _lines[i] = MathF.Max(_lines[i], Stroke(distance, 0.5f + Math.Min(fromEnd * 2, 0.4f), 1) * part.Presence(Place(x, y)));
        }
    }

    /// <summary>All that a line may touch.</summary>
    private (int Left, int Low, int Right, int High) Pixels(ReadOnlySpan<Vector3> line, float reach)
    {
        var (low, high) = (line[0], line[0]);
        foreach (var point in line)
            (low, high) = (Vector3.Min(low, point), Vector3.Max(high, point));
        return (Pixel(low.X - reach), Pixel(low.Y - reach), Pixel(high.X + reach), Pixel(high.Y + reach));
    }

    /// <summary>A line finer than a pixel gets fainter instead, or it would break into dots.</summary>
    private float Stroke(float distance, float strength, float pressure)
    {
        var (pixel, width) = (2f / size, _lineWidth * strength * pressure);
        var drawn = MathF.Max(width, pixel / 2);
        return strength * (width / drawn) * Math.Clamp(0.5f + ((drawn - distance) / pixel), 0, 1);
    }

    /// <summary>The way out of the body, of length 1.</summary>
    private static Vector2 Outwards(float[] grid, int cells, int x, int y)
    {
        var i = (y / GridStep * cells) + (x / GridStep);
        var slope = new Vector2(grid[i + 1] - grid[i], grid[i + cells] - grid[i]);
        return slope.LengthSquared() > 0 ? Vector2.Normalize(slope) : default;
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
