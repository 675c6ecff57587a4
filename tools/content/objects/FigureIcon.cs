using Ostrel.SQLite;
using SkiaSharp;

namespace Ostrel.Content;

/// <summary>Draws constellations as they stand in the sky: their figures in a few strong strokes, and asterisms as the lines between their stars.</summary>
internal static class FigureIcon
{
    private const float Margin = 9, Whole = 100;

    // Of the drawing from which an icon is cut out. Its strokes are coarse, for it is shown no larger than a thumb's nail.
    private const int Side = 512;
    private const float Fineness = 0.3f;

    // Light of the body beside that of the strokes, and what is taken from it so that its glow ends within the picture.
    private const float BodyLight = 0.35f, Cut = 0.09f;

    // What of a stroke still counts as part of the figure.
    private const float Faintest = 0.1f;

    private static readonly SKColor _line = new(111, 159, 224, 190), _star = new(238, 242, 252), _figure = new(168, 196, 240);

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
            yield return (lines.Key, canvas =>
            {
                if (File.Exists(FigureStep.DrawingOf(lines.Key)))
                    DrawFigure(canvas, lines.Key);
                else
                    Draw(canvas, figure);
            }
            );
        }
    }

    /// <summary>As large as the picture allows.</summary>
    private static void DrawFigure(SKCanvas canvas, string tag)
    {
        var painter = FigureStep.Paint(tag, Side, Fineness);
        var strokes = painter.Lines;
        var body = painter.Body;
        using var drawing = new SKBitmap(Side, Side, SKColorType.Rgba8888, SKAlphaType.Unpremul);
        var pixels = new SKColor[Side * Side];
        var (left, right, top, bottom) = (Side, 0, Side, 0);
        for (var i = 0; i < pixels.Length; i++)
        {
            // The painter counts rows from below.
            var (x, y) = (i % Side, Side - 1 - (i / Side));
            pixels[(y * Side) + x] = _figure.WithAlpha((byte)(255 * Math.Clamp(strokes[i] + Math.Max(0, (BodyLight * body[i]) - Cut), 0, 1)));
            if (strokes[i] > Faintest)
                (left, right, top, bottom) = (Math.Min(left, x), Math.Max(right, x + 1), Math.Min(top, y), Math.Max(bottom, y + 1));
        }

        drawing.Pixels = pixels;
        var scale = (Whole - Margin) / Math.Max(right - left, bottom - top);
        using var image = SKImage.FromBitmap(drawing);
        canvas.DrawImage(image, SKRect.Create(-(left + right) * scale / 2, -(top + bottom) * scale / 2, Side * scale, Side * scale),
            new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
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
