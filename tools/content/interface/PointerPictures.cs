/*
 * Paints a sheet of small white icons, with the arrow and its ring in a larger cell below them,
 * and writes it once for each density. The table of cells says which icon goes where. Matrix calls
 * add to what is already set, so each icon, and then the arrow, starts again from a reset matrix
 * and applies density first, place second.
 */
using System.Globalization;
using SkiaSharp;

namespace Ostrel.Content;

/// <summary>Draws the arrow that points to a chosen object off the screen, and the kinds of objects that stand in it.</summary>
internal static class PointerPictures
{
    private const string Icons = "@tabler/icons";
    private const string Folder = "Textures/Interface";

    // Design pixels.
    private const int Width = 120;
    private const int Height = 100;
    private const int IconSize = 18;

    // The arrow stands in the cell below them, 40 wide and high, and points up.
    private const int ArrowTop = 60;
    private const string Arrow = "M20 0 L28.5 9 Q20 4.4 11.5 9 Z";

    private static readonly float[] _densities = [1, 2, 4];

    /// <summary>
    /// Left and top are in design pixels. The last icon stands beside the arrow's cell, which ends
    /// at 40, and not in the grid of 20.
    /// </summary>
    private static readonly (int Left, int Top, string Icon)[] _cells =
    [
        (0, 0, "outline/sun"), (20, 0, "outline/moon"), (40, 0, "filled/circle"),
        (60, 0, "outline/planet"), (80, 0, "outline/circle"), (100, 0, "outline/star"),
        (0, 20, "outline/vector-triangle"), (20, 20, "outline/chart-dots-3"), (40, 20, "outline/comet"),
        (60, 20, "outline/hexagon"), (80, 20, "outline/circle-dot"), (100, 20, "outline/satellite"),
        (0, 40, "outline/galaxy"), (20, 40, "outline/cloud"), (40, 40, "outline/grid-dots"), (76, 60, "outline/meteor"),
    ];

    [Step("pointer", Writes = [Folder], Packages = [Icons])]
    private static void Make(StepFiles files)
    {
        var icons = Path.Combine(files.Package(Icons), "icons");
        foreach (var density in _densities)
        {
            using var bitmap = new SKBitmap((int)(Width * density), (int)(Height * density), SKColorType.Rgba8888, SKAlphaType.Premul);
            using var canvas = new SKCanvas(bitmap);
            foreach (var (left, top, icon) in _cells)
            {
                var drawing = Drawing.Load(Path.Combine(icons, icon + ".svg"));
                canvas.ResetMatrix();
                canvas.Scale(density);
                // An icon of 18 in a cell of 20 leaves one pixel free on either side.
                canvas.Translate(left + 1, top + 1);
                // A drawing 24 wide is scaled by 0.75. Only the width is looked at, so an icon
                // higher than wide would reach out of its cell.
                canvas.Scale((float)IconSize / drawing.Width);
                drawing.Draw(canvas, 0, 0);
            }

            canvas.ResetMatrix();
            canvas.Scale(density);
            canvas.Translate(0, ArrowTop);
            using var paint = new SKPaint { Color = SKColors.White, IsAntialias = true };
            using var tip = SKPath.ParseSvgPathData(Arrow);
            // The tip is filled, so it has to be drawn before the paint turns to strokes.
            canvas.DrawPath(tip, paint);
            (paint.Style, paint.StrokeWidth) = (SKPaintStyle.Stroke, 1.5f);
            // Half the stroke lies outside the radius, so the ring begins at 20 - 13 - 0.75 = 6.25
            // and just meets the hollow of the tip, which rises to 6.7 in the middle.
            canvas.DrawCircle(20, 20, 13, paint);
            using var png = bitmap.Encode(SKEncodedImageFormat.Png, 100);
            files.Write(string.Create(CultureInfo.InvariantCulture, $"{Folder}/pointer@{density}.png"), png.AsSpan());
        }
    }
}
