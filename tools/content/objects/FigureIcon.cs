using Ostrel.SQLite;
using SkiaSharp;

namespace Ostrel.Content;

/// <summary>Draws constellations as they stand in the sky: the lines between their stars.</summary>
internal static class FigureIcon
{
    private const float Margin = 9, Whole = 100;
    private static readonly SKColor _line = new(111, 159, 224, 190), _star = new(238, 242, 252);

    private sealed record Figure(List<(int From, int To)> Lines, Dictionary<int, (double Ra, double Dec, double Magnitude)> Stars);

    /// <summary>A line and its two stars.</summary>
    private sealed class Row
    {
        public string Tag { get; set; } = "";
        public int A { get; set; }
        public int B { get; set; }
        public double RaA { get; set; }
        public double DecA { get; set; }
        public double MagnitudeA { get; set; }
        public double RaB { get; set; }
        public double DecB { get; set; }
        public double MagnitudeB { get; set; }
    }

    public static IEnumerable<(string Tag, Action<SKCanvas> Draw)> Read(string catalogue)
    {
        using var db = new SQLiteConnection(catalogue, readOnly: true);
        var rows = db.Query<Row>("""
            SELECT c.l10nTag AS Tag, a.id AS A, b.id AS B, a.ra AS RaA, a.dec AS DecA,
                a.magnitude AS MagnitudeA, b.ra AS RaB, b.dec AS DecB, b.magnitude AS MagnitudeB
            FROM star_pair p JOIN constellation c ON c.id = p.constellationId JOIN star a ON a.id = p.star1Id JOIN star b ON b.id = p.star2Id
            """);
        foreach (var lines in rows.GroupBy(row => row.Tag))
        {
            var stars = new Dictionary<int, (double Ra, double Dec, double Magnitude)>();
            foreach (var row in lines)
                (stars[row.A], stars[row.B]) = ((row.RaA, row.DecA, row.MagnitudeA), (row.RaB, row.DecB, row.MagnitudeB));
            var figure = new Figure([.. lines.Select(row => (row.A, row.B))], stars);
            yield return (lines.Key, canvas => Draw(canvas, figure));
        }
    }

    private static void Draw(SKCanvas canvas, Figure figure)
    {
        var places = Flatten(figure);
        using var line = new SKPaint { Color = _line, IsAntialias = true, StrokeWidth = 1.7f, StrokeCap = SKStrokeCap.Round };
        foreach (var (from, to) in figure.Lines)
            canvas.DrawLine(places[from], places[to], line);
        var brightest = figure.Stars.Values.Min(star => star.Magnitude);
        using var dot = new SKPaint { Color = _star, IsAntialias = true };
        foreach (var (id, star) in figure.Stars)
            canvas.DrawCircle(places[id], (float)Math.Clamp(3.9 - (0.7 * (star.Magnitude - Math.Min(brightest, 2.5))), 1.5, 3.9), dot);
    }

    /// <summary>Seen from below, north on top, as large as the picture allows.</summary>
    private static Dictionary<int, SKPoint> Flatten(Figure figure)
    {
        var directions = figure.Stars.ToDictionary(star => star.Key, star => Direction(star.Value.Ra, star.Value.Dec));
        var (x, y, z) = directions.Values.Aggregate((a, b) => (a.X + b.X, a.Y + b.Y, a.Z + b.Z));
        var (ra, dec) = (Math.Atan2(y, x), Math.Atan2(z, Math.Sqrt((x * x) + (y * y))));
        var (sinRa, cosRa) = Math.SinCos(ra);
        var (sinDec, cosDec) = Math.SinCos(dec);
        var flat = directions.ToDictionary(star => star.Key, star =>
        {
            var d = star.Value;
            var depth = 1 + (cosDec * ((cosRa * d.X) + (sinRa * d.Y))) + (sinDec * d.Z);
            return (Left: ((cosRa * d.Y) - (sinRa * d.X)) / depth, Up: ((cosDec * d.Z) - (sinDec * ((cosRa * d.X) + (sinRa * d.Y)))) / depth);
        });
        var (left, right, low, high) = (flat.Values.Min(p => -p.Left), flat.Values.Max(p => -p.Left), flat.Values.Min(p => -p.Up), flat.Values.Max(p => -p.Up));
        var scale = (Whole - (2 * Margin)) / Math.Max(Math.Max(right - left, high - low), 1e-6);
        return flat.ToDictionary(star =>
            star.Key, star => new SKPoint((float)((-star.Value.Left - ((left + right) / 2)) * scale), (float)((-star.Value.Up - ((low + high) / 2)) * scale)));
    }

    private static (double X, double Y, double Z) Direction(double raHours, double decDegrees)
    {
        var (sinRa, cosRa) = Math.SinCos(raHours * Math.Tau / 24);
        var (sinDec, cosDec) = Math.SinCos(double.DegreesToRadians(decDegrees));
        return (cosDec * cosRa, cosDec * sinRa, sinDec);
    }
}
