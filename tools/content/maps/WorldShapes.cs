using System.Text.Json;
using SkiaSharp;

namespace Ostrel.Content;

/// <summary>The land and the borders of the Earth on a square map: 0 to 1 eastwards and southwards, between the latitudes of 85 degrees.</summary>
internal sealed class WorldShapes : IDisposable
{
    private readonly List<SKPoint[]> _arcs = [];

    /// <param name="file">Shapes that share their borders, in degrees.</param>
    public WorldShapes(string file)
    {
        using var json = JsonDocument.Parse(File.ReadAllBytes(file));
        var root = json.RootElement;
        ReadArcs(root);
        var countries = root.GetProperty("objects").GetProperty("countries").GetProperty("geometries");
        var uses = new int[_arcs.Count];
        foreach (var ring in countries.EnumerateArray().SelectMany(Rings))
            foreach (var arc in ring)
                uses[Math.Max(arc, ~arc)]++;

        using var land = new SKPathBuilder { FillType = SKPathFillType.EvenOdd };
        foreach (var ring in root.GetProperty("objects").GetProperty("land").GetProperty("geometries").EnumerateArray().SelectMany(Rings))
            AddRing(land, ring);
        Land = land.Detach();
        (Coasts, Borders) = (Lines(uses, 1), Lines(uses, 2));
    }

    public SKPath Land { get; }
    public SKPath Coasts { get; }
    public SKPath Borders { get; }

    public void Dispose()
    {
        Land.Dispose();
        Coasts.Dispose();
        Borders.Dispose();
    }

    /// <summary>The numbers of the arcs of each ring; inverted ones run backwards.</summary>
    private static IEnumerable<int[]> Rings(JsonElement shape) => shape.GetProperty("type").GetString() switch
    {
        "Polygon" => shape.GetProperty("arcs").EnumerateArray().Select(Numbers),
        "MultiPolygon" => shape.GetProperty("arcs").EnumerateArray().SelectMany(polygon => polygon.EnumerateArray()).Select(Numbers),
        "GeometryCollection" => shape.GetProperty("geometries").EnumerateArray().SelectMany(Rings),
        _ => [],
    };

    private static int[] Numbers(JsonElement list) => [.. list.EnumerateArray().Select(number => number.GetInt32())];

    // Each point is kept as its distance from the one before, in whole steps.
    private void ReadArcs(JsonElement root)
    {
        var transform = root.GetProperty("transform");
        var (scale, translate) = (transform.GetProperty("scale"), transform.GetProperty("translate"));
        var (stepX, stepY, left, bottom) = (scale[0].GetDouble(), scale[1].GetDouble(), translate[0].GetDouble(), translate[1].GetDouble());
        foreach (var arc in root.GetProperty("arcs").EnumerateArray())
        {
            var (x, y, i) = (0, 0, 0);
            var points = new SKPoint[arc.GetArrayLength()];
            foreach (var step in arc.EnumerateArray())
            {
                x += step[0].GetInt32();
                y += step[1].GetInt32();
                points[i++] = new((float)Mercator.X(left + (x * stepX)), (float)(1 - Mercator.Y(bottom + (y * stepY))));
            }
            _arcs.Add(points);
        }
    }

    private void AddRing(SKPathBuilder path, int[] ring)
    {
        var points = new List<SKPoint>();
        foreach (var number in ring)
        {
            var arc = _arcs[Math.Max(number, ~number)];
            for (var i = 0; i < arc.Length; i++)
                Append(points, arc[number < 0 ? arc.Length - 1 - i : i]);
        }

        // What goes round the world encloses the southern pole.
        if (Math.Abs(points[^1].X - points[0].X) > 0.5f)
            points.AddRange([new(points[^1].X, 1), new(points[0].X, 1)]);
        Add(path, points, isClosed: true);
    }

    /// <summary>A line that passes the date line goes on beyond the edge of the map.</summary>
    private static void Append(List<SKPoint> points, SKPoint next)
    {
        if (points.Count > 0)
            next.X += MathF.Round(points[^1].X - next.X);
        points.Add(next);
    }

    /// <summary>Also at the other edge of the map, where it reaches beyond the first.</summary>
    private static void Add(SKPathBuilder path, List<SKPoint> points, bool isClosed)
    {
        var (least, most) = (points.Min(static it => it.X), points.Max(static it => it.X));
        for (var shift = -1; shift <= 1; shift++)
        {
            if (least + shift >= 1 || most + shift <= 0)
                continue;
            for (var i = 0; i < points.Count; i++)
            {
                SKPoint place = new(points[i].X + shift, points[i].Y);
                if (i == 0)
                    path.MoveTo(place);
                else
                    path.LineTo(place);
            }
            if (isClosed)
                path.Close();
        }
    }

    /// <summary>The arcs that so many countries have.</summary>
    private SKPath Lines(int[] uses, int wanted)
    {
        using var path = new SKPathBuilder();
        for (var number = 0; number < _arcs.Count; number++)
        {
            if (uses[number] != wanted)
                continue;
            var points = new List<SKPoint>();
            foreach (var point in _arcs[number])
                Append(points, point);
            Add(path, points, isClosed: false);
        }
        return path.Detach();
    }
}
