using System.Globalization;
using System.Text;
using SkiaSharp;

namespace Ostrel.Content;

/// <summary>The zones of an event as a drawing that lies over the map of the world.</summary>
internal static class MapDrawing
{
    /// <summary>Width and height in whole units: finer than a pixel of the largest map.</summary>
    public const int Side = 65536;

    /// <summary>Units by which a line may leave its points, less than half a pixel there.</summary>
    private const double Tolerance = 1;

    /// <summary>Nearer to an edge no point may lie but those on it: whoever shows the drawing moves them there.</summary>
    private const double KeptFree = 0.0011;

    /// <summary>Paths with y upwards, in one group that turns them over.</summary>
    public static string Write(IEnumerable<Zone> zones, StyleColors colors)
    {
        var svg = new StringBuilder();
        svg.Append(CultureInfo.InvariantCulture,
            $"<svg xmlns=\"http://www.w3.org/2000/svg\" width=\"{Side}\" height=\"{Side}\" viewBox=\"0 0 {Side} {Side}\">\n");
        svg.Append(CultureInfo.InvariantCulture, $"<g transform=\"matrix(1 0 0 -1 0 {Side})\">\n");
        foreach (var (zone, data) in Paths(zones))
        {
            var color = colors[zone.Color].ToString()[3..].ToLowerInvariant();
            svg.Append($"<path d=\"{data}\" stroke=\"#{color}\" vector-effect=\"non-scaling-stroke\" ").Append(zone.Look switch
            {
                ZoneLook.Area => string.Create(CultureInfo.InvariantCulture,
                    $"stroke-width=\"1\" fill=\"#{color}\" fill-opacity=\"{zone.Opacity}\" fill-rule=\"evenodd\""),
                ZoneLook.Line => "stroke-width=\"2\" fill=\"none\"",
                _ => "stroke-width=\"2\" stroke-dasharray=\"600 400\" fill=\"none\"",
            }).Append("/>\n");
        }
        return svg.Append("</g>\n</svg>\n").ToString();
    }

    /// <summary>Draws the zones into a picture.</summary>
    /// <param name="worldPixels">Width of the whole world.</param>
    public static void Draw(SKCanvas canvas, IEnumerable<Zone> zones, StyleColors colors, float worldPixels)
    {
        var scale = worldPixels / Side;
        using var dashes = SKPathEffect.CreateDash([600 * scale, 400 * scale], 0);
        foreach (var (zone, data) in Paths(zones))
        {
            using var path = SKPath.ParseSvgPathData(data);
            path.FillType = SKPathFillType.EvenOdd;
            path.Transform(new SKMatrix(scale, 0, 0, 0, -scale, worldPixels, 0, 0, 1));
            using var paint = new SKPaint { Color = colors[zone.Color].WithAlpha((byte)(255 * zone.Opacity)), IsAntialias = true };
            if (zone.Look == ZoneLook.Area)
                canvas.DrawPath(path, paint);
            (paint.Color, paint.Style) = (colors[zone.Color], SKPaintStyle.Stroke);
            paint.StrokeWidth = worldPixels / (zone.Look == ZoneLook.Area ? 1280 : 640);
            paint.PathEffect = zone.Look == ZoneLook.Dashes ? dashes : null;
            canvas.DrawPath(path, paint);
        }
    }

    /// <summary>One that lies within another is cut out of it: so nothing is painted twice.</summary>
    private static IEnumerable<(Zone Zone, string Data)> Paths(IEnumerable<Zone> zones)
    {
        var all = zones.ToList();
        for (var i = 0; i < all.Count; i++)
        {
            var inner = all[i].Inner ?? (all[i].HoldsNext && i + 1 < all.Count ? all[i + 1] : null);
            if (Data(all[i]) is { Length: > 0 } data)
                yield return (all[i], data + (inner == null ? "" : Data(inner)));
        }
    }

    private static string Data(Zone zone)
    {
        var data = new StringBuilder();
        foreach (var line in zone.Lines)
        {
            var points = Simplified(line, isClosed: zone.Look == ZoneLook.Area);
            if (points.Count < 2)
                continue;
            var (x, y) = points[0];
            data.Append(CultureInfo.InvariantCulture, $"M{x} {y}l");
            foreach (var (nextX, nextY) in points.Skip(1))
            {
                data.Append(CultureInfo.InvariantCulture, $"{nextX - x} {nextY - y} ");
                (x, y) = (nextX, nextY);
            }
            data.Length--;
            if (zone.Look == ZoneLook.Area)
                data.Append('z');
        }
        return data.ToString();
    }

    /// <summary>In whole units, without points that a straight line passes anyway.</summary>
    private static List<(int X, int Y)> Simplified(List<(double X, double Y)> line, bool isClosed)
    {
        var points = line.Where(static it => it.X is <= -Contours.Overlap or >= 1 + Contours.Overlap or (> KeptFree and < 1 - KeptFree))
            .Select(static it => ((int)Math.Round(it.X * Side), (int)Math.Round(it.Y * Side))).ToList();
        if (points.Count < 3)
            return points;
        var kept = new bool[points.Count];
        kept[0] = kept[^1] = true;
        if (isClosed)
        {
            // Two far ends, or a ring would shrink to a point.
            var far = Enumerable.Range(0, points.Count).MaxBy(i => Far(points[0], points[i]));
            kept[far] = true;
            Keep(points, kept, 0, far);
            Keep(points, kept, far, points.Count - 1);
        }
        else
            Keep(points, kept, 0, points.Count - 1);
        return [.. points.Where((_, i) => kept[i])];
    }

    private static double Far((int X, int Y) a, (int X, int Y) b) => Math.Pow(a.X - b.X, 2) + Math.Pow(a.Y - b.Y, 2);

    private static void Keep(List<(int X, int Y)> points, bool[] kept, int first, int last)
    {
        var (worst, at) = (Tolerance, -1);
        var (a, b) = (points[first], points[last]);
        var length = Math.Sqrt(Far(a, b));
        for (var i = first + 1; i < last; i++)
        {
            var (x, y) = (points[i].X - a.X, points[i].Y - a.Y);
            var off = length == 0 ? Math.Sqrt(Far(a, points[i])) : Math.Abs(((double)x * (b.Y - a.Y)) - ((double)y * (b.X - a.X))) / length;
            if (off > worst)
                (worst, at) = (off, i);
        }
        if (at < 0)
            return;
        kept[at] = true;
        Keep(points, kept, first, at);
        Keep(points, kept, at, last);
    }
}
