/*
 * Packs the listed icons and the SVG files of the shapes folder into one layout, then paints that
 * layout at each density. Arrange has to run first, because it settles the places and the height
 * of the bitmaps. Only the alpha of a painting is kept, as a grey PNG. The table gives places and
 * sizes in design pixels, so the same one serves all densities.
 */
using System.Globalization;
using SkiaSharp;

namespace Ostrel.Content;

/// <summary>Draws the icons and shapes of the interface into one white atlas, once for each pixel density. Controls give them their colours.</summary>
internal static class InterfacePictures
{
    private const string Icons = "@tabler/icons";
    private const string List = "interface/icons.tsv";
    private const string Shapes = "interface/shapes";
    private const string Atlases = "Textures/Interface";
    private const string Table = "interface/atlas.tsv";

    // In design pixels. All places are even, and so stand on whole pixels at every density.
    private const int AtlasWidth = 512;
    /// <summary>
    /// Must stay even: places are sums of gaps and even lengths, and at density 1.5 a place of 2
    /// falls on pixel 3, but one of 3 would fall on 4.5.
    /// </summary>
    private const int Gap = 2;

    private static readonly float[] _densities = [1, 1.5f, 2, 2.5f, 3, 4];

    private sealed record Picture(string Name, Drawing Drawing, int Left, int Top);

    [Step("interface", Reads = [List, Shapes], Writes = [Atlases, Table], Packages = [Icons])]
    private static void Make(StepFiles files)
    {
        // Both lists are read to their end here, so a missing icon stops the step before anything
        // is painted.
        var (pictures, height) = Arrange([.. ReadIcons(files), .. ReadShapes(files)]);
        foreach (var density in _densities)
        {
            using var bitmap = new SKBitmap((int)(AtlasWidth * density), (int)(height * density), SKColorType.Rgba8888, SKAlphaType.Premul);
            using var canvas = new SKCanvas(bitmap);
            canvas.Scale(density);
            foreach (var picture in pictures)
                picture.Drawing.Draw(canvas, picture.Left, picture.Top);
            using var alpha = AlphaOf(bitmap);
            using var png = alpha.Encode(SKEncodedImageFormat.Png, 100);
            files.Write(string.Create(CultureInfo.InvariantCulture, $"{Atlases}/icons@{density}.white.png"), png.AsSpan());
        }

        var lines = pictures.OrderBy(p => p.Name, StringComparer.Ordinal).Select(p => $"{p.Name}\t{p.Left}\t{p.Top}\t{p.Drawing.Width}\t{p.Drawing.Height}\n");
        // The first row has an empty name and holds the size of the whole atlas.
        File.WriteAllText(files.Write(Table), $"\t0\t0\t{AtlasWidth}\t{height}\n{string.Concat(lines)}");
    }

    /// <summary>As a grey picture. All else is white, and would only cost memory.</summary>
    internal static SKBitmap AlphaOf(SKBitmap white)
    {
        var alpha = new SKBitmap(white.Width, white.Height, SKColorType.Gray8, SKAlphaType.Opaque);
        var from = white.GetPixelSpan();
        var to = alpha.GetPixelSpan();
        // The source must have four bytes to a pixel with alpha last. Target rows are stepped by
        // RowBytes, which may exceed the width: with a width of 6 and RowBytes of 8, i = 8 is row
        // 1, column 2, and byte 35 goes to byte 10.
        for (var i = 0; i < white.Width * white.Height; i++)
            to[(i / white.Width * alpha.RowBytes) + (i % white.Width)] = from[(i * 4) + 3];
        return alpha;
    }

    /// <summary>Our name of an icon, and that in the set or "filled/star"; lines that begin with "#" are remarks.</summary>
    private static IEnumerable<(string, Drawing)> ReadIcons(StepFiles files)
    {
        var folder = Path.Combine(files.Package(Icons), "icons");
        foreach (var line in File.ReadLines(files.Read(List)))
        {
            if (line.Length == 0 || line[0] == '#')
                continue;
            var parts = line.Split('\t');
            // "star" leads to outline/star.svg, "filled/star" to filled/star.svg. A line without
            // exactly two parts gives null, for which File.Exists is false, so it fails with the
            // same message as a missing icon.
            var file = parts.Length == 2 ? Path.Combine(folder, $"{(parts[1].Contains('/') ? "" : "outline/")}{parts[1]}.svg") : null;
            yield return File.Exists(file) ? (parts[0], Drawing.Load(file)) : throw new StepException($"content/{List}: there is no icon for \"{line}\"");
        }
    }

    private static IEnumerable<(string, Drawing)> ReadShapes(StepFiles files) =>
        Directory.EnumerateFiles(files.Read(Shapes), "*.svg").Select(file => (Path.GetFileNameWithoutExtension(file), Drawing.Load(file)));

    /// <summary>In rows, the highest pictures first.</summary>
    private static (List<Picture>, int Height) Arrange(List<(string Name, Drawing Drawing)> drawings)
    {
        var pictures = new List<Picture>();
        var (left, top, rowHeight) = (Gap, Gap, 0);
        foreach (var (name, drawing) in drawings.OrderByDescending(d => d.Drawing.Height).ThenBy(d => d.Name, StringComparer.Ordinal))
        {
            // Pictures 24 wide stand at 2, 28 and so on up to 470; the next, at 496, would need
            // 522 with its gap and so opens a new row.
            if (left + drawing.Width + Gap > AtlasWidth)
                (left, top, rowHeight) = (Gap, top + rowHeight + Gap, 0);
            pictures.Add(new Picture(name, drawing, left, top));
            left += Even(drawing.Width) + Gap;
            rowHeight = Math.Max(rowHeight, Even(drawing.Height));
        }

        return (pictures, top + rowHeight + Gap);
    }

    /// <summary>
    /// The lowest bit is 1 only for odd lengths: 17 becomes 18, 24 stays.
    /// </summary>
    private static int Even(int length) => length + (length & 1);
}
