using Microsoft.Data.Sqlite;
using SkiaSharp;

namespace Ostrel.Content;

/// <summary>Draws constellations as they stand in the sky: the lines between their stars.</summary>
internal static class FigureIcon
{
    private const float Margin = 9, Whole = 100;
    private static readonly SKColor _line = new(111, 159, 224, 190), _star = new(238, 242, 252);

    private sealed record Figure(string Tag, List<(int From, int To)> Lines, Dictionary<int, (double Ra, double Dec, double Magnitude)> Stars);

    public static IEnumerable<(string Tag, Action<SKCanvas> Draw)> Read(string catalogue)
    {
        using var connection = new SqliteConnection($"Data Source={catalogue};Mode=ReadOnly;Pooling=False");
        connection.Open();
        using var command = connection.CreateCommand();
        command.CommandText = """
            SELECT c.l10nTag, p.star1Id, p.star2Id, a.ra, a.dec, a.magnitude, b.ra, b.dec, b.magnitude
            FROM star_pair p JOIN constellation c ON c.id = p.constellationId JOIN star a ON a.id = p.star1Id JOIN star b ON b.id = p.star2Id
            """;
        var figures = new Dictionary<string, Figure>();
        using var rows = command.ExecuteReader();
        while (rows.Read())
        {
            var tag = rows.GetString(0);
            if (!figures.TryGetValue(tag, out var figure))
                figures[tag] = figure = new(tag, [], []);
            figure.Lines.Add((rows.GetInt32(1), rows.GetInt32(2)));
            figure.Stars[rows.GetInt32(1)] = (rows.GetDouble(3), rows.GetDouble(4), rows.GetDouble(5));
            figure.Stars[rows.GetInt32(2)] = (rows.GetDouble(6), rows.GetDouble(7), rows.GetDouble(8));
        }
        return [.. figures.Values.Select(figure => (figure.Tag, (Action<SKCanvas>)(canvas => Draw(canvas, figure))))];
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
            canvas.DrawCircle(places[id], (float)Math.Clamp(4.4 - (0.75 * (star.Magnitude - Math.Min(brightest, 2.5))), 1.7, 4.4), dot);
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
        return flat.ToDictionary(star => star.Key, star => new SKPoint((float)((-star.Value.Left - ((left + right) / 2)) * scale), (float)((-star.Value.Up - ((low + high) / 2)) * scale)));
    }

    private static (double X, double Y, double Z) Direction(double raDegrees, double decDegrees)
    {
        var (sinRa, cosRa) = Math.SinCos(double.DegreesToRadians(raDegrees));
        var (sinDec, cosDec) = Math.SinCos(double.DegreesToRadians(decDegrees));
        return (cosDec * cosRa, cosDec * sinRa, sinDec);
    }
}
