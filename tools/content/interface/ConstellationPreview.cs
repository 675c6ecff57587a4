using System.Globalization;
using System.Numerics;
using SkiaSharp;

namespace Ostrel.Content;

/// <summary>Draws the piece of sky on which the settings show what belongs to a constellation, as the sky itself has it.</summary>
/// <remarks>One layer below the other: figure, borders, lines, stars, and those of the constellation enlarged.</remarks>
internal static class ConstellationPreview
{
    /// <summary>It lies as broad as the picture, and everybody sees a lion in it.</summary>
    private const string Shown = "Leo";
    private const string Borders = "catalogs/constellation_boundaries.dat", Target = "Textures/Interface";

    // Design pixels. Half a side of the figure's own picture, and how far its middle lies above that of ours.
    private const int Width = 440, Height = 176, Layers = 5;
    private const float Unit = 112, Rise = 25;

    // At its sides the sky fades out.
    private const float Fade = 56;

    // The figure's lines were made for the whole sky, and would be too fine here.
    private const float Fineness = 0.55f;
    private const double Faintest = 5.3;

    private static readonly float[] _densities = [1, 1.5f, 2, 2.5f, 3, 4];

    [Step("constellation-preview", Reads = ["tables/stars.tsv", Borders], Writes = [Target], Packages = ["d3-celestial"],
        Code = ["tools/content/catalogue/FigureFrame.cs", "tools/content/catalogue/Figures.cs", "tools/content/constellations"])]
    private static void Make(StepFiles files)
    {
        var frame = Figures.Frames(files.Package("d3-celestial"))[Shown];
        var lines = Figures.Lines(files.Package("d3-celestial"))[Shown];
        var stars = new StarTable(files.Read("tables/stars.tsv"));
        var corners = lines.SelectMany(line => line).Select(corner => stars.At(corner.Ra, corner.Dec)).OfType<StarTable.Entry>().ToHashSet();
        var borders = File.ReadLines(files.Read(Borders)).Select(static line => line.Split(' ')).Select(static words => words[1..^2].Chunk(2)
            .Select(static place => (Ra: Number(place[0]), Dec: Number(place[1]))).ToList()).ToList();
        foreach (var density in _densities)
        {
            using var bitmap = new SKBitmap((int)(Width * density), (int)(Height * Layers * density), SKColorType.Rgba8888, SKAlphaType.Premul);
            using (var canvas = new SKCanvas(bitmap))
            {
                canvas.Scale(density);
                using var dashes = SKPathEffect.CreateDash([4, 3], 0);
                Layer(canvas, 1, () => borders.ForEach(border => Draw(canvas, border.ConvertAll(place => frame.Place(place.Ra, place.Dec)), 1.2f, dashes)));
                Layer(canvas, 2, () => lines.ForEach(line =>
                    Draw(canvas, line.ConvertAll(corner => frame.Place((corner.Ra + 360) % 360 / 15, corner.Dec)), 1.6f, null)));
                Layer(canvas, 3, () => Dots(stars.Stars.Where(static star => star.Magnitude < Faintest), 1));
                Layer(canvas, 4, () => Dots(corners, 2.2f));

                void Dots(IEnumerable<StarTable.Entry> shown, float scale)
                {
                    using var paint = new SKPaint { Color = SKColors.White, IsAntialias = true };
                    foreach (var star in shown)
                        if (frame.Place(star.Ra / 15, star.Dec) is var place && place.Length() < 4)
                            canvas.DrawCircle(OnPicture(place), scale * Math.Max(0.5f, 2.2f - (0.36f * (float)star.Magnitude)), paint);
                }
            }

            using var alpha = InterfacePictures.AlphaOf(bitmap);
            AddFigure(alpha, density);
            FadeSides(alpha, density);
            using var png = alpha.Encode(SKEncodedImageFormat.Png, 100);
            files.Write(string.Create(CultureInfo.InvariantCulture, $"{Target}/constellation-preview@{density}.white.png"), png.AsSpan());
        }
    }

    private static void Layer(SKCanvas canvas, int layer, Action draw)
    {
        canvas.Save();
        canvas.Translate(0, layer * Height);
        canvas.ClipRect(new(0, 0, Width, Height));
        draw();
        canvas.Restore();
    }

    private static void Draw(SKCanvas canvas, List<Vector2> places, float width, SKPathEffect? dashes)
    {
        if (places.Exists(static place => place.Length() > 8))
            return;
        using var path = new SKPathBuilder();
        path.AddPoly([.. places.Select(OnPicture)], false);
        using var whole = path.Detach();
        using var paint = new SKPaint
        {
            Color = SKColors.White,
            IsAntialias = true,
            Style = SKPaintStyle.Stroke,
            StrokeWidth = width,
            StrokeJoin = SKStrokeJoin.Round,
            PathEffect = dashes,
        };
        canvas.DrawPath(whole, paint);
    }

    /// <summary>As the sky draws it: the lines, and below them the glow of the body.</summary>
    private static void AddFigure(SKBitmap picture, float density)
    {
        var side = (int)(2 * Unit * density);
        var figure = FigureStep.Paint(Shown, side, Fineness);
        var pixels = picture.GetPixelSpan();
        var (left, top) = ((int)(((Width / 2f) - Unit) * density), (int)(((Height / 2f) - Unit - Rise) * density));
        for (var i = 0; i < side * side; i++)
        {
            var (x, y) = (left + (i % side), top + side - 1 - (i / side));
            if (x < 0 || x >= picture.Width || y < 0 || y >= Height * density)
                continue;
            var (line, body) = (figure.Lines[i], figure.Body[i]);
            pixels[(y * picture.RowBytes) + x] = (byte)(255 * Math.Clamp(line + (0.5f * body * (1 - line)), 0, 1));
        }
    }

    private static void FadeSides(SKBitmap picture, float density)
    {
        var pixels = picture.GetPixelSpan();
        for (var x = 0; x < picture.Width; x++)
        {
            var share = Math.Min(Math.Min(x, picture.Width - 1 - x) / (Fade * density), 1);
            for (var y = 0; share < 1 && y < picture.Height; y++)
                pixels[(y * picture.RowBytes) + x] = (byte)(pixels[(y * picture.RowBytes) + x] * share);
        }
    }

    private static SKPoint OnPicture(Vector2 place) => new((Width / 2f) + (place.X * Unit), (Height / 2f) - Rise - (place.Y * Unit));
    private static double Number(string word) => double.Parse(word, CultureInfo.InvariantCulture);
}
